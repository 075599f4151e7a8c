namespace Vantrel.Server;

/// <summary>Keeps the head-to-head results of clubs since their first match. Deleted matches still count.</summary>
sealed class Rivalries(World world)
{
    /// <summary>Adds a match that is about to be deleted to the totals.</summary>
    public void AddDeletedMatch(ClubMatch match)
    {
        bool isAgainstAllStars = match.AllStarLeagueId != 0;
        if (isAgainstAllStars)
            return;
        // computer clubs meet each other too often in cups to keep totals for them
        bool isInCup = match.TieId != 0;
        bool isBetweenComputers = !match.ClubIds.Any(world.IsHumanClub);
        if (isInCup && isBetweenComputers)
            return;
        var meetings = FindOrAddMeetings(match);
        world.PastMeetings.Edit(meetings).Tally.Add(Tally.Of(match, meetings.ClubId));
        // update the indexes now, so that they don't have to check all earlier changes on each access
        world.PastMeetings.EndStep();
    }

    /// <summary>The totals for the two clubs of a match. Each pair is only stored once, under the lower ID.</summary>
    PastMeetings FindOrAddMeetings(ClubMatch match)
    {
        int lowerId = Math.Min(match.HomeId, match.AwayId);
        int higherId = Math.Max(match.HomeId, match.AwayId);
        return world.PastMeetingsOf[lowerId].Find(meetings => meetings.OtherId == higherId)
            ?? world.PastMeetings.Add(
                new()
                {
                    ClubId = lowerId,
                    OtherId = higherId,
                    Season = match.Season,
                }
            );
    }

    /// <summary>
    /// The results against all clubs that a club has ever met, by club ID, with the season of the first match.
    /// </summary>
    public Dictionary<int, (int Season, Tally Tally)> ResultsOf(Club club)
    {
        var results = new Dictionary<int, (int Season, Tally Tally)>();
        foreach (var meetings in world.PastMeetingsOf[club.Id])
            Add(meetings.OtherId, meetings.Season, meetings.Tally);
        foreach (var meetings in world.PastMeetingsWith[club.Id])
            Add(meetings.ClubId, meetings.Season, meetings.Tally.Reversed);
        var matches = world
            .MatchesOf(club.Id)
            .Where(match => match.Status == MatchStatus.Ended && match.AllStarLeagueId == 0);
        foreach (var match in matches.OrderBy(match => match.Season))
            Add(match.OpponentOf(club.Id), match.Season, Tally.Of(match, club.Id));
        return results;

        // the earliest season is added first, and is the one that is kept
        void Add(int otherId, int season, Tally tally)
        {
            results.TryAdd(otherId, (season, new()));
            results[otherId].Tally.Add(tally);
        }
    }
}

/// <summary>The combined results of one club against another.</summary>
sealed class Tally
{
    public int Wins,
        Losses,
        Ties,
        Runs,
        RunsAgainst,
        Wickets,
        WicketsLost;

    public int Matches => Wins + Losses + Ties;

    /// <summary>The same results from the other club's point of view.</summary>
    public Tally Reversed =>
        new()
        {
            Wins = Losses,
            Losses = Wins,
            Ties = Ties,
            Runs = RunsAgainst,
            RunsAgainst = Runs,
            Wickets = WicketsLost,
            WicketsLost = Wickets,
        };

    public static Tally Of(ClubMatch match, int clubId)
    {
        var own = match.ScoreOf(clubId);
        var other = match.ScoreOf(match.OpponentOf(clubId));
        return new()
        {
            Wins = match.WinnerId == clubId ? 1 : 0,
            Losses = match.WinnerId == match.OpponentOf(clubId) ? 1 : 0,
            Ties = match.WinnerId == Match.NoTeam && !match.IsCalledOff ? 1 : 0,
            Runs = own.Runs,
            RunsAgainst = other.Runs,
            Wickets = other.Wickets,
            WicketsLost = own.Wickets,
        };
    }

    public void Add(Tally other)
    {
        Wins += other.Wins;
        Losses += other.Losses;
        Ties += other.Ties;
        Runs += other.Runs;
        RunsAgainst += other.RunsAgainst;
        Wickets += other.Wickets;
        WicketsLost += other.WicketsLost;
    }
}

/// <summary>The combined results of deleted matches between two clubs.</summary>
sealed class PastMeetings : Entity
{
    /// <summary>The club with the lower ID. The tally is from its point of view.</summary>
    public int ClubId;
    public int OtherId;

    /// <summary>The season of the first deleted match between the two clubs.</summary>
    public int Season;
    public Tally Tally = new();
}

sealed partial class World
{
    public Table<PastMeetings> PastMeetings => field ??= Table<PastMeetings>();
    public Index<int, PastMeetings> PastMeetingsOf => field ??= PastMeetings.IndexBy(past => past.ClubId);
    public Index<int, PastMeetings> PastMeetingsWith => field ??= PastMeetings.IndexBy(past => past.OtherId);
    public Rivalries Rivalries => field ??= Component<Rivalries>();
}
