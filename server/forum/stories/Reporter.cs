namespace Vantrel.Server;

/// <summary>
/// Looks for one kind of story in the world, and knows the words for it. Whoever tells one has a temper about it, but states nothing that
/// the world's books don't say. Reporters are found by themselves.
/// </summary>
abstract class Reporter(World world)
{
    protected readonly World World = world;

    /// <summary>One of the <see cref="ForumTopics"/>.</summary>
    public abstract int Topic { get; }

    /// <summary>What the manager whom the story is about adds to it.</summary>
    public abstract Remarks Own { get; }

    /// <summary>What the others say who are in it.</summary>
    public virtual Remarks Others => new([], [], [], []);

    public abstract IEnumerable<Story> Find(Edition today);

    protected Club ClubOf(int id) => World.Clubs[id];

    protected string LeagueOf(Club club) => World.Leagues.Find(club.LeagueId) switch
    {
        null => "the leagues", { Level: 1 } => "the qualifiers", { IsOfNewcomers: true } league => league.DivisionName, var league => league.Called,
    };

    protected Club[] SellerOf(Sale sale) => World.Clubs.Find(sale.FromClubId) is { } seller && seller.Id != sale.ToClubId ? [seller] : [];

    /// <summary>In years.</summary>
    protected int AgeOf(Cricketer player) => (int)PlayerCards.ExactYears(player, World.Now);

    protected static string Result(LeagueMatch match) => Format.Capitalized(match.Result).TrimEnd('.', '!') + ".";
}

/// <summary>Something that has happened.</summary>
/// <param name="Source">By which it is known when it has been told.</param>
/// <param name="Worth">From 30 for what every day brings to 100 for what hardly anybody has seen.</param>
/// <param name="Hero">Whom it is about.</param>
/// <param name="Others">Who else is in it.</param>
sealed record Story(string Source, int Worth, Club Hero, string Title, string Text, params Club[] Others);

/// <summary>Words for the same thing, by the <see cref="Temper"/> of whoever says them.</summary>
sealed record Remarks(string[] Warm, string[] Dry, string[] Proud, string[] Eager)
{
    public string[] Of(Manager manager) => Tempers.Of(manager) switch { Temper.Warm => Warm, Temper.Dry => Dry, Temper.Proud => Proud, _ => Eager };
}

/// <summary>What the last day has brought.</summary>
sealed class Edition(World world)
{
    public int Season => world.Calendar.Season;

    /// <summary>The day on which the season before can be looked back at.</summary>
    public bool IsFirstOfSeason { get; } = world.Calendar.Season > 1 && world.Now < world.Calendar.SeasonStart + WorldClock.Day;

    /// <summary>League matches that are over. Of newcomers only those count whom people know.</summary>
    public List<LeagueMatch> Matches { get; } =
    [
        .. from league in world.Leagues
           where !league.IsOfNewcomers || league.Table.Exists(standing => world.IsManaged(standing.ClubId))
           from match in world.MatchesIn[league.Id]
           where match is { Status: MatchStatus.Ended, IsCalledOff: false } && match.EndsAt > world.Now - WorldClock.Day
           select match,
    ];

    public List<Sale> Sales { get; } = [.. world.Sales.Where(sale => sale.At > world.Clock.Unix - world.Clock.SecondsTo(world.Now + WorldClock.Day))];

    /// <summary>How the clubs of the pyramid have ended the season before this one, with all their seasons until then.</summary>
    public IEnumerable<(Club Club, SeasonRecord Last, List<SeasonRecord> All)> Ended =>
        from club in world.Clubs
        where club.LeagueId != 0 && world.ClubBooks.Find(club.Id) != null
        let seasons = world.ClubBooks[club.Id].Seasons.FindAll(season => season.Division is > 0 and <= Pyramid.Divisions)
        where seasons.Count > 0 && seasons[^1].Season == Season - 1
        select (club, seasons[^1], seasons);
}
