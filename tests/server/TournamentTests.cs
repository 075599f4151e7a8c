namespace Vantrel.Server.Tests;

/// <summary>Tests who can enter a tournament, when its rounds take place, and the money that it pays.</summary>
public sealed class TournamentTests : TournamentManagerTests
{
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

    [Fact]
    public void Club_cannot_enter_a_tournament_for_lower_divisions()
    {
        LeaveQualifiers(division: 4);
        int glintcoins = Ann.Glintcoins;

        var card = GetCard("Rising Cup");
        Game.ExpectRefusal(ApiHelper.EnterTournament(card.TournamentId));

        Assert.Contains("Divisions V and VI", card.LockDescription);
        Assert.Equal(glintcoins, Ann.Glintcoins);
    }

    [Fact]
    public void Manager_can_change_to_another_tournament_until_the_draw()
    {
        const int MastersCupFee = 6;
        const int LegendsCupFee = 9;
        LeaveQualifiers(division: 4);
        int glintcoins = Ann.Glintcoins;

        var mastersCup = Join("Masters Cup");
        Assert.Equal(glintcoins - MastersCupFee, Ann.Glintcoins);
        Assert.True(GetCard("Masters Cup").IsUserAlreadyRegistered);
        Game.ExpectRefusal(ApiHelper.EnterTournament(mastersCup.Id));
        Assert.Equal(glintcoins - MastersCupFee, Ann.Glintcoins);

        // the first fee is refunded
        Assert.StartsWith("We'd leave the Masters Cup", GetCard("Legends Cup").Note);
        var legendsCup = Join("Legends Cup");
        Assert.Equal(glintcoins - LegendsCupFee, Ann.Glintcoins);
        Assert.Empty(World.EntriesIn[mastersCup.Id]);

        WaitForDraw(legendsCup);
        var card = GetCard("Masters Cup");
        Assert.Contains("One tournament at a time", card.WhyNoEntry);
        Game.ExpectRefusal(ApiHelper.EnterTournament(card.TournamentId));
    }

    /// <summary>
    /// The first qualifiers leave no time between their matches, so a tournament doesn't wait for them.
    /// </summary>
    [Fact]
    public void Tournament_is_played_without_delay_during_the_first_qualifiers()
    {
        Assert.Equal(1, World.Leagues[AnnsClub.LeagueId].Level);
        ChangeWorld(() => PrepareForTournaments(Ann));

        var cup = Join("Rookie Cup");
        PlayToEnd(cup);

        Assert.Equal(0, cup.DaysWaited);
        Assert.InRange(GetFinalPlace(cup), 1, 5);
    }

    [Fact]
    public void Tournament_never_overlaps_the_league_matches_of_a_second_level_qualifier()
    {
        ChangeWorld(() =>
        {
            World.Clubs.Edit(AnnsClub).LeagueId = 0;
            World.LeagueApplications.Add(
                new()
                {
                    ClubId = AnnsClub.Id,
                    Level = 2,
                    At = World.Now,
                }
            );
            PrepareForTournaments(Ann);
        });
        TestServer.Advance(Hour);
        int leagueId = AnnsClub.LeagueId;
        Assert.Equal(2, World.Leagues[leagueId].Level);
        Assert.Contains("VIII", GetCard("Rookie Cup").DivisionsText);

        var cup = Join("Rookie Cup");
        PlayToEnd(cup);

        Assert.InRange(GetFinalPlace(cup), 1, 5);
        // leaves out the matches of the league that the club has left
        var startTimes = World
            .MatchesOf(AnnsClub.Id)
            .Where(match => match.LeagueId == 0 || match.LeagueId == leagueId)
            .Select(match => match.StartsAt)
            .Order()
            .ToList();
        Assert.True(startTimes.Count > 1);
        for (int i = 1; i < startTimes.Count; i++)
            Assert.True(startTimes[i] - startTimes[i - 1] >= ClubLeague.MatchLength);
    }

