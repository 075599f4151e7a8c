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

    /// <summary>The winner of a final goes up. If the winner would have gone up anyway, so does the loser.</summary>
    [Fact]
    public void Final_says_who_wins_the_cup_and_whether_the_loser_goes_up()
    {
        var promotedIds = World.Pyramid.Moves().Select(move => move.Rises.Id).ToHashSet();
        Assert.NotEmpty(season.Leagues);
        foreach (var league in season.Leagues)
        {
            var final = season.FinalOf(league);
            string winner = World.Clubs[World.Playoffs.RankClubs(league).First()].Name;
            string loser = World.Clubs[final.KnockoutLoserId].Name;
            string meaning = promotedIds.Contains(final.KnockoutLoserId)
                ? $"{winner} win the cup\n{loser} go up, too"
                : $"{winner} win the cup";
            Assert.EndsWith(meaning, World.Playoffs.MeaningOf(final));
        }
    }
}
