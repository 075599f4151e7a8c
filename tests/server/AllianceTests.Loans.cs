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

    [Fact]
    public void Lent_player_joins_the_borrowing_club_and_returns_with_his_old_number()
    {
        var (_, borrower, request) = JoinAllianceThatNeedsABowler();
        Assert.Contains(World.Notices.NoticesOf(Manager), IsLoanRequest);
        int playerId = Game.Send(ApiHelper.GetLendablePlayers(request)).Players[0].Id;
        var player = World.Cricketers[playerId];
        long joinedAt = player.JoinedAt;
        int shirtNumber = player.ShirtNumber;
        long worthOfSquad = NetWorth.Of(OwnClub, World).Players;

        Game.ExpectSuccess(ApiHelper.LendPlayerToMember(request, playerId));

        Assert.Equal(borrower.ClubId, player.ClubId);
        Assert.True(World.CardOf(player).IsLoanPlayer);
        Assert.DoesNotContain(player, World.Squads.SparePlayersOf(World.Clubs[borrower.ClubId]));
        // he still belongs to his old club
        Assert.Equal(worthOfSquad, NetWorth.Of(OwnClub, World).Players);
        Assert.DoesNotContain(World.Notices.NoticesOf(Manager), IsLoanRequest);
        Game.ExpectRefusal(
            ApiHelper.LendPlayerToMember(request, OwnClub.PlayerIds[0]),
            "Somebody else has already helped."
        );

        // a loan lasts a week
        TestServer.Stop();
        TestServer.Start();
        TestServer.Advance(8 * aDay);

        player = World.Cricketers[playerId];
        Assert.Null(player.Loan);
        Assert.Equal(Manager.ClubId, player.ClubId);
        Assert.Equal(joinedAt, player.JoinedAt);
        Assert.Equal(shirtNumber, player.ShirtNumber);
        Assert.Single(World.Notices.NoticesOf(Manager), notice =>
            notice.Message.StartsWith($"{player.Name} is back from")
        );
    }

    [Fact]
    public void Former_member_no_longer_sees_the_alliances_requests_for_players()
    {
        var (alliance, _, _) = JoinAllianceThatNeedsABowler();
        Assert.Contains(World.Notices.NoticesOf(Manager), IsLoanRequest);

        ChangeWorld(() => Alliances.Leave(Manager));

        Assert.DoesNotContain(World.Notices.NoticesOf(Manager), IsLoanRequest);
        Assert.Single(World.LoanRequestsIn[alliance.Id]);
    }

    int[] GetLendablePlayers(int request) =>
        [.. Game.Send(ApiHelper.GetLendablePlayers(request)).Players.Select(player => player.Id)];

    void SaveUsualLineup(IEnumerable<int> eleven)
    {
        MatchOrder order = new()
        {
            BattingPositions = [.. eleven.Select((id, i) => BattingPosition.Create(i + 1, id))],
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

    [Fact]
    public void Lending_page_lists_players_whom_the_manager_needs_last()
    {
        var (_, _, request) = JoinAllianceThatNeedsABowler();
        int[] shown = GetLendablePlayers(request);
        int first = shown[0];
        int second = shown[1];

        // the first player is needed in the league
        SaveUsualLineup(OwnClub.PlayerIds.Except([first, second]).Take(10).Prepend(first));
        Assert.Equal(second, GetLendablePlayers(request)[0]);

        // the second player is needed too, for the youth cup
        ChangeWorld(() =>
            World.CupEntries.Add(
                new()
                {
                    CupId = YouthCup.Current(World).Id,
                    ClubId = OwnClub.Id,
                    PlayerIds = [second],
                }
            )
        );
        Assert.Equal(first, GetLendablePlayers(request)[0]);
    }

    [Fact]
    public void Lending_page_lists_a_spare_bowler_before_a_better_batsman_if_a_bowler_is_needed()
    {
        var (_, _, request) = JoinAllianceThatNeedsABowler();
        int spareBowler = GetLendablePlayers(request)[0];
        var batsman = World.PlayersOf(OwnClub).First(player => Squads.RoleOf(player) == Role.Batsman);
        SaveUsualLineup(OwnClub.PlayerIds.Except([spareBowler, batsman.Id]).Take(10).Prepend(batsman.Id));
        ScaleSkills(OwnClub.PlayerIds, .1f);
        Assert.Equal("None of these players would get into their side.", GetWarning());

        ScaleSkills([batsman.Id], 15);

        Assert.Equal("", GetWarning());
        Assert.Equal(spareBowler, GetLendablePlayers(request)[0]);

        string? GetWarning() => Game.Send(ApiHelper.GetLendablePlayers(request)).Message;
        void ScaleSkills(List<int> players, float factor) =>
            ChangeWorld(() => players.ForEach(id => World.Cricketers.Edit(World.Cricketers[id]).ScaleSkills(factor)));
    }

    [Fact]
    public void Request_for_a_player_explains_why_the_manager_cannot_lend_one()
    {
        var (_, borrower, _) = JoinAllianceThatNeedsABowler();
        Assert.Equal("", GetReason());

        ChangeWorld(() => World.Blocks.Add(borrower, Manager));
        Assert.Equal($"{borrower.Name} doesn't want to hear from you.", GetReason());
        ChangeWorld(() => World.Blocks.Remove(borrower, Manager));

        ChangeWorld(() =>
        {
            while (World.SquadSizes.CanSparePlayer(OwnClub))
                World.Squads.DeletePlayer(World.Clubs.Edit(OwnClub), World.PlayersOf(OwnClub)[^1]);
        });
        Assert.Equal($"A squad needs {SquadSizes.MinPlayers} players.", GetReason());

        string GetReason() => Assert.Single(GetAlliancePage().LoanRequests).WhyNotLend;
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
    public void Borrowing_club_cannot_make_lasting_decisions_about_a_player()
    {
        var (player, lender) = BorrowWeakPlayer();

        string refusal = $"He's on loan, so only {lender.Name} can decide this.";
        Game.ExpectRefusal(ApiHelper.FirePlayer(player.Id), refusal);
        Game.ExpectRefusal(ApiHelper.RenamePlayer(player.Id, "New", "Name"), refusal);
        Game.ExpectRefusal(ApiHelper.ChangeRegion(player.Id, 1), refusal);
        Assert.Throws<Refusal>(() => World.Market.Sell(OwnClub, player, 5000, 24));
        Assert.Throws<Refusal>(() => World.Academy.Send(OwnClub, player, Trait.All[0]));
        Assert.Equal("He is on loan himself.", World.Loans.WhyNotLend(player, lender));
    }

    [Fact]
    public void Borrowed_player_returns_when_the_manager_leaves_the_alliance()
    {
        var (player, lender) = BorrowWeakPlayer();
        Assert.Equal(OwnClub.Id, player.ClubId);

        ChangeWorld(() => Alliances.Leave(Manager));

        Assert.Equal(lender.Id, player.ClubId);
    }

    [Fact]
    public void Player_who_was_coached_at_his_own_club_does_not_complete_a_step_for_the_borrower()
    {
        var (player, _) = BorrowWeakPlayer();

        ChangeWorld(() => World.Cricketers.Edit(player).Coached.Cards["Batting"] = 1);

        var step = World.Checklist.ItemsOf(Manager).Single(step => step.Title == "Coach one of your players");
        Assert.False(step.IsCompleted);
    }

    [Fact]
    public void Report_on_a_returning_player_includes_matches_of_the_previous_season()
    {
        var borrower = World.Clubs[FindAlly(JoinAlliance()).ClubId];
        var player = World.Cricketers[OwnClub.PlayerIds[0]];

        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).ScaleSkills(.1f);
            World.Loans.Lend(player, borrower, World.Now + Loans.UsualDuration);
            player.Season.Add(new() { Matches = 3, Wickets = 5 });
            World.Statistics.Close(player, World.Leagues[borrower.LeagueId]);
            player.Season.Add(new() { Matches = 1, Runs = 8 });
            World.Loans.End(player);
        });

        string news = $"{player.Name} is back from {borrower.Name}: 4 matches, 8 runs and 5 wickets.";
        Assert.Contains(World.Notices.NoticesOf(Manager), notice => notice.Message == news);
    }

    [Fact]
    public void Manager_who_asks_for_a_player_gets_one_of_the_requested_role()
    {
        JoinAlliance();
        // the manager's players are weaker than the other clubs', so any of these has a useful player to lend
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(.3f);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(15);
        });
        Game.ExpectRefusal(ApiHelper.RequestLoan(" "), "Say what kind of player you need!");

        Game.ExpectSuccess(ApiHelper.RequestLoan("My keeper needs a rest"));
        TestServer.Advance(minute);

        var borrowed = Assert.Single(World.Loans.BorrowedBy(OwnClub));
        Assert.Equal(Role.Keeper, Squads.RoleOf(borrowed));
        var popups = Game.Send(ApiHelper.GetPopups()).PopupList;
        var arrival = Assert.Single(popups, popup => popup.Type == PopupKind.PlayerBorrowed).PlayerArrival;
        Assert.Equal(borrowed.Id, arrival.Player.Id);
        Assert.Equal(World.ManagerOf(borrowed.Loan!.ClubId).Name, arrival.LentBy);

        var second = Game.Send(ApiHelper.RequestLoan("And a bowler"));
        Assert.StartsWith("You've already borrowed", second.Message);
        // the alliance page already gives this reason before the manager writes a request
        Assert.StartsWith("You've already borrowed", GetAlliancePage().WhyNotAskForPlayer);
    }

    [Fact]
    public void Computer_managers_let_an_online_friend_lend_a_player_first()
    {
        var alliance = JoinAlliance();
        AskToJoin(SignUp("Bob Ray"), alliance);
        var friend = FindManager("Bob Ray");
        // the friend has players to spare
        ChangeWorld(() =>
        {
            var club = World.Clubs.Edit(World.Clubs[friend.ClubId]);
            for (int i = 0; i < 3; i++)
                World.Squads.AddYouth(club, stars: 3, days: 25 * Core.Player.DaysAYear);
        });

        int waitWithFriend = GetSecondsToAnswer();
        friend.HasClosedGame = true;
        int waitWithoutFriend = GetSecondsToAnswer();

        Assert.True(waitWithFriend > waitWithoutFriend + 60);

        int GetSecondsToAnswer()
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
    }

    [Fact]
    public void Planned_refusal_in_the_chat_is_cancelled_once_somebody_has_helped()
    {
        var alliance = JoinAlliance();
        ChangeWorld(() =>
        {
            var request = World.AllianceLending.RequestPlayer(Manager, "A bowler, please");
            World.AllianceSimulation.WriteInChat(alliance, Topic.NobodyToLend, about: Manager);
            Assert.Contains(World.PlannedMessages, IsRefusal);

            World.AllianceLending.RemoveRequest(request);
        });

        Assert.DoesNotContain(World.PlannedMessages, IsRefusal);

        static bool IsRefusal(PlannedMessage message) => message.Topic == nameof(Topic.NobodyToLend);
    }

    [Fact]
    public void Player_who_would_not_get_into_the_eleven_is_not_lent()
    {
        JoinAlliance();
        // the club only needs a better bowler, because all its other players are as good as players can be
        ChangeWorld(() =>
        {
            var players = World.PlayersOf(OwnClub);
            var weakest = players.Where(player => Squads.RoleOf(player) == Role.Bowler).MinBy(Ratings.SkillIndex)!;
            foreach (var player in players)
                World.Cricketers.Edit(player).ScaleSkills(player == weakest ? .1f : 100);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Reputations.MaxLevel);
        });

        Game.ExpectSuccess(ApiHelper.RequestLoan("A bowler, please"));
        TestServer.Advance(minute);

        Assert.Empty(World.Loans.BorrowedBy(OwnClub));
    }

    [Fact]
    public void Computer_managers_only_ask_for_players_that_a_human_manager_can_lend()
    {
        var alliance = JoinAlliance();
        // the players of all other members are tired, so these would like to borrow somebody
        ChangeWorld(() =>
        {
            foreach (var member in Alliances.ManagersOf(alliance).Where(member => member.IsComputer))
            foreach (var player in World.PlayersOf(World.Clubs[member.ClubId]))
                World.Cricketers.Edit(player).Fitness = 1000;
        });
        var batsman = World.PlayersOf(OwnClub)[0];
        ChangeWorld(() => World.Cricketers.Edit(batsman).Keeping = 0);
        WaitForRequest();
        Assert.Empty(World.LoanRequests);

        // now the manager has a keeper to lend
        ChangeWorld(() => World.Cricketers.Edit(batsman).Keeping = Math.Max(batsman.BattingSeam, batsman.BowlingMain));
        WaitForRequest();

        Assert.Equal(alliance.Id, Assert.Single(World.LoanRequests).AllianceId);
        var request = Assert.Single(GetAlliancePage().LoanRequests);
        Assert.Equal(Role.Keeper, AllianceLending.RoleIn(request.Message));
        string news = $"{request.UserName} needs a player: “{request.Message}”";
        Assert.Contains(World.Notices.NoticesOf(Manager), notice => notice.Message == news);

        // requests from blocked managers are hidden
        Game.Send(ApiHelper.BlockTeam(request.TeamId));
        Assert.Empty(GetAlliancePage().LoanRequests);

        void WaitForRequest() =>
            ChangeWorld(() =>
            {
                for (int day = 0; day < 20 && World.LoanRequests.Count == 0; day++)
                    World.AllianceLending.PassDay();
            });
    }

    /// <summary>The role is read from the text of the request, so every phrase must name it.</summary>
    [Theory]
    [InlineData(nameof(Topic.NeedsKeeper), "", "Keeper")]
    [InlineData(nameof(Topic.NeedsBowler), "", "Bowler")]
    [InlineData(nameof(Topic.NeedsHelp), "bowler", "Bowler")]
    [InlineData(nameof(Topic.NeedsHelp), "batsman", "Batsman")]
    public void Every_phrase_in_which_computer_managers_ask_for_help_names_the_role(
        string topic,
        string wanted,
        string role
    )
    {
        var phrases = Enum.GetValues<Personality>()
            .SelectMany(personality => Phrases.Of(personality, Enum.Parse<Topic>(topic)))
            .Select(phrase => phrase.Replace("{wanted}", wanted))
            .ToList();
        Assert.NotEmpty(phrases);
        Assert.All(phrases, phrase => Assert.Equal(role, $"{AllianceLending.RoleIn(phrase)}"));
    }

    [Theory]
    [InlineData("We keep losing. Who has a bowler for a week?", "Bowler")]
    [InlineData("Their bowlers are too fast for us: I need a batsman", "Batsman")]
    [InlineData("We keep losing. Please help!", "")]
    [InlineData("Is there anybody who can keep?", "Keeper")]
    public void Requested_role_is_recognised_even_if_other_roles_are_mentioned(string request, string role) =>
        Assert.Equal(role, $"{AllianceLending.RoleIn(request)}");

    [Theory]
    [InlineData("A good spinner, please", "Off break")]
    [InlineData("Somebody fast!", "Right-arm fast")]
    [InlineData("A bowler", "Off break", "Right-arm fast")]
    public void Requested_bowling_style_is_recognised_in_a_message(string request, params string[] wantedStyles)
    {
        var bowlers = new[] { "Off break", "Right-arm fast" }.Select(style => new Cricketer
        {
            BowlingMain = 9000,
            BowlingStyle = style,
        });
        var wanted = bowlers.Where(bowler => AllianceLending.IsWanted(bowler, request));
        Assert.Equal(wantedStyles, wanted.Select(bowler => bowler.BowlingStyle));
    }
}
