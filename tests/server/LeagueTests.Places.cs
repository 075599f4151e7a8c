namespace Vantrel.Server.Tests;

/// <summary>Tests how clubs change leagues, and how they lose their place.</summary>
public partial class LeagueTests
{
    ClubLeague FirstLeagueOfLowestDivision => World.Pyramid.LeaguesOf(Pyramid.Divisions)[0];

    /// <summary>New clubs have to play in the qualifiers first.</summary>
    [Fact]
    public void Clubs_can_not_change_leagues_in_the_qualifiers()
    {
        Game.ExpectRefusal(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));
    }

    /// <summary>The club would swap places with the last one of the other league, and take over its points.</summary>
    [Fact]
    public void League_page_explains_what_a_change_of_leagues_would_mean()
    {
        LeaveQualifiers();

        var page = Game.Send(ApiHelper.GetLeaguePage($"{FirstLeagueOfLowestDivision.Id}"));

        Assert.True(page.ShowLeagueSwitchButton);
        Assert.True(page.CanSwitchLeague);
        Assert.EndsWith(
            "with their 0 points, and they would get our 0. We can do this once a season.",
            page.LeagueSwitchText
        );
    }

    /// <summary>The club swaps places with the last one of the other league.</summary>
    [Fact]
    public void Club_that_changes_leagues_gets_the_last_place_in_the_new_one()
    {
        LeaveQualifiers();
        var newLeague = FirstLeagueOfLowestDivision;

        var response = Game.Send(ApiHelper.SwitchLeague(newLeague.Id));

        Assert.Equal("Welcome to League VII.1!", response.Message);
        Assert.Equal(newLeague.Id, Club.LeagueId);
        Assert.Equal(Club.Id, newLeague.Table[^1].ClubId);
    }

    [Fact]
    public void Club_can_change_leagues_only_once_a_season()
    {
        LeaveQualifiers();
        var anotherLeague = World.Pyramid.LeaguesOf(Pyramid.Divisions)[1];
        Game.ExpectSuccess(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));

        var response = Game.Send(ApiHelper.SwitchLeague(anotherLeague.Id));

        Assert.StartsWith("We have already changed leagues", response.Message);
    }

    /// <summary>A club that joins a league replaces the last one there.</summary>
    [Fact]
    public void Managers_are_told_which_club_has_joined_their_league()
    {
        LeaveQualifiers();
        string newClub = Club.Name;
        var league = FirstLeagueOfLowestDivision;
        var humanManager = World.ManagerOf(league.Table[0].ClubId);
        ChangeWorld(() => World.Managers.Edit(humanManager).IsComputer = false);
        string replacedClub = World.Clubs[league.Table[^1].ClubId].Name;

        Game.Send(ApiHelper.SwitchLeague(league.Id));

        var messages = World.Notices.NoticesOf(humanManager).ConvertAll(notice => notice.Message);
        Assert.Contains($"{newClub} have replaced {replacedClub} in our league.", messages);
    }

    /// <summary>
    /// The home page welcomes clubs that have joined a division in mid-season, once they have played there. A club that
    /// has only changed leagues knows its division already.
    /// </summary>
    [Fact]
    public void Club_that_changes_leagues_is_not_welcomed_to_its_own_division()
    {
        LeaveQualifiers();
        Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));

        AdvanceToMatch(round: 0); // the season of the league begins with round 0
        Assert.Equal("LIVE", Game.GetDashboard().CurrentOrNextMatch.Status);
        // after the first round, a club that is new to the division would be welcomed
        PlayRounds(1);

        Assert.False(Game.GetDashboard().HasJoinedLeagueInMidSeason);
    }

    /// <summary>A club is stronger in a match for which its manager has prepared.</summary>
    [Fact]
    public void Match_preparation_also_counts_after_a_change_of_leagues()
    {
        const int BoostOfFullPreparation = 4;
        LeaveQualifiers();
        var oldMatch = World.Preparations.NextMatchOf(Manager)!;
        PrepareFully(oldMatch);

        Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));

        var newMatch = World.Preparations.NextMatchOf(Manager)!;
        Assert.NotEqual(oldMatch.Id, newMatch.Id);
        Assert.Equal(BoostOfFullPreparation, World.Preparations.BoostOf(Club, newMatch));
    }

    /// <summary>Full preparation for a match earns a Glintcoin.</summary>
    [Fact]
    public void Match_preparation_is_not_rewarded_again_after_a_change_of_leagues()
    {
        LeaveQualifiers();
        int glintcoinsBefore = Manager.Glintcoins;
        PrepareFully(World.Preparations.NextMatchOf(Manager)!);
        Assert.Equal(glintcoinsBefore + 1, Manager.Glintcoins);

        Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));
        // five-over matches are a part of the preparation, so this would complete it once more if it had been lost
        ChangeWorld(() => World.Actions.Record(Manager, Actions.FiveOverMatch));

        Assert.Equal(glintcoinsBefore + 1, Manager.Glintcoins);
    }

    /// <summary>
    /// Does all that counts as preparation for a match: training, a line-up and two five-over matches.
    /// </summary>
    void PrepareFully(ClubMatch match) =>
        ChangeWorld(() =>
        {
            World.Trainings.Train(Club, match.Id, FocusArea.Find(7)!, World.PlayersOf(Club)[0], 7);
            World.Preparations.OnDefaultLineupSaved(Manager);
            World.Actions.Record(Manager, Actions.FiveOverMatch);
            World.Actions.Record(Manager, Actions.FiveOverMatch);
        });

    /// <summary>
    /// Without this warning, two friends who each want to join the other's league might swap places and miss each
    /// other.
    /// </summary>
    [Fact]
    public void League_change_warns_about_a_friend_who_would_stay_behind()
    {
        LeaveQualifiers();
        var friend = BefriendManagerInSameLeague();

        var page = Game.Send(ApiHelper.GetLeaguePage($"{FirstLeagueOfLowestDivision.Id}"));

        Assert.EndsWith($"We can do this once a season. {friend.Name} would stay behind.", page.LeagueSwitchText);
    }

    Manager BefriendManagerInSameLeague()
    {
        var manager = Manager;
        var league = World.Leagues[Club.LeagueId];
        var friend = World.ManagerOf(league.Table.Find(standing => standing.ClubId != Club.Id)!.ClubId);
        ChangeWorld(() =>
        {
            World.Managers.Edit(friend).IsComputer = false;
            World.Friendships.Follow(friend, manager);
            World.Friendships.Follow(manager, friend);
        });
        return friend;
    }

    /// <summary>
    /// Human managers keep their places, unless one of them agrees to swap. Each can change leagues once a season.
    /// </summary>
    [Fact]
    public void Joining_a_full_league_asks_the_last_manager_who_can_still_swap()
    {
        LeaveQualifiers();
        var league = FirstLeagueOfLowestDivision;
        var managers = FillWithHumanManagers(league);
        // the last manager can't swap any more, so the one above is asked
        MarkAsSwitched(managers[^1]);

        var response = Game.Send(ApiHelper.SwitchLeague(league.Id));

        Assert.Equal($"We've asked {managers[^2].Name}.", response.Message);
    }

    /// <summary>
    /// A club that joins a full league swaps places with another. Each club can only change leagues once a season.
    /// </summary>
    [Fact]
    public void Full_league_can_not_be_joined_if_all_its_managers_have_changed_leagues()
    {
        LeaveQualifiers();
        var league = FirstLeagueOfLowestDivision;
        FillWithHumanManagers(league).ForEach(MarkAsSwitched);

        var response = Game.Send(ApiHelper.SwitchLeague(league.Id));

        Assert.StartsWith("Everybody in", response.Message);
    }

    /// <summary>Turns all managers of a league into human ones, and returns them in the order of its table.</summary>
    List<Manager> FillWithHumanManagers(ClubLeague league)
    {
        var managers = league.Table.ConvertAll(standing => World.ManagerOf(standing.ClubId));
        ChangeWorld(() => managers.ForEach(manager => World.Managers.Edit(manager).IsComputer = false));
        return managers;
    }

    /// <summary>Marks a manager's club as one that has changed leagues this season.</summary>
    void MarkAsSwitched(Manager manager)
    {
        var club = World.Clubs[manager.ClubId];
        ChangeWorld(() => World.Clubs.Edit(club).LastSwitchSeason = World.Leagues[club.LeagueId].Season);
    }

    /// <summary>
    /// Managers can swap their places in two leagues at any time. The place's new owner takes over its results,
    /// including that of the match that has begun. Here, this happens twice during the match.
    /// </summary>
    [Fact]
    public void Live_match_counts_for_the_league_place_even_if_it_changes_hands_twice()
    {
        var league = LeaveQualifiers();
        var place = league.StandingOf(Club.Id);

        WinFirstMatchWhilePlaceChangesHands(league, place);

        Assert.NotEqual(Club.Id, place.ClubId);
        const string OneWin = "W";
        Assert.Equal(OneWin, place.Form);
        Assert.All(league.Table, standing => Assert.Equal(1, standing.Played));
    }

    /// <summary>
    /// During the match, two other clubs take over the league place one after the other. The win stays in the history of
    /// the club that has played, and isn't added again for the place.
    /// </summary>
    [Fact]
    public void Live_match_counts_once_for_the_club_that_has_lost_its_league_place()
    {
        var league = LeaveQualifiers();

        WinFirstMatchWhilePlaceChangesHands(league, league.StandingOf(Club.Id));

        var season = World.ClubRecords.SeasonsOf(Club).Last();
        Assert.Equal(1, season.HomeWon + season.AwayWon);
        Assert.Equal(0, season.HomeTied + season.HomeLost + season.AwayTied + season.AwayLost);
        Assert.Empty(TestServer.LogLines);
    }

    /// <summary>Lets two other clubs take over the place of the manager's club while it wins its first match.</summary>
    void WinFirstMatchWhilePlaceChangesHands(ClubLeague league, Standing place)
    {
        SetSkillsOfClub(batting: 20_000, bowling: 20_000);
        var match = AdvanceToMatch(round: 0);

        var otherLeagues = World.Pyramid.LeaguesOf(Pyramid.Divisions);
        SwapPlaceWith(otherLeagues[0].Table[0].ClubId);
        SwapPlaceWith(otherLeagues[1].Table[0].ClubId);

        while (league.RoundsPlayed == 0)
            AdvanceMinutes(1);
        Assert.Equal(Club.Id, match.WinnerId);

        void SwapPlaceWith(int clubId) =>
            ChangeWorld(() => World.LeaguePlaces.Swap(World.Clubs[place.ClubId], World.Clubs[clubId]));
    }

    const int OfferedGlintcoins = 5;

    /// <summary>Lets a manager of another league ask to swap places, and returns that manager's club.</summary>
    Club ReceiveSwapRequest()
    {
        var club = World.Clubs[FirstLeagueOfLowestDivision.Table[0].ClubId];
        ChangeWorld(() => World.LeagueSwapRequests.Ask(World.ManagerOf(club.Id), Manager, OfferedGlintcoins));
        return club;
    }

    [Fact]
    public void Request_to_swap_leagues_shows_who_asks_and_what_it_would_mean()
    {
        LeaveQualifiers();
        var otherClub = ReceiveSwapRequest();

        var request = Assert.Single(Game.Send(ApiHelper.GetPendingRequests()).LeagueSwitchRequests);

        Assert.Equal(World.ManagerOf(otherClub.Id).Name, request.UserName);
        Assert.Equal(OfferedGlintcoins, request.Glintcoins);
        Assert.StartsWith($"We would take the place of {otherClub.Name}", request.Consequences);
    }

    [Fact]
    public void Manager_who_accepts_a_swap_of_leagues_receives_the_offered_glintcoins()
    {
        var ownLeague = LeaveQualifiers();
        var otherLeague = FirstLeagueOfLowestDivision;
        var otherClub = ReceiveSwapRequest();
        int glintcoinsBefore = Manager.Glintcoins;

        int requestId = Game.Send(ApiHelper.GetPendingRequests()).LeagueSwitchRequests[0].Id;
        Game.ExpectSuccess(ApiHelper.AcceptLeagueSwap(requestId));

        Assert.Equal(otherLeague.Id, Club.LeagueId);
        Assert.Equal(ownLeague.Id, otherClub.LeagueId);
        Assert.Equal(glintcoinsBefore + OfferedGlintcoins, Manager.Glintcoins);
    }

    [Fact]
    public void Request_to_swap_leagues_can_be_accepted_only_once()
    {
        LeaveQualifiers();
        ReceiveSwapRequest();
        int requestId = Game.Send(ApiHelper.GetPendingRequests()).LeagueSwitchRequests[0].Id;

        Game.ExpectSuccess(ApiHelper.AcceptLeagueSwap(requestId));

        Game.ExpectRefusal(ApiHelper.AcceptLeagueSwap(requestId), "This request is no longer open.");
    }

    [Fact]
    public void Manager_away_for_weeks_loses_the_league_place()
    {
        var league = LeaveQualifiers();

        StayAwayForThirtyDays();

        Assert.DoesNotContain(league.Table, standing => standing.ClubId == Club.Id);
        Assert.Equal(ResponseStatus.HasLostLeague, Game.Send(ApiHelper.GetLeaguePage("0")).Status);
    }

    /// <summary>
    /// A strong club doesn't start again in the lowest division, but it can't return directly to the first.
    /// </summary>
    [Theory, InlineData(1, 7), InlineData(20, 2)]
    public void Manager_who_has_lost_the_league_place_can_get_another_once(float skillFactor, int newDivision)
    {
        LeaveQualifiers();
        foreach (var player in World.PlayersOf(Club))
            World.Cricketers.Edit(player).ScaleSkills(skillFactor);
        StayAwayForThirtyDays();

        Game.ExpectSuccess(ApiHelper.ReclaimLeaguePosition());

        Assert.Equal(newDivision, Game.Send(ApiHelper.GetLeaguePage("0")).League.DivisionId);
        Game.ExpectRefusal(ApiHelper.ReclaimLeaguePosition());
    }

    /// <summary>Lets a new season begin after the manager hasn't played for thirty days.</summary>
    void StayAwayForThirtyDays()
    {
        const int DaysAway = 30;
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Logins.LastDay = World.Clock.Today - DaysAway;
            Manager.Logins.LastActiveDay = World.ActiveDays.Today - DaysAway;
            World.Seasons.Run();
        });
    }
}
