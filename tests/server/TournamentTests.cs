namespace Vantrel.Server.Tests;

/// <summary>Tests who can enter a tournament, when its rounds take place, and the money that it pays.</summary>
public sealed class TournamentTests : TournamentManagerTests
{
    /// <summary>The first two rounds of a tournament, in which eight clubs play.</summary>
    const int QuarterFinals = 0;
    const int SemiFinals = 1;

    [Fact]
    public void Tournaments_open_at_manager_level_6()
    {
        SetLevel(5);
        Assert.Equal("The tournament opens at manager level 6.", GetCard("Rookie Cup").WhyNoEntry);

        SetLevel(6);
        Assert.Equal("", GetCard("Rookie Cup").WhyNoEntry);

        void SetLevel(int level) =>
            ChangeWorld(() => World.Managers.Edit(Ann).Reputation = Reputations.PointsOf(level));
    }

    /// <summary>The club plays in the fourth division, and the Rising Cup is for the fifth and the sixth.</summary>
    [Fact]
    public void Club_cannot_enter_a_tournament_for_lower_divisions()
    {
        QualifyForTournaments(division: 4);
        int glintcoinsBefore = Ann.Glintcoins;

        var card = GetCard("Rising Cup");
        Assert.Contains("Divisions V and VI", card.LockDescription);
        Game.ExpectRefusal(ApiHelper.EnterTournament(card.TournamentId));

        Assert.Equal(glintcoinsBefore, Ann.Glintcoins);
    }

    [Fact]
    public void Manager_can_enter_a_tournament_only_once()
    {
        const int Fee = 6;
        QualifyForTournaments(division: 4);
        int glintcoinsBefore = Ann.Glintcoins;

        var cup = Join("Masters Cup");
        Assert.True(GetCard("Masters Cup").IsUserAlreadyRegistered);
        Game.ExpectRefusal(ApiHelper.EnterTournament(cup.Id));

        Assert.Equal(glintcoinsBefore - Fee, Ann.Glintcoins);
    }

    /// <summary>Each club plays in one tournament at a time. A manager who changes gets the first fee back.</summary>
    [Fact]
    public void Manager_can_change_to_another_tournament()
    {
        const int FeeOfLegendsCup = 9;
        QualifyForTournaments(division: 4);
        int glintcoinsBefore = Ann.Glintcoins;
        var mastersCup = Join("Masters Cup");
        Assert.StartsWith("We'd leave the Masters Cup", GetCard("Legends Cup").Note);

        Join("Legends Cup");

        Assert.Empty(World.EntriesIn[mastersCup.Id]);
        Assert.Equal(glintcoinsBefore - FeeOfLegendsCup, Ann.Glintcoins);
    }

    [Fact]
    public void Manager_cannot_change_to_another_tournament_after_the_draw()
    {
        QualifyForTournaments(division: 4);
        WaitForDraw(Join("Legends Cup"));

        var card = GetCard("Masters Cup");

        Assert.Contains("One tournament at a time", card.WhyNoEntry);
        Game.ExpectRefusal(ApiHelper.EnterTournament(card.TournamentId));
    }

    /// <summary>
    /// New clubs begin in qualifiers, whose matches follow each other so closely that a tournament can't wait for a break.
    /// </summary>
    [Fact]
    public void Tournament_is_played_without_delay_during_the_first_qualifiers()
    {
        Assert.Equal(Qualifiers.EntryLevel, World.Leagues[AnnsClub.LeagueId].Level);
        ChangeWorld(() => PrepareForTournaments(Ann));

        var cup = Join("Rookie Cup");
        PlayToEnd(cup);

        Assert.Equal(0, cup.DaysWaited);
    }

