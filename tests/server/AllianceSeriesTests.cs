namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the alliance series. Members of an alliance join its squads, which then play a semi-final and a final: one
/// round each day. A match of the series is played by a single club for its squad.
/// </summary>
public class AllianceSeriesTests : ManagerTests
{
    AllianceSeriesPage Page => Game.Send(ApiHelper.GetAllianceSeriesPage(0));

    AllianceSeriesKnockoutData Knockouts => Game.Send(ApiHelper.GetAllianceSeriesKnockouts(allianceId: 0, squadId: -1));

    Alliance Alliance => World.Alliances.AllianceOf(Manager)!;

    /// <summary>
    /// Lets a day pass while nobody plays, and then six minutes while the manager is online. On each day, the series
    /// takes one step, for which the methods below are named.
    /// </summary>
    void StartNextDay()
    {
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        TestServer.Advance(TimeSpan.FromMinutes(6));
    }

    /// <summary>The squads close, and meet their opponents for the semi-finals.</summary>
    void DrawSquads() => StartNextDay();

    void PlaySemiFinals() => StartNextDay();

    void PlayFinals() => StartNextDay();

    void JoinAlliance() => JoinAlliance(Manager);

    void JoinAlliance(Manager manager)
    {
        var open = World.AllianceTable.First(alliance => World.AllianceAdmissions.WhyNotAdmit(manager, alliance) == "");
        ChangeWorld(() => World.Alliances.AddMember(open, manager));
    }

    /// <param name="squad">1 for squad A, 2 for B, 3 for C.</param>
    /// <param name="pitch">The place in the squad: there is one for each kind of pitch.</param>
    void JoinSquad(int squad, int pitch = 1) => Game.ExpectSuccess(ApiHelper.JoinSquadOfAllianceSeries(squad, pitch));

    /// <summary>Improves all players of the alliance, so that its squads win.</summary>
    void StrengthenAlliance() =>
        ChangeWorld(() =>
        {
            var clubs = World.Alliances.ManagersOf(Alliance).Select(manager => World.Clubs[manager.ClubId]);
            foreach (var player in clubs.SelectMany(World.PlayersOf))
                World.Cricketers.Edit(player).ScaleSkills(5);
        });

    ClubMatch FindSeriesMatch(Club club) => World.MatchesOf(club.Id).Single(match => match.Kind == AllianceSeries.Kind);

    void SaveAsUsualLineup(ClubMatch match, LineupPage page)
    {
        var form = LineupForm.Of(page.BatFirstOrder, page.BowlFirstOrder);
        form.IsDefault = true;
        form.DefaultType = Lineups.Usual;
        Game.ExpectSuccess(ApiHelper.SaveLineup(match.Id, form));
    }

    /// <summary>Members of an alliance join its squads, which play against those of other alliances.</summary>
    [Fact]
    public void Third_squad_opens_only_once_the_first_two_are_full()
    {
        JoinAlliance();

        var response = Game.Send(ApiHelper.JoinSquadOfAllianceSeries(squadNumber: 3, teamNumber: 1));

        Assert.StartsWith("Fill up squads A and B", response.Message);
    }

    [Fact]
    public void Managers_can_join_a_squad_until_the_day_ends()
    {
        JoinAlliance();
        Assert.Equal(World.Clock.SecondsToTomorrow, Page.TimeLeftToJoinSquad);

        StartNextDay();
        Assert.Equal(0, Page.TimeLeftToJoinSquad);
    }

    /// <summary>A squad has one place for each of three kinds of pitch.</summary>
    [Fact]
    public void Manager_can_take_only_one_place_in_all_squads()
    {
        const int GreenPitch = 2;
        JoinAlliance();

        JoinSquad(squad: 1, GreenPitch);

        Assert.Equal(Manager.ClubId, Page.SquadOneData.GreenPitchTeam!.Id);
        var otherSquad = Game.Send(ApiHelper.JoinSquadOfAllianceSeries(squadNumber: 2, GreenPitch));
        Assert.StartsWith("You are already part", otherSquad.Message);
    }

