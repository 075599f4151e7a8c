namespace Vantrel.Server.Tests;

/// <summary>Tests how clubs change divisions when a new season begins.</summary>
public sealed class SeasonTests(NewSeason season) : IClassFixture<NewSeason>
{
    World World => season.World;

    /// <summary>A season has just ended. The first division is the highest.</summary>
    [Fact]
    public void Champions_and_playoff_winners_go_up_by_one_division()
    {
        var clubs = season.ChampionsAndPlayoffWinners;

        Assert.NotEmpty(clubs);
        Assert.All(clubs, club => Assert.Equal(club.OldDivision - 1, season.DivisionOf(club.Id)));
    }

    /// <summary>A season has just ended. The first division is the highest.</summary>
    [Fact]
    public void Last_four_clubs_of_each_league_go_down_by_one_division()
    {
        var clubs = season.LastFourOfEachLeague;

        Assert.NotEmpty(clubs);
        Assert.All(clubs, club => Assert.Equal(club.OldDivision + 1, season.DivisionOf(club.Id)));
    }

    [Fact]
    public void Second_season_follows_the_first() => Assert.Equal(2, World.Calendar.Season);

    /// <summary>The matches of both seasons are still stored.</summary>
    [Fact]
    public void Second_season_begins_twenty_days_after_the_first()
    {
        var league = World.Pyramid.LeaguesOf(1)[0];
        var firstMatches = World.MatchesIn[league.Id].Where(match => match.Round == 0).ToLookup(match => match.Season);
        Assert.Equal(20 * WorldClock.Day, firstMatches[2].First().StartsAt - firstMatches[1].First().StartsAt);
    }

    /// <summary>Clubs that join a division are at the end of its table, the most successful first.</summary>
    [Fact]
    public void Champion_is_listed_first_among_the_four_clubs_that_join_the_first_division()
    {
        var firstDivision = World.Pyramid.LeaguesOf(1)[0];
        Assert.Equal(season.SecondDivisionChampionId, firstDivision.Table[^4].ClubId);
    }

    /// <summary>Many clubs have changed leagues. Each league has ten clubs.</summary>
    [Fact]
    public void No_club_has_lost_its_place_in_a_league()
    {
        Assert.NotEmpty(season.Leagues);
        foreach (var league in season.Leagues)
        {
            var clubIds = league.Table.ConvertAll(standing => standing.ClubId);
            Assert.Equal(10, clubIds.Distinct().Count());
            Assert.All(clubIds, id => Assert.Equal(league.Id, World.Clubs[id].LeagueId));
        }
    }

    /// <summary>Some players have retired, and others have been sold.</summary>
    [Fact]
    public void Computer_managers_still_have_complete_squads()
    {
        var computerClubs = World.Clubs.Where(club => club != season.OwnClub);
        Assert.All(computerClubs, club => Assert.InRange(club.PlayerIds.Count, 15, 18));
    }

    /// <summary>The manager's players are 37 years old. Those of computer managers may retire from 33 on.</summary>
    [Fact]
    public void Players_of_a_person_do_not_retire_before_they_are_38() =>
        Assert.Equal(season.OldPlayerIds, season.OwnClub.PlayerIds);

    /// <summary>The manager's own club had one in the first season.</summary>
    [Fact]
    public void Custom_pitch_lasts_for_one_season() => Assert.Null(season.OwnClub.OwnPitch);

    [Fact]
    public void Nothing_has_failed_during_the_season() => Assert.Empty(season.LogLines);
}

/// <summary>A world in which the second season has just begun.</summary>
public sealed class NewSeason : PlayedSeason
{
    /// <summary>The clubs that had to change divisions, with their divisions in the first season.</summary>
    internal readonly List<(int Id, int OldDivision)> ChampionsAndPlayoffWinners,
        LastFourOfEachLeague;
    internal readonly int SecondDivisionChampionId;
    internal readonly List<int> OldPlayerIds;

    public NewSeason()
    {
        ChampionsAndPlayoffWinners =
        [
            .. from league in Leagues
            where league.Division > 1
            from id in new[] { league.Table[0].ClubId, FinalOf(league).KnockoutWinnerId }
            select (id, league.Division),
        ];
        LastFourOfEachLeague =
        [
            .. from league in Leagues
            where league.Division < Pyramid.Divisions
            from standing in league.Table.TakeLast(4)
            select (standing.ClubId, league.Division),
        ];
        SecondDivisionChampionId = World.Pyramid.LeaguesOf(2)[0].Table[0].ClubId;

        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).OwnPitch = new();
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).BornAt = World.Now - 37 * Player.DaysAYear * WorldClock.Day;
        });
        OldPlayerIds = [.. OwnClub.PlayerIds];

        TestServer.Advance(TimeSpan.FromMinutes(5));
    }

    internal int DivisionOf(int clubId) => World.Leagues[World.Clubs[clubId].LeagueId].Division;
}
