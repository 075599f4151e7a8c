namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the alliance series. Members of an alliance join its squads, which then play a semi-final and a final: one round
/// each day. A match of the series is played by a single club for its squad.
/// </summary>
public class AllianceSeriesTests : ManagerTests
{
    AllianceSeriesPage Page => Game.Send(ApiHelper.GetAllianceSeriesPage(0));

    AllianceSeriesKnockoutData Knockouts => Game.Send(ApiHelper.GetAllianceSeriesKnockouts(0, -1));

    Alliance Alliance => World.Alliances.AllianceOf(Manager)!;

    /// <summary>Lets a day pass while nobody plays, and then six minutes while the manager is online.</summary>
    void StartNextDay()
    {
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        TestServer.Advance(TimeSpan.FromMinutes(6));
    }

    void JoinAlliance() => JoinAlliance(Manager);

    void JoinAlliance(Manager manager)
    {
        var open = World.AllianceTable.First(alliance => World.AllianceAdmissions.WhyNotAdmit(manager, alliance) == "");
        ChangeWorld(() => World.Alliances.AddMember(open, manager));
    }

    /// <param name="squad">1 for squad A, 2 for B, 3 for C.</param>
    /// <param name="pitch">The place in the squad: there is one for each kind of pitch.</param>
    void JoinSquad(int squad, int pitch = 1) => Game.ExpectSuccess(ApiHelper.JoinSquadOfAllianceSeries(squad, pitch));

    ClubMatch FindSeriesMatch(Club club) => World.MatchesOf(club.Id).Single(match => match.Kind == AllianceSeries.Kind);

    void SaveAsUsualLineup(ClubMatch match, LineupPage page)
    {
        var form = LineupForm.Of(page.BatFirstOrder, page.BowlFirstOrder);
        form.IsDefault = true;
        form.DefaultType = Lineups.Usual;
        Game.ExpectSuccess(ApiHelper.SaveLineup(match.Id, form));
    }

    [Fact]
    public void Manager_joins_one_squad_and_the_first_two_are_filled_first()
    {
        const int GreenPitch = 2;
        JoinAlliance();
        Assert.InRange(Page.TimeLeftToJoinSquad, 1, 12 * 3600);
        var third = Game.Send(ApiHelper.JoinSquadOfAllianceSeries(3, 1));
        Assert.StartsWith("Fill up squads A and B", third.Message);

        JoinSquad(1, GreenPitch);

        Assert.Equal(Manager.ClubId, Page.SquadOneData.GreenPitchTeam!.Id);
        var second = Game.Send(ApiHelper.JoinSquadOfAllianceSeries(2, GreenPitch));
        Assert.StartsWith("You are already part", second.Message);
    }

    [Fact]
    public void Manager_sets_a_lineup_on_the_day_before_the_semi_final()
    {
        JoinAlliance();
        JoinSquad(1);

        StartNextDay();

        var page = Page;
        Assert.Equal(0, page.TimeLeftToJoinSquad);
        Assert.EndsWith("Until then, set your line-up.", page.InfoText);
        var match = page.Matches[0];
        Assert.True(match.Involves(Manager.ClubId));
        Assert.True(match.CanSetLineup);
        var futureMatches = Game.Send(ApiHelper.GetAllianceSquadMatches(Alliance.Id)).FutureMatches;
        Assert.Contains(futureMatches, other => other.Id == match.Id);
        Assert.False(page.SquadOneData.HasWonFinal);
        Assert.False(page.SquadOneData.ShowProgressionPanel);
        // a new club has no player who is good enough for the other members
        Assert.False(page.SquadOneData.CanLend);
        Assert.StartsWith("None of your players", page.SquadOneData.WhyNotLend);

        var semiFinals = Knockouts.SemiFinals;
        Assert.Equal(6, semiFinals.Count);
        var own = semiFinals.Find(other => other.MatchId == match.Id)!;
        string opponents = own.HomeTeamId == Manager.ClubId ? own.AwaySquadName : own.HomeSquadName;
        Assert.Contains(
            $"Squad A meets {opponents} in the semi-final.",
            page.InfoText,
            StringComparison.OrdinalIgnoreCase
        );

        Assert.All(page.Matches, match => Assert.False(match.HasMatchStarted));
        TestServer.Advance(TimeSpan.FromHours(1));
        Assert.False(Page.Matches[0].HasMatchStarted);
    }

