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
    readonly Dictionary<int, Lazy<Scorecard>> liveScorecards = [];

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

    /// <summary>The planned and live matches outside the leagues.</summary>
    List<ClubMatch> UnfinishedMatches => world.ArrangedMatches[true];

    public long Due => UnfinishedMatches.Select(DueOf).DefaultIfEmpty(long.MaxValue).Min();

    public void Run()
    {
        var dueMatches = UnfinishedMatches.FindAll(match => DueOf(match) <= world.Now);
        var endingMatches = dueMatches.FindAll(match => match.Status == MatchStatus.Live);
        var startingMatches = dueMatches.FindAll(match => match.Status != MatchStatus.Live);
        foreach (var match in endingMatches)
            End(match);
        Start(startingMatches);
        foreach (var match in startingMatches.Where(match => KindOf(match).IsInstant))
            End(match);
    }

    public ClubMatchKind KindOf(ClubMatch match) => world.MatchKinds.Find<ClubMatchKind>(match.Kind);

    /// <summary>
    /// Starts matches together. This fixes the players, the orders, the pitch and the random seed of each.
    /// </summary>
    public void Start(IEnumerable<ClubMatch> fixtures)
    {
        // the seeds are drawn in advance, because the matches begin on several threads, in no particular order
        var seededFixtures = fixtures
            .Select(fixture => (Fixture: fixture, Seed: world.Dice.Next(1, int.MaxValue)))
            .ToList();
        seededFixtures.ConvertAll(seeded => seeded.Fixture).ForEachGuarded(world.Trainings.TrainScheduled, CallOff);
        var begunMatches = seededFixtures
            .AsParallel()
            .AsOrdered()
            .Select(seeded => seeded.Fixture.Guard(() => Begin(seeded.Fixture, seeded.Seed), CallOff))
            .ToList();
        foreach (var (fixture, beginning, playedMatch) in begunMatches)
        {
            fixture.Guard(_ => RecordStart(fixture, beginning, playedMatch), CallOff);
            // updates the indexes, which are slow to use while many changes are pending
            world.EndStep();
        }
    }

    /// <summary>Stores how a match has begun, tells the managers, and starts to simulate it.</summary>
    void RecordStart(ClubMatch fixture, MatchViewPage beginning, PlayedMatch playedMatch)
    {
        world.PlayedMatches.Add(playedMatch);
        world.Matches.Edit(fixture).Status = MatchStatus.Live;
        fixture.Home.Preparation = beginning.HomeTeamPreparationBoost;
        fixture.Away.Preparation = beginning.AwayTeamPreparationBoost;
        KindOf(fixture).OnStarted(fixture);
        world.Steps.Run(this, () => NotifyFriends(fixture));
        var scorecard = new Lazy<Scorecard>(() => Scorecard.Create(beginning));
        liveScorecards[fixture.Id] = scorecard;
        _ = world.LongWork.Run(() => scorecard.Value);
    }

    /// <summary>Whether a challenge was for a certain time, instead of beginning as soon as it was accepted.</summary>
    bool HasStartingTime(int challengeId) =>
        world.ClubChallenges.Find(challengeId)?.Matches.FirstOrDefault() is { StartsOnAcceptance: false };

    /// <summary>
    /// Tells two friends that they are playing each other, so that they can watch together. They aren't told if they
    /// have only just agreed on the match.
    /// </summary>
    void NotifyFriends(ClubMatch match)
    {
        if (!world.Friendships.IsBetweenFriends(match))
            return;
        var kind = KindOf(match);
        bool hasJustBeenAgreed = kind is ChallengeMatchKind && !HasStartingTime(match.ChallengeId);
        if (hasJustBeenAgreed || kind.IsInstant)
            return;
        string occasion = DescribeOccasion(match);
        foreach (int clubId in match.ClubIds)
            world.Notices.Add(
                world.ManagerOf(clubId),
                $"We're playing {world.Clubs[match.OpponentOf(clubId)].Name}! · {occasion}",
                PageNames.Match,
                match.Id,
                urgentUntil: match.EndsAt
            );
    }

    string DescribeOccasion(ClubMatch match)
    {
        if (match.TieId != 0)
            return world.CupRounds.NameOf(match);
        return KindOf(match) is ChallengeMatchKind challenge ? challenge.Title : "League match";
    }

    /// <summary>Returns the scorecard of a match, or null if it is <see cref="PlayedMatch.IsOutdated"/>.</summary>
    public Scorecard? ScorecardOf(ClubMatch fixture)
    {
        if (liveScorecards.TryGetValue(fixture.Id, out var scorecard))
            return scorecard.Value;
        return world.ReplayOf(fixture) is { } playedMatch
            ? Scorecard.Create(playedMatch.LoadBeginning(), playedMatch.Course)
            : null;
    }

    /// <summary>
    /// Drops the cached scorecard and events of a running match, because its stored initial state has changed.
    /// </summary>
    public void DropCache(ClubMatch fixture)
    {
        liveScorecards.Remove(fixture.Id);
        world.Broadcasts.DropCache(fixture);
    }

    /// <summary>
    /// Simulates a running match again, because it was started with an earlier version of the engine. Its players,
    /// orders, pitch and random seed stay the same. The result may change, but nobody has seen it yet.
    /// </summary>
    public Scorecard Restart(ClubMatch fixture)
    {
        if (world.PlayedMatches.Find(fixture.Id) is not { } outdated)
        {
            // the oldest worlds haven't stored how a running match began. And if an instant match fails at its end, its
            // start is undone, too
            Start([fixture]);
            return liveScorecards[fixture.Id].Value;
        }
        var beginning = outdated.LoadBeginning();
        beginning.EngineVersion = MatchSimulation.Version;
        world.PlayedMatches.Remove(outdated);
        world.PlayedMatches.Add(PlayedMatch.Create(beginning));
        return Scorecard.Create(beginning);
    }

    /// <summary>Calls off a match that has caused an error, so that the other matches can still be played.</summary>
    void CallOff(ClubMatch fixture) => fixture.Guard(CallOffAndNotify, SetAside);

    /// <summary>
    /// Postpones a match that can't even be called off, so that its cup can go on once the fault is gone. Leagues don't
    /// wait for it.
    /// </summary>
    void SetAside(ClubMatch fixture)
    {
        if (fixture.IsInLeague)
            Cancel(fixture);
        else
            world.Matches.Edit(fixture).StartsAt += WorldClock.Day;
    }

    /// <summary>Ends a match without a result, and without telling anybody.</summary>
    public void Cancel(ClubMatch fixture)
    {
        liveScorecards.Remove(fixture.Id);
        world.Matches.Edit(fixture).Status = MatchStatus.Ended;
        fixture.WinnerId = Match.NoTeam;
        fixture.Result = Match.CalledOff;
    }

    void CallOffAndNotify(ClubMatch fixture)
    {
        Cancel(fixture);
        KindOf(fixture).CountOnly(fixture);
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

    public void End(ClubMatch fixture) => fixture.Guard(Finish, CountOnly);

    /// <summary>Counts the result of a match whose rewards or other effects have caused an error.</summary>
    void CountOnly(ClubMatch fixture) =>
        fixture.Guard(
            _ =>
            {
                StoreResult(fixture);
                KindOf(fixture).CountOnly(fixture);
                world.Lineups.RemoveForMatch(fixture.Id);
            },
            CallOff
        );

    /// <summary>Ends a match, and records it for both clubs, their players and their managers.</summary>
    void Finish(ClubMatch fixture)
    {
        var scorecard = StoreResult(fixture);
        var trackedClubs = fixture
            .ClubIds.Where(world.IsHumanClub)
            .Select(clubId => (ClubId: clubId, GetGains: world.Achievements.TrackProgress(world.ManagerOf(clubId))))
            .ToList();
        RecordResultFor(fixture, fixture.HomeId, scorecard);
        RecordResultFor(fixture, fixture.AwayId, scorecard);
        KindOf(fixture).Close(fixture);
        world.MatchPerformances.RecordMatch(fixture, scorecard);
        foreach (var (clubId, getGains) in trackedClubs)
            fixture.ScoreOf(clubId).Achievements = getGains();
        world.Lineups.RemoveForMatch(fixture.Id);
    }

    /// <summary>Stores the result of a match. It has no effects until it is recorded for both clubs.</summary>
    Scorecard StoreResult(ClubMatch fixture)
    {
        // there is no scorecard if the match began with an earlier version of the engine: it is then simulated again
        var scorecard = ScorecardOf(fixture) ?? Restart(fixture);
        liveScorecards.Remove(fixture.Id);
        SetResult(world.Matches.Edit(fixture), scorecard);
        world.PlayedMatches.Edit(world.PlayedMatches[fixture.Id]).Course = scorecard.Course;
        return scorecard;
    }

    static void SetResult(ClubMatch fixture, Scorecard scorecard)
    {
        fixture.Status = MatchStatus.Ended;
        fixture.WinnerId = scorecard.WinnerId;
        fixture.Result = scorecard.Result;
        (fixture.PlayerOfTheMatchId, fixture.PlayerOfTheMatch) = scorecard.Best;
        SetScore(fixture, scorecard.First);
        SetScore(fixture, scorecard.Second);
    }

    static void SetScore(ClubMatch fixture, MatchInnings innings)
    {
        var score = fixture.ScoreOf(innings.BattingTeamId);
        score.Runs = innings.TotalRuns;
        score.Wickets = innings.TotalWickets;
        score.Balls = innings.TotalBalls;
    }

    /// <summary>Prepares a match, so that it can be simulated. Several threads may call this at once.</summary>
    (ClubMatch Fixture, MatchViewPage Beginning, PlayedMatch PlayedMatch) Begin(ClubMatch fixture, int seed)
    {
        var home = world.Clubs[fixture.HomeId];
        var away = world.Clubs[fixture.AwayId];
        var match = CreateMatch(fixture);
        var pitch = match.PitchDetails;
        var homeSide = CreateSide(fixture, home, opponent: away, pitch);
        match.HomeTeamMatchOrder = homeSide.Order;
        match.HomeTeamBowlFirstOrder = homeSide.BowlFirstOrder;
        match.HomeTeamPlayers = homeSide.Players;

        bool isAgainstAllStars = fixture.AllStarLeagueId != 0;
        var awaySide = isAgainstAllStars
            ? CreateAllStarSide(fixture, away, pitch)
            : CreateSide(fixture, away, opponent: home, pitch);
        match.AwayTeamMatchOrder = awaySide.Order;
        match.AwayTeamBowlFirstOrder = awaySide.BowlFirstOrder;
        match.AwayTeamPlayers = awaySide.Players;

        var beginning = new MatchViewPage
        {
            Match = match,
            Seed = seed,
            EngineVersion = MatchSimulation.Version,
            HomeTeamPreparationBoost = homeSide.Boost,
            AwayTeamPreparationBoost = awaySide.Boost,
        };
        return (fixture, beginning, PlayedMatch.Create(beginning));
    }

    /// <summary>Creates a match with its rules, the names of both sides, and the ground, but without players.</summary>
    Match CreateMatch(ClubMatch fixture)
    {
        var match = new Match
        {
            Id = fixture.Id,
            Type = fixture.Kind,
            PlayersPerSide = LineupRules.Eleven,
            MaxWickets = LineupRules.Eleven - 1,
            TotalOvers = KindOf(fixture).Overs,
        };
        MatchCards.FillSides(match, fixture, world);
        world.Stadiums.SetGround(match, world.Clubs[fixture.HomeId], fixture);
        return match;
    }

    /// <summary>A side's line-up, and the players in it.</summary>
    /// <param name="BowlFirstOrder">Null if it doesn't differ from <paramref name="Order"/>.</param>
    /// <param name="Boost">The percentage by which the manager's preparation has made the players stronger.</param>
    sealed record PreparedSide(MatchOrder Order, MatchOrder? BowlFirstOrder, List<Player> Players, int Boost);

    /// <summary>Chooses a club's line-up for a match, and prepares the players in it.</summary>
    PreparedSide CreateSide(ClubMatch fixture, Club club, Club opponent, PitchDetails pitch)
    {
        var squad = world.AvailableOf(club, fixture);
        // only human managers can plan a different order for bowling first
        var managersOrders = world.IsHumanClub(club.Id) ? world.Lineups.OrdersFor(club, fixture, squad, pitch) : null;
        var order = managersOrders?.BatFirst ?? world.Lineups.ChooseFor(club, fixture, squad, pitch, opponent);
        int boost = world.Preparations.BoostOf(club, fixture);
        foreach (var player in squad)
            player.FormBoostPercentage += boost;
        KindOf(fixture).AdjustPlayers(fixture, club, squad);
        var playerIds = order.BattingOrder.ToHashSet();
        var players = squad.Where(player => playerIds.Contains(player.Id)).Select(player => player.CopyForMatch());
        return new(order, managersOrders?.BowlFirst, [.. players], boost);
    }

    /// <summary>Like <see cref="CreateSide"/>, but for the all-stars whom a club represents.</summary>
    PreparedSide CreateAllStarSide(ClubMatch fixture, Club club, PitchDetails pitch)
    {
        var squad = world.AvailableOf(club, fixture);
        var order = AutoLineup.Choose(squad, pitch);
        var players = squad.ConvertAll(player => player.CopyForMatch());
        return new(order, BowlFirstOrder: null, players, Boost: 0);
    }

    /// <summary>Records a match for one of the two clubs and its players.</summary>
    void RecordResultFor(ClubMatch fixture, int clubId, Scorecard scorecard)
    {
        var (own, other) = scorecard.InningsOf(clubId);
        var kind = KindOf(fixture);
        foreach (var batsman in own.BattingScoreCard)
        {
            var figures = new Figures();
            bool isPlayerOfMatch = batsman.PlayerId == fixture.PlayerOfTheMatchId;
            figures.Add(batsman.PlayerId, own, other, isPlayerOfMatch);
            if (fixture.IsInLeague)
            {
                var league = world.Leagues[fixture.LeagueId];
                world.Statistics.AddMatch(batsman.PlayerId, batsman.PlayerName, clubId, league, figures);
            }
            if (kind.ChangesPlayers && world.Cricketers.Find(batsman.PlayerId) is { } player)
                DevelopPlayer(player, fixture, own, figures);
        }
        kind.RecordResult(fixture, world.Clubs[clubId], own, other);
    }

    /// <summary>Changes a player's experience, form and fitness after a match.</summary>
    void DevelopPlayer(Cricketer player, ClubMatch fixture, MatchInnings own, Figures figures)
    {
        int experience = PlayerDevelopment.ExperienceOf(player.Id, own);
        float tiredness = KindOf(fixture).TirednessFrom(fixture);
        world.SquadLog.ApplyAndLog(player, () =>
            world.PlayerDevelopment.ApplyMatch(player, figures, experience, tiredness)
        );
    }

    /// <summary>Removes the finished matches of earlier seasons, except those of the latest cups.</summary>
    public void RemoveBefore(int season) =>
        world
            .Matches.Where(match => match.Season < season && match.Status == MatchStatus.Ended)
            .Where(match => !world.CupRounds.ShouldKeep(match))
            .ForEachGuarded(Remove, world.Matches.Remove);

    void Remove(ClubMatch match)
    {
        world.Rivalries.AddDeletedMatch(match);
        world.Matches.Remove(match);
        // the matches of a series share a chat, which stays open until the last of them has been removed
        int chat = Chats.BoxOf(match);
        bool isChatStillUsed = world.Chats.MatchOf(chat) != null;
        if (!isChatStillUsed)
            world.Chats.DeleteChat(chat);
        if (world.PlayedMatches.Find(match.Id) is { } playedMatch)
            world.PlayedMatches.Remove(playedMatch);
    }
}

