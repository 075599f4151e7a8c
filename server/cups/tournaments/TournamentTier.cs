namespace Vantrel.Server;

/// <summary>Clubs of about the same divisions have tournaments of their own.</summary>
/// <param name="Lowest">The lowest of its divisions.</param>
/// <param name="Highest">The highest one. Clubs from below may try their luck too, but nobody from above.</param>
/// <param name="Stars">By these the game tells tournaments apart.</param>
/// <param name="Fee">In Glintcoins.</param>
/// <param name="Prize">Club money for the winner.</param>
sealed record TournamentTier(string Name, int Lowest, int Highest, int Stars, int Fee, int Prize)
{
    public static readonly TournamentTier[] All =
    [
        new("Rookie Cup", 8, 7, 3, 2, 150_000), new("Rising Cup", 6, 5, 6, 4, 350_000), new("Masters Cup", 4, 3, 9, 6, 700_000),
        new("Legends Cup", 2, 1, 12, 9, 1_000_000),
    ];

    public string Divisions => Lowest == Highest ? Format.Roman(Lowest)
        : $"{Format.Roman(Highest)} and {Format.Roman(Lowest)}";

    /// <summary>For whom it is: "clubs of Division VII", "clubs of Divisions V and VI".</summary>
    public string Clubs => $"clubs of Division{(Lowest == Highest ? "" : "s")} {Divisions}";

    public bool Has(int division) => FarFrom(division) == 0;

    /// <summary>By how many divisions a club is too good or too weak; 0: it is right here.</summary>
    public int FarFrom(int division) => Math.Max(0, Math.Max(division - Lowest, Highest - division));

    /// <summary>The one to which a division belongs.</summary>
    public static int Of(int division) => Math.Max(0, Array.FindIndex(All, tier => tier.Has(division)));
}
