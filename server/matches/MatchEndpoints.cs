namespace Vantrel.Server;

/// <summary>The operations for matches between clubs: before, during and after play.</summary>
sealed class MatchEndpoints : Endpoints
{
    const int MaxTracked = 12;

    public MatchEndpoints(World world)
        : base(world)
    {
        Map((int id, int till) => ApiHelper.GetMatch(id, till)).To(OpenMatch);
        Map(ApiHelper.GetMatchEvents).To(FollowMatch);
        Map(ApiHelper.GetMatchInnings).To((manager, id) => ShowScorecards(FindBegun(id)));
        Map(ApiHelper.GetMatchTracker).To(ShowTracker);
    }

    ClubMatch Find(int id) => World.Matches.Find(id) ?? throw new Refusal("This match is no longer available.");

    ClubMatch FindBegun(int id)
    {
        var match = Find(id);
        return match.Status == MatchStatus.Future ? throw new Refusal("This match hasn't begun.") : match;
    }

    /// <param name="till">The number of events to show of a match that is being replayed, or 0 to show its current
    /// state.</param>
    MatchViewPage OpenMatch(Manager manager, int id, int till)
    {
        var fixture = Find(id);
        var page = CreatePage(manager, fixture, till);
        MarkNoticesRead(manager, fixture, isReplay: till != 0);
        return page;
    }

    MatchViewPage CreatePage(Manager manager, ClubMatch fixture, int till)
    {
        bool hasBegun = fixture.Status != MatchStatus.Future;
        var page = new MatchViewPage
        {
            Match = hasBegun ? GetBegun(fixture, till) : MatchCards.CreateFor(ClubOf(manager), fixture, World),
            BookmarkId = World.Bookmarks.IdOf(manager, "Match", fixture.Id),
            UnreadMessages = World.ChatNews.CountUnread(manager, Chats.BoxOf(fixture)),
        };
        if (hasBegun)
            AddPlans(page, fixture);
        else
            AddPreview(page, manager, fixture);
        return page;
    }

    /// <summary>Marks the notices about a match as read, because the manager has opened its page.</summary>
    void MarkNoticesRead(Manager manager, ClubMatch fixture, bool isReplay)
    {
        World.Notices.MarkRead(manager, PageNames.Lineup, fixture.Id);
        if (fixture.Status == MatchStatus.Future)
            World.Notices.MarkRead(manager, PageNames.Match, fixture.Id);
        else if (fixture.Status == MatchStatus.Live)
            World.Notices.Withdraw(manager, PageNames.Match, fixture.Id);
        else if (!isReplay)
            World.LeagueNews.MarkResultSeen(manager, fixture);
    }

    Match GetBegun(ClubMatch fixture, int till) => till > 0 ? GetReplay(fixture, till) : GetPlayedSoFar(fixture);

    /// <summary>Returns a match with everything that has been played so far.</summary>
    Match GetPlayedSoFar(ClubMatch fixture)
    {
        if (fixture.Status == MatchStatus.Ended)
            return GetEnded(fixture);
        var broadcast = World.Broadcasts.GetCurrent(fixture);
        var match = broadcast.Match;
        // Fill may advance the broadcast by a ball, so the events are only counted afterwards
        MatchCards.Fill(match, fixture, World);
        match.LoadedEventCount = broadcast.Events.Count;
        match.Events = [];
        return match;
    }

    /// <summary>
    /// Returns a match that is over, with all its events, or with its result only if it can't be replayed any more.
    /// </summary>
    Match GetEnded(ClubMatch fixture)
    {
        if (World.ReplayOf(fixture) is not { } playedMatch)
        {
            var result = MatchCards.Create(fixture, World);
            result.StadiumName = Stadiums.NameOf(World.Clubs[fixture.HomeId]);
            result.AreScorecardsDeleted = true;
            return result;
        }
        var events = playedMatch.Replay(out var match);
        match.Events = [.. events];
        MatchCards.Fill(match, fixture, World);
        return match;
    }

