namespace Vantrel.Server.Tests;

/// <summary>Tests players who are lent to another club of the alliance.</summary>
public partial class AllianceTests
{
    [Fact]
    public void Lent_player_joins_the_borrowing_club_and_returns_with_his_old_number()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        var borrower = Alliances.ManagersOf(alliance).First(manager => manager.IsComputer);
        Club home = OwnClub;
        Club other = World.Clubs[borrower.ClubId];
        ChangeWorld(() => World.AllianceLending.RequestPlayer(borrower, "A bowler, please"));
        int request = Assert.Single(Page().LoanRequests).Id;
        Assert.Contains(World.Notices.Of(Manager), notice => notice.Message.Contains("needs a player"));
        var chosen = Game.Send(ApiHelper.GetLendablePlayers(request)).Players[0];
        var player = World.Cricketers[chosen.Id];
        long joined = player.JoinedAt;
        int number = player.ShirtNumber;
        long worth = NetWorth.Of(home, World).Players;
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.LendPlayerToMember(request, chosen.Id)).Status);
        Assert.Equal(
            (other.Id, true, worth),
            (player.ClubId, World.CardOf(player).IsLoanPlayer, NetWorth.Of(home, World).Players)
        );
        Assert.DoesNotContain(World.Notices.Of(Manager), notice => notice.Message.Contains("needs a player"));
        Assert.Equal(
            "Somebody else has already helped.",
            Game.Send(ApiHelper.LendPlayerToMember(request, home.PlayerIds[0])).Message
        );
        Assert.DoesNotContain(player, World.Squads.SparePlayersOf(other));

        TestServer.Stop();
        TestServer.Start();
        TestServer.Advance(8 * aDay);
        player = World.Cricketers[chosen.Id];
        Assert.Equal(
            (Manager.ClubId, joined, number, false),
            (player.ClubId, player.JoinedAt, player.ShirtNumber, player.Loan != null)
        );
        Assert.Single(World.Notices.Of(Manager), notice => notice.Message.StartsWith($"{player.Name} is back from"));
    }

    [Fact]
    public void Former_member_no_longer_sees_the_alliances_requests_for_players()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        ChangeWorld(() =>
            World.AllianceLending.RequestPlayer(
                Alliances.ManagersOf(alliance).First(manager => manager.IsComputer),
                "A bowler, please"
            )
        );
        Assert.Contains(World.Notices.Of(Manager), notice => notice.Message.Contains("needs a player"));
        ChangeWorld(() => Alliances.Leave(Manager));
        Assert.DoesNotContain(World.Notices.Of(Manager), notice => notice.Message.Contains("needs a player"));
        Assert.Single(World.LoanRequestsIn[alliance.Id]);
    }

    [Fact]
    public void Lending_page_lists_useful_players_outside_the_managers_lineup_first()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        ChangeWorld(() =>
            World.AllianceLending.RequestPlayer(
                Alliances.ManagersOf(alliance).First(manager => manager.IsComputer),
                "A bowler, please"
            )
        );
        int request = Assert.Single(Page().LoanRequests).Id;
        int first = Shown()[0];
        int second = Shown()[1];
        var eleven = OwnClub.PlayerIds.Where(id => id != first && id != second).Take(10).Prepend(first);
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
        Assert.Equal(second, Shown()[0]);
        // a player who is needed for the youth cup isn't at the top of the list either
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
        Assert.Equal(first, Shown()[0]);

        ChangeWorld(() =>
            OwnClub.PlayerIds.ForEach(id => World.Cricketers.Edit(World.Cricketers[id]).ScaleSkills(.1f))
        );
        Assert.Equal(
            "None of these players would get into their side.",
            Game.Send(ApiHelper.GetLendablePlayers(request)).Message
        );
        // this batsman would now get into the borrower's side too, but the request is for a bowler
        var batsman = eleven.Select(id => World.Cricketers[id]).First(player => Squads.RoleOf(player) == Role.Batsman);
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(batsman).ScaleSkills(15);
            World.CupEntries.Remove(World.CupEntries.Last());
        });
        Assert.Equal("", Game.Send(ApiHelper.GetLendablePlayers(request)).Message);
        Assert.Equal(second, Shown()[0]);

        int[] Shown() => [.. Game.Send(ApiHelper.GetLendablePlayers(request)).Players.Select(player => player.Id)];
    }

    [Fact]
    public void Request_for_a_player_explains_why_the_manager_cannot_lend_one()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        var borrower = Alliances.ManagersOf(alliance).First(manager => manager.IsComputer);
        ChangeWorld(() => World.AllianceLending.RequestPlayer(borrower, "A bowler, please"));
        Assert.Equal("", Assert.Single(Page().LoanRequests).WhyNotLend);
        ChangeWorld(() => World.Blocks.Add(borrower, Manager));
        Assert.Equal($"{borrower.Name} doesn't want to hear from you.", Assert.Single(Page().LoanRequests).WhyNotLend);
        ChangeWorld(() => World.Blocks.Remove(borrower, Manager));
        ChangeWorld(() =>
        {
            while (World.SquadSizes.CanSparePlayer(OwnClub))
                World.Squads.DeletePlayer(World.Clubs.Edit(OwnClub), World.PlayersOf(OwnClub)[^1]);
        });
        Assert.Equal($"A squad needs {SquadSizes.MinPlayers} players.", Assert.Single(Page().LoanRequests).WhyNotLend);
    }

    [Fact]
    public void Borrowing_club_cannot_make_lasting_decisions_about_a_player()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        var club = OwnClub;
        var lender = World.Clubs[Alliances.ManagersOf(alliance).First(manager => manager.IsComputer).ClubId];
        var player = World.Cricketers[lender.PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).ScaleSkills(.1f);
            player.Coached.Cards["Batting"] = 1;
            World.Loans.Lend(player, club, World.Now + Loans.UsualDuration);
        });
        Assert.Contains(World.Checklist.Of(Manager), step =>
            step is { Title: "Coach one of your players", IsCompleted: false }
        );
        foreach (
            var refused in new[]
            {
                Game.Send(ApiHelper.FirePlayer(player.Id)),
                Game.Send(ApiHelper.RenamePlayer(player.Id, "New", "Name")),
                Game.Send(ApiHelper.ChangeRegion(player.Id, 1)),
            }
        )
            Assert.Equal($"He's on loan, so only {lender.Name} can decide this.", refused.Message);
        Assert.Throws<Refusal>(() => World.Market.Sell(club, player, 5000, 24));
        Assert.Throws<Refusal>(() => World.Academy.Send(club, player, Trait.All[0]));
        Assert.Equal("He is on loan himself.", World.Loans.WhyNotLend(player, lender));

        // the player returns when the borrowing manager leaves the alliance
        ChangeWorld(() => Alliances.Leave(Manager));
        Assert.Equal(lender.Id, player.ClubId);
    }

    [Fact]
    public void Report_on_a_returning_player_includes_matches_of_the_previous_season()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        var borrower = World.Clubs[Alliances.ManagersOf(alliance).First(manager => manager.IsComputer).ClubId];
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
        Assert.Contains(World.Notices.Of(Manager), notice => notice.Message == news);
    }

    [Fact]
    public void Manager_who_asks_for_a_player_gets_one_of_the_requested_role()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        var club = OwnClub;
        ChangeWorld(() =>
        {
            foreach (int id in club.PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).ScaleSkills(.3f);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(15);
        });
        Assert.Equal("Say what kind of player you need!", Game.Send(ApiHelper.RequestLoan(" ")).Message);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.RequestLoan("My keeper needs a rest")).Status);
        TestServer.Advance(minute);
        var borrowed = Assert.Single(World.Loans.BorrowedBy(club));
        Assert.Equal(Role.Keeper, Squads.RoleOf(borrowed));
        var news = Assert.Single(Game.Send(ApiHelper.GetPopups()).PopupList, popup =>
            popup.Type == PopupKind.PlayerBorrowed
        );
        Assert.Equal(
            (borrowed.Id, World.ManagerOf(borrowed.Loan!.ClubId).Name),
            (news.PlayerArrival.Player.Id, news.PlayerArrival.LentBy)
        );
        Assert.StartsWith("You've already borrowed", Game.Send(ApiHelper.RequestLoan("And a bowler")).Message);
        // the alliance page already gives this reason before the manager writes a request
        Assert.StartsWith("You've already borrowed", Game.Send(ApiHelper.GetAlliancePage(0)).WhyNotAskForPlayer);
    }

    [Fact]
    public void Computer_managers_let_an_online_friend_lend_a_player_first()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        var bob = SignUp();
        foreach (var game in new[] { Game, bob })
            game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        var friend = FindManager("Bob Ray");
        ChangeWorld(() =>
        {
            var club = World.Clubs.Edit(World.Clubs[friend.ClubId]);
            for (int i = 0; i < 3; i++)
                new Squads(World).AddYouth(club, stars: 3, days: 25 * Vantrel.Core.Player.DaysAYear);
        });
        int withFriend = Wait();
        friend.HasClosedGame = true;
        Assert.True(withFriend > 60 + Wait());

        int Wait()
        {
            long answer = 0;
            ChangeWorld(() =>
            {
                var request = World.AllianceLending.RequestPlayer(Ann, "A bowler, please");
                answer = request.AnswerAt;
                World.AllianceLending.RemoveRequest(request);
            });
            return World.Clock.SecondsTo(answer);
        }
    }

    [Fact]
    public void Planned_refusal_in_the_chat_is_cancelled_once_somebody_has_helped()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        ChangeWorld(() =>
        {
            var request = World.AllianceLending.RequestPlayer(Manager, "A bowler, please");
            World.AllianceSimulation.WriteInChat(alliance, Topic.NobodyToLend, about: Manager);
            Assert.Contains(World.PlannedMessages, IsRefusal);
            World.AllianceLending.RemoveRequest(request);
        });
        Assert.DoesNotContain(World.PlannedMessages, IsRefusal);

        static bool IsRefusal(PlannedMessage word) => word.Topic == nameof(Topic.NobodyToLend);
    }

    [Fact]
    public void Player_who_would_not_get_into_the_eleven_is_not_lent()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        ChangeWorld(() =>
        {
            // the club only needs a better bowler, because all its other players are as good as players can be
            var players = World.PlayersOf(OwnClub);
            var weakest = players.Where(player => Squads.RoleOf(player) == Role.Bowler).MinBy(Ratings.SkillIndex)!;
            foreach (var player in players)
                World.Cricketers.Edit(player).ScaleSkills(player == weakest ? .1f : 100);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Reputations.MaxLevel);
        });
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.RequestLoan("A bowler, please")).Status);
        TestServer.Advance(minute);
        Assert.Empty(World.Loans.BorrowedBy(OwnClub));
    }

    [Fact]
    public void Computer_managers_only_ask_for_players_that_a_human_manager_can_lend()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        ChangeWorld(() =>
        {
            foreach (var member in Alliances.ManagersOf(alliance).Where(member => member.IsComputer))
            foreach (int id in World.Clubs[member.ClubId].PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).Fitness = 1000;
        });
        // computer managers only ask for a keeper if a human manager has one: here, one of the players learns to keep
        // wicket
        var player = World.PlayersOf(OwnClub)[0];
        foreach (int keeping in new[] { 0, Math.Max(player.BattingSeam, player.BowlingMain) })
        {
            Assert.Empty(World.LoanRequests);
            ChangeWorld(() =>
            {
                World.Cricketers.Edit(player).Keeping = keeping;
                for (int day = 0; day < 20 && World.LoanRequests.Count == 0; day++)
                    World.AllianceLending.PassDay();
            });
        }
        var request = Assert.Single(Page().LoanRequests);
        Assert.Equal(Role.Keeper, AllianceLending.RoleIn(request.Message));
        Assert.Contains(World.Notices.Of(Manager), notice =>
            notice.Message == $"{request.UserName} needs a player: “{request.Message}”"
        );
        Assert.Equal(alliance.Id, Assert.Single(World.LoanRequests).AllianceId);

        // requests from blocked managers are hidden
        Game.Send(ApiHelper.BlockTeam(request.TeamId));
        Assert.Empty(Page().LoanRequests);
    }

    /// <summary>The role is read from the text of the request, so every phrase must name it.</summary>
    [Fact]
    public void Every_phrase_in_which_computer_managers_ask_for_help_names_the_role()
    {
        foreach (var personality in Enum.GetValues<Personality>())
        foreach (
            var (need, wanted, role) in new[]
            {
                (Topic.NeedsKeeper, "", Role.Keeper),
                (Topic.NeedsBowler, "", Role.Bowler),
                (Topic.NeedsHelp, "bowler", Role.Bowler),
                (Topic.NeedsHelp, "batsman", Role.Batsman),
            }
        )
        foreach (string phrase in Phrases.Of(personality, need))
            Assert.Equal((phrase, role), (phrase, AllianceLending.RoleIn(phrase.Replace("{wanted}", wanted))));
    }

    [Theory]
    [InlineData("We keep losing. Who has a bowler for a week?", "Bowler")]
    [InlineData("Their bowlers are too fast for us: I need a batsman", "Batsman")]
    [InlineData("We keep losing. Please help!", "")]
    [InlineData("Is there anybody who can keep?", "Keeper")]
    public void Requested_role_is_recognised_even_if_other_roles_are_mentioned(string words, string role) =>
        Assert.Equal(role, $"{AllianceLending.RoleIn(words)}");

    [Theory]
    [InlineData("A good spinner, please", "Off break")]
    [InlineData("Somebody fast!", "Right-arm fast")]
    [InlineData("A bowler", "Off break", "Right-arm fast")]
    public void Requested_bowling_style_is_recognised_in_a_message(string words, params string[] styles) =>
        Assert.Equal(
            styles,
            new[] { "Off break", "Right-arm fast" }.Where(style =>
                AllianceLending.IsWanted(new() { BowlingMain = 9000, BowlingStyle = style }, words)
            )
        );
}