/// <summary>The innings and orders of both sides in a match, the number of its events, and its result.</summary>
/// <param name="Course">See <see cref="PlayedMatch.Course"/>.</param>
sealed record Scorecard(
    MatchInnings First,
    MatchInnings Second,
    MatchOrder Home,
    MatchOrder Away,
    int EventCount,
    int WinnerId,
    string Result,
    (int Id, string Name) Best,
    string Course
)
{
    /// <summary>Returns the innings in which a club batted, and the one in which its opponent did.</summary>
    public (MatchInnings Own, MatchInnings Other) InningsOf(int clubId) =>
        First.BattingTeamId == clubId ? (First, Second) : (Second, First);

    /// <summary>Plays a whole match: see <see cref="PlayedMatch.Play"/>.</summary>
    public static Scorecard Create(MatchViewPage beginning, string course = "")
    {
        var match = beginning.Match;
        var events = PlayedMatch.Play(beginning, course, hasCommentary: false).ToList();
        if (course == "")
            course = CompressedJson.Write(MatchCourse.Of(match, events));
        return new(
            match.FirstInnings,
            match.SecondInnings,
            match.HomeTeamMatchOrder,
            match.AwayTeamMatchOrder,
            events.Count,
            match.WinnerTeamId,
            match.ResultMessage,
            Best: (match.PlayerOfTheMatchId, match.PlayerOfTheMatchName),
            course
        );
    }
}

sealed partial class World
{
    public ClubMatches ClubMatches => field ??= Component<ClubMatches>();
}
