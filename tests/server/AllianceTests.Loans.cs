namespace Vantrel.Server.Tests;

/// <summary>Tests players who are lent to another club of the alliance.</summary>
public partial class AllianceTests
{
    /// <summary>A computer manager in the alliance.</summary>
    Manager FindAlly(Alliance alliance) => Alliances.ManagersOf(alliance).First(manager => manager.IsComputer);

    /// <summary>The signed-in manager joins an alliance in which a computer manager asks for a bowler.</summary>
    (Alliance Alliance, Manager Borrower, int RequestId) JoinAllianceThatNeedsABowler()
    {
        var alliance = JoinAlliance();
        var borrower = FindAlly(alliance);
        ChangeWorld(() => World.AllianceLending.RequestPlayer(borrower, "A bowler, please"));
        return (alliance, borrower, Assert.Single(GetAlliancePage().LoanRequests).Id);
    }

    static bool IsLoanRequest(Notice notice) => notice.Message.Contains("needs a player");

    /// <summary>Members of an alliance can lend each other players for a week.</summary>
    [Fact]
    public void Lent_player_plays_for_the_borrowing_club_which_cannot_pass_him_on()
    {
        var (_, borrower, request) = JoinAllianceThatNeedsABowler();
        var player = World.Cricketers[GetLendablePlayers(request)[0]];

        Game.ExpectSuccess(ApiHelper.LendPlayerToMember(request, player.Id));

        Assert.Equal(borrower.ClubId, player.ClubId);
        Assert.True(World.CardOf(player).IsLoanPlayer);
        // spare players are those whom a club could lend or sell
        Assert.DoesNotContain(player, World.Squads.SparePlayersOf(World.Clubs[borrower.ClubId]));
    }

    /// <summary>Members of an alliance can lend each other players for a week.</summary>
    [Fact]
    public void Lent_player_still_counts_towards_the_value_of_his_own_club()
    {
        int request = JoinAllianceThatNeedsABowler().RequestId;
        int player = GetLendablePlayers(request)[0];
        long valueBefore = GetValueOfPlayers();

        Game.ExpectSuccess(ApiHelper.LendPlayerToMember(request, player));

        Assert.DoesNotContain(player, OwnClub.PlayerIds);
        Assert.Equal(valueBefore, GetValueOfPlayers());

        long GetValueOfPlayers() => NetWorth.Of(OwnClub, World).Players;
    }

    /// <summary>Members of an alliance can ask the others to lend them a player.</summary>
    [Fact]
    public void Request_for_a_player_is_closed_once_somebody_has_helped()
    {
        int request = JoinAllianceThatNeedsABowler().RequestId;
        int[] players = GetLendablePlayers(request);
        Assert.Contains(World.Notices.NoticesOf(Manager), IsLoanRequest);

        Game.ExpectSuccess(ApiHelper.LendPlayerToMember(request, players[0]));

        Assert.DoesNotContain(World.Notices.NoticesOf(Manager), IsLoanRequest);
        Game.ExpectRefusal(ApiHelper.LendPlayerToMember(request, players[1]), "Somebody else has already helped.");
    }

