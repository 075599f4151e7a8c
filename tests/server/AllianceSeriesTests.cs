namespace Vantrel.Server.Tests;

public class AllianceSeriesTests : ManagerTests
{
    AllianceSeriesPage Page => Game.Send(ApiHelper.GetAllianceSeriesPage(0));

    Alliance Alliance => World.Alliances.Of(Manager)!;

    /// <summary>Lets a day pass while nobody plays, and then six minutes while the manager is online.</summary>
    void StartNextDay()
    {
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        TestServer.Advance(TimeSpan.FromMinutes(6));
    }

    void JoinAlliance()
    {
        var open = World.AllianceTable.First(alliance => World.AllianceAdmissions.WhyNotAdmit(Manager, alliance) == "");
        ChangeWorld(() => World.Alliances.AddMember(open, Manager));
    }

    [Fact]
    public void Alliance_series_fills_its_squads_first_and_decides_a_round_each_day()
    {
        JoinAlliance();
        Assert.True(Page.TimeLeftToJoinSquad is > 0 and <= 12 * 3600);
        Assert.StartsWith("Fill up squads A and B", Game.Send(ApiHelper.JoinSquadOfAllianceSeries(3, 1)).Message);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.JoinSquadOfAllianceSeries(1, 2)).Status);
        Assert.Equal(Manager.ClubId, Page.SquadOneData.GreenPitchTeam!.Id);
        Assert.StartsWith("You are already part", Game.Send(ApiHelper.JoinSquadOfAllianceSeries(2, 2)).Message);

        StartNextDay();
        var page = Page;
        Assert.Equal(0, page.TimeLeftToJoinSquad);
        Assert.All(page.Matches, match => Assert.False(match.HasMatchStarted));
        Assert.EndsWith("Until then, set your line-up.", page.InfoText);
        Assert.Contains(Game.Send(ApiHelper.GetAllianceSquadMatches(Alliance.Id)).FutureMatches, match =>
            match.Id == page.Matches[0].Id
        );
        Assert.True(page.Matches[0].Involves(Manager.ClubId) && page.Matches[0].CanSetLineup);
        Assert.True(page.SquadOneData is { CanLend: false, HasWonFinal: false, ShowProgressionPanel: false });
        // a new club has no player who is good enough for the other members
        Assert.StartsWith("None of your players", page.SquadOneData.WhyNotLend);
        var semiFinals = Game.Send(ApiHelper.GetAllianceSeriesKnockouts(0, -1)).SemiFinals;
        Assert.Equal(6, semiFinals.Count);
        var own = semiFinals.Find(match => match.MatchId == page.Matches[0].Id)!;
        string others = own.HomeTeamId == Manager.ClubId ? own.AwaySquadName : own.HomeSquadName;
        Assert.Contains(
            $"Squad A meets {others} in the semi-final.",
            page.InfoText,
            StringComparison.OrdinalIgnoreCase
        );
        TestServer.Advance(TimeSpan.FromHours(1));
        Assert.False(Page.Matches[0].HasMatchStarted);

        TestServer.Stop();
        TestServer.Start();
        StartNextDay();
        var tree = Game.Send(ApiHelper.GetAllianceSeriesKnockouts(0, -1));
        Assert.All(tree.SemiFinals, match => Assert.NotEqual(0, match.WinnerTeamId));
        Assert.Equal(3, tree.Finals.Count);
        // all matches of a series share one chat, so its messages stay until the series is over
        Assert.Single(
            tree.SemiFinals.Concat(tree.Finals).Select(match => Chats.BoxOf(World.Matches[match.MatchId])).Distinct()
        );
        Assert.All(tree.Finals, match => Assert.Equal(0, match.WinnerTeamId));
        var squad = Page.SquadOneData;
        Assert.True(squad is { ShowProgressionPanel: true, IsSemiFinalOver: true, IsFinalOver: false });
        // the manager gets a single notice about the semi-final, and no separate one about their own match
        string result = $"Squad A has {(squad.HasWonSemiFinal ? "won" : "lost")} its semi-final";
        Assert.Single(World.Notices.Of(Manager), notice => notice.Message.StartsWith(result));

        StartNextDay();
        Assert.All(Game.Send(ApiHelper.GetAllianceSeriesKnockouts(0, -1)).Finals, match =>
            Assert.NotEqual(0, match.WinnerTeamId)
        );
        Assert.True(Page.TimeLeftToJoinSquad > 0);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.JoinSquadOfAllianceSeries(2, 1)).Status);
        var won = World
            .EntriesOfAlliance[Alliance.Id]
            .Where(squad => squad.IsStillIn && World.Cups[squad.CupId].IsOver)
            .ToList();
        Assert.Equal(
            won.Count,
            World
                .Bank.PaymentsOf(OwnClub, PaymentCurrency.Money)
                .Count(payment => payment.Description.EndsWith("won the series"))
        );
    }

    /// <summary>A manager who was online when the last day ended has already seen the final's result.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Final_counts_as_missed_news_only_if_the_manager_was_away(bool staysOnline)
    {
        JoinAlliance();
        StartNextDay();
        ChangeWorld(() =>
        {
            foreach (var club in World.Alliances.ManagersOf(Alliance).Select(manager => World.Clubs[manager.ClubId]))
            foreach (var player in World.PlayersOf(club))
                World.Cricketers.Edit(player).ScaleSkills(5);
        });
        StartNextDay();
        foreach (var popup in World.PopupsOf[Manager.Id])
            World.PopupQueue.Remove(popup);
        ChangeWorld(() =>
            World.Popups.Add(Manager, PopupKind.PlayersRetired, text: "He has gone").HappenedWhileAway = true
        );

        if (staysOnline)
        {
            TestServer.Clock.Advance(TimeSpan.FromSeconds(World.Clock.SecondsToTomorrow - 1));
            GetPopups();
            TestServer.Clock.Advance(TimeSpan.FromSeconds(1));
        }
        else
        {
            TestServer.Stop();
            TestServer.Clock.Advance(TimeSpan.FromDays(1));
            TestServer.Start();
        }
        Assert.DoesNotContain(GetPopups(), news => news.HappenedWhileAway);
        TestServer.Advance(TimeSpan.FromSeconds(10));
        var finals = GetPopups().FindAll(news => news.Type == PopupKind.CupEnd);
        Assert.NotEmpty(finals);
        Assert.All(finals, news => Assert.Equal(!staysOnline, news.HappenedWhileAway));
        Assert.All(finals, news => Assert.Matches("^[23]–[01] against .", news.Message));
        Assert.Contains(GetPopups(), news => news.Type == PopupKind.PlayersRetired);

        List<NewsPopup> GetPopups() => Game.Send(ApiHelper.GetPopups()).PopupList;
    }

    [Fact]
    public void Alliance_series_begins_on_the_day_after_the_first_manager_joins()
    {
        for (int days = 0; days < 3; days++)
        {
            StartNextDay();
            Assert.Equal(World.ActiveDays.Today + 1, NextDraw());
        }
        JoinAlliance();
        // the series also starts if the manager joins only the second squad
        Game.Send(ApiHelper.JoinSquadOfAllianceSeries(2, 1));
        StartNextDay();
        Assert.Equal(World.ActiveDays.Today, World.SeriesSquads.CurrentDrawDay(Alliance));
        Assert.Equal(World.ActiveDays.Today + 3, NextDraw());

        // the draw for all squads is on the same day
        int NextDraw() =>
            Assert.Single(
                World
                    .Cups.Where(cup => cup is { Kind: AllianceSeries.Kind, IsOpen: true })
                    .Select(cup => cup.DrawnOn)
                    .Distinct()
            );
    }

    [Fact]
    public void Member_without_a_squad_place_is_not_asked_for_a_lineup()
    {
        JoinAlliance();
        StartNextDay();
        Assert.Contains("You aren't in it", Page.InfoText);
    }

    [Fact]
    public void Series_page_tells_a_manager_without_a_league_to_join_one()
    {
        var newcomer = SignUp();
        var bob = FindManager("Bob Ray");
        ChangeWorld(() =>
            World.Alliances.AddMember(
                World.AllianceTable.First(alliance => World.AllianceAdmissions.WhyNotAdmit(bob, alliance) == ""),
                bob
            )
        );
        Assert.StartsWith("Join a league", newcomer.Send(ApiHelper.GetAllianceSeriesPage(0)).InfoText);
    }

    [Fact]
    public void Leaving_an_alliance_frees_the_squad_place_only_before_the_draw()
    {
        JoinAlliance();
        var left = Alliance;
        int Places() =>
            World
                .SeriesSquads.Of(left, World.SeriesSquads.NextSeries().DrawnOn)
                .OfType<CupEntry>()
                .Count(squad => squad.ClubIds.Contains(Manager.ClubId));
        Game.Send(ApiHelper.JoinSquadOfAllianceSeries(1, 1));
        Assert.Equal(1, Places());
        ChangeWorld(() => World.Alliances.Leave(Manager));
        Assert.Equal(0, Places());

        JoinAlliance();
        Assert.NotEqual(left, Alliance);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.JoinSquadOfAllianceSeries(1, 1)).Status);
        StartNextDay();
        int day = World.SeriesSquads.CurrentDrawDay(Alliance);
        ChangeWorld(() =>
        {
            left = Alliance;
            World.Alliances.Leave(Manager);
        });
        Assert.Contains(World.SeriesSquads.Of(left, day), squad => squad?.ClubIds.Contains(Manager.ClubId) == true);
        StartNextDay();
        Assert.Contains(World.MatchesOf(Manager.ClubId), match =>
            match is { Kind: AllianceSeries.Kind, Status: MatchStatus.Ended }
        );
    }

    [Fact]
    public void Player_lent_for_the_series_still_plays_for_his_own_club()
    {
        JoinAlliance();
        Game.Send(ApiHelper.JoinSquadOfAllianceSeries(1, 1));
        ChangeWorld(() => World.Cricketers.Edit(World.Cricketers[OwnClub.PlayerIds[0]]).ScaleSkills(10));
        StartNextDay();
        var squad = Page.SquadOneData;
        var to = squad.LoanReceivers[0];
        var list = Game.Send(ApiHelper.GetLendableSeriesPlayers());
        var able = list.LendablePlayers;
        Assert.Equal(OwnClub.PlayerIds[0], Assert.Single(able).Id);
        Assert.Equal([able[0].Id], list.Wanted.Find(wanted => wanted.TeamId == to.Id)!.PlayerIds);
        Assert.DoesNotContain(squad.LoanReceivers, team => team.Id == Manager.ClubId);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.LendSeriesPlayer(able[0].Id, to.Id)).Status);
        Assert.DoesNotContain(Page.SquadOneData.LoanReceivers, team => team.Id == to.Id);
        // a new club has only one player who is good enough to be lent, and he is now on loan
        Assert.Equal("You have nobody to spare.", Page.SquadOneData.WhyNotLend);
        Assert.Contains($"{able[0].Name} is on loan to {to.Name}.", Page.InfoText);

        var own = OwnClub;
        var borrower = World.Clubs[to.Id];
        var match = World.MatchesOf(own.Id).Single(match => match.Kind == AllianceSeries.Kind);
        var other = World.MatchesOf(borrower.Id).Single(match => match.Kind == AllianceSeries.Kind);
        Assert.Contains(World.AvailableOf(borrower, other), player => player.Id == able[0].Id);
        Assert.DoesNotContain(World.AvailableOf(own, match), player => player.Id == able[0].Id);
        Assert.Contains(World.AvailableOf(own), player => player.Id == able[0].Id);
        Assert.Equal(own.Id, World.Cricketers[able[0].Id].ClubId);

        // the borrowed player is in the eleven, even if the usual line-up doesn't include him
        ChangeWorld(() =>
        {
            var usual = AutoLineup.Choose(World.SquadOf(borrower), new(), temper: 0);
            World.Lineups.Save(borrower, 0, Lineups.Usual, usual, usual);
        });
        Assert.Contains(World.Lineups.ElevenOf(borrower, other), player => player.Id == able[0].Id);

        // a borrowed player joins the line-up automatically, even if the manager has already saved it
        var before = Game.Send(ApiHelper.GetLineup(match.Id));
        var form = LineupForm.Of(before.BatFirstOrder, before.BowlFirstOrder);
        form.IsDefault = true;
        form.DefaultType = Lineups.Usual;
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SaveLineup(match.Id, form)).Status);
        ChangeWorld(() =>
        {
            var ally = World.EntriesOfAlliance[Alliance.Id].First(entry => entry.ClubIds.Contains(own.Id));
            var lender = ally.ClubIds.Select(id => World.Clubs[id]).First(club => club != own && club != borrower);
            World.GuestPlayers.Lend(World.GuestPlayers.LendableOf(lender, ally)[0], ally, own);
        });
        var page = Game.Send(ApiHelper.GetLineup(match.Id));
        var borrowed = page.Players.Single(player => player.TeamId != own.Id);
        Assert.Contains(page.BatFirstOrder.BattingPositions, place => place.PlayerId == borrowed.Id);
        var usual = Game.Send(ApiHelper.GetDefaultLineup(match.Id, Lineups.Usual)).BatFirstOrder;
        Assert.Contains(usual.BattingPositions, place => place.PlayerId == borrowed.Id);
        // a line-up with a borrowed player can be saved as the usual one, but other matches leave him out
        form = LineupForm.Of(page.BatFirstOrder, page.BowlFirstOrder);
        form.IsDefault = true;
        form.DefaultType = Lineups.Usual;
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SaveLineup(match.Id, form)).Status);
        Assert.DoesNotContain(Game.Send(ApiHelper.GetLineup(-1)).BatFirstOrder.BattingPositions, place =>
            place.PlayerId == borrowed.Id
        );
    }

    [Fact]
    public void Players_can_be_lent_only_to_squads_that_have_reached_the_final()
    {
        JoinAlliance();
        StartNextDay();
        ChangeWorld(() =>
        {
            foreach (
                int id in World
                    .EntriesOfAlliance[Alliance.Id]
                    .Where(squad => !World.Cups[squad.CupId].IsOpen)
                    .SelectMany(squad => squad.ClubIds)
            )
            foreach (var player in World.PlayersOf(World.Clubs[id]))
                World.Cricketers.Edit(player).ScaleSkills(3);
            World.Cricketers.Edit(World.Cricketers[OwnClub.PlayerIds[0]]).ScaleSkills(100);
        });
        StartNextDay();
        AllianceSquad[] squads = [Page.SquadOneData, Page.SquadTwoData, Page.SquadThreeData];
        Assert.Contains(squads, squad => squad.HasWonSemiFinal);
        Assert.All(squads, squad => Assert.Equal(squad.HasWonSemiFinal, squad.CanLend));
        Assert.EndsWith("you can lend your best players to the others.", Page.InfoText);

        var to = squads.First(squad => squad.CanLend).LoanReceivers[0];
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.LendSeriesPlayer(OwnClub.PlayerIds[0], to.Id)).Status);
        var final = World
            .MatchesOf(to.Id)
            .Single(match => match is { Kind: AllianceSeries.Kind, Status: MatchStatus.Future });
        Assert.Contains(World.AvailableOf(World.Clubs[to.Id], final), player => player.Id == OwnClub.PlayerIds[0]);
    }
}