    /// <summary>Returns only the scorecards, for clients that request them separately.</summary>
    ScorecardsData ShowScorecards(ClubMatch fixture)
    {
        var match = GetPlayedSoFar(fixture);
        return new()
        {
            Innings = new() { FirstInnings = match.FirstInnings, SecondInnings = match.SecondInnings },
        };
    }

    /// <summary>
    /// Returns a match as it was after the given number of events. Nothing in it reveals what happened next.
    /// </summary>
    Match GetReplay(ClubMatch fixture, int till)
    {
        if (fixture.Status == MatchStatus.Live)
            till = Math.Min(till, World.Broadcasts.GetCurrent(fixture).Events.Count);
        var playedMatch = World.ReplayOf(fixture) ?? throw new Refusal(Refusals.OnlyResultIsKnown);
        var events = playedMatch.Replay(out var match);
        match.Events = [.. events.Take(till)];
        match.LoadedEventCount = match.Events.Count;
        MatchCards.Fill(match, fixture, World, playedSoFar: match);
        return match;
    }

    /// <summary>Adds what can be expected of a match that hasn't begun, and who cheers for which side.</summary>
    void AddPreview(MatchViewPage page, Manager manager, ClubMatch fixture)
    {
        double homeChance = World.Preparations.WinChanceOf(World.Clubs[fixture.HomeId], fixture);
        page.HomeTeamChance = Strength.PercentOf(homeChance) / 100f;
        var match = page.Match;
        World.Stadiums.SetGround(match, ClubOf(manager), fixture);
        var home = ExpectLineup(fixture.HomeId, manager, fixture, match.PitchDetails);
        match.HomeTeamPlayers = home.Batsmen;
        page.HomeTeamBowlingOrder = home.Bowlers;
        page.HomeTeamTossPreference = home.TossPreference;
        var away = ExpectLineup(fixture.AwayId, manager, fixture, match.PitchDetails);
        match.AwayTeamPlayers = away.Batsmen;
        page.AwayTeamBowlingOrder = away.Bowlers;
        page.AwayTeamTossPreference = away.TossPreference;
        World.Cheers.AddCheersTo(page, manager, fixture);
    }

    /// <summary>
    /// Returns the expected line-up of a club: the manager's own as it is set, and the opponent's as
    /// <see cref="AutoLineup"/> would choose it.
    /// </summary>
    /// <returns>The toss preference is empty for the opponent.</returns>
    (List<Player> Batsmen, List<Player> Bowlers, string TossPreference) ExpectLineup(
        int clubId,
        Manager manager,
        ClubMatch fixture,
        PitchDetails pitch
    )
    {
        var club = World.Clubs[clubId];
        bool isOwn = clubId == manager.ClubId;
        var squad = World.AvailableOf(club, fixture);
        var order = isOwn
            ? World.Lineups.OrdersFor(club, fixture, squad, pitch).BatFirst
            : AutoLineup.Choose(squad, pitch, temper: AutoLineup.TemperOf(clubId, fixture));
        var visibleSquad = World.SideFor(manager, squad);
        var batsmen = AutoLineup.ChooseBatsmen(order, visibleSquad);
        var bowlers = AutoLineup.ChooseBowlers(order, visibleSquad);
        return (batsmen, bowlers, isOwn ? DescribeToss(order) : "");
    }

    static string DescribeToss(MatchOrder order) => order.Toss == Lineups.BatFirst ? "Bat first" : "Bowl first";

