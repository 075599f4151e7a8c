namespace Vantrel.Server.Tests;

/// <summary>Tests how clubs change leagues, and how they lose their place.</summary>
public partial class LeagueTests
{
    ClubLeague FirstLeagueOfLowestDivision => World.Pyramid.LeaguesOf(Pyramid.Divisions)[0];

    [Fact]
    public void Clubs_can_not_change_leagues_in_the_qualifiers()
    {
        var response = Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));
        Assert.Equal(ResponseStatus.Error, response.Status);
    }

    [Fact]
    public void League_page_explains_what_a_change_of_leagues_would_mean()
    {
        LeaveQualifiers();

        var page = Game.Send(ApiHelper.GetLeaguePage($"{FirstLeagueOfLowestDivision.Id}"));

        Assert.True(page.ShowLeagueSwitchButton);
        Assert.True(page.CanSwitchLeague);
        Assert.Equal(-1, page.NextLeagueMatch.Id);
        Assert.EndsWith(
            "with their 0 points, and they would get our 0. We can do this once a season.",
            page.LeagueSwitchText
        );
    }

    [Fact]
    public void Club_can_change_leagues_once_a_season_and_gets_the_last_place()
    {
        LeaveQualifiers();
        var league = FirstLeagueOfLowestDivision;

        var response = Game.Send(ApiHelper.SwitchLeague(league.Id));
        Assert.Equal("Welcome to League VII.1!", response.Message);
        Assert.Equal(league.Id, Club.LeagueId);
        Assert.Equal(Club.Id, league.Table[^1].ClubId);

        var anotherLeague = World.Pyramid.LeaguesOf(Pyramid.Divisions)[1];
        response = Game.Send(ApiHelper.SwitchLeague(anotherLeague.Id));
        Assert.StartsWith("We have already changed leagues", response.Message);
    }

    [Fact]
    public void Managers_are_told_which_club_has_joined_their_league()
    {
        LeaveQualifiers();
        var league = FirstLeagueOfLowestDivision;
        var replacedClub = World.Clubs[league.Table[^1].ClubId];
        var rival = World.ManagerOf(league.Table[0].ClubId);
        string newClubName = Club.Name;
        ChangeWorld(() => World.Managers.Edit(rival).IsComputer = false);

        Game.Send(ApiHelper.SwitchLeague(league.Id));

        Assert.Contains(World.Notices.NoticesOf(rival), notice =>
            notice.Message == $"{newClubName} have replaced {replacedClub.Name} in our league."
        );
    }

    [Fact]
    public void Club_that_changes_leagues_is_not_welcomed_to_its_own_division()
    {
        LeaveQualifiers();
        Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));

        AdvanceMinutes(16);
        Assert.Equal("LIVE", Game.GetDashboard().CurrentOrNextMatch.Status);
        AdvanceMinutes(15);

        Assert.False(Game.GetDashboard().HasJoinedLeagueInMidSeason);
    }

    [Fact]
    public void Changing_leagues_keeps_match_preparation_without_paying_for_it_twice()
    {
        const int Reward = 1;
        const int BoostOfFullPreparation = 4;
        LeaveQualifiers();
        var oldMatch = World.Preparations.NextMatchOf(Manager)!;
        int glintcoinsBefore = Manager.Glintcoins;
        // full preparation takes training, a line-up and two five-over matches
        ChangeWorld(() =>
        {
            World.Trainings.Train(Club, oldMatch.Id, FocusArea.Find(7)!, World.PlayersOf(Club)[0], 7);
            World.Preparations.OnDefaultLineupSaved(Manager);
            World.Actions.Record(Manager, Actions.FiveOverMatch);
            World.Actions.Record(Manager, Actions.FiveOverMatch);
        });
        Assert.Equal(glintcoinsBefore + Reward, Manager.Glintcoins);

        Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));
        ChangeWorld(() => World.Actions.Record(Manager, Actions.FiveOverMatch));

        var newMatch = World.Preparations.NextMatchOf(Manager)!;
        Assert.NotEqual(oldMatch.Id, newMatch.Id);
        Assert.Equal(BoostOfFullPreparation, World.Preparations.BoostOf(Club, newMatch));
        Assert.Equal(glintcoinsBefore + Reward, Manager.Glintcoins);
    }

    /// <summary>
    /// Without this warning, two friends who each want to join the other's league might swap places and miss each
    /// other.
    /// </summary>
    [Fact]
    public void League_change_warns_about_a_friend_who_would_stay_behind()
    {
        var ownLeague = LeaveQualifiers();
        var manager = Manager;
        var friend = World.ManagerOf(ownLeague.Table.First(standing => standing.ClubId != Club.Id).ClubId);
        ChangeWorld(() =>
        {
            World.Managers.Edit(friend).IsComputer = false;
            World.Friendships.Follow(friend, manager);
            World.Friendships.Follow(manager, friend);
        });

        var page = Game.Send(ApiHelper.GetLeaguePage($"{FirstLeagueOfLowestDivision.Id}"));

        Assert.EndsWith($"We can do this once a season. {friend.Name} would stay behind.", page.LeagueSwitchText);
    }

    [Fact]
    public void Joining_a_full_league_asks_a_manager_there_to_swap()
    {
        LeaveQualifiers();
        var league = FirstLeagueOfLowestDivision;
        var clubs = league.Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        // human managers can't be replaced, and those who have already changed leagues this season aren't asked
        ChangeWorld(() =>
        {
            foreach (var club in clubs)
                World.Managers.Edit(World.Managers[club.ManagerId]).IsComputer = false;
            World.Clubs.Edit(clubs[^1]).LastSwitchSeason = league.Season;
        });
        var response = Game.Send(ApiHelper.SwitchLeague(league.Id));
        Assert.Equal($"We've asked {World.Managers[clubs[^2].ManagerId].Name}.", response.Message);

        ChangeWorld(() => clubs.ForEach(club => World.Clubs.Edit(club).LastSwitchSeason = league.Season));
        response = Game.Send(ApiHelper.SwitchLeague(league.Id));
        Assert.StartsWith("Everybody in", response.Message);
    }

    /// <summary>
    /// The result counts for the place in the table, even if another club has taken that place since the match began.
    /// </summary>
    [Fact]
    public void Live_match_counts_once_even_if_its_league_place_changes_hands_twice()
    {
        var league = LeaveQualifiers();
        AdvanceMinutes(16);
        var match = World.Matches.Single(match => match.Has(Club.Id) && match.Status == MatchStatus.Live);
        var standing = league.StandingOf(Club.Id);

        foreach (var otherLeague in World.Pyramid.LeaguesOf(Pyramid.Divisions).Take(2))
            World.LeaguePlaces.Swap(World.Clubs[standing.ClubId], World.Clubs[otherLeague.Table[0].ClubId]);
        World.Commit();
        AdvanceMinutes(15);

        Assert.Equal(MatchStatus.Ended, match.Status);
        string expectedForm =
            match.WinnerId == Club.Id ? "W"
            : match.WinnerId == Match.NoTeam ? "T"
            : "L";
        Assert.Equal(expectedForm, standing.Form);
        Assert.All(league.Table, one => Assert.Equal(1, one.Played));
        var season = World.ClubRecords.SeasonsOf(Club).Last();
        int homeMatches = season.HomeWon + season.HomeTied + season.HomeLost;
        int awayMatches = season.AwayWon + season.AwayTied + season.AwayLost;
        Assert.Equal(1, homeMatches + awayMatches);
        Assert.Empty(TestServer.LogLines);
    }

    [Fact]
    public void Two_managers_swap_leagues_when_the_second_one_accepts()
    {
        const int OfferedGlintcoins = 5;
        var ownLeague = LeaveQualifiers();
        var otherLeague = FirstLeagueOfLowestDivision;
        var otherClub = World.Clubs[otherLeague.Table[3].ClubId];
        var asker = World.Managers[otherClub.ManagerId];
        World.LeagueSwapRequests.Ask(asker, Manager, OfferedGlintcoins);
        int glintcoinsBefore = Manager.Glintcoins;

        var request = Assert.Single(Game.Send(ApiHelper.GetPendingRequests()).LeagueSwitchRequests);
        Assert.Equal(asker.Name, request.UserName);
        Assert.Equal(OfferedGlintcoins, request.Glintcoins);
        Assert.StartsWith($"We would take the place of {otherClub.Name}", request.Consequences);

        var response = Game.Send(ApiHelper.AcceptLeagueSwap(request.Id));
        Assert.Equal(ResponseStatus.Success, response.Status);
        Assert.Equal(otherLeague.Id, Club.LeagueId);
        Assert.Equal(ownLeague.Id, otherClub.LeagueId);
        Assert.Equal(glintcoinsBefore + OfferedGlintcoins, Manager.Glintcoins);

        response = Game.Send(ApiHelper.AcceptLeagueSwap(request.Id));
        Assert.Equal("This request is no longer open.", response.Message);
    }

    /// <summary>
    /// A strong club doesn't start again in the lowest division, but it can't return directly to the first.
    /// </summary>
    [Theory, InlineData(1, 7), InlineData(20, 2)]
    public void Manager_away_for_weeks_loses_the_league_place_and_can_get_another(float skillFactor, int newDivision)
    {
        var league = LeaveQualifiers();
        World.Managers.Edit(Manager).Logins.LastDay = World.Clock.Today - 30;
        Manager.Logins.LastActiveDay = World.ActiveDays.Today - 30;
        World.Commit();

        while (World.Calendar.Season == 1)
            AdvanceMinutes(5);
        Assert.DoesNotContain(league.Table, standing => standing.ClubId == Club.Id);
        Assert.Equal(ResponseStatus.HasLostLeague, Game.Send(ApiHelper.GetLeaguePage("0")).Status);

        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(Club))
                World.Cricketers.Edit(player).ScaleSkills(skillFactor);
        });
        var response = Game.Send(ApiHelper.ReclaimLeaguePosition());
        Assert.Equal(ResponseStatus.Success, response.Status);
        Assert.Equal(newDivision, Game.Send(ApiHelper.GetLeaguePage("0")).League.DivisionId);

        // the club has a place again, so it can't ask for another
        response = Game.Send(ApiHelper.ReclaimLeaguePosition());
        Assert.Equal(ResponseStatus.Error, response.Status);
    }
}
