namespace Vantrel.Server.Tests;

/// <summary>How clubs get into another league, and lose their place.</summary>
public partial class LeagueTests
{
    [Fact]
    public void A_club_can_change_its_league_once_while_the_season_is_young()
    {
        var (club, other) = (Club, World.Pyramid.Of(7)[0]);
        Assert.Equal(AnswerStatus.Error, Game.Ask(ApiHelper.SwapLeague(other.Id)).Status);
        Advance();
        var page = Game.Ask(ApiHelper.LeaguePageUrl($"{other.Id}"));
        Assert.True(page is { ShowLeagueSwapButton: true, CanSwapLeague: true, NextLeagueMatch.Id: -1 });
        Assert.EndsWith("with their 0 points, and they would get our 0. This can be done once a season.", page.LeagueSwapReason);
        var (first, last) = (World.Clubs[other.Table[0].ClubId], World.Clubs[other.Table[^1].ClubId]);
        Change(() => World.Managers.Change(World.Managers[first.ManagerId]).IsComputer = false);
        Assert.Equal("Welcome to League VII.1!", Game.Ask(ApiHelper.SwapLeague(other.Id)).Message);
        Assert.Equal((other.Id, 10), (club.LeagueId, other.Table.FindIndex(standing => standing.ClubId == club.Id) + 1));
        // who has prepared for the one hears that the other comes
        Assert.Contains(
            World.Notices.Of(World.Managers[first.ManagerId]), notice => notice.Message == $"{club.Name} play in our league now, in the place of {last.Name}.");
        Assert.StartsWith("We have already changed leagues", Game.Ask(ApiHelper.SwapLeague(World.Pyramid.Of(7)[1].Id)).Message);
        PlayMinutes(16);
        Assert.Equal("LIVE", Game.Dashboard().CurrentlyPlayingMatch.Status);
        PlayMinutes(15);
        Assert.False(Game.Dashboard().CanShowJoinedLeagueInMiddlePopup, "He is welcomed to the division where he has long been");
    }

    [Fact]
    public void Whoever_changes_leagues_stays_prepared_for_his_next_match_and_isnt_paid_for_it_twice()
    {
        Advance();
        var before = World.Preparations.Next(Manager)!;
        int coins = Manager.Glintcoins;
        Change(() =>
        {
            World.Trainings.Train(Club, before.Id, Focus.Find(7)!, World.PlayersOf(Club)[0], 7);
            World.Preparations.KeepSide(Manager);
            for (int i = 0; i < 2; i++) World.Deeds.Note(Manager, Deeds.FiveOverMatch);
        });
        Assert.Equal(coins + 1, Manager.Glintcoins);
        Game.Ask(ApiHelper.SwapLeague(World.Pyramid.Of(7)[0].Id));
        Change(() => World.Deeds.Note(Manager, Deeds.FiveOverMatch));
        var now = World.Preparations.Next(Manager)!;
        Assert.NotEqual(before.Id, now.Id);
        Assert.Equal((coins + 1, 4), (Manager.Glintcoins, World.Preparations.BoostOf(Club, now)));
    }

    /// <summary>Both may have wanted to come to the other.</summary>
    [Fact]
    public void Whoever_leaves_a_league_reads_which_friend_would_stay_there()
    {
        Advance();
        var (own, other) = (World.Leagues[Club.LeagueId], World.Pyramid.Of(7)[0]);
        var (manager, friend) = (Manager, World.ManagerOf(own.Table.First(standing => standing.ClubId != Club.Id).ClubId));
        Change(() =>
        {
            World.Managers.Change(friend).IsComputer = false;
            World.Friendships.Follow(friend, manager);
            World.Friendships.Follow(manager, friend);
        });
        Assert.EndsWith($"This can be done once a season. {friend.Name} would stay behind.", Game.Ask(ApiHelper.LeaguePageUrl($"{other.Id}")).LeagueSwapReason);
    }

