namespace Vantrel.Server.Tests;

/// <summary>Tests how clubs change leagues, and how they lose their place.</summary>
public partial class LeagueTests
{
    ClubLeague FirstLeagueOfLowestDivision => World.Pyramid.LeaguesOf(Pyramid.Divisions)[0];

    [Fact]
    public void Clubs_can_not_change_leagues_in_the_qualifiers()
    {
        Game.ExpectRefusal(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));
    }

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

    [Fact]
    public void Club_can_change_leagues_once_a_season_and_gets_the_last_place()
    {
        LeaveQualifiers();
        var newLeague = FirstLeagueOfLowestDivision;
        var anotherLeague = World.Pyramid.LeaguesOf(Pyramid.Divisions)[1];

        var response = Game.Send(ApiHelper.SwitchLeague(newLeague.Id));
        Assert.Equal("Welcome to League VII.1!", response.Message);
        Assert.Equal(newLeague.Id, Club.LeagueId);
        Assert.Equal(Club.Id, newLeague.Table[^1].ClubId);

        response = Game.Send(ApiHelper.SwitchLeague(anotherLeague.Id));
        Assert.StartsWith("We have already changed leagues", response.Message);
    }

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

        WaitForFirstMatch();
        Assert.Equal("LIVE", Game.GetDashboard().CurrentOrNextMatch.Status);
        PlayRounds(1);

        Assert.False(Game.GetDashboard().HasJoinedLeagueInMidSeason);
    }

    /// <summary>Waits until the club's first match in the lowest division has begun, and returns it.</summary>
    ClubMatch WaitForFirstMatch()
    {
        var match = World.MatchesIn[Club.LeagueId].Find(match => match.Has(Club.Id) && match.Round == 0)!;
        while (match.Status == MatchStatus.Future)
            AdvanceMinutes(1);
        return match;
    }

    /// <summary>
    /// A club is stronger in a match for which its manager has prepared. Full preparation earns a Glintcoin.
    /// </summary>
    [Fact]
    public void Changing_leagues_keeps_match_preparation_without_paying_for_it_twice()
    {
        const int Reward = 1;
        const int BoostOfFullPreparation = 4;
        LeaveQualifiers();
        var oldMatch = World.Preparations.NextMatchOf(Manager)!;
        int glintcoinsBefore = Manager.Glintcoins;
        PrepareFully(oldMatch);
        Assert.Equal(glintcoinsBefore + Reward, Manager.Glintcoins);

        Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));
        // would complete the preparation once more if it had been lost
        ChangeWorld(() => World.Actions.Record(Manager, Actions.FiveOverMatch));

        var newMatch = World.Preparations.NextMatchOf(Manager)!;
        Assert.NotEqual(oldMatch.Id, newMatch.Id);
        Assert.Equal(BoostOfFullPreparation, World.Preparations.BoostOf(Club, newMatch));
        Assert.Equal(glintcoinsBefore + Reward, Manager.Glintcoins);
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
        var ownLeague = LeaveQualifiers();
        var manager = Manager;
        var clubOfFriend = ownLeague.Table.Find(standing => standing.ClubId != Club.Id)!;
        var friend = World.ManagerOf(clubOfFriend.ClubId);
        ChangeWorld(() =>
        {
            World.Managers.Edit(friend).IsComputer = false;
            World.Friendships.Follow(friend, manager);
            World.Friendships.Follow(manager, friend);
        });

        var page = Game.Send(ApiHelper.GetLeaguePage($"{FirstLeagueOfLowestDivision.Id}"));

        Assert.EndsWith($"We can do this once a season. {friend.Name} would stay behind.", page.LeagueSwitchText);
    }

    /// <summary>
    /// Human managers keep their places, unless one of them agrees to swap. Each can change leagues once a season.
    /// </summary>
    [Fact]
    public void Joining_a_full_league_asks_the_last_manager_who_can_still_swap()
    {
        LeaveQualifiers();
        var league = FirstLeagueOfLowestDivision;
        var clubs = league.Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        var managers = clubs.ConvertAll(club => World.Managers[club.ManagerId]);
        ChangeWorld(() => managers.ForEach(manager => World.Managers.Edit(manager).IsComputer = false));

        MarkAsSwitched(clubs[^1]);
        var response = Game.Send(ApiHelper.SwitchLeague(league.Id));
        Assert.Equal($"We've asked {managers[^2].Name}.", response.Message);

        clubs.ForEach(MarkAsSwitched);
        response = Game.Send(ApiHelper.SwitchLeague(league.Id));
        Assert.StartsWith("Everybody in", response.Message);

        void MarkAsSwitched(Club club) => ChangeWorld(() => World.Clubs.Edit(club).LastSwitchSeason = league.Season);
    }

    /// <summary>
    /// The result counts for the place in the table, even if another club has taken that place since the match began.
    /// </summary>
    [Fact]
    public void Live_match_counts_once_even_if_its_league_place_changes_hands_twice()
    {
        var league = LeaveQualifiers();
        var place = league.StandingOf(Club.Id);
        var match = WaitForFirstMatch();

        var otherLeagues = World.Pyramid.LeaguesOf(Pyramid.Divisions);
        SwapPlaceWith(otherLeagues[0].Table[0].ClubId);
        SwapPlaceWith(otherLeagues[1].Table[0].ClubId);
        while (league.RoundsPlayed == 0)
            AdvanceMinutes(1);

        Assert.Equal(MatchStatus.Ended, match.Status);
        Assert.NotEqual(Club.Id, place.ClubId);
        Assert.Equal(GetFormLetter(), place.Form);
        Assert.All(league.Table, standing => Assert.Equal(1, standing.Played));

        var season = World.ClubRecords.SeasonsOf(Club).Last();
        int homeMatches = season.HomeWon + season.HomeTied + season.HomeLost;
        int awayMatches = season.AwayWon + season.AwayTied + season.AwayLost;
        Assert.Equal(1, homeMatches + awayMatches);
        Assert.Empty(TestServer.LogLines);

        void SwapPlaceWith(int clubId) =>
            ChangeWorld(() => World.LeaguePlaces.Swap(World.Clubs[place.ClubId], World.Clubs[clubId]));

        // how the table shows the result: won, tied or lost
        string GetFormLetter()
        {
            if (match.WinnerId == Match.NoTeam)
                return "T";
            return match.WinnerId == Club.Id ? "W" : "L";
        }
    }

    [Fact]
    public void Two_managers_swap_leagues_when_the_second_one_accepts()
    {
        const int OfferedGlintcoins = 5;
        var ownLeague = LeaveQualifiers();
        var otherLeague = FirstLeagueOfLowestDivision;
        var otherClub = World.Clubs[otherLeague.Table[0].ClubId];
        var asker = World.Managers[otherClub.ManagerId];
        int glintcoinsBefore = Manager.Glintcoins;

        ChangeWorld(() => World.LeagueSwapRequests.Ask(asker, Manager, OfferedGlintcoins));
        var request = Assert.Single(Game.Send(ApiHelper.GetPendingRequests()).LeagueSwitchRequests);
        Assert.Equal(asker.Name, request.UserName);
        Assert.Equal(OfferedGlintcoins, request.Glintcoins);
        Assert.StartsWith($"We would take the place of {otherClub.Name}", request.Consequences);

        Game.ExpectSuccess(ApiHelper.AcceptLeagueSwap(request.Id));
        Assert.Equal(otherLeague.Id, Club.LeagueId);
        Assert.Equal(ownLeague.Id, otherClub.LeagueId);
        Assert.Equal(glintcoinsBefore + OfferedGlintcoins, Manager.Glintcoins);

        Game.ExpectRefusal(ApiHelper.AcceptLeagueSwap(request.Id), "This request is no longer open.");
    }

    /// <summary>
    /// A strong club doesn't start again in the lowest division, but it can't return directly to the first.
    /// </summary>
    [Theory, InlineData(1, 7), InlineData(20, 2)]
    public void Manager_away_for_weeks_loses_the_league_place_and_can_get_another(float skillFactor, int newDivision)
    {
        const int DaysAway = 30;
        var league = LeaveQualifiers();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Logins.LastDay = World.Clock.Today - DaysAway;
            Manager.Logins.LastActiveDay = World.ActiveDays.Today - DaysAway;
            foreach (var player in World.PlayersOf(Club))
                World.Cricketers.Edit(player).ScaleSkills(skillFactor);
        });

        int firstSeason = World.Calendar.Season;
        while (World.Calendar.Season == firstSeason)
            AdvanceMinutes(5);
        Assert.DoesNotContain(league.Table, standing => standing.ClubId == Club.Id);
        Assert.Equal(ResponseStatus.HasLostLeague, Game.Send(ApiHelper.GetLeaguePage("0")).Status);

        Game.ExpectSuccess(ApiHelper.ReclaimLeaguePosition());
        Assert.Equal(newDivision, Game.Send(ApiHelper.GetLeaguePage("0")).League.DivisionId);

        // the club has a place again, so it can't ask for another
        Game.ExpectRefusal(ApiHelper.ReclaimLeaguePosition());
    }
}
