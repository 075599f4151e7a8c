namespace Vantrel.Server;

/// <summary>
/// Plays matches between two clubs with the line-ups that their managers have set. The result is fixed at the start,
/// and recorded at the end. Effects and rewards depend on the <see cref="ClubMatchKind"/>. Leagues start and end their
/// own rounds.
/// </summary>
sealed class ClubMatches(World world) : IScheduled
{
    /// <summary>
    /// The scorecards of running matches. Each match is simulated in the background, or at once by a thread that needs
    /// the result sooner.
    /// </summary>
    readonly Dictionary<int, Lazy<Scorecard>> live = [];

    /// <summary>Plans a match outside the leagues.</summary>
    /// <param name="kind">The name of a <see cref="ClubMatchKind"/>.</param>
    /// <param name="startsAt">The start of the match, in world time.</param>
    public ClubMatch Arrange(string kind, Club home, Club away, long startsAt) =>
        world.Matches.Add(
            new()
            {
                Kind = kind,
                Season = world.Calendar.Season,
                StartsAt = startsAt,
                HomeId = home.Id,
                AwayId = away.Id,
            }
        );

    static long DueOf(ClubMatch match) => match.Status == MatchStatus.Live ? match.EndsAt : match.StartsAt;

    public long Due => world.ArrangedMatches[true].Select(DueOf).DefaultIfEmpty(long.MaxValue).Min();

    public void Run()
    {
        var due = world
            .ArrangedMatches[true]
            .Where(match => DueOf(match) <= world.Now)
            .ToLookup(match => match.Status == MatchStatus.Live);
        foreach (var match in due[true])
            End(match);
        Start(due[false]);
        foreach (var match in due[false].Where(match => match.Status == MatchStatus.Live && KindOf(match).IsInstant))
            End(match);
    }

    public ClubMatchKind KindOf(ClubMatch match) => world.MatchKinds.Find<ClubMatchKind>(match.Kind);

    /// <summary>
    /// Starts matches together. This fixes the players, the orders, the pitch and the random seed of each.
    /// </summary>
    public void Start(IEnumerable<ClubMatch> fixtures)
    {
        var seededFixtures = fixtures.Select(fixture => (fixture, Seed: world.Dice.Next(1, int.MaxValue))).ToList();
        seededFixtures.ConvertAll(seeded => seeded.fixture).ForEachGuarded(world.Trainings.TrainScheduled, CallOff);
        foreach (
            var (fixture, page, kept) in seededFixtures
                .AsParallel()
                .AsOrdered()
                .Select(seeded => seeded.fixture.Guard(() => Begin(seeded.fixture, seeded.Seed), CallOff))
                .ToList()
        )
        {
            if (world.PlayedMatches.Find(fixture.Id) is { } earlier)
                world.PlayedMatches.Remove(earlier);
            world.PlayedMatches.Add(kept);
            world.Matches.Edit(fixture).Status = MatchStatus.Live;
            fixture.Home.Preparation = page.HomeTeamPreparationBoost;
            fixture.Away.Preparation = page.AwayTeamPreparationBoost;
            KindOf(fixture).OnStarted(fixture);
            if (world.Friendships.IsBetweenFriends(fixture))
                NotifyFriends(fixture);
            var scorecard = live[fixture.Id] = new(() => Scorecard.Of(page));
            _ = world.LongWork.Do(() => scorecard.Value);
            world.EndStep();
        }
    }

    /// <summary>
    /// Tells two friends that they are playing each other, so that they can watch together. They aren't told if they
    /// have only just agreed on the match.
    /// </summary>
    void NotifyFriends(ClubMatch match)
    {
        bool wasPlanned =
            KindOf(match) is not ChallengeMatchKind
            || world.ClubChallenges.Find(match.ChallengeId) is { Matches: [{ StartsAt: > 0 }, ..] };
        if (!wasPlanned || KindOf(match).IsInstant)
            return;
        string occasion =
            match.TieId != 0
                ? world.CupRounds.NameOf(match)
                : (KindOf(match) as ChallengeMatchKind)?.Title ?? "League match";
        foreach (int clubId in match.ClubIds)
            world.Notices.Add(
                world.ManagerOf(clubId),
                $"We're playing {world.Clubs[match.OpponentOf(clubId)].Name}! · {occasion}",
                PageNames.Match,
                match.Id,
                urgentUntil: match.EndsAt
            );
    }