    /// <summary>
    /// Adds how both sides had prepared, and the levels of aggression that they had planned. These are no secret once
    /// the match has begun.
    /// </summary>
    static void AddPlans(MatchViewPage page, ClubMatch fixture)
    {
        page.HomeTeamPreparationBoost = fixture.Home.Preparation;
        page.AwayTeamPreparationBoost = fixture.Away.Preparation;
        var match = page.Match;
        bool isHomeBattingFirst = match.FirstInnings.BattingTeamId == match.HomeTeamId;
        var first = isHomeBattingFirst ? match.HomeTeamMatchOrder : match.AwayTeamMatchOrder;
        var second = isHomeBattingFirst ? match.AwayTeamMatchOrder : match.HomeTeamMatchOrder;
        page.AggressionInPhase1 = first.AggressionInPhase1;
        page.AggressionInPhase2 = first.AggressionInPhase2;
        page.AggressionInPhase3 = first.AggressionInPhase3;
        page.AggressionInPhase4 = first.AggressionInPhase4;
        page.AggressionInPhase5 = first.AggressionInPhase5;
        page.BatSecondAggressionInPhase1 = second.AggressionInPhase1;
        page.BatSecondAggressionInPhase2 = second.AggressionInPhase2;
        page.BatSecondAggressionInPhase3 = second.AggressionInPhase3;
        page.BatSecondAggressionInPhase4 = second.AggressionInPhase4;
        page.BatSecondAggressionInPhase5 = second.AggressionInPhase5;
    }

    /// <summary>Sends events to a manager who is following a match, or watching it afterwards.</summary>
    /// <param name="from">The number of events that the manager has received already.</param>
    /// <param name="to">The number of the last event to return, or 0 for all that have happened.</param>
    MatchEventsData FollowMatch(Manager manager, int id, int from, int to)
    {
        var fixture = FindBegun(id);
        bool wantsAll = to <= 0;
        if (fixture.Status == MatchStatus.Live)
            World.Broadcasts.GetCurrent(fixture).Watchers.Add(manager.Id);
        else if (wantsAll)
            World.LeagueNews.MarkResultSeen(manager, fixture);
        return GetEvents(fixture, from, wantsAll ? int.MaxValue : to);
    }

    MatchEventsData GetEvents(ClubMatch fixture, int from, int to)
    {
        var events =
            fixture.Status == MatchStatus.Live
                ? World.Broadcasts.GetCurrent(fixture).Events
                : GetPlayedSoFar(fixture).Events;
        int end = Math.Min(to, events.Count);
        int start = Math.Clamp(from, 0, end);
        return new()
        {
            Events = events.GetRange(start, end - start),
            LoadedEventCount = end,
            HasMatchEnded = fixture.Status == MatchStatus.Ended,
        };
    }

    /// <summary>
    /// Lists the running and latest matches of the manager's club and league, and the matches that friends are playing
    /// now.
    /// </summary>
    MatchTrackerPage ShowTracker(Manager manager)
    {
        var club = ClubOf(manager);
        var leagueMatches = club.LeagueId == 0 ? [] : World.MatchesIn[club.LeagueId];
        var friendsMatches = World
            .Friendships.FriendsOf(manager)
            .Where(friend => !friend.IsComputer)
            .SelectMany(friend => World.MatchesOf(friend.ClubId))
            .Where(match => match.Status == MatchStatus.Live)
            .ToHashSet();
        var matches = World
            .MatchesOf(club.Id)
            .Union(leagueMatches)
            .Union(friendsMatches)
            .Where(match => match.Status != MatchStatus.Future)
            .OrderByDescending(match => match.Status == MatchStatus.Live)
            .ThenByDescending(match => match.StartsAt)
            .ThenByDescending(match => match.Has(club.Id))
            .ThenByDescending(friendsMatches.Contains)
            // the match of a club's first team comes before those of its other teams
            .ThenBy(match => World.CupRounds.CupOf(match)?.Level);
        return new() { Matches = [.. matches.Take(MaxTracked).Select(CreateTracked)] };
    }

    Match CreateTracked(ClubMatch fixture)
    {
        var card = MatchCards.Create(fixture, World);
        if (fixture.Status == MatchStatus.Live)
            card.RecentEvents = World.Broadcasts.GetCurrent(fixture).Recent;
        return card;
    }
}
