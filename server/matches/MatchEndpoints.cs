namespace Vantrel.Server;

/// <summary>The operations for matches between clubs: before, during and after play.</summary>
sealed class MatchEndpoints : Endpoints
{
    const int MaxTracked = 12;

    public MatchEndpoints(World world)
        : base(world)
    {
        Map((int id, int till) => ApiHelper.GetMatch(id, till)).To(Show);
        Map(ApiHelper.GetMatchEvents).To(GetEvents);
        Map(ApiHelper.GetMatchInnings).To((manager, id) => ShowCards(FindBegun(id)));
        Map(ApiHelper.GetMatchTracker).To(Track);
    }

    ClubMatch Find(int id) => World.Matches.Find(id) ?? throw new Refusal("This match is no longer available.");

    ClubMatch FindBegun(int id) =>
        Find(id) is { Status: not MatchStatus.Future } match ? match : throw new Refusal("This match hasn't begun.");

    /// <param name="till">The number of events to show of a match that is being replayed, or 0 to show its current
    /// state.</param>
    MatchViewPage Show(Manager manager, int id, int till)
    {
        var fixture = Find(id);
        var page = new MatchViewPage
        {
            Match =
                fixture.Status == MatchStatus.Future ? MatchCards.CreateFor(ClubOf(manager), fixture, World)
                : till > 0 ? GetReplay(fixture, till)
                : GetPlayedSoFar(fixture),
            BookmarkId = World.Bookmarks.IdOf(manager, "Match", id),
            UnreadMessages = World.ChatNews.CountUnread(manager, Chats.BoxOf(fixture)),
        };
        if (fixture.Status == MatchStatus.Ended && till == 0)
            World.LeagueNews.MarkResultSeen(manager, fixture);
        World.Notices.MarkRead(manager, PageNames.Lineup, id);
        if (fixture.Status == MatchStatus.Live)
            World.Notices.Withdraw(manager, PageNames.Match, id);
        if (fixture.Status == MatchStatus.Future)
        {
            World.Notices.MarkRead(manager, PageNames.Match, id);
            page.HomeTeamChance =
                Strength.PercentOf(World.Preparations.WinChanceOf(World.Clubs[fixture.HomeId], fixture)) / 100f;
            AddExpectedLineups(page, manager, fixture);
            World.Cheers.AddCheersTo(page, manager, fixture);
        }
        else
        {
            AddBattingPlans(page);
            page.HomeTeamPreparationBoost = fixture.Home.Preparation;
            page.AwayTeamPreparationBoost = fixture.Away.Preparation;
        }
        return page;
    }

    /// <summary>Returns a match with everything that has been played so far.</summary>
    Match GetPlayedSoFar(ClubMatch fixture)
    {
        if (fixture.Status == MatchStatus.Ended)
        {
            if (World.ReplayOf(fixture) is not { } kept)
            {
                var result = MatchCards.Create(fixture, World);
                result.StadiumName = Stadiums.NameOf(World.Clubs[fixture.HomeId]);
                result.AreScorecardsDeleted = true;
                return result;
            }
            var steps = kept.Replay(out var played);
            played.Events = [.. steps];
            MatchCards.Fill(played, fixture, World);
            return played;
        }
        var broadcast = World.Broadcasts.Of(fixture);
        var match = broadcast.Match;
        // Fill may advance the broadcast by a ball, so the events are only counted afterwards
        MatchCards.Fill(match, fixture, World);
        match.LoadedEventCount = broadcast.Events.Count;
        match.Events = [];
        return match;
    }