    /// <summary>
    /// New clubs play in leagues called qualifiers. Those of the second level leave time for a tournament.
    /// </summary>
    [Fact]
    public void Tournament_never_overlaps_the_league_matches_of_a_second_level_qualifier()
    {
        JoinSecondLevelQualifier();
        var cup = Join("Rookie Cup");
        PlayToEnd(cup);

        var allMatches = World.MatchesOf(AnnsClub.Id);
        var leagueMatches = allMatches.FindAll(match => match.LeagueId == AnnsClub.LeagueId);
        var cupMatches = allMatches.FindAll(match => World.CupRounds.CupOf(match) == cup);
        Assert.NotEmpty(cupMatches);
        AssertNoneOverlap([.. leagueMatches, .. cupMatches]);
    }

    static void AssertNoneOverlap(List<ClubMatch> matches)
    {
        long[] startTimes = [.. matches.Select(match => match.StartsAt).Order()];
        for (int i = 1; i < startTimes.Length; i++)
            Assert.True(startTimes[i] - startTimes[i - 1] >= ClubLeague.MatchLength);
    }

    /// <summary>Qualifiers are leagues for new clubs.</summary>
    [Fact]
    public void Rookie_Cup_is_open_to_clubs_in_second_level_qualifiers()
    {
        JoinSecondLevelQualifier();
        Assert.Contains("VIII", GetCard("Rookie Cup").DivisionsText);

        var cup = Join("Rookie Cup");

        Assert.NotNull(World.CupRounds.EntryOf(cup, AnnsClub));
    }

    /// <summary>Lets Ann's club leave its league, and join one of the qualifiers for clubs that have won the first.</summary>
    void JoinSecondLevelQualifier()
    {
        ChangeWorld(() =>
        {
            World.Clubs.Edit(AnnsClub).LeagueId = 0;
            World.LeagueApplications.Add(
                new()
                {
                    ClubId = AnnsClub.Id,
                    Level = Qualifiers.SecondLevel,
                    At = World.Now,
                }
            );
            PrepareForTournaments(Ann);
        });
        TestServer.Advance(Hour);
        Assert.Equal(Qualifiers.SecondLevel, World.Leagues[AnnsClub.LeagueId].Level);
    }

    int GetUrgentNoticeId() => Game.Send(ApiHelper.RefreshDashboard()).CurrentUserData.UrgentNotification.Id;

    /// <summary>
    /// Lets Ann enter the Rookie Cup, and returns the notice of her first match. It is urgent: the game shows it on
    /// every page until the manager has read it. The notice's page ID is the match's ID.
    /// </summary>
    Notice WaitForNoticeOfFirstMatch()
    {
        QualifyForTournaments();
        WaitForDraw(Join("Rookie Cup"));
        var notice = World.Notices.NoticesOf(Ann).Find(other => other.Message.StartsWith("We start the Rookie Cup"))!;
        Assert.Equal(notice.Id, GetUrgentNoticeId());
        return notice;
    }

    void AssertIsRead(Notice notice)
    {
        Assert.True(notice.IsRead);
        Assert.NotEqual(notice.Id, GetUrgentNoticeId());
    }

    [Fact]
    public void Notice_of_the_first_match_is_read_once_the_manager_opens_the_lineup()
    {
        var notice = WaitForNoticeOfFirstMatch();
        Game.Send(ApiHelper.GetLineup(notice.PageId));
        AssertIsRead(notice);
    }

    [Fact]
    public void Notice_of_the_first_match_is_read_once_the_manager_opens_the_match()
    {
        var notice = WaitForNoticeOfFirstMatch();
        Game.Send(ApiHelper.GetMatch(notice.PageId));
        AssertIsRead(notice);
    }

    [Fact]
    public void Notice_of_the_first_match_is_read_once_the_manager_opens_the_match_that_has_begun()
    {
        var notice = WaitForNoticeOfFirstMatch();
        // the match begins within half a day of the draw
        TestServer.Advance(Day / 2);

        Game.Send(ApiHelper.GetMatch(notice.PageId));

        AssertIsRead(notice);
    }

