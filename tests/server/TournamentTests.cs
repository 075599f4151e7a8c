namespace Vantrel.Server.Tests;

/// <summary>Tests who can enter a tournament, when its rounds take place, and what it pays.</summary>
public sealed partial class TournamentTests : ManagerTests
{
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    Club Club => OwnClub;
    Tournaments Kind => World.MatchKinds.Find<Tournaments>();

    /// <summary>
    /// Moves the manager's club into the pyramid, and gives the manager the reputation and Glintcoins that a tournament
    /// requires.
    /// </summary>
    void EnterPyramid(int division = Pyramid.Divisions)
    {
        if (Club.LeagueId == 0)
            World.Pyramid.AddClub(Club);
        else
            World.LeaguePlaces.Swap(
                Club,
                World.LeaguePlaces.ReplaceableClubs(World.Pyramid.LeaguesOf(Pyramid.Divisions)[0])[0]
            );
        World.Leagues.Edit(World.Leagues[Club.LeagueId]).Division = division;
        World.Managers.Edit(Manager).Reputation = 1000;
        Manager.Glintcoins = 100;
        World.Commit();
    }

    TournamentCard GetCard(string title) =>
        Game.Send(ApiHelper.GetTournaments()).TournamentCards.Single(card => card.TournamentTitle == title);

    Cup Join(string title) =>
        World.Cups[Game.Send(ApiHelper.EnterTournament(GetCard(title).TournamentId)).TournamentId];

    void PlayToEnd(Cup cup)
    {
        for (int days = 0; days < 8 && !cup.IsOver; days++)
            TestServer.Advance(day);
        Assert.True(cup.IsOver);
    }

    [Fact]
    public void Club_can_enter_only_one_tournament_open_to_its_division()
    {
        Assert.Equal("The tournament opens at manager level 6.", GetCard("Rookie Cup").WhyNoEntry);
        EnterPyramid(division: 4);
        Assert.Contains("Divisions V and VI", GetCard("Rising Cup").LockDescription);
        Assert.Equal("ERROR", Game.Send(ApiHelper.EnterTournament(GetCard("Rising Cup").TournamentId)).Status);
        Assert.Equal(100, Manager.Glintcoins);

        var cup = Join("Masters Cup");
        Assert.Equal(94, Manager.Glintcoins);
        Assert.True(GetCard("Masters Cup").IsUserAlreadyRegistered);
        Assert.Equal("ERROR", Game.Send(ApiHelper.EnterTournament(cup.Id)).Status);
        Assert.Equal(94, Manager.Glintcoins);

        // until the draw, the manager can change to another tournament
        Assert.StartsWith("We'd leave the Masters Cup", GetCard("Legends Cup").Note);
        var other = Join("Legends Cup");
        Assert.Equal((91, 0), (Manager.Glintcoins, World.EntriesIn[cup.Id].Count));
        while (other.IsOpen)
            TestServer.Advance(day / 24);
        Assert.Contains("One tournament at a time", GetCard("Masters Cup").WhyNoEntry);
        Assert.Equal("ERROR", Game.Send(ApiHelper.EnterTournament(GetCard("Masters Cup").TournamentId)).Status);
    }

    [Fact]
    public void Experienced_manager_can_play_tournaments_during_the_qualifiers()
    {
        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(6);
        Manager.Glintcoins = 100;
        World.Commit();
        Assert.Equal(1, World.Leagues[Club.LeagueId].Level);
        var cup = Join("Rookie Cup");
        PlayToEnd(cup);
        Assert.Equal(0, cup.DaysWaited);
        Assert.InRange(CupRounds.FinalRankOf(cup, World.CupRounds.EntryOf(cup, Club)!), 1, 5);
    }

    [Fact]
    public void Tournament_never_overlaps_the_league_matches_of_a_second_level_qualifier()
    {
        World.Clubs.Edit(Club).LeagueId = 0;
        World.LeagueApplications.Add(
            new()
            {
                ClubId = Club.Id,
                Level = 2,
                At = World.Now,
            }
        );
        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(6);
        Manager.Glintcoins = 100;
        World.Commit();
        TestServer.Advance(day / 24);
        Assert.Equal(2, World.Leagues[Club.LeagueId].Level);

        Assert.Contains("VIII", GetCard("Rookie Cup").DivisionsText);
        var cup = Join("Rookie Cup");
        PlayToEnd(cup);
        Assert.InRange(CupRounds.FinalRankOf(cup, World.CupRounds.EntryOf(cup, Club)!), 1, 5);
        // the club's matches never overlap
        var begins = World
            .MatchesOf(Club.Id)
            .Where(match => match.LeagueId == 0 || match.LeagueId == Club.LeagueId)
            .Select(match => match.StartsAt)
            .Order()
            .ToList();
        Assert.All(begins.Zip(begins.Skip(1)), pair => Assert.True(pair.Second - pair.First >= ClubLeague.MatchLength));
    }