    [Fact]
    public void Series_decides_a_round_each_day_despite_a_server_restart()
    {
        JoinAlliance();
        JoinSquad(1);
        StartNextDay();
        TestServer.Stop();
        TestServer.Start();

        StartNextDay();

        var knockouts = Knockouts;
        Assert.All(knockouts.SemiFinals, match => Assert.NotEqual(0, match.WinnerTeamId));
        Assert.Equal(3, knockouts.Finals.Count);
        Assert.All(knockouts.Finals, match => Assert.Equal(0, match.WinnerTeamId));
        // all matches of a series share one chat, so its messages stay until the series is over
        var matches = knockouts.SemiFinals.Concat(knockouts.Finals).Select(match => World.Matches[match.MatchId]);
        Assert.Single(matches.Select(Chats.BoxOf).Distinct());
        var squad = Page.SquadOneData;
        Assert.True(squad.ShowProgressionPanel);
        Assert.True(squad.IsSemiFinalOver);
        Assert.False(squad.IsFinalOver);
        // the manager gets a single notice about the semi-final, and no separate one about their own match
        string result = $"Squad A has {(squad.HasWonSemiFinal ? "won" : "lost")} its semi-final";
        Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.Message.StartsWith(result));

        StartNextDay();

        Assert.All(Knockouts.Finals, match => Assert.NotEqual(0, match.WinnerTeamId));
        int wonSeries = World
            .EntriesOfAlliance[Alliance.Id]
            .Count(squad => squad.IsStillIn && World.Cups[squad.CupId].IsOver);
        int prizes = World
            .Bank.PaymentsOf(OwnClub, PaymentCurrency.Money)
            .Count(payment => payment.Description.EndsWith("won the series"));
        Assert.Equal(wonSeries, prizes);
        // managers can join a squad for the next series
        Assert.True(Page.TimeLeftToJoinSquad > 0);
        JoinSquad(2);
    }

    /// <summary>A manager who was online when the last day ended has already seen the final's result.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Final_counts_as_missed_news_only_if_the_manager_was_away(bool staysOnline)
    {
        JoinAlliance();
        StartNextDay();
        // makes the alliance's clubs strong enough to reach the final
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

        // missed news is held back until the result of the final is known
        Assert.DoesNotContain(GetPopups(), news => news.HappenedWhileAway);
        TestServer.Advance(TimeSpan.FromSeconds(10));
        var popups = GetPopups();
        var finals = popups.FindAll(news => news.Type == PopupKind.CupEnd);
        Assert.NotEmpty(finals);
        Assert.All(finals, news => Assert.Equal(!staysOnline, news.HappenedWhileAway));
        Assert.All(finals, news => Assert.Matches("^[23]–[01] against .", news.Message));
        Assert.Contains(popups, news => news.Type == PopupKind.PlayersRetired);

        List<NewsPopup> GetPopups() => Game.Send(ApiHelper.GetPopups()).PopupList;
    }

    [Fact]
    public void Alliance_series_begins_on_the_day_after_the_first_manager_joins()
    {
        // without a manager, the draw is postponed every day
        for (int days = 0; days < 3; days++)
        {
            StartNextDay();
            Assert.Equal(World.ActiveDays.Today + 1, GetNextDraw());
        }

        JoinAlliance();
        // the series also starts if the manager joins only the second squad
        JoinSquad(2);
        StartNextDay();

        Assert.Equal(World.ActiveDays.Today, World.SeriesSquads.GetCurrentDrawDay(Alliance));
        Assert.Equal(World.ActiveDays.Today + 3, GetNextDraw());

        // the draw for all squads is on the same day
        int GetNextDraw()
        {
            var openCups = World.Cups.Where(cup => cup is { Kind: AllianceSeries.Kind, IsOpen: true });
            return Assert.Single(openCups.Select(cup => cup.DrawnOn).Distinct());
        }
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
        var newcomer = SignUp("Bob Ray");
        JoinAlliance(FindManager("Bob Ray"));

        var page = newcomer.Send(ApiHelper.GetAllianceSeriesPage(0));

        Assert.StartsWith("Join a league", page.InfoText);
    }

    [Fact]
    public void Manager_who_leaves_the_alliance_before_the_draw_loses_their_squad_place()
    {
        JoinAlliance();
        var left = Alliance;
        JoinSquad(1);
        Assert.Equal(1, CountPlaces());

        ChangeWorld(() => World.Alliances.Leave(Manager));

        Assert.Equal(0, CountPlaces());
        // the manager can join a squad of another alliance
        JoinAlliance();
        Assert.NotEqual(left, Alliance);
        JoinSquad(1);

        int CountPlaces() =>
            World
                .SeriesSquads.SquadsOf(left, World.SeriesSquads.FindNextSeries().DrawnOn)
                .OfType<CupEntry>()
                .Count(squad => squad.ClubIds.Contains(Manager.ClubId));
    }

    [Fact]
    public void Manager_who_leaves_the_alliance_after_the_draw_still_plays_for_the_squad()
    {
        JoinAlliance();
        var left = Alliance;
        JoinSquad(1);
        StartNextDay();
        int drawDay = World.SeriesSquads.GetCurrentDrawDay(left);

        ChangeWorld(() => World.Alliances.Leave(Manager));

        var squads = World.SeriesSquads.SquadsOf(left, drawDay);
        Assert.Contains(squads, squad => squad?.ClubIds.Contains(Manager.ClubId) == true);
        StartNextDay();
        Assert.Contains(World.MatchesOf(Manager.ClubId), match =>
            match is { Kind: AllianceSeries.Kind, Status: MatchStatus.Ended }
        );
    }

    /// <summary>
    /// Joins a squad, and makes one of the manager's players good enough to be lent to the squad's other clubs.
    /// </summary>
    /// <returns>The good player.</returns>
    Cricketer JoinSquadWithGoodPlayer()
    {
        JoinAlliance();
        JoinSquad(1);
        var star = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() => World.Cricketers.Edit(star).ScaleSkills(10));
        StartNextDay();
        return star;
    }

    [Fact]
    public void Series_page_offers_the_clubs_good_players_to_the_rest_of_the_squad()
    {
        var star = JoinSquadWithGoodPlayer();
        var receivers = Page.SquadOneData.LoanReceivers;
        var borrower = receivers[0];
        Assert.DoesNotContain(receivers, club => club.Id == Manager.ClubId);
        var lendable = Game.Send(ApiHelper.GetLendableSeriesPlayers());
        Assert.Equal(star.Id, Assert.Single(lendable.LendablePlayers).Id);
        var wantedByBorrower = lendable.Wanted.Find(wanted => wanted.TeamId == borrower.Id)!;
        Assert.Equal([star.Id], wantedByBorrower.PlayerIds);

        Game.ExpectSuccess(ApiHelper.LendSeriesPlayer(star.Id, borrower.Id));

        var page = Page;
        Assert.Contains($"{star.Name} is on loan to {borrower.Name}.", page.InfoText);
        Assert.DoesNotContain(page.SquadOneData.LoanReceivers, club => club.Id == borrower.Id);
        // a new club has only one player who is good enough to be lent, and he is now on loan
        Assert.Equal("You have nobody to spare.", page.SquadOneData.WhyNotLend);
    }

    [Fact]
    public void Player_lent_for_the_series_still_plays_for_his_own_club_in_other_matches()
    {
        var star = JoinSquadWithGoodPlayer();
        var borrower = World.Clubs[Page.SquadOneData.LoanReceivers[0].Id];

        Game.ExpectSuccess(ApiHelper.LendSeriesPlayer(star.Id, borrower.Id));

        var borrowersMatch = FindSeriesMatch(borrower);
        Assert.Equal(OwnClub.Id, star.ClubId);
        Assert.Contains(World.AvailableOf(borrower, borrowersMatch), player => player.Id == star.Id);
        Assert.DoesNotContain(World.AvailableOf(OwnClub, FindSeriesMatch(OwnClub)), player => player.Id == star.Id);
        Assert.Contains(World.AvailableOf(OwnClub), player => player.Id == star.Id);

        // he is in the borrower's eleven, even if its usual line-up doesn't include him
        ChangeWorld(() =>
        {
            var usual = AutoLineup.Choose(World.SquadOf(borrower), new(), temper: 0);
            World.Lineups.Save(borrower, 0, Lineups.Usual, usual, usual);
        });
        Assert.Contains(World.Lineups.ElevenOf(borrower, borrowersMatch), player => player.Id == star.Id);
    }

    [Fact]
    public void Borrowed_player_joins_the_saved_lineup_for_the_series_but_not_for_other_matches()
    {
        JoinAlliance();
        JoinSquad(1);
        StartNextDay();
        var match = FindSeriesMatch(OwnClub);
        SaveAsUsualLineup(match, Game.Send(ApiHelper.GetLineup(match.Id)));
        var squad = World.EntriesOfAlliance[Alliance.Id].First(entry => entry.ClubIds.Contains(OwnClub.Id));
        var lender = World.Clubs[squad.ClubIds.First(id => id != OwnClub.Id)];
        var borrowed = World.GuestPlayers.LendableOf(lender, squad)[0];

        ChangeWorld(() => World.GuestPlayers.Lend(borrowed, squad, OwnClub));

        var page = Game.Send(ApiHelper.GetLineup(match.Id));
        Assert.Equal(borrowed.Id, page.Players.Single(player => player.TeamId != OwnClub.Id).Id);
        Assert.Contains(page.BatFirstOrder.BattingPositions, place => place.PlayerId == borrowed.Id);
        var usual = Game.Send(ApiHelper.GetDefaultLineup(match.Id, Lineups.Usual)).BatFirstOrder;
        Assert.Contains(usual.BattingPositions, place => place.PlayerId == borrowed.Id);

        // a line-up with a borrowed player can be saved as the usual one, but other matches leave him out
        SaveAsUsualLineup(match, page);
        var otherMatches = Game.Send(ApiHelper.GetLineup(-1)).BatFirstOrder;
        Assert.DoesNotContain(otherMatches.BattingPositions, place => place.PlayerId == borrowed.Id);
    }

    [Fact]
    public void Players_can_be_lent_only_to_squads_that_have_reached_the_final()
    {
        JoinAlliance();
        StartNextDay();
        // makes the alliance's squads strong enough to reach the final, and one player good enough to be lent
        var star = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() =>
        {
            var squads = World.EntriesOfAlliance[Alliance.Id].Where(squad => !World.Cups[squad.CupId].IsOpen);
            foreach (int clubId in squads.SelectMany(squad => squad.ClubIds))
            foreach (var player in World.PlayersOf(World.Clubs[clubId]))
                World.Cricketers.Edit(player).ScaleSkills(3);
            World.Cricketers.Edit(star).ScaleSkills(100);
        });

        StartNextDay();

        var page = Page;
        AllianceSquad[] squads = [page.SquadOneData, page.SquadTwoData, page.SquadThreeData];
        Assert.Contains(squads, squad => squad.HasWonSemiFinal);
        Assert.All(squads, squad => Assert.Equal(squad.HasWonSemiFinal, squad.CanLend));
        Assert.EndsWith("you can lend your best players to the others.", page.InfoText);

        var borrower = World.Clubs[squads.First(squad => squad.CanLend).LoanReceivers[0].Id];
        Game.ExpectSuccess(ApiHelper.LendSeriesPlayer(star.Id, borrower.Id));
        var final = World
            .MatchesOf(borrower.Id)
            .Single(match => match is { Kind: AllianceSeries.Kind, Status: MatchStatus.Future });
        Assert.Contains(World.AvailableOf(borrower, final), player => player.Id == star.Id);
    }
}
