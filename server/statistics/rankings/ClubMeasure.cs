namespace Vantrel.Server;

/// <summary>A measure by which clubs are ranked, and leagues by the total of their clubs.</summary>
/// <param name="Key">The name by which the game asks for the ranking.</param>
/// <param name="Star">How much of the total makes one star, or 0 if the total isn't counted in stars.</param>
sealed record ClubMeasure(string Key, Func<Club, World, int> Total, Func<Club, int> Count, int Star = 0)
{
    static readonly ClubMeasure[] all =
    [
        new("top_tsi", (club, world) => world.PlayersOf(club).Sum(Ratings.SkillIndex), Squad),
        new("top_salary", (club, world) => (int)world.Bank.SalariesOf(club), Squad),
        new(
            "top_batting_lineup",
            (club, world) => Rounding.WholeStars(Strength.Of(club, world).Batting),
            Eleven,
            Star: 1
        ),
        new(
            "top_bowling_lineup",
            (club, world) => Rounding.WholeStars(Strength.Of(club, world).Bowling),
            Eleven,
            Star: 1
        ),
        new(
            "top_keeper",
            (club, world) =>
                (int)(StarUnits.Fine * world.PlayersOf(club).Select(Ratings.Keeping).DefaultIfEmpty().Max()),
            _ => 1,
            StarUnits.Fine
        ),
        new(
            "top_fielding_side",
            (club, world) =>
                (int)(
                    StarUnits.Fine
                    * world.PlayersOf(club).Select(Ratings.Fielding).OrderDescending().Take(LineupRules.Eleven).Sum()
                ),
            _ => 1,
            StarUnits.Fine
        ),
        new("top_stadium", (club, _) => club.Seats, _ => 1),
        new("top_fan_club", (club, _) => club.Fans, _ => 1),
    ];

    /// <exception cref="Refusal">No measure has this key.</exception>
    public static ClubMeasure Find(string key) =>
        Array.Find(all, measure => measure.Key == key) ?? throw new Refusal("There is no such ranking.");

    /// <summary>Whether leagues are ranked by the average of their clubs instead of the total.</summary>
    public bool IsAverage => Star == StarUnits.Fine;

    /// <summary>
    /// Calculates the totals of many clubs in parallel, because it takes a moment to choose an eleven.
    /// </summary>
    public Dictionary<Club, int> TotalsOf(IReadOnlyList<Club> clubs, World world)
    {
        // the first club is calculated alone: it creates the parts of the world that are only created on first use
        var first = clubs.Take(1).Select(club => (Club: club, Total: Total(club, world))).ToList();
        return first
            .Concat(clubs.Skip(1).AsParallel().Select(club => (Club: club, Total: Total(club, world))))
            .ToDictionary(one => one.Club, one => one.Total);
    }

    /// <summary>
    /// The average per player, in units of <see cref="StarUnits.Coarse"/>, or 0 if the total isn't counted in stars.
    /// </summary>
    public int PowerOf(int total, int count) =>
        count == 0 || Star == 0 ? 0 : (int)((long)StarUnits.Coarse * total / count / Star);

    static int Squad(Club club) => club.PlayerIds.Count;

    static int Eleven(Club club) => Math.Min(LineupRules.Eleven, club.PlayerIds.Count);
}