    /// <summary>The semi-final begins a day after the draw.</summary>
    [Fact]
    public void Manager_has_time_to_set_a_lineup_before_the_semi_final()
    {
        JoinAlliance();
        JoinSquad(1);

        DrawSquads();
        TestServer.Advance(TimeSpan.FromHours(1));

        Assert.NotEmpty(Page.Matches);
        Assert.All(Page.Matches, match => Assert.False(match.HasMatchStarted));
    }

    [Fact]
    public void Series_page_asks_for_a_lineup_and_lists_the_managers_semi_final_first()
    {
        JoinAlliance();
        JoinSquad(1);

        DrawSquads();

        var page = Page;
        Assert.EndsWith("Until then, set your line-up.", page.InfoText);
        Assert.True(page.Matches[0].Involves(Manager.ClubId));
        Assert.True(page.Matches[0].CanSetLineup);
    }

    /// <summary>There are two semi-finals, in each of which three clubs play for their squad.</summary>
    [Fact]
    public void Semi_finals_consist_of_six_matches_one_of_them_by_the_managers_club()
    {
        JoinAlliance();
        JoinSquad(1);

        DrawSquads();

        var semiFinals = Knockouts.SemiFinals;
        int ownMatch = FindSeriesMatch(OwnClub).Id;
        Assert.Equal(6, semiFinals.Count);
        Assert.Single(semiFinals, match => match.MatchId == ownMatch);
        var futureMatches = Game.Send(ApiHelper.GetAllianceSquadMatches(Alliance.Id)).FutureMatches;
        Assert.Contains(futureMatches, match => match.Id == ownMatch);
    }

