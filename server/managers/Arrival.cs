namespace Vantrel.Server;

/// <summary>A club on its way here from another server, for those who have to say what is believed of what it brings.</summary>
/// <param name="newIds">The players' ids here, by those that they had.</param>
sealed class Arrival(World world, ClubPapers papers, Dictionary<int, int> newIds)
{
    /// <summary>More than anybody brings in honesty: of matches, of names in a list, and of letters in a name.</summary>
    public const int MostMatches = 2000, MostNames = 100, LongestName = 100;

    /// <summary>Nobody has more of anything, and there is room to earn more.</summary>
    const int Plenty = 1_000_000_000;

    /// <summary>Whether what Glintcoins buy is believed, because they cost nothing here.</summary>
    public bool Sells => world.Options.SellsForPracticeMoney;

    /// <summary>As <see cref="WorldClock.Today"/> and <see cref="WorldClock.Unix"/>.</summary>
    public int Today => world.Clock.Today;
    public long Unix => world.Clock.Unix;

    /// <param name="atMost">What first days bring of something that can be bought elsewhere.</param>
    public int Some(int brought, int atMost) => Math.Min(Count(brought), Sells ? Plenty : atMost);

    public static int Count(int brought) => Math.Clamp(brought, 0, Plenty);

    /// <summary>A day of the real calendar on which something has been done.</summary>
    public int Past(int day) => Math.Clamp(day, 0, Today);

    /// <summary>The season of this world that goes on as the given one did there; 0: that one was over.</summary>
    public int SeasonOf(int season) => season == papers.Season ? world.Calendar.Season : 0;

    /// <summary>A player's id here; 0: he hasn't come along.</summary>
    public int IdOf(int playerId) => newIds.GetValueOrDefault(playerId);

    public static List<string> Names(IEnumerable<string> brought) => [.. brought.Where(name => name.Length <= LongestName).Distinct().Take(MostNames)];

    public static Dictionary<string, int> Counts(Dictionary<string, int> brought) =>
        Names(brought.Keys).ToDictionary(name => name, name => Count(brought[name]));
}
