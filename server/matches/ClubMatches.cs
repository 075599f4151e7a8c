namespace Vantrel.Server;

/// <summary>
/// Matches between two clubs, played by the orders that their managers have left: decided when they start, and told when they
/// end. What they change and pay is up to their kind. Leagues start and end their own rounds.
/// </summary>
sealed class ClubMatches(World world) : IHappening
{
    readonly Careers careers = new(world);

    /// <summary>Plans a match outside the leagues.</summary>
    /// <param name="kind">The name of a <see cref="ClubMatchKind"/>.</param>
    /// <param name="startsAt">On the world's clock.</param>
    public LeagueMatch Arrange(string kind, Club home, Club away, long startsAt) => world.Matches.Add(new()
    {
        Kind = kind, Season = world.Calendar.Season, StartsAt = startsAt, HomeId = home.Id, AwayId = away.Id,
    });

    IEnumerable<LeagueMatch> Arranged => world.Matches.Where(match => match.LeagueId == 0 && match.Status != MatchStatus.Ended);

    static long DueOf(LeagueMatch match) => match.Status == MatchStatus.Live ? match.EndsAt : match.StartsAt;

    public long Due => Arranged.Select(DueOf).DefaultIfEmpty(long.MaxValue).Min();

    public void Happen()
    {
        foreach (var match in Arranged.Where(match => DueOf(match) <= world.Now).ToList())
            if (match.Status == MatchStatus.Live) End(match);
            else Start(match);
    }

    public ClubMatchKind KindOf(LeagueMatch match) => world.MatchKinds.Find<ClubMatchKind>(match.Kind);

    public void Start(LeagueMatch fixture)
    {
        var match = Play(fixture);
        world.Scorecards.Add(new() { Id = fixture.Id, First = match.FirstInnings, Second = match.SecondInnings });
        world.Matches.Change(fixture).Status = MatchStatus.Live;
        fixture.WinnerId = match.WinnerTeamId;
        fixture.Result = match.ResultMessage;
        (fixture.ManOfTheMatchId, fixture.ManOfTheMatch) = (match.MomId, match.MomName);
    }

    public void End(LeagueMatch fixture)
    {
        world.Matches.Change(fixture).Status = MatchStatus.Ended;
        var scorecard = world.Scorecards[fixture.Id];
        fixture.Home = Enter(fixture, fixture.HomeId, scorecard);
        fixture.Away = Enter(fixture, fixture.AwayId, scorecard);
        KindOf(fixture).Close(fixture);
        world.Orders.Forget(fixture.Id);
        if (!world.IsManaged(fixture.HomeId) && !world.IsManaged(fixture.AwayId)) world.Scorecards.Remove(scorecard);
    }

    /// <summary>Plays the match from what is kept of it: so it is the same when it's played again.</summary>
    Match Play(LeagueMatch fixture)
    {
        var (home, away) = (world.Clubs[fixture.HomeId], world.Clubs[fixture.AwayId]);
        var match = new Match
        {
            Id = fixture.Id,
            Type = fixture.Kind,
            HomeTeamId = home.Id,
            HomeTeamName = home.Name,
            AwayTeamId = away.Id,
            AwayTeamName = away.Name,
            MaxNumberOfPlayers = 11,
            MaxNumberOfWickets = 10,
            TotalOvers = KindOf(fixture).Overs,
        };
        Stadiums.Prepare(match, home);
        (match.HomeTeamMatchOrder, match.HomeTeamBowlFirstOrder, match.HomeTeamPlayers) = SideOf(home);
        (match.AwayTeamMatchOrder, match.AwayTeamBowlFirstOrder, match.AwayTeamPlayers) = SideOf(away);
        var kept = world.PlayedMatches.Add(PlayedMatch.Of(new() { Match = match, Seed = world.Dice.Between(1, int.MaxValue), EngineVersion = MatchCourse.Version }));
        _ = kept.Play(out var played, isTold: false).Count();
        return played;

        (MatchOrder, MatchOrder?, List<Player>) SideOf(Club club)
        {
            var squad = world.SquadOf(club);
            var order = world.Orders.Of(club, fixture.Id, squad, match.PitchDetails);
            var second = world.IsManaged(club.Id) ? world.Orders.Of(club, fixture.Id, squad, match.PitchDetails, batsSecond: true) : null;
            var named = order.BattingPositions.Concat(second?.BattingPositions ?? []).Select(place => place.PlayerId).ToHashSet();
            return (order, second, [.. squad.Where(player => named.Contains(player.Id)).Select(player => player.ForMatch())]);
        }
    }

    /// <summary>Enters the match for one of the two clubs.</summary>
    Score Enter(LeagueMatch fixture, int clubId, Scorecard scorecard)
    {
        var (own, other) = scorecard.First.BattingTeamId == clubId ? (scorecard.First, scorecard.Second) : (scorecard.Second, scorecard.First);
        foreach (var batsman in own.BattingScoreCard)
            if (world.Cricketers.Find(batsman.PlayerId) is { } player)
                careers.PlayMatch(player, own, other, isBest: player.Id == fixture.ManOfTheMatchId);
        KindOf(fixture).Enter(fixture, world.Clubs[clubId], own, other);
        return new() { Runs = own.TotalRuns, Wickets = own.TotalWickets, Balls = own.TotalBalls };
    }

    /// <summary>Drops the matches of the seasons before the given one.</summary>
    public void ForgetBefore(int season)
    {
        foreach (var match in world.Matches.Where(match => match.Season < season).ToList())
        {
            world.Matches.Remove(match);
            if (world.Scorecards.Find(match.Id) is { } scorecard) world.Scorecards.Remove(scorecard);
            if (world.PlayedMatches.Find(match.Id) is { } played) world.PlayedMatches.Remove(played);
        }
    }
}

sealed partial class World
{
    public ClubMatches ClubMatches => field ??= Part<ClubMatches>();
}