    /// <summary>The manager may want to see who wins.</summary>
    [Fact]
    public void Tournament_list_links_a_knocked_out_club_to_the_cup_in_progress()
    {
        const int NoTournament = -1;
        QualifyForTournaments();
        var cup = Join("Rookie Cup");
        WaitForDraw(cup);
        Assert.Equal(NoTournament, Game.Send(ApiHelper.GetTournaments()).LostTournamentId);

        KnockOutInQuarterFinal(cup);

        var page = Game.Send(ApiHelper.GetTournaments());
        Assert.Equal(cup.Id, page.LostTournamentId);
        Assert.Equal(
            "The Rookie Cup that we were knocked out of has reached the quarter-final",
            page.LostTournamentText
        );
    }

    /// <summary>
    /// Ends the cup for Ann's club, as if it had already lost its match while others still play theirs.
    /// </summary>
    void KnockOutInQuarterFinal(Cup cup) =>
        ChangeWorld(() => World.CupEntries.Edit(World.CupRounds.EntryOf(cup, AnnsClub)!).LostIn = QuarterFinals);

    /// <summary>
    /// Lets as many managers enter the next tournament as there are places. Returns it, and one more manager who would
    /// have liked to enter.
    /// </summary>
    (Cup FullCup, Manager LateManager) FillTournament()
    {
        var managers = CreatePeopleInLowestDivision(count: Tournaments.ClubCount + 1);
        var cup = World.CupRounds.NextCupOf(Kind);
        ChangeWorld(() =>
        {
            foreach (var manager in managers.SkipLast(1))
                World.CupRounds.Enter(cup, manager);
        });
        return (cup, managers[^1]);
    }

    /// <summary>Eight clubs play in a tournament.</summary>
    [Fact]
    public void Nobody_can_enter_a_full_tournament()
    {
        var (fullCup, lateManager) = FillTournament();

        Assert.Throws<Refusal>(() => World.CupRounds.Enter(fullCup, lateManager));
        Assert.EndsWith("All places are taken.", Game.Send(ApiHelper.GetTournament(fullCup.Id)).EntrantsText);
    }

    /// <summary>Eight clubs play in a tournament.</summary>
    [Fact]
    public void Another_tournament_opens_when_one_is_full()
    {
        var (fullCup, lateManager) = FillTournament();

        var nextCup = World.CupRounds.NextCupOf(Kind);
        ChangeWorld(() => World.CupRounds.Enter(nextCup, lateManager));

        Assert.Equal(8, World.EntriesIn[fullCup.Id].Count);
        Assert.Single(World.EntriesIn[nextCup.Id]);
    }

    /// <summary>Eight clubs play in a tournament, so it begins with four quarter-finals.</summary>
    [Fact]
    public void Computer_managers_take_the_free_places_of_a_tournament()
    {
        var (fullCup, lateManager) = FillTournament();
        var nextCup = World.CupRounds.NextCupOf(Kind);
        ChangeWorld(() => World.CupRounds.Enter(nextCup, lateManager));

        WaitForDraw(nextCup);

        Assert.Equal(4, World.TiesIn[(fullCup.Id, QuarterFinals)].Count);
        Assert.Equal(4, World.TiesIn[(nextCup.Id, QuarterFinals)].Count);
    }

    [Fact]
    public void Tournament_is_complete_even_if_people_run_all_other_clubs_of_the_pyramid()
    {
        QualifyForTournaments();
        LetPeopleRunPyramid();
        var cup = Join("Rookie Cup");

        PlayToEnd(cup);

        Assert.Equal(Tournaments.ClubCount, World.EntriesIn[cup.Id].Count);
    }

    /// <summary>
    /// The next round is planned at the moment in which the last match of a round ends. If that fails, the match must
    /// still count.
    /// </summary>
    [Fact]
    public void World_goes_on_when_the_next_round_of_a_tournament_cannot_be_planned()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");
        WaitForDraw(cup);
        ChangeWorld(() => World.CupEntries.Remove(World.EntriesIn[cup.Id].Find(entry => entry.ClubId != AnnsClub.Id)!));

        TestServer.Clock.Advance(Day);
        // the world needs several calls to catch up
        var untilNextTask = TimeSpan.Zero;
        for (int calls = 0; calls < 10; calls++)
            ChangeWorld(() => untilNextTask = World.RunDueTasks(isRequested: true));

