namespace Vantrel.Server;

/// <summary>A measure by which clubs are ranked, and leagues by the total of their clubs.</summary>
/// <param name="Key">The name by which the game asks for the ranking.</param>
/// <param name="PlayerCountOf">The number of players who contribute to a club's total. 1 if this doesn't matter.</param>
/// <param name="UnitsPerStar">How much of the total makes one star, or 0 if the total isn't counted in stars.</param>
sealed record ClubMeasure(
    string Key,
    Func<Club, World, int> TotalOf,
    Func<Club, int> PlayerCountOf,
    int UnitsPerStar = 0
)
{
    static readonly ClubMeasure[] all =
    [
        new("top_tsi", (club, world) => world.PlayersOf(club).Sum(Ratings.SkillIndex), CountSquad),
        new("top_salary", (club, world) => (int)world.Bank.SalariesOf(club), CountSquad),
        new("top_batting_lineup", BattingOf, CountEleven, UnitsPerStar: 1),
        new("top_bowling_lineup", BowlingOf, CountEleven, UnitsPerStar: 1),
        new("top_keeper", KeepingOf, _ => 1, StarUnits.Fine),
        new("top_fielding_side", FieldingOf, _ => 1, StarUnits.Fine),
        new("top_stadium", (club, _) => club.Seats, _ => 1),
        new("top_fan_club", (club, _) => club.Fans, _ => 1),
    ];

    /// <exception cref="Refusal">No measure has this key.</exception>
    public static ClubMeasure Find(string key) =>
        Array.Find(all, measure => measure.Key == key) ?? throw new Refusal("There is no such ranking.");

    /// <summary>Whether leagues are ranked by the average of their clubs instead of the total.</summary>
    public bool IsAverage => UnitsPerStar == StarUnits.Fine;

    /// <summary>
    /// Calculates the totals of many clubs in parallel, because it takes a moment to choose an eleven.
    /// </summary>
    public Dictionary<Club, int> TotalsOf(IReadOnlyList<Club> clubs, World world)
    {
        // the first club is calculated alone: it creates the parts of the world that are only created on first use
        var first = clubs.Take(1).Select(WithTotal).ToList();
        var others = clubs.Skip(1).AsParallel().Select(WithTotal);
        return first.Concat(others).ToDictionary(entry => entry.Club, entry => entry.Total);

        (Club Club, int Total) WithTotal(Club club) => (club, TotalOf(club, world));
    }

    /// <summary>
    /// The average per player, in units of <see cref="StarUnits.Coarse"/>, or 0 if the total isn't counted in stars.
    /// </summary>
    public int PowerOf(int total, int playerCount)
    {
        if (playerCount == 0 || UnitsPerStar == 0)
            return 0;
        return (int)((long)StarUnits.Coarse * total / playerCount / UnitsPerStar);
    }

    static int BattingOf(Club club, World world) => Rounding.ToWholeStars(Strength.Of(club, world).Batting);

    static int BowlingOf(Club club, World world) => Rounding.ToWholeStars(Strength.Of(club, world).Bowling);

    /// <summary>The skill of the best keeper.</summary>
    static int KeepingOf(Club club, World world)
    {
        float bestKeeping = world.PlayersOf(club).Select(Ratings.Keeping).DefaultIfEmpty().Max();
        return (int)(StarUnits.Fine * bestKeeping);
    }

    /// <summary>The total skill of the best eleven fielders.</summary>
    static int FieldingOf(Club club, World world)
    {
        var bestEleven = world.PlayersOf(club).Select(Ratings.Fielding).OrderDescending().Take(LineupRules.Eleven);
        return (int)(StarUnits.Fine * bestEleven.Sum());
    }

    static int CountSquad(Club club) => club.PlayerIds.Count;

    static int CountEleven(Club club) => Math.Min(LineupRules.Eleven, club.PlayerIds.Count);
}
