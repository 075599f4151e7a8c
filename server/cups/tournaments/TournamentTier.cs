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
        new("Rookie Cup", LowestDivision: 8, HighestDivision: 7, Stars: 3, Fee: 2, Prize: 150_000),
        new("Rising Cup", LowestDivision: 6, HighestDivision: 5, Stars: 6, Fee: 4, Prize: 350_000),
        new("Masters Cup", LowestDivision: 4, HighestDivision: 3, Stars: 9, Fee: 6, Prize: 700_000),
        new("Legends Cup", LowestDivision: 2, HighestDivision: 1, Stars: 12, Fee: 9, Prize: 1_000_000),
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
    public static int IndexOf(int division) => Math.Max(0, Array.FindIndex(All, tier => tier.Includes(division)));
}
