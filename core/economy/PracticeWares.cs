namespace Vantrel.Core;

/// <summary>What is sold for practice money. No real money is ever taken for it.</summary>
public static class PracticeWares
{
    /// <summary>What stands before the names of special offers.</summary>
    public const string StorePrefix = "vantrel.";

    public static readonly IReadOnlyList<CreditPackage> Glintcoins =
    [
        Pack(300, "₹ 49"), Pack(700, "₹ 99", "Save 13%"), Pack(2400, "₹ 299", "Save 24%"), Pack(5000, "₹ 599", "Save 27%"), Pack(11_000, "₹ 1199", "Save 33%"),
    ];

    public static readonly IReadOnlyList<CorvalantPackage> Memberships =
    [
        new() { Name = "membership_3", Months = 3, PriceString = "₹ 450" }, new() { Name = "membership_6", Months = 6, PriceString = "₹ 675", SavingsString = "25%" },
        new() { Name = "membership_12", Months = 12, PriceString = "₹ 1125", SavingsString = "38%" },
    ];

    /// <param name="glintcoins">Packs count them by the hundred.</param>
    static CreditPackage Pack(int glintcoins, string price, string saves = "") =>
        new() { Label = $"glintcoins_{glintcoins}", Quantity = glintcoins / 100, PriceString = price, SavingsString = saves };
}
