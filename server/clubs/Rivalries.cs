namespace Vantrel.Server;

/// <summary>Keeps the head-to-head results of clubs since their first match. Deleted matches still count.</summary>
sealed class Rivalries(World world)
{
    /// <summary>Adds a match that is about to be deleted to the totals.</summary>
    public void AddDeletedMatch(ClubMatch match)
    {
        // computer clubs meet each other too often in cups to keep totals for them
        if (
            match.AllStarLeagueId != 0
            || match.TieId != 0 && !world.IsHumanClub(match.HomeId) && !world.IsHumanClub(match.AwayId)
        )
            return;
        int low = Math.Min(match.HomeId, match.AwayId);
        int high = Math.Max(match.HomeId, match.AwayId);
        var past = world.PastMeetingsOf[low].Find(past => past.OtherId == high)
            ?? world.PastMeetings.Add(
                new()
                {
                    ClubId = low,
                    OtherId = high,
                    Season = match.Season,
                }
            );
        world.PastMeetings.Edit(past).Tally.Add(Tally.Of(match, low));
    }

    /// <summary>
    /// The results against all clubs that a club has ever met, by club ID, with the season of the first match.
    /// </summary>
    public Dictionary<int, (int Season, Tally Tally)> Of(Club club)
    {
        var met = new Dictionary<int, (int Season, Tally Tally)>();
        foreach (var past in world.PastMeetingsOf[club.Id])
            Add(past.OtherId, past.Season, past.Tally);
        foreach (var past in world.PastMeetingsWith[club.Id])
            Add(past.ClubId, past.Season, past.Tally.Reversed);
        foreach (
            var match in world
                .MatchesOf(club.Id)
                .Where(match => match.Status == MatchStatus.Ended && match.AllStarLeagueId == 0)
                .OrderBy(match => match.Season)
        )
            Add(match.OpponentOf(club.Id), match.Season, Tally.Of(match, club.Id));
        return met;

        void Add(int otherId, int season, Tally tally)
        {
            if (!met.TryGetValue(otherId, out var known))
                met[otherId] = known = (season, new());
            known.Tally.Add(tally);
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

    public void Add(Tally more)
    {
        Wins = Wins + more.Wins;
        Losses = Losses + more.Losses;
        Ties = Ties + more.Ties;
        Runs = Runs + more.Runs;
        RunsAgainst = RunsAgainst + more.RunsAgainst;
        Wickets = Wickets + more.Wickets;
        WicketsLost = WicketsLost + more.WicketsLost;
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
