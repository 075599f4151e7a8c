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

    const int SquadA = 1;
    const int SquadB = 2;

    /// <param name="pitch">The place in the squad: there is one for each kind of pitch.</param>
    void JoinSquad(int squad, int pitch = 1) => Game.ExpectSuccess(ApiHelper.JoinSquadOfAllianceSeries(squad, pitch));

    /// <summary>Makes the players of all the alliance's squads so good that they win each match.</summary>
    void LetAllSquadsWin() => ScaleSkills(World.Alliances.ManagersOf(Alliance).Select(manager => manager.ClubId), 100);

    /// <summary>Makes a squad's players so good that it wins.</summary>
    void LetSquadWin(int squad) => ScaleSkills(FindSquad(squad).ClubIds, 10);

    /// <summary>Makes a squad's players so bad that it loses.</summary>
    void LetSquadLose(int squad) => ScaleSkills(FindSquad(squad).ClubIds, .1f);

    CupEntry FindSquad(int squad) =>
        World.SeriesSquads.SquadsOf(Alliance, World.SeriesSquads.GetCurrentDrawDay(Alliance))[squad - 1]!;

    void ScaleSkills(IEnumerable<int> clubs, float factor) =>
        ChangeWorld(() =>
        {
            foreach (var player in clubs.SelectMany(club => World.PlayersOf(World.Clubs[club])))
                World.Cricketers.Edit(player).ScaleSkills(factor);
        });

    ClubMatch FindSeriesMatch(Club club) => World.MatchesOf(club.Id).Single(match => match.Kind == AllianceSeries.Kind);

    /// <summary>Saves the line-up of a match as the usual one, for all matches.</summary>
    void SaveAsUsualLineup(ClubMatch match)
    {
        var lineup = Game.Send(ApiHelper.GetLineup(match.Id));
        var form = LineupForm.Of(lineup.BatFirstOrder, lineup.BowlFirstOrder);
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

        JoinSquad(SquadA, GreenPitch);

        var squadA = Page.SquadOneData;
        Assert.Equal(Manager.ClubId, squadA.GreenPitchTeam!.Id);
        string? refusal = Game.Send(ApiHelper.JoinSquadOfAllianceSeries(SquadB, GreenPitch)).Message;
        Assert.StartsWith("You are already part", refusal);
    }

    /// <summary>The semi-final begins a day after the draw.</summary>
    [Fact]
    public void Manager_has_time_to_set_a_lineup_before_the_semi_final()
    {
        JoinAlliance();
        JoinSquad(SquadA);

        DrawSquads();
        TestServer.Advance(TimeSpan.FromHours(1));

        Assert.NotEmpty(Page.Matches);
        Assert.All(Page.Matches, match => Assert.False(match.HasMatchStarted));
    }

    [Fact]
    public void Series_page_asks_for_a_lineup_for_the_semi_final()
    {
        ReachSemiFinal();
        Assert.EndsWith("Until then, set your line-up.", Page.InfoText);
    }

    /// <summary>In a semi-final, two squads of three clubs meet, so there are three matches.</summary>
    [Fact]
    public void Series_page_lists_the_managers_own_match_of_the_semi_final_first()
    {
        var ownMatch = ReachSemiFinal();

        var firstMatch = Page.Matches[0];

        Assert.Equal(ownMatch.Id, firstMatch.Id);
        Assert.True(firstMatch.CanSetLineup);
    }

    /// <summary>Two squads of three clubs meet in each semi-final, and each club plays one match.</summary>
    [Fact]
    public void Two_semi_finals_consist_of_six_matches()
    {
        JoinAlliance();
        JoinSquad(SquadA);

        DrawSquads();

        Assert.Equal(6, Knockouts.SemiFinals.Count);
        Assert.Single(Knockouts.SemiFinals, match => match.MatchId == FindSeriesMatch(OwnClub).Id);
    }

    [Fact]
    public void Future_matches_of_the_alliance_include_the_managers_semi_final()
    {
        JoinAlliance();
        JoinSquad(SquadA);

        DrawSquads();

        var futureMatches = Game.Send(ApiHelper.GetAllianceSquadMatches(Alliance.Id)).FutureMatches;
        Assert.Contains(futureMatches, match => match.Id == FindSeriesMatch(OwnClub).Id);
    }

    /// <summary>
    /// In the series, clubs of an alliance form squads, which play against the squads of other alliances.
    /// </summary>
    [Fact]
    public void Series_page_names_the_opponents_of_the_squad()
    {
        JoinAlliance();
        JoinSquad(SquadA);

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
        JoinSquad(SquadA);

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

    /// <summary>A squad plays a semi-final, and then a final if it wins.</summary>
    [Fact]
    public void Series_page_shows_a_squads_progress_after_its_semi_final()
    {
        JoinAlliance();
        JoinSquad(SquadA);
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
        JoinSquad(SquadA);
        DrawSquads();
        PlaySemiFinals();

        PlayFinals();

        Assert.True(Page.TimeLeftToJoinSquad > 0);
        JoinSquad(SquadB);
    }

    [Fact]
    public void Manager_is_told_once_that_the_squad_has_won_its_semi_final()
    {
        JoinAlliance();
        JoinSquad(SquadA);
        DrawSquads();

        LetSquadWin(SquadA);
        PlaySemiFinals();

        Assert.Single(GetNotices(), notice => notice.StartsWith("Squad A has won its semi-final"));
    }

    [Fact]
    public void Manager_is_told_once_that_the_squad_has_lost_its_semi_final()
    {
        JoinAlliance();
        JoinSquad(SquadA);
        DrawSquads();

        LetSquadLose(SquadA);
        PlaySemiFinals();

        Assert.Single(GetNotices(), notice => notice.StartsWith("Squad A has lost its semi-final"));
    }

    IEnumerable<string> GetNotices() => World.Notices.NoticesOf(Manager).Select(notice => notice.Message);

    /// <summary>The messages about the semi-finals stay readable until the series is over.</summary>
    [Fact]
    public void Semi_finals_and_final_share_one_chat()
    {
        JoinAlliance();
        JoinSquad(SquadA);
        DrawSquads();
        PlaySemiFinals();

        var semiFinalChats = GetChats(Knockouts.SemiFinals);
        var finalChats = GetChats(Knockouts.Finals);

        Assert.Equal(Assert.Single(semiFinalChats), Assert.Single(finalChats));
    }

    HashSet<int> GetChats(IEnumerable<AllianceSeriesMatch> matches) =>
        [.. matches.Select(match => Chats.BoxOf(World.Matches[match.MatchId]))];

    /// <summary>An alliance wins the series when most of its squads have won their finals.</summary>
    /// <param name="finals">The results of the alliance's squads, in the order in which their finals end.</param>
    /// <param name="decidingFinals">The numbers of the finals after which members are paid.</param>
    [Theory]
    [InlineData("L")]
    [InlineData("W", 1)]
    [InlineData("WL")]
    [InlineData("LW")]
    [InlineData("WW", 2)]
    [InlineData("LWL")]
    [InlineData("LWW", 3)]
    [InlineData("WLW", 3)]
    [InlineData("WWL", 2)]
    [InlineData("WWW", 2)]
    public void Members_get_one_prize_when_most_squads_have_won_their_finals(string finals, params int[] decidingFinals)
    {
        JoinAlliance();
        var cups = finals.Select((result, level) => AddFinal(level, isWon: result == 'W')).ToList();

        var paidAfter = new List<int>();
        foreach (var (index, cup) in cups.Index())
        {
            int prizesBefore = CountSeriesPrizes();
            ChangeWorld(() => World.Cups.Edit(cup).NextAt = World.Now);
            TestServer.Advance(TimeSpan.FromSeconds(1));
            Assert.True(cup.IsOver);
            paidAfter.AddRange(Enumerable.Repeat(index + 1, CountSeriesPrizes() - prizesBefore));
        }

        Assert.Equal(decidingFinals, paidAfter);
    }

    int CountSeriesPrizes() =>
        World
            .Bank.PaymentsOf(OwnClub, PaymentCurrency.Money)
            .Count(payment => payment.Description.EndsWith("won the series"));

    /// <summary>Adds a final of one of the alliance's squads. All its matches have been played.</summary>
    Cup AddFinal(int level, bool isWon)
    {
        Cup cup = null!;
        ChangeWorld(() =>
        {
            cup = World.Cups.Add(
                new()
                {
                    Kind = AllianceSeries.Kind,
                    Level = level,
                    DrawnOn = World.ActiveDays.Today,
                    Rounds = 1,
                    Round = 0,
                    NextAt = long.MaxValue,
                }
            );
            var squad = World.CupRounds.Enter(cup, Alliance, OwnClub.Id);
            var opponents = World.CupEntries.Add(new() { CupId = cup.Id, SquadClubIds = [World.Clubs.First().Id] });
            World.CupTies.Add(
                new()
                {
                    CupId = cup.Id,
                    HomeId = squad.Id,
                    AwayId = opponents.Id,
                    HomeWins = isWon ? 2 : 1,
                    AwayWins = isWon ? 1 : 2,
                }
            );
        });
        return cup;
    }

    /// <summary>
    /// The manager's alliance plays in finals, which are decided when the next day begins. There is no other news yet.
    /// </summary>
    void ReachFinal()
    {
        JoinAlliance();
        DrawSquads();
        LetAllSquadsWin();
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

    /// <summary>Each of a squad's three clubs plays a match in the final, and here they all win.</summary>
    [Fact]
    public void News_of_a_won_final_begins_with_the_number_of_wins_and_defeats()
    {
        ReachFinal();

        StayOnlineUntilNextDay();

        var results = WaitForResultsOfFinals();
        Assert.NotEmpty(results);
        Assert.All(results, news => Assert.StartsWith("3–0 against ", news.Message));
    }

    /// <summary>Adds news of something that happened while the manager was away.</summary>
    void AddMissedNews(string text) =>
        ChangeWorld(() => World.Popups.Add(Manager, PopupKind.PlayersRetired, text: text).HappenedWhileAway = true);

    IEnumerable<string> GetNews() => GetPopups().Select(news => news.Message);

    /// <summary>The alliance has two squads. Both have to win so that it gets the prize.</summary>
    [Fact]
    public void Only_the_final_that_decides_the_series_is_celebrated_with_money()
    {
        ReachFinal();

        StayOnlineUntilNextDay();

        var results = WaitForResultsOfFinals();
        int prize = AllianceLevels.SeriesPrize(World.Alliances.LevelOf(Alliance));
        Assert.Equal([0, prize], results.Select(news => news.CupResult.RewardsData.Money));
        Assert.Contains("If two squads win their finals", results[0].Message);
    }

    /// <summary>
    /// Managers see all news that they have missed at once, so it waits until the final of their alliance is decided.
    /// </summary>
    [Fact]
    public void Missed_news_waits_for_the_final_when_the_manager_comes_back()
    {
        ReachFinal();
        AddMissedNews("Bill has retired.");

        StayAwayUntilNextDay();
        Assert.Empty(GetNews());

        WaitForResultsOfFinals();
        Assert.Contains("Bill has retired.", GetNews());
        Assert.Contains(GetNews(), news => news.StartsWith("3–0 against "));
    }

    /// <summary>The manager has come back, but not read the old news yet when the final is about to be decided.</summary>
    [Fact]
    public void Unread_missed_news_waits_for_the_final_while_the_manager_is_online()
    {
        ReachFinal();
        AddMissedNews("Bill has retired.");

        StayOnlineUntilNextDay();
        Assert.Empty(GetNews());

        WaitForResultsOfFinals();
        Assert.Contains("Bill has retired.", GetNews());
        Assert.Contains(GetNews(), news => news.StartsWith("3–0 against "));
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

    [Fact]
    public void Series_begins_on_the_day_after_the_first_manager_joins_any_squad()
    {
        StartNextDay();
        JoinAlliance();
        JoinSquad(SquadB);

        StartNextDay();

        Assert.Equal(World.ActiveDays.Today, World.SeriesSquads.GetCurrentDrawDay(Alliance));
    }

    /// <summary>A series takes three days: one for the draw, one for the semi-finals and one for the finals.</summary>
    [Fact]
    public void Next_series_is_drawn_three_days_after_the_current_one()
    {
        JoinAlliance();
        DrawSquads();

        Assert.Equal(World.ActiveDays.Today + 3, GetDayOfNextDraw());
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

    /// <summary>Members of an alliance can join its squads until these are drawn against others.</summary>
    [Fact]
    public void Manager_who_leaves_the_alliance_before_the_draw_loses_their_place_in_the_squad()
    {
        JoinAlliance();
        var alliance = Alliance;
        JoinSquad(SquadA);
        Assert.True(HasSquadPlace(alliance));

        ChangeWorld(() => World.Alliances.Leave(Manager));

        Assert.False(HasSquadPlace(alliance));
    }

    [Fact]
    public void Manager_who_changes_alliances_before_the_draw_can_join_a_squad_of_the_new_one()
    {
        JoinAlliance();
        var oldAlliance = Alliance;
        JoinSquad(SquadA);

        ChangeWorld(() => World.Alliances.Leave(Manager));
        JoinAlliance(); // another one, because an alliance doesn't take former members back at once
        JoinSquad(SquadA);

        Assert.NotEqual(oldAlliance, Alliance);
        Assert.True(HasSquadPlace(Alliance));
    }

    /// <summary>After the draw, a squad no longer changes.</summary>
    [Fact]
    public void Manager_who_leaves_the_alliance_after_the_draw_stays_in_the_squad()
    {
        JoinAlliance();
        JoinSquad(SquadA);
        DrawSquads();
        int squad = FindSquad(SquadA).Id;

        ChangeWorld(() => World.Alliances.Leave(Manager));

        Assert.Contains(OwnClub.Id, World.CupEntries[squad].ClubIds);
    }

    [Fact]
    public void Manager_who_leaves_the_alliance_after_the_draw_still_plays_the_semi_final()
    {
        JoinAlliance();
        JoinSquad(SquadA);
        DrawSquads();
        var semiFinal = FindSeriesMatch(OwnClub);

        ChangeWorld(() => World.Alliances.Leave(Manager));
        PlaySemiFinals();

        Assert.Equal(MatchStatus.Ended, semiFinal.Status);
    }

    /// <summary>
    /// Joins a squad, which then plays its semi-final on the next day. One of the manager's players is good enough to
    /// be lent to the squad's other clubs.
    /// </summary>
    /// <returns>The good player.</returns>
    Cricketer JoinSquadWithGoodPlayer()
    {
        JoinAlliance();
        JoinSquad(SquadA);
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
    public void Only_players_whom_another_club_of_the_squad_wants_can_be_lent()
    {
        var goodPlayer = JoinSquadWithGoodPlayer();

        var page = Game.Send(ApiHelper.GetLendableSeriesPlayers());

        Assert.Equal(goodPlayer.Id, Assert.Single(page.LendablePlayers).Id);
        Assert.NotEmpty(page.Wanted);
        Assert.All(page.Wanted, club => Assert.Equal([goodPlayer.Id], club.PlayerIds));
    }

    /// <summary>Lends a player to another club of squad A, and returns this club.</summary>
    Club LendToOtherClub(Cricketer player)
    {
        var borrower = FindBorrower(Page.SquadOneData);
        Game.ExpectSuccess(ApiHelper.LendSeriesPlayer(player.Id, borrower.Id));
        return borrower;
    }

    [Fact]
    public void Series_page_shows_who_is_on_loan()
    {
        var player = JoinSquadWithGoodPlayer();

        var borrower = LendToOtherClub(player);

        Assert.Contains($"{player.Name} is on loan to {borrower.Name}.", Page.InfoText);
    }

    /// <summary>A match needs eleven players, and new clubs have only one more.</summary>
    [Fact]
    public void New_club_that_has_lent_a_player_has_nobody_else_to_spare()
    {
        var player = JoinSquadWithGoodPlayer();

        var borrower = LendToOtherClub(player);

        var squad = Page.SquadOneData;
        Assert.Equal("You have nobody to spare.", squad.WhyNotLend);
        Assert.DoesNotContain(squad.LoanReceivers, club => club.Id == borrower.Id);
    }

    [Fact]
    public void Player_lent_for_the_series_plays_it_for_the_borrowing_club()
    {
        var player = JoinSquadWithGoodPlayer();

        var borrower = LendToOtherClub(player);

        Assert.Contains(player.Id, GetPlayersForSeries(borrower));
        Assert.DoesNotContain(player.Id, GetPlayersForSeries(OwnClub));
    }

    IEnumerable<int> GetPlayersForSeries(Club club) =>
        World.AvailableOf(club, FindSeriesMatch(club)).Select(player => player.Id);

    [Fact]
    public void Player_lent_for_the_series_still_plays_for_his_own_club_in_other_matches()
    {
        var player = JoinSquadWithGoodPlayer();

        LendToOtherClub(player);

        var playersForOtherMatches = World.AvailableOf(OwnClub).Select(player => player.Id);
        Assert.Contains(player.Id, playersForOtherMatches);
        Assert.Equal(OwnClub.Id, player.ClubId);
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
        var squad = FindSquad(SquadA);
        var lender = World.Clubs[squad.ClubIds.First(id => id != OwnClub.Id)];
        var player = World.GuestPlayers.LendableOf(lender, squad)[0];
        ChangeWorld(() => World.GuestPlayers.Lend(player, squad, OwnClub));
        return player;
    }

    /// <summary>Joins squad A, which then has to play a semi-final.</summary>
    ClubMatch ReachSemiFinal()
    {
        JoinAlliance();
        JoinSquad(SquadA);
        DrawSquads();
        return FindSeriesMatch(OwnClub);
    }

    IEnumerable<int> GetBattingOrder(ClubMatch match) =>
        Game.Send(ApiHelper.GetLineup(match.Id)).BatFirstOrder.BattingOrder;

    /// <summary>The batting order for matches that have no line-up of their own.</summary>
    IEnumerable<int> GetBattingOrderOfOtherMatches()
    {
        const int NoParticularMatch = -1;
        return Game.Send(ApiHelper.GetLineup(NoParticularMatch)).BatFirstOrder.BattingOrder;
    }

    /// <summary>The batting order when the manager loads the usual line-up on the page of a match.</summary>
    IEnumerable<int> LoadUsualBattingOrder(ClubMatch match) =>
        Game.Send(ApiHelper.GetDefaultLineup(match.Id, Lineups.Usual)).BatFirstOrder.BattingOrder;

    /// <summary>A club borrows a player to play him, so he replaces somebody in the line-up at once.</summary>
    [Fact]
    public void Borrowed_player_joins_the_saved_lineup_for_the_semi_final()
    {
        var semiFinal = ReachSemiFinal();
        SaveAsUsualLineup(semiFinal);

        var borrowed = BorrowPlayer();

        Assert.Contains(borrowed.Id, GetBattingOrder(semiFinal));
        Assert.Contains(borrowed.Id, LoadUsualBattingOrder(semiFinal)); // even if the manager loads the old line-up
    }

    [Fact]
    public void Lineup_page_of_the_semi_final_lists_the_borrowed_player()
    {
        var semiFinal = ReachSemiFinal();

        var borrowed = BorrowPlayer();

        var players = Game.Send(ApiHelper.GetLineup(semiFinal.Id)).Players;
        Assert.Equal(borrowed.Id, players.Single(player => player.TeamId != OwnClub.Id).Id);
    }

    /// <summary>Players are lent for the matches of a series only.</summary>
    [Fact]
    public void Borrowed_player_does_not_play_in_other_matches_even_if_the_saved_lineup_includes_him()
    {
        var semiFinal = ReachSemiFinal();
        var borrowed = BorrowPlayer();
        Assert.Contains(borrowed.Id, GetBattingOrder(semiFinal));

        SaveAsUsualLineup(semiFinal);

        Assert.DoesNotContain(borrowed.Id, GetBattingOrderOfOtherMatches());
    }

    /// <summary>One of the manager's players becomes so good that every squad would like to borrow him.</summary>
    Cricketer CreateStar()
    {
        var star = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() => World.Cricketers.Edit(star).ScaleSkills(100));
        return star;
    }

    /// <summary>A squad that has lost its semi-final has no more matches.</summary>
    [Fact]
    public void After_the_semi_finals_players_can_be_lent_only_to_squads_that_have_won()
    {
        JoinAlliance();
        DrawSquads();
        CreateStar();

        LetSquadWin(SquadA);
        LetSquadLose(SquadB);
        PlaySemiFinals();

        Assert.True(Page.SquadOneData.CanLend);
        Assert.False(Page.SquadTwoData.CanLend);
    }

    [Fact]
    public void Series_page_suggests_lending_players_to_a_squad_in_the_final()
    {
        LetSquadReachFinal(SquadA);

        CreateStar();

        Assert.EndsWith("you can lend your best players to the others.", Page.InfoText);
    }

    /// <summary>The alliance has two squads, and would have to win both finals.</summary>
    [Fact]
    public void Series_page_says_when_the_alliance_can_no_longer_win_the_series()
    {
        JoinAlliance();
        DrawSquads();
        Assert.StartsWith("If two squads win their finals", Page.InfoText);

        LetSquadWin(SquadA);
        LetSquadLose(SquadB);
        PlaySemiFinals();

        Assert.StartsWith("We have too few squads left", Page.InfoText);
    }

    /// <summary>Joins an alliance, one of whose squads then wins its semi-final.</summary>
    void LetSquadReachFinal(int squad)
    {
        JoinAlliance();
        DrawSquads();
        LetSquadWin(squad);
        PlaySemiFinals();
    }

    [Fact]
    public void Player_lent_after_the_semi_final_can_play_in_the_final()
    {
        LetSquadReachFinal(SquadA);
        var star = CreateStar();

        var borrower = LendToOtherClub(star);

        Assert.Contains(World.AvailableOf(borrower, FindFinal(borrower)), player => player.Id == star.Id);
    }

    ClubMatch FindFinal(Club club) =>
        World.MatchesOf(club.Id).Single(match => match is { Kind: AllianceSeries.Kind, Status: MatchStatus.Future });
}