    /// <summary>Returns only the scorecards, for clients that request them separately.</summary>
    ScorecardsData ShowCards(ClubMatch fixture)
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
            till = Math.Min(till, World.Broadcasts.Of(fixture).Events.Count);
        var steps = (World.ReplayOf(fixture) ?? throw new Refusal(Refusals.OnlyResultIsKnown)).Replay(out var match);
        match.Events = [.. steps.Take(till)];
        match.LoadedEventCount = match.Events.Count;
        MatchCards.Fill(match, fixture, World, playedSoFar: match);
        return match;
    }

    /// <summary>
    /// Adds the expected line-ups: the manager's own as it is set, and the opponent's as <see cref="AutoLineup"/> would
    /// choose it.
    /// </summary>
    void AddExpectedLineups(MatchViewPage page, Manager manager, ClubMatch fixture)
    {
        var match = page.Match;
        World.Stadiums.SetGround(match, ClubOf(manager), fixture);
        (match.HomeTeamPlayers, page.HomeTeamBowlingOrder, page.HomeTeamTossPreference) = Side(fixture.HomeId);
        (match.AwayTeamPlayers, page.AwayTeamBowlingOrder, page.AwayTeamTossPreference) = Side(fixture.AwayId);

        (List<Player>, List<Player>, string) Side(int clubId)
        {
            var club = World.Clubs[clubId];
            var squad = World.AvailableOf(club, fixture);
            bool isOwn = clubId == manager.ClubId;
            var order = isOwn
                ? World.Lineups.Of(club, fixture, squad, match.PitchDetails)
                : AutoLineup.Choose(squad, match.PitchDetails, temper: clubId);
            squad = World.SideFor(manager, squad);
            return (
                AutoLineup.Batsmen(order, squad),
                AutoLineup.Bowlers(order, squad),
                isOwn
                    ? order.Toss == 0
                        ? "Bat first"
                        : "Bowl first"
                    : ""
            );
        }
    }

    /// <summary>
    /// Adds the levels of aggression that both sides had planned, which are no secret once the match has begun.
    /// </summary>
    static void AddBattingPlans(MatchViewPage page)
    {
        var match = page.Match;
        bool homeBatsFirst = match.FirstInnings.BattingTeamId == match.HomeTeamId;
        int[] first = Levels(homeBatsFirst);
        int[] second = Levels(!homeBatsFirst);
        page.AggressionInPhase1 = first[0];
        page.AggressionInPhase2 = first[1];
        page.AggressionInPhase3 = first[2];
        page.AggressionInPhase4 = first[3];
        page.AggressionInPhase5 = first[4];
        page.BatSecondAggressionInPhase1 = second[0];
        page.BatSecondAggressionInPhase2 = second[1];
        page.BatSecondAggressionInPhase3 = second[2];
        page.BatSecondAggressionInPhase4 = second[3];
        page.BatSecondAggressionInPhase5 = second[4];

        int[] Levels(bool home) =>
            [.. (home ? match.HomeTeamMatchOrder : match.AwayTeamMatchOrder).GetAggressionValues()];
    }

    /// <param name="from">The number of events that the manager has received already.</param>
    /// <param name="to">The number of the last event to return, or 0 for all that have happened.</param>
    MatchEventsData GetEvents(Manager manager, int id, int from, int to)
    {
        var fixture = FindBegun(id);
        List<MatchEvent> events;
        if (fixture.Status == MatchStatus.Live)
        {
            var broadcast = World.Broadcasts.Of(fixture);
            broadcast.Watchers.Add(manager.Id);
            events = broadcast.Events;
        }
        else
        {
            events = GetPlayedSoFar(fixture).Events;
            if (to <= 0)
                World.LeagueNews.MarkResultSeen(manager, fixture);
        }
        int end = to <= 0 ? events.Count : Math.Min(to, events.Count);
        from = Math.Clamp(from, 0, end);
        return new()
        {
            Events = events.GetRange(from, end - from),
            LoadedEventCount = end,
            HasMatchEnded = fixture.Status == MatchStatus.Ended,
        };
    }

    /// <summary>
    /// Lists the running and latest matches of the manager's club and league, and the matches that friends are playing
    /// now.
    /// </summary>
    MatchTrackerPage Track(Manager manager)
    {
        var club = ClubOf(manager);
        var friendsMatches = World
            .Friendships.Of(manager)
            .Where(friend => !friend.IsComputer)
            .SelectMany(friend => World.MatchesOf(friend.ClubId))
            .Where(match => match.Status == MatchStatus.Live)
            .ToHashSet();
        return new()
        {
            Matches =
            [
                .. World
                    .MatchesOf(club.Id)
                    .Union(club.LeagueId == 0 ? [] : World.MatchesIn[club.LeagueId])
                    .Union(friendsMatches)
                    .Where(match => match.Status != MatchStatus.Future)
                    .OrderByDescending(match => match.Status == MatchStatus.Live)
                    .ThenByDescending(match => match.StartsAt)
                    .ThenByDescending(match => match.Has(club.Id))
                    .ThenByDescending(friendsMatches.Contains)
                    // the match of a club's first team comes before those of its other teams
                    .ThenBy(match => World.CupRounds.CupOf(match)?.Level)
                    .Take(MaxTracked)
                    .Select(Card),
            ],
        };

        Match Card(ClubMatch fixture)
        {
            var card = MatchCards.Create(fixture, World);
            if (fixture.Status == MatchStatus.Live)
                card.RecentEvents = World.Broadcasts.Of(fixture).Recent;
            return card;
        }
    }
}