    /// <summary>
    /// Returns the scorecard of a match, or null if it was played with an earlier version of the engine.
    /// </summary>
    public Scorecard? ScorecardOf(ClubMatch fixture)
    {
        if (live.TryGetValue(fixture.Id, out var scorecard))
            return scorecard.Value;
        return world.ReplayOf(fixture) is { } kept ? Scorecard.Of(kept.LoadBeginning()) : null;
    }

    /// <summary>
    /// Drops the cached scorecard and events of a running match, because its stored initial state has changed.
    /// </summary>
    public void DropCache(ClubMatch fixture)
    {
        live.Remove(fixture.Id);
        world.Broadcasts.DropCache(fixture);
    }

    /// <summary>
    /// Simulates a running match again, because it was started with an earlier version of the engine. The result may
    /// change, but nobody has seen it yet.
    /// </summary>
    public Scorecard Restart(ClubMatch fixture)
    {
        Start([fixture]);
        return live[fixture.Id].Value;
    }

    /// <summary>Calls off a match that has caused an error, so that the other matches can still be played.</summary>
    void CallOff(ClubMatch fixture)
    {
        live.Remove(fixture.Id);
        world.Matches.Edit(fixture).Status = MatchStatus.Ended;
        fixture.WinnerId = Match.NoTeam;
        fixture.Result = Match.CalledOff;
        KindOf(fixture).OnCalledOff(fixture);
        foreach (int clubId in fixture.ClubIds)
        {
            var opponent = world.Clubs[fixture.OpponentOf(clubId)];
            world.Notices.Add(
                world.ManagerOf(clubId),
                $"Our match against {opponent.Name} couldn't be played, so nobody won. We're sorry!",
                PageNames.Team,
                opponent.Id
            );
        }
        world.Lineups.RemoveForMatch(fixture.Id);
    }

    public void End(ClubMatch fixture) => new[] { fixture }.ForEachGuarded(Finish, CallOff);

    void Finish(ClubMatch fixture)
    {
        var scorecard = ScorecardOf(fixture) ?? Restart(fixture);
        live.Remove(fixture.Id);
        world.Matches.Edit(fixture).Status = MatchStatus.Ended;
        fixture.WinnerId = scorecard.WinnerId;
        fixture.Result = scorecard.Result;
        (fixture.PlayerOfTheMatchId, fixture.PlayerOfTheMatch) = scorecard.Best;
        var followed = fixture
            .ClubIds.Where(world.IsHumanClub)
            .Select(clubId =>
                (Score: fixture.ScoreOf(clubId), Gains: world.Achievements.TrackProgress(world.ManagerOf(clubId)))
            )
            .ToList();
        // both scores must be known before the result is recorded for either club
        foreach (var innings in new[] { scorecard.First, scorecard.Second })
        {
            var score = fixture.ScoreOf(innings.BattingTeamId);
            score.Runs = innings.TotalRuns;
            score.Wickets = innings.TotalWickets;
            score.Balls = innings.TotalBalls;
        }
        RecordResultFor(fixture, fixture.HomeId, scorecard);
        RecordResultFor(fixture, fixture.AwayId, scorecard);
        KindOf(fixture).Close(fixture);
        world.MatchPerformances.RecordMatch(fixture, scorecard);
        foreach (var (score, gains) in followed)
            score.Achievements = gains();
        world.Lineups.RemoveForMatch(fixture.Id);
    }

    (ClubMatch Fixture, MatchViewPage Beginning, PlayedMatch Kept) Begin(ClubMatch fixture, int seed)
    {
        var home = world.Clubs[fixture.HomeId];
        var away = world.Clubs[fixture.AwayId];
        var match = new Match
        {
            Id = fixture.Id,
            Type = fixture.Kind,
            PlayersPerSide = LineupRules.Eleven,
            MaxWickets = LineupRules.Eleven - 1,
            TotalOvers = KindOf(fixture).Overs,
        };
        MatchCards.FillSides(match, fixture, world);
        world.Stadiums.SetGround(match, home, fixture);
        var page = new MatchViewPage
        {
            Match = match,
            Seed = seed,
            EngineVersion = MatchFlow.Version,
        };
        (match.HomeTeamMatchOrder, match.HomeTeamBowlFirstOrder, match.HomeTeamPlayers, page.HomeTeamPreparationBoost) =
            SideOf(home, away);
        (match.AwayTeamMatchOrder, match.AwayTeamBowlFirstOrder, match.AwayTeamPlayers, page.AwayTeamPreparationBoost) =
            SideOf(away, home);
        return (fixture, page, PlayedMatch.Of(page));

        (MatchOrder, MatchOrder?, List<Player>, int Boost) SideOf(Club club, Club opponent)
        {
            var squad = world.AvailableOf(club, fixture);
            if (club == away && fixture.AllStarLeagueId != 0)
                return (
                    AutoLineup.Choose(squad, match.PitchDetails),
                    null,
                    squad.ConvertAll(player => player.ForMatch()),
                    0
                );
            var order = world.Lineups.Of(club, fixture, squad, match.PitchDetails, opponent);
            var second = world.IsHumanClub(club.Id)
                ? world.Lineups.Of(club, fixture, squad, match.PitchDetails, opponent, batsSecond: true)
                : null;
            var named = order
                .BattingPositions.Concat(second?.BattingPositions ?? [])
                .Select(place => place.PlayerId)
                .ToHashSet();
            int boost = world.Preparations.BoostOf(club, fixture);
            foreach (var player in squad)
                player.FormBoostPercentage += boost;
            KindOf(fixture).AdjustPlayers(fixture, club, squad);
            return (
                order,
                second,
                [.. squad.Where(player => named.Contains(player.Id)).Select(player => player.ForMatch())],
                boost
            );
        }
    }

