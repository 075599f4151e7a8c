namespace Vantrel.Server;

/// <summary>What clubs are compared by, and leagues by what their clubs have together.</summary>
/// <param name="Key">By which the game asks for it.</param>
/// <param name="Star">So much of the total is one star; 0 where it doesn't count stars.</param>
sealed record ClubMeasure(string Key, Func<Club, World, int> Total, Func<Club, int> Count, int Star = 0)
{
    static readonly ClubMeasure[] all =
    [
        new("top_tsi", (club, world) => world.PlayersOf(club).Sum(Ratings.SkillIndex), Squad),
        new("top_salary", (club, world) => (int)world.Bank.SalariesOf(club), Squad),
        new("top_batting_lineup", (club, world) => Rounding.WholeStars(Strength.Of(club, world).Batting), Eleven, Star: 1),
        new("top_bowling_lineup", (club, world) => Rounding.WholeStars(Strength.Of(club, world).Bowling), Eleven, Star: 1),
        new("top_keeper", (club, world) =>
            (int)(StarParts.Fine * world.PlayersOf(club).Select(Ratings.Keeping).DefaultIfEmpty().Max()), _ => 1, StarParts.Fine),
        new("top_fielding_side", (club, world) =>
            (int)(StarParts.Fine * world.PlayersOf(club).Select(Ratings.Fielding).OrderDescending().Take(LineupRules.Eleven).Sum()), _ => 1, StarParts.Fine),
        new("top_stadium", (club, _) => club.Seats, _ => 1),
        new("top_fan_club", (club, _) => club.Fans, _ => 1),
    ];

    /// <exception cref="Refusal">Nobody knows it.</exception>
    public static ClubMeasure Find(string key) => Array.Find(all, measure => measure.Key == key) ?? throw new Refusal("There is no such ranking.");

    /// <summary>Leagues are compared by what a club of theirs has on average.</summary>
    public bool IsAverage => Star == StarParts.Fine;

    /// <summary>The totals of many clubs, counted side by side: an eleven takes a moment to choose.</summary>
    public Dictionary<Club, int> TotalsOf(IReadOnlyList<Club> clubs, World world)
    {
        // what the world only makes when it's wanted is there after the first
        var first = clubs.Take(1).Select(club => (Club: club, Total: Total(club, world))).ToList();
        return first.Concat(clubs.Skip(1).AsParallel().Select(club => (Club: club, Total: Total(club, world)))).ToDictionary(one => one.Club, one => one.Total);
    }

    /// <summary>What those who are counted can do on average, in coarse <see cref="StarParts"/>.</summary>
    public int PowerOf(int total, int count) => count == 0 || Star == 0 ? 0 : (int)((long)StarParts.Coarse * total / count / Star);

    static int Squad(Club club) => club.PlayerIds.Count;

    static int Eleven(Club club) => Math.Min(LineupRules.Eleven, club.PlayerIds.Count);
}