    /// <param name="setsLineup">Whether the manager opens the line-up page instead of the match.</param>
    [Theory]
    [InlineData(true, false), InlineData(false, false), InlineData(false, true)]
    public void Opening_the_first_cup_match_marks_its_notice_as_read(bool setsLineup, bool hasStarted)
    {
        EnterPyramid();
        var cup = Join("Rookie Cup");
        while (cup.IsOpen)
            TestServer.Advance(day / 24);
        var draw = World
            .Notices.NoticesOf(Manager)
            .Find(notice => notice.Message.StartsWith("We start the Rookie Cup"))!;
        Assert.Equal(draw.Id, Game.Send(ApiHelper.RefreshDashboard()).CurrentUserData.UrgentNotification.Id);
        if (hasStarted)
            TestServer.Advance(day / 2);
        if (setsLineup)
            Game.Send(ApiHelper.GetLineup(draw.PageId));
        else
            Game.Send(ApiHelper.GetMatch(draw.PageId, 0));
        Assert.True(draw.IsRead);
        Assert.NotEqual(draw.Id, Game.Send(ApiHelper.RefreshDashboard()).CurrentUserData.UrgentNotification.Id);
    }

    [Fact]
    public void Tournament_list_links_a_knocked_out_club_to_the_cup_in_progress()
    {
        EnterPyramid();
        var cup = Join("Rookie Cup");
        while (cup.IsOpen)
            TestServer.Advance(day / 24);
        Assert.Equal(-1, Game.Send(ApiHelper.GetTournaments()).LostTournamentId);
        World.CupEntries.Edit(World.CupRounds.EntryOf(cup, Club)!).LostIn = 0;
        World.Commit();
        var list = Game.Send(ApiHelper.GetTournaments());
        Assert.Equal(
            (cup.Id, "The Rookie Cup that we were knocked out of has reached the quarter-final"),
            (list.LostTournamentId, list.LostTournamentText)
        );
    }

    [Fact]
    public void Another_tournament_opens_when_one_is_full()
    {
        var managers = World
            .Clubs.Where(club => World.Leagues.Find(club.LeagueId)?.Division == 7)
            .Take(Tournaments.ClubCount + 1)
            .Select(club => World.Managers[club.ManagerId])
            .ToList();
        foreach (var manager in managers)
        {
            World.Managers.Edit(manager).IsComputer = false;
            manager.Glintcoins = 10;
            manager.Reputation = 1000;
        }
        var full = World.CupRounds.NextCupOf(Kind);
        foreach (var manager in managers[..^1])
            World.CupRounds.Enter(full, manager);
        // the last manager's page may still offer the tournament that has just been filled
        Assert.Throws<Refusal>(() => World.CupRounds.Enter(full, managers[^1]));
        Assert.EndsWith("All places are taken.", Game.Send(ApiHelper.GetTournament(full.Id)).EntrantsText);
        World.CupRounds.Enter(World.CupRounds.NextCupOf(Kind), managers[^1]);
        World.Commit();
        var cups = World.CupsOf[(Tournaments.Kind, 0)].TakeLast(2).ToList();
        Assert.Equal([Tournaments.ClubCount, 1], cups.ConvertAll(cup => World.EntriesIn[cup.Id].Count));
        while (cups[1].IsOpen)
            TestServer.Advance(day / 24);
        Assert.All(cups, cup => Assert.Equal(4, World.TiesIn[(cup.Id, 0)].Count));
        foreach (var manager in managers)
            World.Managers.Edit(manager).IsComputer = true;
        World.Commit();
    }