        Assert.NotEqual(TimeSpan.Zero, untilNextTask);
        Assert.NotEmpty(TestServer.LogLines);
        Assert.All(World.TiesIn[(cup.Id, QuarterFinals)], tie => Assert.Equal(0, tie.MatchesLeft));
    }

    /// <summary>Turns computer managers into people who can enter a tournament.</summary>
    List<Manager> CreatePeopleInLowestDivision(int count)
    {
        var managers = World
            .Clubs.Where(club => World.Leagues.Find(club.LeagueId)?.Division == Pyramid.Divisions)
            .Take(count)
            .Select(club => World.Managers[club.ManagerId])
            .ToList();
        ChangeWorld(() =>
        {
            foreach (var manager in managers)
            {
                World.Managers.Edit(manager).IsComputer = false;
                PrepareForTournaments(manager);
            }
        });
        return managers;
    }

    /// <summary>Clubs can win 500K in tournaments each season. Even the first loser of this one would usually get 15K.</summary>
    [Fact]
    public void Tournament_pays_no_more_than_the_limit_for_a_season()
    {
        QualifyForTournaments();
        WinInTournaments(490_000);

        PlayToEnd(Join("Rookie Cup"));

        Assert.Equal(500_000, Kind.MoneyWonBy(AnnsClub));
    }

    /// <summary>Clubs can win 500K in tournaments each season.</summary>
    [Fact]
    public void Tournament_list_shows_how_much_a_club_can_still_win()
    {
        QualifyForTournaments();

        WinInTournaments(490_000);

        Assert.Equal(500_000, Game.Send(ApiHelper.GetTournaments()).SeasonMoneyLimit);
        Assert.Equal("We can still win 10K this season", GetCard("Rookie Cup").Note);
    }

    /// <summary>Clubs can win 500K in tournaments each season.</summary>
    [Fact]
    public void Club_that_has_reached_the_limit_for_a_season_cannot_enter_a_tournament()
    {
        QualifyForTournaments();

        WinInTournaments(500_000);

        Assert.StartsWith("We've won 500K, the limit for a season", GetCard("Rookie Cup").WhyNoEntry);
    }

    void WinInTournaments(int money) =>
        ChangeWorld(() => World.Bank.Pay(AnnsClub, money, MoneyKind.Tournaments, "Won before"));

    /// <summary>The Challenger Cup isn't in the list of tournaments, so its popup remains.</summary>
    [Fact]
    public void Tournament_list_removes_the_popups_that_introduce_tournaments()
    {
        QueueIntroductions();
        Assert.Equal(
            [PopupKind.Tournaments, PopupKind.SpecialTournament, PopupKind.ChallengerCup],
            GetQueuedIntroductions()
        );

        Game.Send(ApiHelper.GetTournaments());

        Assert.Equal([PopupKind.ChallengerCup], GetQueuedIntroductions());
    }

    [Fact]
    public void Tournaments_are_not_introduced_to_a_manager_who_has_already_seen_the_list()
    {
        Game.Send(ApiHelper.GetTournaments());

        QueueIntroductions();

        Assert.Equal([PopupKind.ChallengerCup], GetQueuedIntroductions());
    }

    static readonly string[] introductions =
    [
        PopupKind.Tournaments,
        PopupKind.SpecialTournament,
        PopupKind.ChallengerCup,
    ];

    void QueueIntroductions() =>
        ChangeWorld(() =>
        {
            foreach (string kind in introductions)
                World.Popups.AddOnce(Ann, kind);
        });

    IEnumerable<string> GetQueuedIntroductions() =>
        Game.Send(ApiHelper.GetPopups()).PopupList.Select(popup => popup.Type).Intersect(introductions);

    /// <summary>
    /// A league ends with playoffs. A tournament waits for them, so that managers can prepare for each match.
    /// </summary>
    [Fact]
    public void Tournament_waits_while_an_entrant_has_a_playoff()
    {
        var (cup, _) = JoinTournamentOnDayOfPlayoff();

        WaitForDraw(cup);

        Assert.Equal(1, cup.DaysWaited);
        Assert.Empty(World.TiesIn[(cup.Id, QuarterFinals)]);
    }

    /// <summary>A tournament waits while an entrant has a playoff at the end of the league.</summary>
    [Fact]
    public void Tournament_starts_a_day_later_after_waiting_for_a_playoff()
    {
        var (cup, playoff) = JoinTournamentOnDayOfPlayoff();
        long dayAfterPlayoff = playoff.StartsAt + WorldClock.Day;
        WaitForDraw(cup);

        EndPlayoff(playoff);
        PlayToEnd(cup);

        var quarterFinals = World.TiesIn[(cup.Id, QuarterFinals)];
        Assert.Equal(4, quarterFinals.Count);
        Assert.All(quarterFinals, match => Assert.Equal(dayAfterPlayoff, match.StartsAt));
    }

    /// <summary>Makes sure that the club is free again. For the tournament, the result doesn't matter.</summary>
    void EndPlayoff(ClubMatch playoff) => ChangeWorld(() => World.Matches.Edit(playoff).Status = MatchStatus.Ended);

    /// <summary>Lets Ann enter a tournament that should start at the same time as a playoff of her club.</summary>
    (Cup Cup, ClubMatch Playoff) JoinTournamentOnDayOfPlayoff()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");
        return (cup, AddPlayoff(World.CupRounds.StartOf(cup, QuarterFinals)));
    }

    /// <summary>Adds a match of Ann's club after the regular rounds of its league.</summary>
    ClubMatch AddPlayoff(long startsAt)
    {
        var league = World.Leagues[AnnsClub.LeagueId];
        var playoff = new ClubMatch
        {
            LeagueId = league.Id,
            Round = league.Rounds,
            Season = World.Calendar.Season,
            StartsAt = startsAt,
            HomeId = AnnsClub.Id,
            AwayId = SimilarClub.Id,
        };
        ChangeWorld(() => World.Matches.Add(playoff));
        return playoff;
    }

    /// <summary>
    /// Lets Ann enter a tournament whose first round would take place on the day of the league's final. Ann's club may
    /// reach that final, so the round is postponed.
    /// </summary>
    Cup JoinTournamentOnDayOfFinal()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");
        long plannedStart = World.CupRounds.StartOf(cup, QuarterFinals);
        ChangeWorld(() => EndLeagueInFirstPlace(finalStartsAt: plannedStart));
        return cup;
    }

    /// <summary>Ann's club leads its league, whose final is on the same day as the quarter-finals of the tournament.</summary>
    [Fact]
    public void Tournament_round_is_postponed_for_a_final_the_club_may_reach()
    {
        var cup = JoinTournamentOnDayOfFinal();

        WaitForDraw(cup);

        Assert.Equal(1, cup.DaysWaited);
        Assert.Single(World.Notices.NoticesOf(Ann), notice =>
            notice.Message == "The quarter-final of the Rookie Cup has been postponed because of the playoffs."
        );
    }

    /// <summary>The quarter-finals would be on the day of the league's final, so they have to wait for it.</summary>
    [Fact]
    public void Tournament_page_says_before_and_after_the_draw_that_the_quarter_finals_are_postponed()
    {
        var cup = JoinTournamentOnDayOfFinal();
        Assert.Equal("Waiting for the playoffs", GetPage(cup).TournamentDescription);

        WaitForDraw(cup);
        Assert.Equal("Waiting for the playoffs", GetPage(cup).TournamentDescription);
    }

    /// <summary>The quarter-finals would be on the day of the league's final, so they are postponed by a day.</summary>
    [Fact]
    public void Start_of_postponed_quarter_finals_is_known_before_the_draw()
    {
        var cup = JoinTournamentOnDayOfFinal();
        long startBeforeDraw = World.CupRounds.StartOf(cup, QuarterFinals);
        long timeOnPageBeforeDraw = GetPage(cup).QuarterFinalsTime;

        WaitForDraw(cup);

        Assert.Equal(startBeforeDraw, World.CupRounds.StartOf(cup, QuarterFinals));
        Assert.Equal(timeOnPageBeforeDraw, GetPage(cup).QuarterFinalsTime);
    }

    CupTree GetPage(Cup cup) => Game.Send(ApiHelper.GetTournamentFinals(cup.Id));

    /// <summary>
    /// Ends the regular rounds of the league with Ann's club in first place, so that only the playoffs remain.
    /// </summary>
    void EndLeagueInFirstPlace(long finalStartsAt)
    {
        var league = World.Leagues.Edit(World.Leagues[AnnsClub.LeagueId]);
        var standing = league.StandingOf(AnnsClub.Id);
        league.Table.Remove(standing);
        league.Table.Insert(0, standing);
        league.RoundsPlayed = league.Rounds;
        int finalRound = league.AllRounds - 1;
        league.StartsAt += finalStartsAt - league.StartOf(finalRound);
        World.Playoffs.Plan(league);
    }

    /// <summary>Lets Ann's club enter the Rookie Cup, and waits until the matches of the first round are known.</summary>
    Cup WaitForQuarterFinals()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");
        WaitForDraw(cup);
        return cup;
    }

    void PostponeByADay(Cup cup) => ChangeWorld(() => World.Cups.Edit(cup).DaysWaited++);

    /// <summary>The quarter-finals have been planned, and managers may already have prepared for them.</summary>
    [Fact]
    public void Postponing_a_cup_moves_only_the_rounds_that_have_not_been_planned()
    {
        var cup = WaitForQuarterFinals();
        long quarterFinalStart = World.CupRounds.StartOf(cup, QuarterFinals);
        long semiFinalStart = World.CupRounds.StartOf(cup, SemiFinals);

        PostponeByADay(cup);

        Assert.Equal(quarterFinalStart, World.CupRounds.StartOf(cup, QuarterFinals));
        Assert.Equal(semiFinalStart + WorldClock.Day, World.CupRounds.StartOf(cup, SemiFinals));
    }

    [Fact]
    public void Postponing_a_cup_that_is_over_moves_no_round()
    {
        var cup = WaitForQuarterFinals();
        long quarterFinalStart = World.CupRounds.StartOf(cup, QuarterFinals);
        long semiFinalStart = World.CupRounds.StartOf(cup, SemiFinals);
        PlayToEnd(cup);

        PostponeByADay(cup);

        Assert.Equal(quarterFinalStart, World.CupRounds.StartOf(cup, QuarterFinals));
        Assert.Equal(semiFinalStart, World.CupRounds.StartOf(cup, SemiFinals));
    }

    [Fact]
    public void Tournament_fee_is_refunded_if_the_club_loses_its_league_place()
    {
        const int Fee = 2;
        QualifyForTournaments();
        int glintcoinsBefore = Ann.Glintcoins;
        var cup = Join("Rookie Cup");
        Assert.Equal(glintcoinsBefore - Fee, Ann.Glintcoins);

        LoseLeaguePlaceBeforeDraw(cup);

        Assert.Equal(glintcoinsBefore, Ann.Glintcoins);
        Assert.Contains(World.Notices.NoticesOf(Ann), notice =>
            notice.Message.EndsWith("You get your 2 Glintcoins back.")
        );
    }

    /// <summary>Only Ann's club had entered, so nobody is left.</summary>
    [Fact]
    public void Tournament_without_entrants_waits_for_the_next_draw()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");

        LoseLeaguePlaceBeforeDraw(cup);

        Assert.Empty(World.EntriesIn[cup.Id]);
        Assert.True(cup.IsOpen);
    }

    /// <summary>Gives the league place of Ann's club to another, and waits until the cup was to be drawn.</summary>
    void LoseLeaguePlaceBeforeDraw(Cup cup)
    {
        long plannedDraw = cup.DrawnAt;
        ChangeWorld(() => World.LeaguePlaces.Replace(AnnsClub, World.ComputerClubs.FindOrCreate(1, stars: 1.5f)[0]));
        while (World.Now <= plannedDraw)
            TestServer.Advance(Hour);
    }
}