    /// <summary>
    /// In the series, clubs of an alliance form squads, which play against the squads of other alliances.
    /// </summary>
    [Fact]
    public void Series_page_names_the_opponents_of_the_squad()
    {
        JoinAlliance();
        JoinSquad(1);

        DrawSquads();

        string expectedNews = $"Squad A meets {FindOpposingSquad()} in the semi-final.";
        Assert.Contains(expectedNews, Page.InfoText, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>The name of the squad that the manager's squad meets in the semi-final.</summary>
    string FindOpposingSquad()
    {
        int ownMatch = FindSeriesMatch(OwnClub).Id;
        var semiFinal = Knockouts.SemiFinals.Single(match => match.MatchId == ownMatch);
        return semiFinal.HomeTeamId == OwnClub.Id ? semiFinal.AwaySquadName : semiFinal.HomeSquadName;
    }

    /// <summary>Only players who would get into the side of another member can be lent.</summary>
    [Fact]
    public void New_club_has_no_player_to_lend_to_the_squad()
    {
        JoinAlliance();
        JoinSquad(1);

        DrawSquads();

        var squad = Page.SquadOneData;
        Assert.False(squad.CanLend);
        Assert.StartsWith("None of your players", squad.WhyNotLend);
    }

    /// <summary>
    /// Three clubs play for their squad in each of the two semi-finals, and in the final on the following day.
    /// </summary>
    [Fact]
    public void Series_goes_on_after_a_server_restart()
    {
        JoinAlliance();
        DrawSquads();
        TestServer.Stop();
        TestServer.Start();

        PlaySemiFinals();
        Assert.Equal(6, Knockouts.SemiFinals.Count(HasWinner));
        Assert.Equal(3, Knockouts.Finals.Count);
        Assert.DoesNotContain(Knockouts.Finals, HasWinner);

        PlayFinals();
        Assert.Equal(3, Knockouts.Finals.Count(HasWinner));

        static bool HasWinner(AllianceSeriesMatch match) => match.WinnerTeamId != 0;
    }

    /// <summary>The squads of an alliance play a semi-final and a final.</summary>
    [Fact]
    public void Series_page_shows_how_far_the_squad_got_from_the_semi_final_on()
    {
        JoinAlliance();
        JoinSquad(1);
        DrawSquads();
        Assert.False(Page.SquadOneData.ShowProgressionPanel);

        PlaySemiFinals();

        var squad = Page.SquadOneData;
        Assert.True(squad.ShowProgressionPanel);
        Assert.True(squad.IsSemiFinalOver);
        Assert.False(squad.IsFinalOver);
        Assert.False(squad.HasWonFinal);
    }

    [Fact]
    public void Manager_can_join_a_squad_for_the_next_series_after_the_final()
    {
        JoinAlliance();
        JoinSquad(1);
        DrawSquads();
        PlaySemiFinals();

        PlayFinals();

        Assert.True(Page.TimeLeftToJoinSquad > 0);
        JoinSquad(2);
    }

    /// <summary>The squad can win although the manager's own club has lost, and the other way round.</summary>
    [Fact]
    public void Manager_is_told_once_how_the_squad_did_in_the_semi_final()
    {
        JoinAlliance();
        JoinSquad(1);
        DrawSquads();

        PlaySemiFinals();

        string result = Page.SquadOneData.HasWonSemiFinal ? "won" : "lost";
        Assert.Single(World.Notices.NoticesOf(Manager), notice =>
            notice.Message.StartsWith($"Squad A has {result} its semi-final")
        );
    }

    /// <summary>The messages stay readable until the series is over.</summary>
    [Fact]
    public void All_matches_of_a_series_share_one_chat()
    {
        JoinAlliance();
        JoinSquad(1);
        DrawSquads();
        PlaySemiFinals();

        var knockouts = Knockouts;
        var matches = knockouts.SemiFinals.Concat(knockouts.Finals).Select(match => World.Matches[match.MatchId]);

        Assert.Single(matches.Select(Chats.BoxOf).Distinct());
    }

    [Fact]
    public void Members_get_a_prize_for_each_squad_that_wins_the_series()
    {
        JoinAlliance();
        DrawSquads();
        StrengthenAlliance();
        PlaySemiFinals();
        PlayFinals();

        int wonSeries = World
            .EntriesOfAlliance[Alliance.Id]
            .Count(squad => squad.IsStillIn && World.Cups[squad.CupId].IsOver);
        int prizes = World
            .Bank.PaymentsOf(OwnClub, PaymentCurrency.Money)
            .Count(payment => payment.Description.EndsWith("won the series"));

        Assert.NotEqual(0, wonSeries);
        Assert.Equal(wonSeries, prizes);
    }

    /// <summary>
    /// The manager's alliance plays in a final, which is decided when the next day begins. There is no other news yet.
    /// </summary>
    void ReachFinal()
    {
        JoinAlliance();
        DrawSquads();
        StrengthenAlliance();
        PlaySemiFinals();
        ChangeWorld(() => World.PopupsOf[Manager.Id].ForEach(World.PopupQueue.Remove));
    }

    List<NewsPopup> GetPopups() => Game.Send(ApiHelper.GetPopups()).PopupList;

    /// <summary>Advances to the next day, in whose first seconds the final is decided.</summary>
    void StayOnlineUntilNextDay()
    {
        TestServer.Clock.Advance(TimeSpan.FromSeconds(World.Clock.SecondsToTomorrow - 1));
        GetPopups(); // a manager who sends requests is online
        TestServer.Clock.Advance(TimeSpan.FromSeconds(1));
    }

    /// <summary>Advances to the next day while the server is stopped. The manager then comes back.</summary>
    void StayAwayUntilNextDay()
    {
        TestServer.Stop();
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        TestServer.Start();
    }

    /// <summary>
    /// Lets the first seconds of the day pass, and returns the news about the finals of the alliance.
    /// </summary>
    List<NewsPopup> WaitForResultsOfFinals()
    {
        GetPopups(); // the manager is here now
        TestServer.Advance(TimeSpan.FromSeconds(10));
        return GetPopups().FindAll(news => news.Type == PopupKind.CupEnd);
    }

    [Fact]
    public void Final_is_missed_news_for_a_manager_who_was_away()
    {
        ReachFinal();

        StayAwayUntilNextDay();

        var results = WaitForResultsOfFinals();
        Assert.NotEmpty(results);
        Assert.All(results, news => Assert.True(news.HappenedWhileAway));
    }

    [Fact]
    public void Final_is_no_missed_news_for_a_manager_who_stayed_online()
    {
        ReachFinal();

        StayOnlineUntilNextDay();

        var results = WaitForResultsOfFinals();
        Assert.NotEmpty(results);
        Assert.All(results, news => Assert.False(news.HappenedWhileAway));
    }

    /// <summary>Each of a squad's three clubs plays a match: "2–1" means that two have won, and one has lost.</summary>
    [Fact]
    public void News_of_a_won_final_begins_with_the_number_of_wins_and_defeats()
    {
        ReachFinal(); // with players who are so strong that their squads win

        StayOnlineUntilNextDay();

        var results = WaitForResultsOfFinals();
        Assert.NotEmpty(results);
        Assert.All(results, news => Assert.Matches("^[23]–[01] against .", news.Message));
    }

    /// <summary>Adds news that has nothing to do with the series: a player has retired while the manager was away.</summary>
    void AddNewsOfRetirement() =>
        ChangeWorld(() =>
            World.Popups.Add(Manager, PopupKind.PlayersRetired, text: "He has gone").HappenedWhileAway = true
        );

    static bool IsAboutRetirement(NewsPopup news) => news.Type == PopupKind.PlayersRetired;

    /// <summary>All missed news is shown together, and the result of the final belongs to it.</summary>
    [Fact]
    public void Manager_who_comes_back_sees_no_missed_news_until_the_final_has_been_decided()
    {
        ReachFinal();
        AddNewsOfRetirement();

        StayAwayUntilNextDay();
        Assert.DoesNotContain(GetPopups(), news => news.HappenedWhileAway);

        Assert.NotEmpty(WaitForResultsOfFinals());
        Assert.Contains(GetPopups(), IsAboutRetirement);
    }

    /// <summary>All missed news is shown together, so older news waits in case that the final adds to it.</summary>
    [Fact]
    public void Manager_who_stays_online_sees_older_missed_news_only_after_the_final_has_been_decided()
    {
        ReachFinal();
        AddNewsOfRetirement();

        StayOnlineUntilNextDay();
        Assert.DoesNotContain(GetPopups(), news => news.HappenedWhileAway);

        Assert.NotEmpty(WaitForResultsOfFinals());
        Assert.Contains(GetPopups(), IsAboutRetirement);
    }

    /// <summary>There is no series as long as only computer managers would play in it.</summary>
    [Fact]
    public void Draw_is_postponed_every_day_until_a_manager_joins_an_alliance()
    {
        for (int day = 0; day < 3; day++)
        {
            StartNextDay();
            Assert.Equal(World.ActiveDays.Today + 1, GetDayOfNextDraw());
        }
    }

    /// <summary>A series takes three days: the draw, the semi-finals and the final.</summary>
    [Fact]
    public void Alliance_series_begins_on_the_day_after_the_first_manager_joins()
    {
        StartNextDay();
        JoinAlliance();
        // the series also starts if the manager joins only the second squad
        JoinSquad(2);

        StartNextDay();

        int today = World.ActiveDays.Today;
        Assert.Equal(today, World.SeriesSquads.GetCurrentDrawDay(Alliance));
        Assert.Equal(today + 3, GetDayOfNextDraw());
    }

    /// <summary>The draw is on the same day for all squads.</summary>
    int GetDayOfNextDraw()
    {
        var openCups = World.Cups.Where(cup => cup is { Kind: AllianceSeries.Kind, IsOpen: true });
        return Assert.Single(openCups.Select(cup => cup.DrawnOn).Distinct());
    }

    /// <summary>Only members who have joined a squad play in the series.</summary>
    [Fact]
    public void Member_without_a_squad_place_is_not_asked_for_a_lineup()
    {
        JoinAlliance();

        DrawSquads();

        Assert.Contains("You aren't in it", Page.InfoText);
        Assert.DoesNotContain("line-up", Page.InfoText);
    }

    [Fact]
    public void Series_page_tells_a_manager_without_a_league_to_join_one()
    {
        var newcomer = SignUp("Bob Ray");
        JoinAlliance(FindManager("Bob Ray"));

        const int OwnAlliance = 0;
        var page = newcomer.Send(ApiHelper.GetAllianceSeriesPage(OwnAlliance));

        Assert.StartsWith("Join a league", page.InfoText);
    }

    bool HasSquadPlace(Alliance alliance) =>
        World
            .SeriesSquads.SquadsOf(alliance, World.SeriesSquads.FindNextSeries().DrawnOn)
            .OfType<CupEntry>()
            .Any(squad => squad.ClubIds.Contains(Manager.ClubId));

    [Fact]
    public void Manager_who_leaves_the_alliance_before_the_draw_loses_their_squad_place()
    {
        JoinAlliance();
        var alliance = Alliance;
        JoinSquad(1);
        Assert.True(HasSquadPlace(alliance));

        ChangeWorld(() => World.Alliances.Leave(Manager));

        Assert.False(HasSquadPlace(alliance));
    }

    [Fact]
    public void Manager_who_changes_alliances_before_the_draw_can_join_a_squad_of_the_new_one()
    {
        JoinAlliance();
        var oldAlliance = Alliance;
        JoinSquad(1);

        ChangeWorld(() => World.Alliances.Leave(Manager));
        JoinAlliance(); // another one, because an alliance doesn't take former members back at once
        JoinSquad(1);

        Assert.NotEqual(oldAlliance, Alliance);
        Assert.True(HasSquadPlace(Alliance));
    }

    /// <summary>Squads no longer change after the draw, which decides whom they meet.</summary>
    [Fact]
    public void Manager_who_leaves_the_alliance_after_the_draw_still_plays_for_the_squad()
    {
        JoinAlliance();
        var alliance = Alliance;
        JoinSquad(1);
        DrawSquads();
        int drawDay = World.SeriesSquads.GetCurrentDrawDay(alliance);
        var semiFinalOfOwnClub = FindSeriesMatch(OwnClub);

        ChangeWorld(() => World.Alliances.Leave(Manager));

        var squads = World.SeriesSquads.SquadsOf(alliance, drawDay).OfType<CupEntry>();
        Assert.Contains(squads, squad => squad.ClubIds.Contains(Manager.ClubId));
        PlaySemiFinals();
        Assert.Equal(MatchStatus.Ended, semiFinalOfOwnClub.Status);
    }

    /// <summary>
    /// Joins a squad, which then plays its semi-final on the next day. One of the manager's players is good enough to
    /// be lent to the squad's other clubs.
    /// </summary>
    /// <returns>The good player.</returns>
    Cricketer JoinSquadWithGoodPlayer()
    {
        JoinAlliance();
        JoinSquad(1);
        var star = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() => World.Cricketers.Edit(star).ScaleSkills(10));
        DrawSquads();
        return star;
    }

    /// <summary>A club to which the manager can lend a player, and which plays for the given squad.</summary>
    Club FindBorrower(AllianceSquad squad) => World.Clubs[squad.LoanReceivers[0].Id];

    /// <summary>The clubs of a squad can lend each other players for its matches.</summary>
    [Fact]
    public void Series_page_lists_the_other_clubs_of_the_squad_to_which_a_player_can_be_lent()
    {
        JoinSquadWithGoodPlayer();

        var borrowers = Page.SquadOneData.LoanReceivers;

        Assert.NotEmpty(borrowers);
        Assert.DoesNotContain(borrowers, club => club.Id == Manager.ClubId);
    }

    /// <summary>The other clubs of a squad want to borrow players who are good enough for their eleven.</summary>
    [Fact]
    public void Page_for_lending_lists_only_players_whom_another_club_wants()
    {
        var star = JoinSquadWithGoodPlayer();
        var borrower = FindBorrower(Page.SquadOneData);

        var page = Game.Send(ApiHelper.GetLendableSeriesPlayers());

        Assert.Equal(star.Id, Assert.Single(page.LendablePlayers).Id);
        Assert.Equal([star.Id], page.Wanted.Single(wanted => wanted.TeamId == borrower.Id).PlayerIds);
    }

    [Fact]
    public void Series_page_shows_who_is_on_loan()
    {
        var star = JoinSquadWithGoodPlayer();
        var borrower = FindBorrower(Page.SquadOneData);

        Game.ExpectSuccess(ApiHelper.LendSeriesPlayer(star.Id, borrower.Id));

        var page = Page;
        Assert.Contains($"{star.Name} is on loan to {borrower.Name}.", page.InfoText);
        Assert.DoesNotContain(page.SquadOneData.LoanReceivers, club => club.Id == borrower.Id);
        // the club had only one player who was good enough
        Assert.Equal("You have nobody to spare.", page.SquadOneData.WhyNotLend);
    }

    [Fact]
    public void Player_lent_for_the_series_still_plays_for_his_own_club_in_other_matches()
    {
        var star = JoinSquadWithGoodPlayer();
        var borrower = FindBorrower(Page.SquadOneData);

        Game.ExpectSuccess(ApiHelper.LendSeriesPlayer(star.Id, borrower.Id));

        Assert.Contains(World.AvailableOf(borrower, FindSeriesMatch(borrower)), player => player.Id == star.Id);
        Assert.DoesNotContain(World.AvailableOf(OwnClub, FindSeriesMatch(OwnClub)), player => player.Id == star.Id);
        Assert.Contains(World.AvailableOf(OwnClub), player => player.Id == star.Id);
        Assert.Equal(OwnClub.Id, star.ClubId);
    }

    /// <summary>Clubs of the same squad can lend each other players for the matches of an Alliance series.</summary>
    [Fact]
    public void Borrowed_player_is_in_the_eleven_even_if_the_usual_lineup_does_not_include_him()
    {
        var star = JoinSquadWithGoodPlayer();
        var borrower = FindBorrower(Page.SquadOneData);
        SaveUsualLineupOf(borrower);

        Game.ExpectSuccess(ApiHelper.LendSeriesPlayer(star.Id, borrower.Id));

        Assert.Contains(World.Lineups.ElevenOf(borrower, FindSeriesMatch(borrower)), player => player.Id == star.Id);
    }

    /// <summary>Saves a line-up of the club's own players for all its matches.</summary>
    void SaveUsualLineupOf(Club club)
    {
        var lineup = AutoLineup.Choose(World.SquadOf(club));
        ChangeWorld(() => World.Lineups.Save(club, matchId: 0, Lineups.Usual, first: lineup, second: lineup));
    }

    /// <summary>A club of the same squad lends the manager's club a player for the series.</summary>
    Cricketer BorrowPlayer()
    {
        var squad = World.EntriesOfAlliance[Alliance.Id].First(entry => entry.ClubIds.Contains(OwnClub.Id));
        var lender = World.Clubs[squad.ClubIds.First(id => id != OwnClub.Id)];
        var player = World.GuestPlayers.LendableOf(lender, squad)[0];
        ChangeWorld(() => World.GuestPlayers.Lend(player, squad, OwnClub));
        return player;
    }

    /// <summary>
    /// Joins a squad, saves a usual line-up on the page of the semi-final, and then borrows a player from a club of the
    /// same squad.
    /// </summary>
    (ClubMatch SemiFinal, Cricketer Borrowed) BorrowPlayerAfterSavingLineup()
    {
        JoinAlliance();
        JoinSquad(1);
        DrawSquads();
        var semiFinal = FindSeriesMatch(OwnClub);
        SaveAsUsualLineup(semiFinal, Game.Send(ApiHelper.GetLineup(semiFinal.Id)));
        return (semiFinal, BorrowPlayer());
    }

    /// <summary>
    /// A club can borrow a player from another club of its squad. For a match of the series, he is also added when the
    /// manager loads the usual line-up.
    /// </summary>
    [Fact]
    public void Borrowed_player_joins_the_saved_lineup_for_the_series()
    {
        var (semiFinal, borrowed) = BorrowPlayerAfterSavingLineup();

        var lineup = Game.Send(ApiHelper.GetLineup(semiFinal.Id));
        var usualLineupForSemiFinal = Game.Send(ApiHelper.GetDefaultLineup(semiFinal.Id, Lineups.Usual));

        Assert.Equal(borrowed.Id, lineup.Players.Single(player => player.TeamId != OwnClub.Id).Id);
        Assert.Contains(borrowed.Id, lineup.BatFirstOrder.BattingOrder);
        Assert.Contains(borrowed.Id, usualLineupForSemiFinal.BatFirstOrder.BattingOrder);
    }

    /// <summary>Players are lent for the matches of the series only.</summary>
    [Fact]
    public void Other_matches_leave_the_borrowed_player_out_even_if_the_usual_lineup_includes_him()
    {
        const int AllOtherMatches = -1; // those without a line-up of their own
        var (semiFinal, borrowed) = BorrowPlayerAfterSavingLineup();
        var lineupWithHim = Game.Send(ApiHelper.GetLineup(semiFinal.Id));
        Assert.Contains(borrowed.Id, lineupWithHim.BatFirstOrder.BattingOrder);

        SaveAsUsualLineup(semiFinal, lineupWithHim);

        var otherLineup = Game.Send(ApiHelper.GetLineup(AllOtherMatches));
        Assert.DoesNotContain(borrowed.Id, otherLineup.BatFirstOrder.BattingOrder);
    }

    /// <summary>
    /// The manager's alliance wins semi-finals. One of the manager's players is much better than the others, so that
    /// all squads would like to borrow him.
    /// </summary>
    /// <returns>The best player, and the three squads as the series page shows them.</returns>
    (Cricketer Star, AllianceSquad[] Squads) WinSemiFinalsWithStar()
    {
        JoinAlliance();
        DrawSquads();
        StrengthenAlliance();
        var star = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() => World.Cricketers.Edit(star).ScaleSkills(100));
        PlaySemiFinals();
        var page = Page;
        return (star, [page.SquadOneData, page.SquadTwoData, page.SquadThreeData]);
    }

    static bool CanLendTo(AllianceSquad squad) => squad.CanLend;

    /// <summary>The other squads have no more matches.</summary>
    [Fact]
    public void After_the_semi_finals_players_can_be_lent_only_to_squads_that_have_won()
    {
        var (_, squads) = WinSemiFinalsWithStar();

        Assert.Contains(squads, squad => squad.HasWonSemiFinal);
        Assert.All(squads, squad => Assert.Equal(squad.HasWonSemiFinal, CanLendTo(squad)));
        Assert.EndsWith("you can lend your best players to the others.", Page.InfoText);
    }

    [Fact]
    public void Player_lent_after_the_semi_finals_can_play_in_the_final()
    {
        var (star, squads) = WinSemiFinalsWithStar();
        var borrower = FindBorrower(squads.First(CanLendTo));

        Game.ExpectSuccess(ApiHelper.LendSeriesPlayer(star.Id, borrower.Id));

        var final = World
            .MatchesOf(borrower.Id)
            .Single(match => match is { Kind: AllianceSeries.Kind, Status: MatchStatus.Future });
        Assert.Contains(World.AvailableOf(borrower, final), player => player.Id == star.Id);
    }
}