    [Theory]
    [InlineData(PageNames.Lineup, false)]
    [InlineData(PageNames.Match, false)]
    [InlineData(PageNames.Match, true)]
    public void Notice_of_the_first_match_is_read_once_the_manager_opens_it(string openedPage, bool hasMatchStarted)
    {
        LeaveQualifiers();
        WaitForDraw(Join("Rookie Cup"));
        var notice = World.Notices.NoticesOf(Ann).Find(other => other.Message.StartsWith("We start the Rookie Cup"))!;
        Assert.Equal(notice.Id, GetUrgentNoticeId());

        if (hasMatchStarted)
            TestServer.Advance(Day / 2);
        int matchId = notice.PageId;
        if (openedPage == PageNames.Lineup)
            Game.Send(ApiHelper.GetLineup(matchId));
        else
            Game.Send(ApiHelper.GetMatch(matchId));

        Assert.True(notice.IsRead);
        Assert.NotEqual(notice.Id, GetUrgentNoticeId());

        int GetUrgentNoticeId() => Game.Send(ApiHelper.RefreshDashboard()).CurrentUserData.UrgentNotification.Id;
    }

    [Fact]
    public void Tournament_list_links_a_knocked_out_club_to_the_cup_in_progress()
    {
        const int NoTournament = -1;
        LeaveQualifiers();
        var cup = Join("Rookie Cup");
        WaitForDraw(cup);
        Assert.Equal(NoTournament, Game.Send(ApiHelper.GetTournaments()).LostTournamentId);

        ChangeWorld(() => World.CupEntries.Edit(World.CupRounds.EntryOf(cup, AnnsClub)!).LostIn = 0);

        var page = Game.Send(ApiHelper.GetTournaments());
        Assert.Equal(cup.Id, page.LostTournamentId);
        Assert.Equal(
            "The Rookie Cup that we were knocked out of has reached the quarter-final",
            page.LostTournamentText
        );
    }

    [Fact]
    public void Another_tournament_opens_when_one_is_full()
    {
        var managers = World
            .Clubs.Where(club => World.Leagues.Find(club.LeagueId)?.Division == Pyramid.Divisions)
            .Take(Tournaments.ClubCount + 1)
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
        var lateManager = managers[^1];
        var fullCup = World.CupRounds.NextCupOf(Kind);

        ChangeWorld(() =>
        {
            foreach (var manager in managers.Take(Tournaments.ClubCount))
                World.CupRounds.Enter(fullCup, manager);
        });
        Assert.EndsWith("All places are taken.", Game.Send(ApiHelper.GetTournament(fullCup.Id)).EntrantsText);
        // the last manager's page may still offer the tournament that has just been filled
        Assert.Throws<Refusal>(() => World.CupRounds.Enter(fullCup, lateManager));

        var nextCup = World.CupRounds.NextCupOf(Kind);
        ChangeWorld(() => World.CupRounds.Enter(nextCup, lateManager));
        Assert.Equal(Tournaments.ClubCount, World.EntriesIn[fullCup.Id].Count);
        Assert.Single(World.EntriesIn[nextCup.Id]);

        // computer managers fill the free places, so that both tournaments begin with four quarter-finals
        WaitForDraw(nextCup);
        Assert.Equal(4, World.TiesIn[(fullCup.Id, 0)].Count);
        Assert.Equal(4, World.TiesIn[(nextCup.Id, 0)].Count);
    }

    [Fact]
    public void Tournament_money_is_limited_to_500K_a_season()
    {
        LeaveQualifiers();
        ChangeWorld(() => World.Bank.Pay(AnnsClub, 490_000, MoneyKind.Tournaments, "Won before"));
        Assert.Equal("We can still win 10K this season", GetCard("Rookie Cup").Note);

        // even the first loser would get more than these 10K
        PlayToEnd(Join("Rookie Cup"));

        Assert.Equal(500_000, Kind.MoneyWonBy(AnnsClub));
        Assert.Contains("the limit for a season", GetCard("Rookie Cup").WhyNoEntry);
    }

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

