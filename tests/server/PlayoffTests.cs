namespace Vantrel.Server.Tests;

/// <summary>Tests the playoffs, in which the best four clubs of each league play for the cup at the end of a season.</summary>
public sealed class PlayoffTests(PlayedSeason season) : IClassFixture<PlayedSeason>
{
    World World => season.World;

    [Fact]
    public void All_clubs_of_a_league_play_each_other_twice_before_the_playoffs()
    {
        const int ClubsPerLeague = 10;
        Assert.NotEmpty(season.Leagues);
        foreach (var league in season.Leagues)
        {
            var matchCounts = league.Table.Select(standing => standing.Played);
            Assert.Equal(Enumerable.Repeat(2 * (ClubsPerLeague - 1), ClubsPerLeague), matchCounts);
        }
    }

    [Fact]
    public void Each_league_ends_with_four_playoffs()
    {
        Assert.NotEmpty(season.Leagues);
        foreach (var league in season.Leagues)
        {
            var matches = World.Playoffs.MatchesOf(league);
            Assert.Equal(["Qualifier 1", "Eliminator", "Qualifier 2", "Final"], matches.Select(World.Playoffs.NameOf));
            Assert.All(matches, match => Assert.Equal(MatchStatus.Ended, match.Status));
        }
    }

    /// <summary>The winner of the first qualifier goes straight to the final. The loser can still get there.</summary>
    [Fact]
    public void First_finalist_is_known_before_the_second()
    {
        Assert.Equal(season.Leagues.Count, season.EarlyFinalists.Count);
        Assert.All(season.EarlyFinalists, finalist =>
            Assert.True(season.FinalOf(finalist.League).Has(finalist.ClubId))
        );
    }

    /// <summary>Returns what the page of a final says about its result, line by line.</summary>
    string[] GetMeaningOfFinal(ClubLeague league) => World.Playoffs.MeaningOf(season.FinalOf(league)).Split('\n');

    [Fact]
    public void Final_says_who_wins_the_cup()
    {
        Assert.NotEmpty(season.Leagues);
        foreach (var league in season.Leagues)
        {
            string winner = World.Clubs[World.Playoffs.RankClubs(league).First()].Name;
            Assert.Contains($"{winner} win the cup", GetMeaningOfFinal(league));
        }
    }

    /// <summary>The winner of a final goes up. If the winner would have gone up anyway, so does the loser.</summary>
    [Fact]
    public void Final_says_that_the_loser_goes_up_too()
    {
        var leagues = FindLeagues(isLoserOfFinalPromoted: true);

        Assert.NotEmpty(leagues);
        Assert.All(leagues, league =>
            Assert.Contains($"{GetLoserOfFinal(league)} go up, too", GetMeaningOfFinal(league))
        );
    }

    /// <summary>The winner of a final goes up. If the winner would have gone up anyway, so does the loser.</summary>
    [Fact]
    public void Final_does_not_mention_a_loser_who_stays()
    {
        var leagues = FindLeagues(isLoserOfFinalPromoted: false);

        Assert.NotEmpty(leagues);
        Assert.All(leagues, league =>
            Assert.DoesNotContain(GetMeaningOfFinal(league), line => line.Contains(GetLoserOfFinal(league)))
        );
    }

    List<ClubLeague> FindLeagues(bool isLoserOfFinalPromoted)
    {
        var promotedIds = World.Pyramid.Moves().ConvertAll(move => move.Rises.Id);
        return season.Leagues.FindAll(league =>
            promotedIds.Contains(season.FinalOf(league).KnockoutLoserId) == isLoserOfFinalPromoted
        );
    }

    string GetLoserOfFinal(ClubLeague league) => World.Clubs[season.FinalOf(league).KnockoutLoserId].Name;
}