    [Fact]
    public void In_a_full_league_somebody_is_asked_who_can_still_change()
    {
        Advance();
        var league = World.Pyramid.Of(7)[0];
        var clubs = league.Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        foreach (var club in clubs) World.Managers.Change(World.Managers[club.ManagerId]).IsComputer = false;
        World.Clubs.Change(clubs[^1]).LastSwitch = league.Season;
        World.Commit();
        Assert.Equal($"{World.Managers[clubs[^2].ManagerId].Name} has been asked.", Game.Ask(ApiHelper.SwapLeague(league.Id)).Message);
        foreach (var club in clubs) World.Clubs.Change(club).LastSwitch = league.Season;
        World.Commit();
        Assert.StartsWith("Everybody in", Game.Ask(ApiHelper.SwapLeague(league.Id)).Message);
    }

    /// <summary>The match that is on counts for the place, whoever has left it since.</summary>
    [Fact]
    public void A_place_can_change_hands_twice_while_its_match_is_on()
    {
        var league = Advance();
        PlayMinutes(16);
        var match = World.Matches.Single(match => match.Has(Club.Id) && match.Status == MatchStatus.Live);
        int place = league.Table.FindIndex(standing => standing.ClubId == Club.Id);
        foreach (int other in new[] { 0, 1 })
            World.LeaguePlaces.Swap(World.Clubs[league.Table[place].ClubId], World.Clubs[World.Pyramid.Of(7)[other].Table[0].ClubId]);
        World.Commit();
        var standing = league.Table[place];
        PlayMinutes(15);
        Assert.Equal(MatchStatus.Ended, match.Status);
        Assert.Equal(match.WinnerId == Club.Id ? "W" : match.WinnerId == Match.NoTeam ? "T" : "L", standing.Form);
        Assert.All(league.Table, one => Assert.Equal(1, one.Played));
        var own = World.ClubRecords.SeasonsOf(Club).Last();
        Assert.Equal(1, own.HomeWon + own.HomeTied + own.HomeLost + own.AwayWon + own.AwayTied + own.AwayLost);
        Assert.Empty(Ground.Reports);
    }

    [Fact]
    public void Two_managers_change_leagues_when_the_second_agrees()
    {
        Advance();
        var other = World.ManagerOf(World.Pyramid.Of(7).First(league => league.Id != Club.LeagueId).Table[3].ClubId);
        var (theirs, ours) = (World.Clubs[other.ClubId].LeagueId, Club.LeagueId);
        World.PlaceRequests.Ask(other, Manager, glintcoins: 5);
        int before = Manager.Glintcoins;
        var request = Assert.Single(Game.Ask(ApiHelper.PendingRequestsPageUrl()).LeagueSwitchRequests);
        Assert.Equal((other.Name, 5), (request.Username, request.Credits));
        Assert.StartsWith($"We would take the place of {World.Clubs[other.ClubId].Name}", request.LeagueSwapReason);
        Assert.Equal(AnswerStatus.Success, Game.Ask(ApiHelper.AcceptLeagueSwitchUrl(request.Id)).Status);
        Assert.Equal((theirs, ours, before + 5), (Club.LeagueId, World.Clubs[other.ClubId].LeagueId, Manager.Glintcoins));
        Assert.Equal("This request is no longer open.", Game.Ask(ApiHelper.AcceptLeagueSwitchUrl(request.Id)).Message);
    }

    /// <summary>A great club doesn't begin at the bottom again, but the first division has to be earned.</summary>
    [Theory, InlineData(1, 7), InlineData(20, 2)]
    public void Who_stays_away_for_weeks_loses_his_place_and_gets_another(float better, int division)
    {
        var league = Advance();
        (World.Managers.Change(Manager).Logins.LastDay, Manager.Logins.PeopleDay) = (World.Clock.Today - 30, World.PeopleDays.Today - 30);
        World.Commit();
        while (World.Calendar.Season == 1) PlayMinutes(5);
        Assert.DoesNotContain(league.Table, standing => standing.ClubId == Club.Id);
        Assert.Equal(AnswerStatus.HasLostLeague, Game.Ask(ApiHelper.LeaguePageUrl("0")).Status);
        foreach (int id in Club.PlayerIds) World.Cricketers.Change(World.Cricketers[id]).ScaleSkills(better);
        World.Commit();
        Assert.Equal(AnswerStatus.Success, Game.Ask(ApiHelper.ReclaimLeaguePosition()).Status);
        Assert.Equal(division, Game.Ask(ApiHelper.LeaguePageUrl("0")).League.DivisionId);
        Assert.Equal(AnswerStatus.Error, Game.Ask(ApiHelper.ReclaimLeaguePosition()).Status);
    }
}
