namespace Vantrel.Server.Tests;

/// <summary>Tests how a season ends: with playoffs in each league, after which clubs change divisions.</summary>
public sealed class SeasonTests : ManagerTests
{
    /// <summary>All leagues except those of new clubs, whose seasons end at other times.</summary>
    List<ClubLeague> Leagues => [.. World.Leagues.Where(league => !league.IsOfNewcomers)];

    ClubMatch FinalOf(ClubLeague league) => World.Playoffs.MatchesOf(league)[Playoffs.Final];

    int DivisionOf(int clubId) => World.Leagues[World.Clubs[clubId].LeagueId].Division;

    /// <summary>Advances the world until all matches of the season have been played.</summary>
    /// <param name="afterEachStep">Called after every half minute.</param>
    void PlaySeason(Action? afterEachStep = null)
    {
        while (World.Seasons.End - World.Now > WorldClock.Hour)
        {
            TestServer.Advance(TimeSpan.FromMinutes(.5));
            afterEachStep?.Invoke();
        }
    }

    [Fact]
    public void Each_league_ends_its_season_with_playoffs_for_the_cup()
    {
        var leagues = Leagues;
        var earlyFinalists = new HashSet<(ClubLeague League, int ClubId)>();
        PlaySeason(() =>
            earlyFinalists.UnionWith(
                leagues.Select(league => (league, World.Playoffs.FinalistIdOf(league))).Where(one => one.Item2 != 0)
            )
        );

        // every club has played the nine others twice before the playoffs
        Assert.All(leagues.SelectMany(league => league.Table), standing => Assert.Equal(2 * 9, standing.Played));
        Assert.All(leagues, league =>
        {
            var playoffs = World.Playoffs.MatchesOf(league);
            Assert.Equal(["Qualifier 1", "Eliminator", "Qualifier 2", "Final"], playoffs.Select(World.Playoffs.NameOf));
            Assert.All(playoffs, match => Assert.Equal(MatchStatus.Ended, match.Status));
        });
        // in each league, one club was in the final before its opponent was known
        Assert.Equal(leagues.Count, earlyFinalists.Count);
        Assert.All(earlyFinalists, finalist => Assert.True(FinalOf(finalist.League).Has(finalist.ClubId)));
        // the loser of a final goes up if the winner would have gone up anyway
        var promotedIds = World.Pyramid.Moves().Select(move => move.Rises.Id).ToHashSet();
        Assert.All(leagues, league =>
        {
            var final = FinalOf(league);
            string winner = World.Clubs[World.Playoffs.RankClubs(league).First()].Name;
            string loser = World.Clubs[final.KnockoutLoserId].Name;
            Assert.EndsWith(
                promotedIds.Contains(final.KnockoutLoserId)
                    ? $"{winner} win the cup\n{loser} go up, too"
                    : $"{winner} win the cup",
                World.Playoffs.MeaningOf(final)
            );
        });
    }

    [Fact]
    public void Clubs_change_divisions_when_the_season_is_over()
    {
        PlaySeason();
        var leagues = Leagues;
        var promotedIds = leagues
            .Where(league => league.Division > 1)
            .SelectMany(league => new[] { league.Table[0].ClubId, FinalOf(league).KnockoutWinnerId });
        var relegatedIds = leagues
            .Where(league => league.Division < Pyramid.Divisions)
            .SelectMany(league => league.Table.TakeLast(4).Select(standing => standing.ClubId));
        var expectedDivisions = promotedIds
            .Select(id => (ClubId: id, Division: DivisionOf(id) - 1))
            .Concat(relegatedIds.Select(id => (ClubId: id, Division: DivisionOf(id) + 1)))
            .ToList();
        int secondDivisionChampionId = World.Pyramid.LeaguesOf(2)[0].Table[0].ClubId;

        TestServer.Advance(TimeSpan.FromMinutes(5));

        Assert.Equal(2, World.Calendar.Season);
        Assert.All(expectedDivisions, club => Assert.Equal(club.Division, DivisionOf(club.ClubId)));
        // the champion is listed first among the four clubs that have joined the first division
        Assert.Equal(secondDivisionChampionId, World.Pyramid.LeaguesOf(1)[0].Table[^4].ClubId);

        // no club has lost its place, and all still have enough players
        Assert.All(leagues, league =>
        {
            var clubIds = league.Table.ConvertAll(standing => standing.ClubId);
            Assert.Equal(10, clubIds.Distinct().Count());
            Assert.All(clubIds, id => Assert.Equal(league.Id, World.Clubs[id].LeagueId));
        });
        var computerClubs = World.Clubs.Where(club => club.Id != OwnClub.Id);
        Assert.All(computerClubs, club => Assert.InRange(club.PlayerIds.Count, 15, 18));
        Assert.Empty(TestServer.LogLines);
    }

    [Fact]
    public void Tied_final_goes_to_the_club_higher_in_the_table()
    {
        var league = World.Pyramid.LeaguesOf(1)[0];
        // the higher club plays at home
        int homeId = league.Table[0].ClubId;
        int awayId = league.Table[1].ClubId;
        ClubMatch final = null!;
        ChangeWorld(() =>
        {
            for (int i = 0; i <= Playoffs.Final; i++)
                final = World.Matches.Add(
                    new()
                    {
                        LeagueId = league.Id,
                        Season = league.Season,
                        Round = league.Rounds + i,
                        Status = MatchStatus.Ended,
                        HomeId = homeId,
                        AwayId = awayId,
                        WinnerId = Match.NoTeam,
                    }
                );
            // results of the last season are still explained
            World.Leagues.Edit(league).Season++;
        });

        Assert.Equal(
            $"A tie goes to the club higher in the table\n{World.Clubs[homeId].Name} win the cup",
            World.Playoffs.MeaningOf(final)
        );
    }
}
