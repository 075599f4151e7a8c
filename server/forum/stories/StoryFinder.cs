namespace Vantrel.Server;

/// <summary>
/// Finds events of one kind, and writes stories about them. Stories only state facts from the world's records; the
/// remarks added to them depend on the writer's personality. Derived classes are found automatically. Posts store the
/// name of the class, so a renamed one needs a <see cref="StoredAsAttribute"/>.
/// </summary>
abstract class StoryFinder(World world)
{
    protected readonly World World = world;

    /// <summary>One of the <see cref="ForumTopics"/>.</summary>
    public abstract int Topic { get; }

    /// <summary>The remarks of the manager whom the story is about.</summary>
    public abstract Remarks OwnRemarks { get; }

    /// <summary>The remarks of other managers who appear in the story.</summary>
    public virtual Remarks OtherRemarks => new([], [], [], []);

    public abstract IEnumerable<Story> Find(DailyEvents today);

    protected Club ClubOf(int id) => World.Clubs[id];

    /// <summary>
    /// The name of the league in which a match was played. Its clubs may have moved to other leagues since.
    /// </summary>
    protected string LeagueNameOf(ClubMatch match) =>
        World.Leagues[match.LeagueId] switch
        {
            { IsEntryLevel: true } => "the qualifiers",
            { IsOfNewcomers: true } league => league.DivisionName,
            var league => league.TitleInText,
        };

    protected bool IsInPlayoffs(ClubMatch match) => match.Round >= World.Leagues[match.LeagueId].Rounds;

    /// <summary>The number of wins that counted for the table. Only the latest two seasons are known.</summary>
    protected int CountWinsForTable(Club club, int season) =>
        World
            .MatchesOf(club.Id)
            .Count(match =>
                match.IsInLeague && match.Season == season && match.WinnerId == club.Id && !IsInPlayoffs(match)
            );

    protected Club[] SellerOf(Sale sale) =>
        World.Clubs.Find(sale.FromClubId) is { } seller && seller.Id != sale.ToClubId ? [seller] : [];

    protected int AgeOf(Cricketer player) => (int)PlayerCards.AgeInYears(player, World.Now);

    protected static string FormatResult(ClubMatch match) => Format.Capitalized(match.Result).TrimEnd('.', '!') + ".";
}

/// <summary>A story about something that has happened in the world.</summary>
sealed class Story
{
    /// <summary>Identifies the story, so that it isn't told twice.</summary>
    public required string Key { get; init; }

    /// <summary>How interesting the story is, from about 30 for everyday events to 100 for very rare ones.</summary>
    public required int Worth { get; init; }
    public required string Title { get; init; }
    public required string Text { get; init; }
    public required Club MainClub { get; init; }
    public Club[] OtherClubs { get; init; } = [];

    /// <summary>All clubs in the story, the main one first.</summary>
    public IEnumerable<Club> Clubs => OtherClubs.Prepend(MainClub);
}

/// <summary>Remarks on the same event for each <see cref="Personality"/> of the speaker.</summary>
sealed record Remarks(string[] Warm, string[] Dry, string[] Proud, string[] Eager)
{
    public string[] GetFor(Manager manager) =>
        Personalities.Of(manager) switch
        {
            Personality.Warm => Warm,
            Personality.Dry => Dry,
            Personality.Proud => Proud,
            _ => Eager,
        };
}

/// <summary>The events of the last day, which <see cref="StoryFinder"/>s turn into stories.</summary>
sealed class DailyEvents(World world)
{
    public int Season => world.Calendar.Season;

    /// <summary>Whether this is the first day of a season, when stories look back at the previous season.</summary>
    public bool IsFirstOfSeason { get; } =
        world.Calendar.Season > 1 && world.Now < world.Calendar.SeasonStart + WorldClock.Day;

    /// <summary>
    /// The league matches that ended within the last day. Leagues of newcomers are left out if only computer managers
    /// play in them.
    /// </summary>
    public List<ClubMatch> Matches { get; } =
    [
        .. from league in world.Leagues
        where !league.IsOfNewcomers || league.Table.Exists(standing => world.IsHumanClub(standing.ClubId))
        from match in world.MatchesIn[league.Id]
        where match is { Status: MatchStatus.Ended, IsCalledOff: false } && match.EndsAt > world.Now - WorldClock.Day
        select match,
    ];

    /// <summary>The <see cref="Matches"/> that didn't end in a tie.</summary>
    public IEnumerable<(ClubMatch Match, Club Winner, Club Loser)> Wins =>
        from match in Matches
        where match.WinnerId > 0
        select (match, world.Clubs[match.WinnerId], world.Clubs[match.OpponentOf(match.WinnerId)]);

    public List<Sale> Sales { get; } =
    [.. world.Sales.Where(sale => sale.At > world.Clock.Unix - world.Clock.SecondsTo(world.Now + WorldClock.Day))];

    /// <summary>
    /// The clubs that played in the pyramid last season, with their results in that season and in all seasons so far.
    /// </summary>
    public IEnumerable<(Club Club, SeasonRecord LastSeason, List<SeasonRecord> AllSeasons)> SeasonResults =>
        from club in world.Clubs
        let book = world.ClubBooks.Find(club.Id)
        where club.LeagueId != 0 && book != null
        let seasons = book.Seasons.FindAll(season => season.Division is > 0 and <= Pyramid.Divisions)
        where seasons.Count > 0 && seasons[^1].Season == Season - 1
        select (club, seasons[^1], seasons);
}
