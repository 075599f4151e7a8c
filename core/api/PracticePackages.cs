namespace Vantrel.Core;

/// <summary>The packages that the shop sells for practice money. No real money is ever charged.</summary>
public static class PracticePackages
{
    /// <summary>The prefix of the product IDs of special offers.</summary>
    public const string StorePrefix = "vantrel.";

    /// <summary>
    /// Packages of Glintcoins. A manager can buy one a season. Even the largest contains no more than a manager can earn
    /// in a season, so that earned Glintcoins keep their value.
    /// </summary>
    public static readonly IReadOnlyList<GlintcoinPack> Glintcoins =
    [
        CreatePack(3, "₹ 49"),
        CreatePack(7, "₹ 99", "Save 13%"),
        CreatePack(24, "₹ 299", "Save 24%"),
        CreatePack(50, "₹ 599", "Save 27%"),
        CreatePack(110, "₹ 1199", "Save 33%"),
    ];

    public static readonly IReadOnlyList<MembershipPack> Memberships =
    [
        new()
        {
            ProductId = "membership_3",
            Months = 3,
            PriceText = "₹ 450",
        },
        new()
        {
            ProductId = "membership_6",
            Months = 6,
            PriceText = "₹ 675",
            SavingsText = "25%",
        },
        new()
        {
            ProductId = "membership_12",
            Months = 12,
            PriceText = "₹ 1125",
            SavingsText = "38%",
        },
    ];

    static GlintcoinPack CreatePack(int glintcoins, string price, string saves = "") =>
        new()
        {
            ProductId = $"glintcoins_{glintcoins}",
            Glintcoins = glintcoins,
            PriceText = price,
            SavingsText = saves,
        };
}