    /// <summary>The loan also ends if the server is restarted in the meantime.</summary>
    [Fact]
    public void Lent_player_returns_after_a_week_as_if_he_had_never_been_away()
    {
        var overAWeek = 8 * aDay;
        int request = JoinAllianceThatNeedsABowler().RequestId;
        int playerId = GetLendablePlayers(request)[0];
        var before = DescribeMembership(playerId);
        Game.ExpectSuccess(ApiHelper.LendPlayerToMember(request, playerId));

        TestServer.Stop();
        TestServer.Start();
        TestServer.Advance(overAWeek);

        Assert.Equal(before, DescribeMembership(playerId));
        Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.Message.Contains("is back from"));
    }

    /// <summary>How a player belongs to his present club.</summary>
    (int ClubId, bool IsOnLoan, int ShirtNumber, long JoinedAt) DescribeMembership(int playerId)
    {
        var player = World.Cricketers[playerId];
        return (player.ClubId, player.Loan != null, player.ShirtNumber, player.JoinedAt);
    }

    [Fact]
    public void Former_member_no_longer_sees_the_alliances_requests_for_players()
    {
        var (alliance, _, _) = JoinAllianceThatNeedsABowler();
        Assert.Contains(World.Notices.NoticesOf(Manager), IsLoanRequest);

        ChangeWorld(() => Alliances.Leave(Manager));

        Assert.DoesNotContain(World.Notices.NoticesOf(Manager), IsLoanRequest);
        // the request is still open for the other members
        Assert.Single(World.LoanRequestsIn[alliance.Id]);
    }

    /// <summary>
    /// The IDs of the players whom the manager could lend, in the order in which the page suggests them.
    /// </summary>
    int[] GetLendablePlayers(int request) =>
        [.. Game.Send(ApiHelper.GetLendablePlayers(request)).Players.Select(player => player.Id)];

    /// <summary>Saves a line-up with a player and ten others.</summary>
    /// <param name="excluded">A player who must not be among the others.</param>
    void SaveUsualLineup(int included, int excluded)
    {
        var others = OwnClub.PlayerIds.Except([included, excluded]).Take(LineupRules.Eleven - 1);
        MatchOrder order = new()
        {
            BattingPositions = [.. others.Prepend(included).Select((id, i) => BattingPosition.Create(i + 1, id))],
        };
        ChangeWorld(() =>
            World.SavedLineups.Add(
                new()
                {
                    ClubId = OwnClub.Id,
                    Type = Lineups.Usual,
                    First = order,
                    Second = order.Copy(),
                }
            )
        );
    }

    /// <summary>The page first lists the player whom the club can best do without.</summary>
    [Fact]
    public void Player_in_the_usual_lineup_is_no_longer_the_first_suggestion_on_the_lending_page()
    {
        int request = JoinAllianceThatNeedsABowler().RequestId;
        int[] suggested = GetLendablePlayers(request);
        var (first, second) = (suggested[0], suggested[1]);

        SaveUsualLineup(included: first, excluded: second);

        Assert.Equal(second, GetLendablePlayers(request)[0]);
    }

    /// <summary>The page first lists the player whom the club can best do without.</summary>
    [Fact]
    public void Player_in_the_youth_cup_is_no_longer_the_first_suggestion_on_the_lending_page()
    {
        int request = JoinAllianceThatNeedsABowler().RequestId;
        int[] suggested = GetLendablePlayers(request);
        var (first, second) = (suggested[0], suggested[1]);

        EnterYouthCup(first);

        Assert.Equal(second, GetLendablePlayers(request)[0]);
    }

    /// <summary>Enters the manager's club for the youth cup, with a single player.</summary>
    void EnterYouthCup(int player)
    {
        var cup = YouthCup.Current(World);
        ChangeWorld(() =>
            World.CupEntries.Add(
                new()
                {
                    CupId = cup.Id,
                    ClubId = OwnClub.Id,
                    PlayerIds = [player],
                }
            )
        );
    }

    void ScaleSkills(IEnumerable<int> players, float factor) =>
        ChangeWorld(() =>
        {
            foreach (int id in players)
                World.Cricketers.Edit(World.Cricketers[id]).ScaleSkills(factor);
        });

    [Fact]
    public void Lending_page_warns_if_no_player_would_get_into_the_borrowers_side()
    {
        int request = JoinAllianceThatNeedsABowler().RequestId;

        ScaleSkills(.1f);
        Assert.Equal("None of these players would get into their side.", GetWarning());

        ScaleSkills([FindOwnPlayer(Role.Bowler)], 30);
        Assert.Equal("", GetWarning());

        string? GetWarning() => Game.Send(ApiHelper.GetLendablePlayers(request)).Message;
    }

    /// <summary>Makes all players of the manager's club but one too weak for the side of another club.</summary>
    void MakeOnlyPlayerWhoHelps(int player, Club other)
    {
        ScaleSkills(OwnClub.PlayerIds.Where(id => id != player), .1f);
        ScaleSkills(other.PlayerIds, .5f);
    }

    /// <summary>Another member needs a bowler, but the manager has only weak ones to lend.</summary>
    [Fact]
    public void Lending_page_suggests_a_good_batsman_only_if_the_managers_own_side_does_not_need_him()
    {
        var (_, borrower, request) = JoinAllianceThatNeedsABowler();
        int weakBowler = GetLendablePlayers(request)[0];
        int goodBatsman = GetLendablePlayers(request)
            .Select(id => World.Cricketers[id])
            .Where(player => Squads.RoleOf(player) == Role.Batsman)
            .MaxBy(Ratings.Best)!
            .Id;
        MakeOnlyPlayerWhoHelps(goodBatsman, World.Clubs[borrower.ClubId]);
        Assert.Equal(goodBatsman, GetLendablePlayers(request)[0]);

        SaveUsualLineup(included: goodBatsman, excluded: weakBowler);

        int suggested = GetLendablePlayers(request)[0];
        Assert.Equal(Role.Bowler, Squads.RoleOf(World.Cricketers[suggested]));
    }

    int FindOwnPlayer(Role role) => World.PlayersOf(OwnClub).First(player => Squads.RoleOf(player) == role).Id;

    /// <summary>The reason why the manager can't help the member who needs a player; empty if they can.</summary>
    string GetWhyNotLend() => Assert.Single(GetAlliancePage().LoanRequests).WhyNotLend;

    [Fact]
    public void Manager_cannot_lend_a_player_to_somebody_who_has_blocked_them()
    {
        var (_, borrower, _) = JoinAllianceThatNeedsABowler();
        Assert.Equal("", GetWhyNotLend());

        ChangeWorld(() => World.Blocks.Add(borrower, Manager));

        Assert.Equal($"{borrower.Name} doesn't want to hear from you.", GetWhyNotLend());
    }

    /// <summary>The squad's size is the reason for all players, even if one of them is also at the academy.</summary>
    [Fact]
    public void Manager_cannot_lend_a_player_whom_the_squad_needs()
    {
        JoinAllianceThatNeedsABowler();

        ChangeWorld(() =>
        {
            World.Cricketers.Edit(World.PlayersOf(OwnClub)[0]).StudiesUntil = World.Now + Loans.UsualDuration;
            while (World.SquadSizes.CanSparePlayer(OwnClub))
                World.Squads.DeletePlayer(World.Clubs.Edit(OwnClub), World.PlayersOf(OwnClub)[^1]);
        });

        Assert.Equal($"A squad needs {SquadSizes.MinPlayers} players.", GetWhyNotLend());
    }

    /// <summary>
    /// The signed-in manager borrows a player from an ally. He is weak, because new managers can't borrow good players.
    /// </summary>
    (Cricketer Player, Club Lender) BorrowWeakPlayer()
    {
        var lender = World.Clubs[FindAlly(JoinAlliance()).ClubId];
        var player = World.Cricketers[lender.PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).ScaleSkills(.1f);
            World.Loans.Lend(player, OwnClub, World.Now + Loans.UsualDuration);
        });
        return (player, lender);
    }

    [Fact]
    public void Borrowing_club_can_neither_dismiss_nor_rename_nor_move_a_player()
    {
        const int AnyRegion = 1;
        var (player, lender) = BorrowWeakPlayer();
        string refusal = $"He's on loan, so only {lender.Name} can decide this.";

        Game.ExpectRefusal(ApiHelper.FirePlayer(player.Id), refusal);
        Game.ExpectRefusal(ApiHelper.RenamePlayer(player.Id, "New", "Name"), refusal);
        Game.ExpectRefusal(ApiHelper.ChangeRegion(player.Id, AnyRegion), refusal);
    }

    [Fact]
    public void Borrowing_club_can_neither_sell_nor_lend_a_player_nor_send_him_to_the_academy()
    {
        const int StartingBid = 5000;
        const int HoursOfAuction = 24;
        var (player, lender) = BorrowWeakPlayer();
        var thirdClub = World.Clubs.First(club => club != OwnClub && club != lender);

        Assert.Throws<Refusal>(() => World.Market.Sell(OwnClub, player, StartingBid, HoursOfAuction));
        Assert.Throws<Refusal>(() => World.Academy.SendPlayer(OwnClub, player, Trait.All[0]));
        Assert.Equal("He is on loan himself.", World.Loans.WhyNotLend(player, to: thirdClub));
    }

    [Fact]
    public void Borrowed_player_returns_when_the_manager_leaves_the_alliance()
    {
        var (player, lender) = BorrowWeakPlayer();
        Assert.Equal(OwnClub.Id, player.ClubId);

        ChangeWorld(() => Alliances.Leave(Manager));

        Assert.Equal(lender.Id, player.ClubId);
    }

    /// <summary>New managers have a checklist, and one of its steps is to coach a player of their own.</summary>
    [Fact]
    public void Coaching_a_borrowed_player_does_not_complete_the_step_on_the_checklist()
    {
        var (borrowedPlayer, _) = BorrowWeakPlayer();

        Coach(borrowedPlayer);

        var coachingStep = World.Checklist.ItemsOf(Manager).Single(step => step.Title == "Coach one of your players");
        Assert.False(coachingStep.IsCompleted);
    }

    /// <summary>Uses a coach card for a player's batting.</summary>
    void Coach(Cricketer player) => ChangeWorld(() => World.Cricketers.Edit(player).Coached.Cards["Batting"] = 1);

    /// <summary>The signed-in manager lends a player to an ally. He is weak, because nobody can borrow good ones yet.</summary>
    (Cricketer Player, Club Borrower) LendWeakPlayer()
    {
        var borrower = World.Clubs[FindAlly(JoinAlliance()).ClubId];
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        ScaleSkills([player.Id], .1f);
        ChangeWorld(() => World.Loans.Lend(player, borrower, World.Now + Loans.UsualDuration));
        return (player, borrower);
    }

    [Fact]
    public void Report_on_a_returning_player_includes_matches_of_the_previous_season()
    {
        var (player, borrower) = LendWeakPlayer();
        AddToSeason(player, new() { Matches = 3, Wickets = 5 });
        ChangeWorld(() => World.Statistics.StoreSeason(player, World.Leagues[borrower.LeagueId])); // the season ends
        AddToSeason(player, new() { Matches = 1, Runs = 8 });

        ChangeWorld(() => World.Loans.End(player));

        string news = $"{player.Name} is back from {borrower.Name}: 4 matches, 8 runs and 5 wickets.";
        Assert.Contains(World.Notices.NoticesOf(Manager), notice => notice.Message == news);
    }

    void AddToSeason(Cricketer player, Figures figures) =>
        ChangeWorld(() => World.Cricketers.Edit(player).Season.Add(figures));

    /// <summary>
    /// The signed-in manager joins an alliance. Their players are weaker than the other members', so each of these has
    /// a useful player to lend.
    /// </summary>
    void JoinStrongerAlliance()
    {
        JoinAlliance();
        ScaleSkills(.3f);
        // new managers can't borrow good players
        SetManagerLevel(15);
    }

    /// <summary>
    /// The signed-in manager asks for a player. A computer manager of the alliance understands the text, and lends one.
    /// </summary>
    Cricketer BorrowPlayer(string request)
    {
        Game.ExpectSuccess(ApiHelper.RequestLoan(request));
        TestServer.Advance(minute);
        return Assert.Single(World.Loans.BorrowedBy(OwnClub));
    }

    [Fact]
    public void Manager_who_writes_that_a_keeper_is_needed_borrows_a_keeper()
    {
        JoinStrongerAlliance();

        var borrowed = BorrowPlayer("My keeper needs a rest");

        Assert.Equal(Role.Keeper, Squads.RoleOf(borrowed));
    }

    [Fact]
    public void Borrowed_player_is_introduced_in_a_popup()
    {
        JoinStrongerAlliance();

        var borrowed = BorrowPlayer("My keeper needs a rest");

        var popups = Game.Send(ApiHelper.GetPopups()).PopupList;
        var arrival = Assert.Single(popups, popup => popup.Type == PopupKind.PlayerBorrowed).PlayerArrival;
        Assert.Equal(borrowed.Id, arrival.Player.Id);
        Assert.Equal(World.ManagerOf(borrowed.Loan!.ClubId).Name, arrival.LentBy);
    }

    [Fact]
    public void Manager_must_say_what_kind_of_player_the_club_needs()
    {
        JoinAlliance();
        Game.ExpectRefusal(ApiHelper.RequestLoan(" "), "Say what kind of player you need!");
    }

    [Fact]
    public void Manager_can_borrow_only_one_player_at_a_time()
    {
        JoinStrongerAlliance();
        BorrowPlayer("My keeper needs a rest");

        var secondResponse = Game.Send(ApiHelper.RequestLoan("And a bowler"));

        Assert.StartsWith("You've already borrowed", secondResponse.Message);
        // the alliance page already says so before the manager writes a request
        Assert.StartsWith("You've already borrowed", GetAlliancePage().WhyNotAskForPlayer);
    }

    /// <summary>Computer managers wait for some minutes if another person in the alliance could help.</summary>
    [Fact]
    public void Computer_managers_let_an_online_friend_lend_a_player_first()
    {
        const int AMinute = 60;
        var alliance = JoinAlliance();
        AskToJoin(SignUp("Bob Ray"), alliance);
        var bob = FindManager("Bob Ray");
        AddSparePlayers(bob);

        int secondsWithBob = GetSecondsToAnswerOfComputerManagers();
        bob.HasClosedGame = true;
        int secondsWithoutBob = GetSecondsToAnswerOfComputerManagers();

        Assert.True(secondsWithBob > secondsWithoutBob + AMinute);
    }

    /// <summary>Gives a club three good players whom it can lend.</summary>
    void AddSparePlayers(Manager manager) =>
        ChangeWorld(() =>
        {
            var club = World.Clubs.Edit(World.Clubs[manager.ClubId]);
            for (int i = 0; i < 3; i++)
                World.Squads.AddYouth(club, stars: 3, days: 25 * Core.Player.DaysAYear);
        });

    /// <summary>Lets Ann ask for a player, and withdraws her request again.</summary>
    int GetSecondsToAnswerOfComputerManagers()
    {
        long answerAt = 0;
        ChangeWorld(() =>
        {
            var request = World.AllianceLending.RequestPlayer(Ann, "A bowler, please");
            answerAt = request.AnswerAt;
            World.AllianceLending.RemoveRequest(request);
        });
        return World.Clock.SecondsTo(answerAt);
    }

    /// <summary>
    /// Computer managers take a while to write that they have nobody to lend. By then, somebody else may have helped.
    /// </summary>
    [Fact]
    public void Computer_managers_no_longer_write_a_refusal_once_somebody_has_helped()
    {
        var alliance = JoinAlliance();
        ChangeWorld(() => World.AllianceLending.RequestPlayer(Manager, "A bowler, please"));
        PlanRefusal(alliance);
        Assert.True(IsRefusalPlanned());

        CloseLoanRequest();

        Assert.False(IsRefusalPlanned());
    }

    /// <summary>A computer manager begins to write in the alliance's chat that they have nobody to lend.</summary>
    void PlanRefusal(Alliance alliance) =>
        ChangeWorld(() => World.AllianceSimulation.WriteInChat(alliance, Topic.NobodyToLend, about: Manager));

    bool IsRefusalPlanned() => World.PlannedMessages.Any(message => message.Topic == nameof(Topic.NobodyToLend));

    /// <summary>Closes the only request for a player, as the server does when somebody has lent one.</summary>
    void CloseLoanRequest() =>
        ChangeWorld(() => World.AllianceLending.RemoveRequest(Assert.Single(World.LoanRequests)));

    /// <summary>
    /// Gives the manager's club a perfect eleven, and a weak bowler who doesn't play. Anybody in the alliance would bowl
    /// better than he does.
    /// </summary>
    void CreatePerfectElevenWithWeakReserve()
    {
        var bowlers = World.PlayersOf(OwnClub).FindAll(player => Squads.RoleOf(player) == Role.Bowler);
        int reserve = bowlers.MinBy(Ratings.SkillIndex)!.Id;
        ScaleSkills([reserve], .1f);
        ScaleSkills(OwnClub.PlayerIds.Except([reserve]), 100);
    }

    /// <summary>Computer managers lend only players who make the borrower's side better.</summary>
    [Fact]
    public void Player_who_would_not_get_into_the_eleven_is_not_lent()
    {
        JoinAlliance();
        CreatePerfectElevenWithWeakReserve();
        // managers of a low level can't borrow good players, which would be another reason
        SetManagerLevel(Reputations.MaxLevel);

        Game.ExpectSuccess(ApiHelper.RequestLoan("A bowler, please"));
        TestServer.Advance(minute);

        Assert.Empty(World.Loans.BorrowedBy(OwnClub));
    }

    /// <summary>
    /// The signed-in manager joins an alliance. All its other members would like to borrow a keeper, because theirs are
    /// tired.
    /// </summary>
    Alliance JoinAllianceThatNeedsAKeeper()
    {
        var alliance = JoinAlliance();
        ChangeWorld(() =>
        {
            foreach (var member in Alliances.ManagersOf(alliance).Where(member => member.IsComputer))
            foreach (var player in World.PlayersOf(World.Clubs[member.ClubId]))
                World.Cricketers.Edit(player).Fitness = 1000;
        });
        return alliance;
    }

    /// <summary>Gives the manager's club a second keeper, whom it can lend, or takes him away.</summary>
    void SetHasSpareKeeper(bool hasSpareKeeper)
    {
        var player = World.PlayersOf(OwnClub)[0];
        int keeping = hasSpareKeeper ? Math.Max(player.BattingSeam, player.BowlingMain) : 0;
        ChangeWorld(() => World.Cricketers.Edit(player).Keeping = keeping);
    }

    /// <summary>Lets up to twenty days pass, until a computer manager asks for a player.</summary>
    void GiveAlliesTimeToAskForPlayer() =>
        ChangeWorld(() =>
        {
            for (int day = 0; day < 20 && World.LoanRequests.Count == 0; day++)
                World.AllianceLending.PassDay();
        });

    [Fact]
    public void Computer_managers_only_ask_for_players_that_a_human_manager_can_lend()
    {
        var alliance = JoinAllianceThatNeedsAKeeper();

        SetHasSpareKeeper(false);
        GiveAlliesTimeToAskForPlayer();
        Assert.Empty(World.LoanRequests);

        SetHasSpareKeeper(true);
        GiveAlliesTimeToAskForPlayer();
        Assert.Equal(alliance.Id, Assert.Single(World.LoanRequests).AllianceId);
    }

    [Fact]
    public void Manager_is_told_that_an_ally_needs_a_keeper()
    {
        JoinAllianceThatNeedsAKeeper();
        SetHasSpareKeeper(true); // computer managers ask only for players whom the manager can lend

        GiveAlliesTimeToAskForPlayer();

        var request = Assert.Single(GetAlliancePage().LoanRequests);
        var neededRole = AllianceLending.RoleIn(request.Message);
        Assert.Equal(Role.Keeper, neededRole);
        string news = $"{request.UserName} needs a player: “{request.Message}”";
        Assert.Contains(World.Notices.NoticesOf(Manager), notice => notice.Message == news);
    }

    [Fact]
    public void Requests_for_players_from_blocked_managers_are_hidden()
    {
        var (_, borrower, _) = JoinAllianceThatNeedsABowler();

        Game.Send(ApiHelper.BlockTeam(borrower.ClubId));

        Assert.Empty(GetAlliancePage().LoanRequests);
    }
}