    [Fact]
    public void Tournament_prize_money_is_limited_per_season_except_in_special_cups()
    {
        EnterPyramid();
        World.Bank.Pay(Club, 490_000, MoneyKind.Tournaments, "Won before");
        World.Commit();
        Assert.Equal("We can still win 10K this season", GetCard("Rookie Cup").Note);
        var cup = Join("Rookie Cup");
        PlayToEnd(cup);
        Assert.Equal(500_000, Kind.MoneyWonBy(Club));
        Assert.Contains("the limit for a season", GetCard("Rookie Cup").WhyNoEntry);

        var special = Join("Coach Cup");
        int before = World.CoachCards.CardsOf(Manager).Count;
        PlayToEnd(special);
        Assert.True(World.CoachCards.CardsOf(Manager).Count > before);
        // a club that does well gets a popup with its coach cards, as if it had opened a kit. All others get a notice
        Assert.True(
            World.Notices.NoticesOf(Manager).Exists(notice => notice.Message.Contains("coach card"))
                ^ Game.Send(ApiHelper.GetPopups())
                    .PopupList.Exists(popup =>
                        popup.Message.Contains("coach card") && popup.CupResult.ChestReward.CoachCards.Count > 0
                    )
        );
        Assert.Equal(500_000, Kind.MoneyWonBy(Club));
        Assert.Contains(Game.Send(ApiHelper.GetSpecialTournamentLeaderboardData("")).Leaderboard1, row =>
            row.Team.Id == Club.Id
        );
    }

    [Fact]
    public void Special_cup_opens_for_entry_only_shortly_before_its_draw()
    {
        EnterPyramid();
        // waits until the last Coach Cup of this season has been drawn
        while (World.Now - World.Calendar.SeasonStart < 9.5 * WorldClock.Day)
            TestServer.Advance(day / 2);
        Assert.StartsWith("The Coach Cup opens in 2 hours", GetCard("Coach Cup").WhyNoEntry);
        Assert.InRange(Join("Jersey Cup").DrawnAt, World.Now, World.Now + WorldClock.Day);
    }

    [Fact]
    public void Tournament_popups_are_removed_after_visiting_the_tournament_list()
    {
        string[] cups = [PopupKind.Tournaments, PopupKind.SpecialTournament, PopupKind.ChallengerCup];
        foreach (string cup in cups)
            World.Popups.AddOnce(Manager, cup);
        World.Commit();
        Assert.Equal(cups, GetPopupTypes());
        Manager.News.Introduced.Remove(PopupKind.SpecialTournament);
        Game.Send(ApiHelper.GetTournaments());
        World.Popups.AddOnce(Manager, PopupKind.SpecialTournament);
        World.Commit();
        Assert.Equal([PopupKind.ChallengerCup], GetPopupTypes());

        IEnumerable<string> GetPopupTypes() =>
            Game.Send(ApiHelper.GetPopups()).PopupList.Select(popup => popup.Type).Intersect(cups);
    }

    [Fact]
    public void Tournament_round_is_postponed_if_an_entrant_has_a_playoff()
    {
        EnterPyramid();
        var cup = Join("Rookie Cup");
        long start = World.CupRounds.StartOf(cup, 0);
        var playoff = World.Matches.Add(
            new()
            {
                LeagueId = Club.LeagueId,
                Round = 18,
                Season = World.Calendar.Season,
                StartsAt = start,
                HomeId = Club.Id,
                AwayId = World.Clubs.First().Id,
            }
        );
        World.Commit();
        while (cup.IsOpen)
            TestServer.Advance(day / 24);
        Assert.Equal((1, 0), (cup.DaysWaited, World.TiesIn[(cup.Id, 0)].Count));
        World.Matches.Remove(playoff);
        World.Commit();
        PlayToEnd(cup);
        Assert.All(World.TiesIn[(cup.Id, 0)], tie => Assert.Equal(start + WorldClock.Day, tie.StartsAt));

        // another postponement doesn't change the start of a round that has been played
        ChangeWorld(() => World.Cups.Edit(cup).DaysWaited++);
        Assert.Equal(start + WorldClock.Day, World.CupRounds.StartOf(cup, 0));
    }

    [Fact]
    public void Tournament_round_is_postponed_for_a_final_the_club_may_reach()
    {
        EnterPyramid();
        var cup = Join("Rookie Cup");
        ChangeWorld(() =>
        {
            var league = World.Leagues.Edit(World.Leagues[Club.LeagueId]);
            var own = league.StandingOf(Club.Id);
            league.Table.Remove(own);
            league.Table.Insert(0, own);
            league.RoundsPlayed = league.Rounds;
            league.StartsAt += World.CupRounds.StartOf(cup, 0) - league.StartOf(league.AllRounds - 1);
            World.Playoffs.Plan(league);
        });
        // the cup's page shows the postponement before the draw, and the manager gets one notice
        var page = Page();
        long start = World.CupRounds.StartOf(cup, 0);
        while (cup.IsOpen)
            TestServer.Advance(day / 24);
        Assert.Equal((1, start), (cup.DaysWaited, World.CupRounds.StartOf(cup, 0)));
        Assert.All([page, Page()], shown => Assert.Equal("Waiting for the playoffs", shown.TournamentDescription));
        Assert.Equal(page.QuarterFinalsTime, Page().QuarterFinalsTime);
        Assert.Single(World.Notices.NoticesOf(Manager), notice =>
            notice.Message == "The quarter-final of the Rookie Cup has been postponed because of the playoffs."
        );

        CupTree Page() => Game.Send(ApiHelper.GetTournamentFinals(cup.Id));
    }