    [Fact]
    public void Tournament_round_is_postponed_if_an_entrant_has_a_playoff()
    {
        LeaveQualifiers();
        var cup = Join("Rookie Cup");
        long plannedStart = World.CupRounds.StartOf(cup, round: 0);
        long postponedStart = plannedStart + WorldClock.Day;
        ClubMatch playoff = null!;
        ChangeWorld(() =>
            playoff = World.Matches.Add(
                new()
                {
                    LeagueId = AnnsClub.LeagueId,
                    Round = World.Leagues[AnnsClub.LeagueId].Rounds,
                    Season = World.Calendar.Season,
                    StartsAt = plannedStart,
                    HomeId = AnnsClub.Id,
                    AwayId = SimilarClub.Id,
                }
            )
        );

        WaitForDraw(cup);
        Assert.Equal(1, cup.DaysWaited);
        Assert.Empty(World.TiesIn[(cup.Id, 0)]);

        ChangeWorld(() => World.Matches.Remove(playoff));
        PlayToEnd(cup);
        Assert.Equal(
            Enumerable.Repeat(postponedStart, 4),
            World.TiesIn[(cup.Id, 0)].Select(quarterFinal => quarterFinal.StartsAt)
        );
    }

    [Fact]
    public void Tournament_round_is_postponed_for_a_final_the_club_may_reach()
    {
        LeaveQualifiers();
        var cup = Join("Rookie Cup");
        ChangeWorld(() => EndLeagueInFirstPlace(finalStartsAt: World.CupRounds.StartOf(cup, round: 0)));

        // the cup's page shows the postponement even before the draw
        long postponedStart = World.CupRounds.StartOf(cup, round: 0);
        var pageBeforeDraw = GetPage();
        Assert.Equal("Waiting for the playoffs", pageBeforeDraw.TournamentDescription);

        WaitForDraw(cup);
        var pageAfterDraw = GetPage();
        Assert.Equal(1, cup.DaysWaited);
        Assert.Equal(postponedStart, World.CupRounds.StartOf(cup, round: 0));
        Assert.Equal("Waiting for the playoffs", pageAfterDraw.TournamentDescription);
        Assert.Equal(pageBeforeDraw.QuarterFinalsTime, pageAfterDraw.QuarterFinalsTime);
        Assert.Single(World.Notices.NoticesOf(Ann), notice =>
            notice.Message == "The quarter-final of the Rookie Cup has been postponed because of the playoffs."
        );

        CupTree GetPage() => Game.Send(ApiHelper.GetTournamentFinals(cup.Id));
    }

    /// <summary>Ends the regular rounds of the club's league, so that only the playoffs remain.</summary>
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

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Postponing_a_later_round_does_not_move_one_that_has_been_planned(bool isCupOver)
    {
        LeaveQualifiers();
        var cup = Join("Rookie Cup");
        while (World.TiesIn[(cup.Id, 0)].Count == 0)
            TestServer.Advance(Hour);
        long quarterFinalStart = World.CupRounds.StartOf(cup, round: 0);
        long semiFinalStart = World.CupRounds.StartOf(cup, round: 1);
        if (isCupOver)
            PlayToEnd(cup);

        ChangeWorld(() => World.Cups.Edit(cup).DaysWaited++);

        Assert.Equal(quarterFinalStart, World.CupRounds.StartOf(cup, round: 0));
        long expectedSemiFinalStart = isCupOver ? semiFinalStart : semiFinalStart + WorldClock.Day;
        Assert.Equal(expectedSemiFinalStart, World.CupRounds.StartOf(cup, round: 1));
    }

    [Fact]
    public void Tournament_fee_is_refunded_if_the_club_loses_its_league_place()
    {
        const int RookieCupFee = 2;
        LeaveQualifiers();
        int glintcoins = Ann.Glintcoins;
        var cup = Join("Rookie Cup");
        long draw = cup.DrawnAt;
        Assert.Equal(glintcoins - RookieCupFee, Ann.Glintcoins);

        ChangeWorld(() => World.LeaguePlaces.Replace(AnnsClub, World.ComputerClubs.FindOrCreate(1, stars: 1.5f)[0]));
        while (World.Now <= draw)
            TestServer.Advance(Hour);

        Assert.Equal(glintcoins, Ann.Glintcoins);
        Assert.Contains(World.Notices.NoticesOf(Ann), notice =>
            notice.Message.EndsWith("You get your 2 Glintcoins back.")
        );
        // nobody else has entered, so the cup waits for the next draw
        Assert.Empty(World.EntriesIn[cup.Id]);
        Assert.True(cup.IsOpen);
    }
}
