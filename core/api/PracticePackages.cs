namespace Vantrel.Core;

/// <summary>The packages that the shop sells for practice money. No real money is ever charged.</summary>
public static class PracticePackages
{
    /// <summary>The prefix of the product IDs of special offers.</summary>
    public const string StorePrefix = "vantrel.";

    /// <summary>
    /// Packages of Glintcoins. A manager can buy one a day. Even the largest contains no more than a manager can earn in a season,
    /// so that earned Glintcoins keep their value.
    /// </summary>
    public static readonly IReadOnlyList<CreditPackage> Glintcoins =
    [
        Pack(3, "₹ 49"), Pack(7, "₹ 99", "Save 13%"), Pack(24, "₹ 299", "Save 24%"), Pack(50, "₹ 599", "Save 27%"), Pack(110, "₹ 1199", "Save 33%"),
    ];

    public static readonly IReadOnlyList<CorvalantPackage> Memberships =
    [
        new() { Name = "membership_3", Months = 3, PriceString = "₹ 450" },
        new() { Name = "membership_6", Months = 6, PriceString = "₹ 675", SavingsString = "25%" },
        new() { Name = "membership_12", Months = 12, PriceString = "₹ 1125", SavingsString = "38%" },
    ];

    static CreditPackage Pack(int glintcoins, string price, string saves = "") =>
        new() { Label = $"glintcoins_{glintcoins}", Quantity = glintcoins, PriceString = price, SavingsString = saves };
}