    [Fact]
    public void Postponing_a_later_round_does_not_move_a_started_one()
    {
        EnterPyramid();
        var cup = Join("Rookie Cup");
        while (cup.IsOpen || World.TiesIn[(cup.Id, 0)].Count == 0)
            TestServer.Advance(day / 24);
        long first = World.CupRounds.StartOf(cup, 0);
        long next = World.CupRounds.StartOf(cup, 1);
        ChangeWorld(() => World.Cups.Edit(cup).DaysWaited++);
        Assert.Equal(
            (first, next + WorldClock.Day),
            (World.CupRounds.StartOf(cup, 0), World.CupRounds.StartOf(cup, 1))
        );
    }

    [Fact]
    public void Tournament_fee_is_refunded_if_the_club_loses_its_league_place()
    {
        EnterPyramid();
        var cup = Join("Rookie Cup");
        Assert.Equal(98, Manager.Glintcoins);
        World.LeaguePlaces.Replace(Club, World.ComputerClubs.FindOrCreate(1, stars: 1.5f)[0]);
        World.Commit();
        for (long draw = cup.DrawnAt; World.Now <= draw; )
            TestServer.Advance(day / 24);
        Assert.Equal((100, true), (Manager.Glintcoins, cup.IsOpen));
        Assert.Empty(World.EntriesIn[cup.Id]);
        Assert.Contains(World.Notices.NoticesOf(Manager), notice =>
            notice.Message.EndsWith("You get your 2 Glintcoins back.")
        );
    }

    [Fact]
    public void Leader_of_a_special_cup_ranking_wins_a_jersey_at_season_end()
    {
        EnterPyramid();
        var cup = Join("Coach Cup");
        PlayToEnd(cup);
        World.CupEntries.Edit(World.CupRounds.EntryOf(cup, Club)!).Runs = 5000;
        World.Commit();
        Assert.Equal("5,000", Game.Send(ApiHelper.GetSpecialTournamentLeaderboardData("")).Leaderboard1[0].Value);
        int before = Manager.Scouting.GainsOf(3).Jerseys;
        for (int season = World.Calendar.Season; season == World.Calendar.Season; )
            TestServer.Advance(day);
        Assert.InRange(Manager.Scouting.GainsOf(3).Jerseys, before + 1, before + 2);
        Assert.Contains(World.Notices.NoticesOf(Manager), notice =>
            notice.Message.StartsWith("No club scored more runs")
        );
        Assert.Empty(Game.Send(ApiHelper.GetSpecialTournamentLeaderboardData("")).Leaderboard1);
    }

    [Fact]
    public void Runs_scored_in_special_cups_count_for_the_season_of_their_match()
    {
        EnterPyramid();
        while (World.Now < World.Seasons.End - 2 * WorldClock.Day)
            TestServer.Advance(day / 2);
        // If the manager's club reached the playoffs of its league, the cup would be postponed. So the club swaps
        // places with the last club in another league's table, which can't reach the playoffs.
        var last = World.Pyramid.LeaguesOf(Pyramid.Divisions).First(league => league.Id != Club.LeagueId).Table[^1];
        ChangeWorld(() => World.LeaguePlaces.Swap(Club, World.Clubs[last.ClubId]));
        var cup = Join("Jersey Cup");
        PlayToEnd(cup);
        int previousSeason = World.Calendar.Season - 1;
        long seasonStart = World.Calendar.SeasonStart;
        var matches = Enumerable
            .Range(0, cup.Rounds)
            .SelectMany(round => World.TiesIn[(cup.Id, round)])
            .SelectMany(tie => World.MatchesOfTie[tie.Id])
            .ToList();
        Assert.Equal(
            (previousSeason, true, true),
            (
                cup.Season,
                matches.Exists(match => match.StartsAt < seasonStart),
                matches.Exists(match => match.StartsAt > seasonStart)
            )
        );

        var expected =
            from match in matches
            where match.StartsAt > seasonStart
            from clubId in new[] { match.HomeId, match.AwayId }
            group match.ScoreOf(clubId).Runs by clubId into runs
            select (runs.Key, runs.Sum());
        Assert.Equal(
            expected.ToHashSet(),
            World.SpecialTournaments.Runs.Select(row => (row.Club.Id, row.Total)).ToHashSet()
        );
    }
}
