namespace Vantrel.Server;

/// <summary>A group of neighbouring divisions that share a tournament.</summary>
/// <param name="LowestDivision">The lowest division, which has the highest number.</param>
/// <param name="HighestDivision">The highest division. Clubs from lower divisions may enter too, but none from higher
/// ones.</param>
/// <param name="Stars">The number by which the client tells tournaments apart.</param>
/// <param name="Fee">The entry fee in Glintcoins.</param>
/// <param name="Prize">Club money for the winner.</param>
sealed record TournamentTier(string Name, int LowestDivision, int HighestDivision, int Stars, int Fee, int Prize)
{
    public static readonly TournamentTier[] All =
    [
        new("Rookie Cup", 8, 7, 3, 2, 150_000),
        new("Rising Cup", 6, 5, 6, 4, 350_000),
        new("Masters Cup", 4, 3, 9, 6, 700_000),
        new("Legends Cup", 2, 1, 12, 9, 1_000_000),
    ];

    bool HasOneDivision => LowestDivision == HighestDivision;

    public string DivisionsText =>
        HasOneDivision
            ? Format.Roman(LowestDivision)
            : $"{Format.Roman(HighestDivision)} and {Format.Roman(LowestDivision)}";

    /// <summary>
    /// Describes the clubs of this tier, such as "clubs in Division VII" or "clubs in Divisions V and VI".
    /// </summary>
    public string ClubsText =>
        HasOneDivision ? $"clubs in Division {DivisionsText}" : $"clubs in Divisions {DivisionsText}";

    public bool Includes(int division) => DistanceTo(division) == 0;

    /// <summary>
    /// The number of divisions by which a club is too strong or too weak for this tier, or 0 if it belongs here.
    /// </summary>
    public int DistanceTo(int division)
    {
        if (division > LowestDivision)
            return division - LowestDivision;
        if (division < HighestDivision)
            return HighestDivision - division;
        return 0;
    }

    /// <summary>The index of the tier to which a division belongs.</summary>
    public static int Of(int division) => Math.Max(0, Array.FindIndex(All, tier => tier.Includes(division)));
}
