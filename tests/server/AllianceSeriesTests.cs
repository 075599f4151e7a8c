namespace Vantrel.Server.Tests;

public class AllianceSeriesTests : ManagerTests
{
    AllianceSeriesPage Page => Game.Ask(ApiHelper.AllianceNewSeriesPage(0));

    Alliance Alliance => World.Alliances.Of(Manager)!;

    /// <summary>Lets the manager come online on the next real day, for six minutes.</summary>
    void Sleep()
    {
        Ground.Clock.Turn(TimeSpan.FromDays(1));
        Ground.Play(TimeSpan.FromMinutes(6));
    }

    void Join()
    {
        var open = World.AllianceTable.First(alliance => World.AllianceDoors.WhyNot(Manager, alliance) == "");
        Change(() => World.Alliances.Enter(open, Manager));
    }

    [Fact]
    public void Alliance_series_fills_its_squads_first_and_decides_a_round_each_day()
    {
        Join();
        Assert.True(Page.TimeLeftToJoinSquad is > 0 and <= 12 * 3600);
        Assert.StartsWith("Fill up squads A and B", Game.Ask(ApiHelper.JoinSquadOfAllianceSeries(3, 1)).Message);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.JoinSquadOfAllianceSeries(1, 2)).Status);
        Assert.Equal(Manager.ClubId, Page.SquadOneData.TeamTwoData!.Id);
        Assert.StartsWith("You are already part", Game.Ask(ApiHelper.JoinSquadOfAllianceSeries(2, 2)).Message);

        Sleep();
        var page = Page;
        Assert.Equal(0, page.TimeLeftToJoinSquad);
        Assert.All(page.Matches, match => Assert.False(match.HasMatchStarted));
        Assert.EndsWith("Until then, set your line-up.", page.InfoText);
        Assert.Contains(Game.Ask(ApiHelper.AllianceAllStarMatches(Alliance.Id)).FutureMatches, match => match.Id == page.Matches[0].Id);
        Assert.True(page.Matches[0].IsOf(Manager.ClubId) && page.Matches[0].CanSetOrder);
        Assert.True(page.SquadOneData is { CanDonate: false, HasWonFinals: false, ShowProgressionPanel: false });
        // the other members have no use for a new club's players
        Assert.StartsWith("None of your players", page.SquadOneData.DonationErrorMessage);
        var semiFinals = Game.Ask(ApiHelper.AllianceSeriesKnockoutMatches(0, -1)).SemiFinals;
        Assert.Equal(6, semiFinals.Count);
        var own = semiFinals.Find(match => match.MatchId == page.Matches[0].Id)!;
        string others = own.HomeTeamId == Manager.ClubId ? own.AwayTeamSquadString : own.HomeTeamSquadString;
        Assert.Contains($"Squad A meets {others} in the semi-final.", page.InfoText, StringComparison.OrdinalIgnoreCase);
        Ground.Play(TimeSpan.FromHours(1));
        Assert.False(Page.Matches[0].HasMatchStarted);

        Ground.Stop();
        Ground.Start();
        Sleep();
        var tree = Game.Ask(ApiHelper.AllianceSeriesKnockoutMatches(0, -1));
        Assert.All(tree.SemiFinals, match => Assert.NotEqual(0, match.WinnerTeamId));
        Assert.Equal(3, tree.Finals.Count);
        // all matches of the series share a chat, so that its messages stay until the series is over
        Assert.Single(tree.SemiFinals.Concat(tree.Finals).Select(match => Chats.BoxOf(World.Matches[match.MatchId])).Distinct());
        Assert.All(tree.Finals, match => Assert.Equal(0, match.WinnerTeamId));
        var squad = Page.SquadOneData;
        Assert.True(squad is { ShowProgressionPanel: true, SemiFinalsStarted: true, FinalsStarted: false });
        // the semi-final is reported for the whole squad, and not once more for the manager's own match
        string told = $"Squad A has {(squad.HasWonSemiFinals ? "won" : "lost")} its semi-final";
        Assert.Single(World.Notices.Of(Manager), notice => notice.Message.StartsWith(told));

        Sleep();
        Assert.All(Game.Ask(ApiHelper.AllianceSeriesKnockoutMatches(0, -1)).Finals, match => Assert.NotEqual(0, match.WinnerTeamId));
        Assert.True(Page.TimeLeftToJoinSquad > 0);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.JoinSquadOfAllianceSeries(2, 1)).Status);
        var won = World.EntriesOfAlliance[Alliance.Id].Where(squad => squad.IsIn && World.Cups[squad.CupId].IsOver).ToList();
        Assert.Equal(won.Count, World.Bank.Of(Own, Coin.Money).Count(payment => payment.Description.EndsWith("won the series")));
    }

    /// <summary>A manager who was online until the last day ended has missed nothing.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Final_counts_as_missed_news_only_if_the_manager_was_away(bool staysUp)
    {
        Join();
        Sleep();
        Change(() =>
        {
            foreach (var club in World.Alliances.ManagersOf(Alliance).Select(manager => World.Clubs[manager.ClubId]))
                foreach (var player in World.PlayersOf(club)) World.Cricketers.Change(player).ScaleSkills(5);
        });
        Sleep();
        foreach (var popup in World.PopupsOf[Manager.Id]) World.PopupQueue.Remove(popup);
        Change(() => World.Popups.Add(Manager, NewsKind.Retired, text: "He has gone").WhileAway = true);

        if (staysUp)
        {
            Ground.Clock.Turn(TimeSpan.FromSeconds(World.Clock.SecondsToTomorrow - 1));
            Told();
            Ground.Clock.Turn(TimeSpan.FromSeconds(1));
        }
        else
        {
            Ground.Stop();
            Ground.Clock.Turn(TimeSpan.FromDays(1));
            Ground.Start();
        }
        Assert.DoesNotContain(Told(), news => news.WhileAway);
        Ground.Play(TimeSpan.FromSeconds(10));
        var finals = Told().FindAll(news => news.Type == NewsKind.CupEnd);
        Assert.NotEmpty(finals);
        Assert.All(finals, news => Assert.Equal(!staysUp, news.WhileAway));
        Assert.All(finals, news => Assert.Matches("^[23]–[01] against .", news.Message));
        Assert.Contains(Told(), news => news.Type == NewsKind.Retired);

        List<UniversalPopup> Told() => Game.Ask(ApiHelper.GetUniversalPopupDetails()).PopupList;
    }

    [Fact]
    public void Alliance_series_begins_on_the_day_after_the_first_manager_joins()
    {
        for (int days = 0; days < 3; days++)
        {
            Sleep();
            Assert.Equal(World.PeopleDays.Today + 1, NextDraw());
        }
        Join();
        // a place in the second squad is enough
        Game.Ask(ApiHelper.JoinSquadOfAllianceSeries(2, 1));
        Sleep();
        Assert.Equal(World.PeopleDays.Today, World.SeriesSquads.DayOfPlay(Alliance));
        Assert.Equal(World.PeopleDays.Today + 3, NextDraw());

        // all squads are drawn together
        int NextDraw() => Assert.Single(World.Cups.Where(cup => cup is { Kind: AllianceSeries.Kind, IsOpen: true }).Select(cup => cup.DrawnOn).Distinct());
    }

    [Fact]
    public void Member_without_a_squad_place_is_not_asked_for_a_lineup()
    {
        Join();
        Sleep();
        Assert.Contains("You don't play there", Page.InfoText);
    }

    [Fact]
    public void Series_page_tells_a_manager_without_a_league_to_join_one()
    {
        var newcomer = SignUp();
        var bob = Person("Bob Ray");
        Change(() => World.Alliances.Enter(World.AllianceTable.First(alliance => World.AllianceDoors.WhyNot(bob, alliance) == ""), bob));
        Assert.StartsWith("Join a league", newcomer.Ask(ApiHelper.AllianceNewSeriesPage(0)).InfoText);
    }

    [Fact]
    public void Leaving_an_alliance_frees_the_squad_place_only_before_the_draw()
    {
        Join();
        var left = Alliance;
        int Places() => World.SeriesSquads.Of(left, World.SeriesSquads.Next().DrawnOn).OfType<CupEntry>().Count(squad => squad.Clubs.Contains(Manager.ClubId));
        Game.Ask(ApiHelper.JoinSquadOfAllianceSeries(1, 1));
        Assert.Equal(1, Places());
        Change(() => World.Alliances.Leave(Manager));
        Assert.Equal(0, Places());

        Join();
        Assert.NotEqual(left, Alliance);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.JoinSquadOfAllianceSeries(1, 1)).Status);
        Sleep();
        int day = World.SeriesSquads.DayOfPlay(Alliance);
        Change(() =>
        {
            left = Alliance;
            World.Alliances.Leave(Manager);
        });
        Assert.Contains(World.SeriesSquads.Of(left, day), squad => squad?.Clubs.Contains(Manager.ClubId) == true);
        Sleep();
        Assert.Contains(World.MatchesOf(Manager.ClubId), match => match is { Kind: AllianceSeries.Kind, Status: MatchStatus.Ended });
    }

    [Fact]
    public void Player_lent_for_the_series_still_plays_for_his_own_club()
    {
        Join();
        Game.Ask(ApiHelper.JoinSquadOfAllianceSeries(1, 1));
        Change(() => World.Cricketers.Change(World.Cricketers[Own.PlayerIds[0]]).ScaleSkills(10));
        Sleep();
        var squad = Page.SquadOneData;
        var to = squad.ReceivableTeams[0];
        var list = Game.Ask(ApiHelper.GetPlayersListForDonationInAllianceSeries());
        var able = list.DonatablePlayers;
        Assert.Equal(Own.PlayerIds[0], Assert.Single(able).Id);
        Assert.Equal([able[0].Id], list.Wanted.Find(wanted => wanted.TeamId == to.Id)!.PlayerIds);
        Assert.DoesNotContain(squad.ReceivableTeams, team => team.Id == Manager.ClubId);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.DonatePlayerToTheSquadTeamOfAllianceSeries(able[0].Id, to.Id)).Status);
        Assert.DoesNotContain(Page.SquadOneData.ReceivableTeams, team => team.Id == to.Id);
        // a new club can only spare one player
        Assert.Equal("You need your eleven yourself.", Page.SquadOneData.DonationErrorMessage);
        Assert.Contains($"{able[0].Name} is lent to {to.Name}.", Page.InfoText);

        var (own, his) = (Own, World.Clubs[to.Id]);
        var match = World.MatchesOf(own.Id).Single(match => match.Kind == AllianceSeries.Kind);
        var other = World.MatchesOf(his.Id).Single(match => match.Kind == AllianceSeries.Kind);
        Assert.Contains(World.AvailableOf(his, other), player => player.Id == able[0].Id);
        Assert.DoesNotContain(World.AvailableOf(own, match), player => player.Id == able[0].Id);
        Assert.Contains(World.AvailableOf(own), player => player.Id == able[0].Id);
        Assert.Equal(own.Id, World.Cricketers[able[0].Id].ClubId);

        // the borrowed player is in the eleven, even if the usual line-up doesn't include him
        Change(() =>
        {
            var usual = Lineups.Choose(World.SquadOf(his), new(), temper: 0);
            World.Orders.Save(his, 0, Orders.Usual, usual, usual);
        });
        Assert.Contains(World.Orders.ElevenOf(his, other), player => player.Id == able[0].Id);

        // a borrowed player gets into the line-up automatically, even if the manager has saved it before
        var before = Game.Ask(ApiHelper.MatchSetOrder(match.Id));
        var form = LineupForm.Of(before.MatchOrder, before.SecondBattingMatchOrder);
        (form.IsDefault, form.DefaultType) = (true, Orders.Usual);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.SaveOrder(match.Id, form)).Status);
        Change(() =>
        {
            var ally = World.EntriesOfAlliance[Alliance.Id].First(entry => entry.Clubs.Contains(own.Id));
            var lender = ally.Clubs.Select(id => World.Clubs[id]).First(club => club != own && club != his);
            World.Aces.Lend(World.Aces.LendableOf(lender, ally)[0], ally, own);
        });
        var page = Game.Ask(ApiHelper.MatchSetOrder(match.Id));
        var ace = page.Players.Single(player => player.TeamId != own.Id);
        Assert.Contains(page.MatchOrder.BattingPositions, place => place.PlayerId == ace.Id);
        var usual = Game.Ask(ApiHelper.GetDefaultMatchOrderAttributes(match.Id, Orders.Usual)).MatchOrder;
        Assert.Contains(usual.BattingPositions, place => place.PlayerId == ace.Id);
        // a line-up with a borrowed player can be saved as the usual one, which leaves him out in other matches
        form = LineupForm.Of(page.MatchOrder, page.SecondBattingMatchOrder);
        (form.IsDefault, form.DefaultType) = (true, Orders.Usual);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.SaveOrder(match.Id, form)).Status);
        Assert.DoesNotContain(Game.Ask(ApiHelper.MatchSetOrder(-1)).MatchOrder.BattingPositions, place => place.PlayerId == ace.Id);
    }

    [Fact]
    public void Players_can_be_lent_only_to_squads_that_have_reached_the_final()
    {
        Join();
        Sleep();
        Change(() =>
        {
            foreach (int id in World.EntriesOfAlliance[Alliance.Id].Where(squad => !World.Cups[squad.CupId].IsOpen).SelectMany(squad => squad.Clubs))
                foreach (var player in World.PlayersOf(World.Clubs[id])) World.Cricketers.Change(player).ScaleSkills(3);
            World.Cricketers.Change(World.Cricketers[Own.PlayerIds[0]]).ScaleSkills(100);
        });
        Sleep();
        AllianceSquad[] squads = [Page.SquadOneData, Page.SquadTwoData, Page.SquadThreeData];
        Assert.Contains(squads, squad => squad.HasWonSemiFinals);
        Assert.All(squads, squad => Assert.Equal(squad.HasWonSemiFinals, squad.CanDonate));
        Assert.EndsWith("you can lend your best to the others.", Page.InfoText);

        var to = squads.First(squad => squad.CanDonate).ReceivableTeams[0];
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.DonatePlayerToTheSquadTeamOfAllianceSeries(Own.PlayerIds[0], to.Id)).Status);
        var final = World.MatchesOf(to.Id).Single(match => match is { Kind: AllianceSeries.Kind, Status: MatchStatus.Future });
        Assert.Contains(World.AvailableOf(World.Clubs[to.Id], final), player => player.Id == Own.PlayerIds[0]);
    }
}
