namespace Vantrel.Server.Tests;

/// <summary>Tests how clubs change leagues, and how they lose their place.</summary>
public partial class LeagueTests
{
    [Fact]
    public void Club_can_change_leagues_once_and_only_early_in_the_season()
    {
        var club = Club;
        var other = World.Pyramid.Of(7)[0];
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.SwitchLeague(other.Id)).Status);
        LeaveQualifiers();
        var page = Game.Send(ApiHelper.GetLeaguePage($"{other.Id}"));
        Assert.True(page is { ShowLeagueSwitchButton: true, CanSwitchLeague: true, NextLeagueMatch.Id: -1 });
        Assert.EndsWith(
            "with their 0 points, and they would get our 0. We can do this once a season.",
            page.LeagueSwitchText
        );
        var first = World.Clubs[other.Table[0].ClubId];
        var last = World.Clubs[other.Table[^1].ClubId];
        ChangeWorld(() => World.Managers.Edit(World.Managers[first.ManagerId]).IsComputer = false);
        Assert.Equal("Welcome to League VII.1!", Game.Send(ApiHelper.SwitchLeague(other.Id)).Message);
        Assert.Equal(
            (other.Id, 10),
            (club.LeagueId, other.Table.FindIndex(standing => standing.ClubId == club.Id) + 1)
        );
        // managers who may have prepared for the old opponent are told about the new one
        Assert.Contains(World.Notices.Of(World.Managers[first.ManagerId]), notice =>
            notice.Message == $"{club.Name} have replaced {last.Name} in our league."
        );
        Assert.StartsWith(
            "We have already changed leagues",
            Game.Send(ApiHelper.SwitchLeague(World.Pyramid.Of(7)[1].Id)).Message
        );
        AdvanceMinutes(16);
        Assert.Equal("LIVE", Game.GetDashboard().CurrentOrNextMatch.Status);
        AdvanceMinutes(15);
        Assert.False(
            Game.GetDashboard().HasJoinedLeagueInMidSeason,
            "He is welcomed to the division where he has long been"
        );
    }

    [Fact]
    public void Changing_leagues_keeps_match_preparation_without_paying_for_it_twice()
    {
        LeaveQualifiers();
        var before = World.Preparations.NextMatchOf(Manager)!;
        int coins = Manager.Glintcoins;
        ChangeWorld(() =>
        {
            World.Trainings.Train(Club, before.Id, FocusArea.Find(7)!, World.PlayersOf(Club)[0], 7);
            World.Preparations.OnDefaultLineupSaved(Manager);
            for (int i = 0; i < 2; i++)
                World.Actions.Record(Manager, Actions.FiveOverMatch);
        });
        Assert.Equal(coins + 1, Manager.Glintcoins);
        Game.Send(ApiHelper.SwitchLeague(World.Pyramid.Of(7)[0].Id));
        ChangeWorld(() => World.Actions.Record(Manager, Actions.FiveOverMatch));
        var next = World.Preparations.NextMatchOf(Manager)!;
        Assert.NotEqual(before.Id, next.Id);
        Assert.Equal((coins + 1, 4), (Manager.Glintcoins, World.Preparations.BoostOf(Club, next)));
    }

    /// <summary>
    /// Without this warning, two friends who each want to join the other's league might swap places and miss each
    /// other.
    /// </summary>
    [Fact]
    public void League_change_warns_about_a_friend_who_would_stay_behind()
    {
        LeaveQualifiers();
        var own = World.Leagues[Club.LeagueId];
        var other = World.Pyramid.Of(7)[0];
        var manager = Manager;
        var friend = World.ManagerOf(own.Table.First(standing => standing.ClubId != Club.Id).ClubId);
        ChangeWorld(() =>
        {
            World.Managers.Edit(friend).IsComputer = false;
            World.Friendships.Follow(friend, manager);
            World.Friendships.Follow(manager, friend);
        });
        Assert.EndsWith(
            $"We can do this once a season. {friend.Name} would stay behind.",
            Game.Send(ApiHelper.GetLeaguePage($"{other.Id}")).LeagueSwitchText
        );
    }

    [Fact]
    public void Joining_a_full_league_asks_a_manager_there_to_swap()
    {
        LeaveQualifiers();
        var league = World.Pyramid.Of(7)[0];
        var clubs = league.Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        foreach (var club in clubs)
            World.Managers.Edit(World.Managers[club.ManagerId]).IsComputer = false;
        World.Clubs.Edit(clubs[^1]).LastSwitchSeason = league.Season;
        World.Commit();
        Assert.Equal(
            $"We've asked {World.Managers[clubs[^2].ManagerId].Name}.",
            Game.Send(ApiHelper.SwitchLeague(league.Id)).Message
        );
        foreach (var club in clubs)
            World.Clubs.Edit(club).LastSwitchSeason = league.Season;
        World.Commit();
        Assert.StartsWith("Everybody in", Game.Send(ApiHelper.SwitchLeague(league.Id)).Message);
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
        int place = league.Table.FindIndex(standing => standing.ClubId == Club.Id);
        foreach (int other in new[] { 0, 1 })
            World.LeaguePlaces.Swap(
                World.Clubs[league.Table[place].ClubId],
                World.Clubs[World.Pyramid.Of(7)[other].Table[0].ClubId]
            );
        World.Commit();
        var standing = league.Table[place];
        AdvanceMinutes(15);
        Assert.Equal(MatchStatus.Ended, match.Status);
        Assert.Equal(
            match.WinnerId == Club.Id ? "W"
                : match.WinnerId == Match.NoTeam ? "T"
                : "L",
            standing.Form
        );
        Assert.All(league.Table, one => Assert.Equal(1, one.Played));
        var own = World.ClubRecords.SeasonsOf(Club).Last();
        Assert.Equal(1, own.HomeWon + own.HomeTied + own.HomeLost + own.AwayWon + own.AwayTied + own.AwayLost);
        Assert.Empty(TestServer.LogLines);
    }

    [Fact]
    public void Two_managers_swap_leagues_when_the_second_one_accepts()
    {
        LeaveQualifiers();
        var other = World.ManagerOf(World.Pyramid.Of(7).First(league => league.Id != Club.LeagueId).Table[3].ClubId);
        int theirs = World.Clubs[other.ClubId].LeagueId;
        int ours = Club.LeagueId;
        World.LeagueSwapRequests.Ask(other, Manager, glintcoins: 5);
        int before = Manager.Glintcoins;
        var request = Assert.Single(Game.Send(ApiHelper.GetPendingRequests()).LeagueSwitchRequests);
        Assert.Equal((other.Name, 5), (request.UserName, request.Glintcoins));
        Assert.StartsWith($"We would take the place of {World.Clubs[other.ClubId].Name}", request.Consequences);
        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.AcceptLeagueSwap(request.Id)).Status);
        Assert.Equal(
            (theirs, ours, before + 5),
            (Club.LeagueId, World.Clubs[other.ClubId].LeagueId, Manager.Glintcoins)
        );
        Assert.Equal("This request is no longer open.", Game.Send(ApiHelper.AcceptLeagueSwap(request.Id)).Message);
    }

    /// <summary>
    /// A strong club doesn't start again in the lowest division, but it can't return directly to the first.
    /// </summary>
    [Theory, InlineData(1, 7), InlineData(20, 2)]
    public void Manager_away_for_weeks_loses_the_league_place_and_can_get_another(float skillFactor, int division)
    {
        var league = LeaveQualifiers();
        World.Managers.Edit(Manager).Logins.LastDay = World.Clock.Today - 30;
        Manager.Logins.LastActiveDay = World.ActiveDays.Today - 30;
        World.Commit();
        while (World.Calendar.Season == 1)
            AdvanceMinutes(5);
        Assert.DoesNotContain(league.Table, standing => standing.ClubId == Club.Id);
        Assert.Equal(ResponseStatus.HasLostLeague, Game.Send(ApiHelper.GetLeaguePage("0")).Status);
        foreach (int id in Club.PlayerIds)
            World.Cricketers.Edit(World.Cricketers[id]).ScaleSkills(skillFactor);
        World.Commit();
        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.ReclaimLeaguePosition()).Status);
        Assert.Equal(division, Game.Send(ApiHelper.GetLeaguePage("0")).League.DivisionId);
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.ReclaimLeaguePosition()).Status);
    }
}
