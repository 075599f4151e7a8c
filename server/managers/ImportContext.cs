namespace Vantrel.Server;

/// <summary>
/// Describes a club that is moving here from another server. Each <see cref="IManagerData"/> uses this description to
/// check its own data.
/// </summary>
/// <param name="newIds">The players' new IDs, by their old ones.</param>
sealed class ImportContext(World world, ClubExport export, Dictionary<int, int> newIds)
{
    /// <summary>
    /// The limits for the number of matches, of names in a list, and of characters in a name. No honest club has more.
    /// </summary>
    public const int MaxMatches = 2000;
    public const int MaxNames = 100;
    public const int MaxNameLength = 100;

    /// <summary>
    /// The limit for all other imported numbers: far above real values, but low enough for managers to earn more
    /// without an overflow.
    /// </summary>
    const int MaxCount = 1_000_000_000;

    /// <summary>
    /// Whether imported clubs can keep everything that Glintcoins can buy, because Glintcoins are free on this server.
    /// </summary>
    public bool TrustsPurchases => world.Options.SellsForPracticeMoney;

    public int Today => world.Clock.Today;
    public long Unix => world.Clock.Unix;

    /// <param name="atMost">The limit on servers where Glintcoins aren't free: what a manager can earn in the first
    /// days.</param>
    public int LimitAmount(int imported, int atMost) =>
        Math.Min(LimitCount(imported), TrustsPurchases ? MaxCount : atMost);

    public static int LimitCount(int imported) => Math.Clamp(imported, 0, MaxCount);

    /// <summary>Corrects an imported real day that is negative or in the future.</summary>
    public int LimitDay(int day) => Math.Clamp(day, 0, Today);

    /// <summary>
    /// Converts a season of the other server. Its current season becomes this world's current season, and any earlier
    /// one becomes 0.
    /// </summary>
    public int SeasonOf(int season) => season == export.Season ? world.Calendar.Season : 0;

    /// <summary>A player's new ID, or 0 if the player didn't move with the club.</summary>
    public int IdOf(int playerId) => newIds.GetValueOrDefault(playerId);

    public static List<string> LimitNames(IEnumerable<string> imported) =>
        [.. imported.Where(name => name.Length <= MaxNameLength).Distinct().Take(MaxNames)];

    public static Dictionary<string, int> LimitCounts(Dictionary<string, int> imported) =>
        LimitNames(imported.Keys).ToDictionary(name => name, name => LimitCount(imported[name]));
}