    /// <summary>Records a match for one of the two clubs and its players.</summary>
    void RecordResultFor(ClubMatch fixture, int clubId, Scorecard scorecard)
    {
        var (own, other) = scorecard.Of(clubId);
        foreach (var batsman in own.BattingScoreCard)
        {
            var figures = new Figures();
            figures.Add(batsman.PlayerId, own, other, isPlayerOfMatch: batsman.PlayerId == fixture.PlayerOfTheMatchId);
            if (fixture.LeagueId != 0)
                world.Statistics.AddMatch(
                    batsman.PlayerId,
                    batsman.PlayerName,
                    clubId,
                    world.Leagues[fixture.LeagueId],
                    figures
                );
            if (world.Cricketers.Find(batsman.PlayerId) is not { } player)
                continue;
            world.SquadLog.ApplyAndLog(player, () =>
                world.PlayerDevelopment.ApplyMatch(
                    player,
                    figures,
                    PlayerDevelopment.ExperienceOf(player.Id, own),
                    KindOf(fixture).TirednessFrom(fixture)
                )
            );
        }
        KindOf(fixture).RecordResult(fixture, world.Clubs[clubId], own, other);
    }

    /// <summary>Removes the finished matches of earlier seasons, except those of the latest cups.</summary>
    public void RemoveBefore(int season)
    {
        foreach (
            var match in world
                .Matches.Where(match =>
                    match.Season < season && match.Status == MatchStatus.Ended && !world.CupRounds.ShouldKeep(match)
                )
                .ToList()
        )
        {
            world.Rivalries.AddDeletedMatch(match);
            world.Matches.Remove(match);
            if (world.Chats.MatchOf(Chats.BoxOf(match)) == null)
                world.Chats.Close(Chats.BoxOf(match));
            if (world.PlayedMatches.Find(match.Id) is { } played)
                world.PlayedMatches.Remove(played);
        }
    }
}

/// <summary>The innings and orders of both sides in a match, the number of its events, and its result.</summary>
sealed record Scorecard(
    MatchInnings First,
    MatchInnings Second,
    MatchOrder Home,
    MatchOrder Away,
    int EventCount,
    int WinnerId,
    string Result,
    (int Id, string Name) Best
)
{
    /// <summary>Returns the innings in which a club batted, and the one in which its opponent did.</summary>
    public (MatchInnings Own, MatchInnings Other) Of(int clubId) =>
        First.BattingTeamId == clubId ? (First, Second) : (Second, First);

    /// <summary>
    /// Simulates a match from its beginning. This changes the given object, which can't be used for anything else
    /// afterwards.
    /// </summary>
    public static Scorecard Of(MatchViewPage beginning)
    {
        var match = beginning.Match;
        int events = MatchSimulation.SimulateWholeMatch(
            match,
            new() { Dice = new((ulong)beginning.Seed) },
            keepsEvents: false
        );
        return new(
            match.FirstInnings,
            match.SecondInnings,
            match.HomeTeamMatchOrder,
            match.AwayTeamMatchOrder,
            events,
            match.WinnerTeamId,
            match.ResultMessage,
            (match.PlayerOfTheMatchId, match.PlayerOfTheMatchName)
        );
    }
}

sealed partial class World
{
    public ClubMatches ClubMatches => field ??= Component<ClubMatches>();
}
