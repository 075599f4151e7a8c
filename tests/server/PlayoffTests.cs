namespace Vantrel.Server.Tests;

/// <summary>Tests the playoffs, in which the best four clubs of each league play for the cup at the end of a season.</summary>
public sealed class PlayoffTests(PlayedSeason playedSeason) : IClassFixture<PlayedSeason>
{
    World World => playedSeason.World;

    [Fact]
    public void All_clubs_of_a_league_play_each_other_twice_before_the_playoffs()
    {
        const int ClubsPerLeague = 10;
        Assert.NotEmpty(playedSeason.Leagues);
        foreach (var league in playedSeason.Leagues)
        {
            var matchCounts = league.Table.Select(standing => standing.Played);
            Assert.Equal(Enumerable.Repeat(2 * (ClubsPerLeague - 1), ClubsPerLeague), matchCounts);
        }
    }

    [Fact]
    public void Each_league_ends_with_four_playoffs()
    {
        Assert.NotEmpty(playedSeason.Leagues);
        foreach (var league in playedSeason.Leagues)
        {
            var matches = World.Playoffs.MatchesOf(league);
            Assert.Equal(["Qualifier 1", "Eliminator", "Qualifier 2", "Final"], matches.Select(World.Playoffs.NameOf));
            Assert.All(matches, match => Assert.Equal(MatchStatus.Ended, match.Status));
        }
    }

    /// <summary>Managers then have as much time to prepare as before any other match.</summary>
    [Fact]
    public void Playoffs_begin_as_long_after_the_last_round_as_that_round_after_the_one_before()
    {
        Assert.NotEmpty(playedSeason.Leagues);
        foreach (var league in playedSeason.Leagues)
        {
            long startOfPlayoffs = World.Playoffs.MatchesOf(league)[0].StartsAt;
            long[] lastStarts = [.. StartsOfRegularRounds(league).TakeLast(2)];
            Assert.Equal(lastStarts[1] - lastStarts[0], startOfPlayoffs - lastStarts[1]);
        }
    }

    IEnumerable<long> StartsOfRegularRounds(ClubLeague league) =>
        World
            .MatchesIn[league.Id]
            .Except(World.Playoffs.MatchesOf(league))
            .Select(match => match.StartsAt)
            .Distinct()
            .Order();

    /// <summary>The winner of the first qualifier goes straight to the final. The loser can still get there.</summary>
    [Fact]
    public void First_finalist_is_known_before_the_second()
    {
        Assert.Equal(playedSeason.Leagues.Count, playedSeason.EarlyFinalists.Count);
        Assert.All(playedSeason.EarlyFinalists, finalist =>
            Assert.True(playedSeason.FinalOf(finalist.League).Has(finalist.ClubId))
        );
    }

    /// <summary>Until the next season, newcomers can still take the places of other computer managers' clubs.</summary>
    [Fact]
    public void Clubs_in_the_playoffs_do_not_lose_their_places_to_newcomers()
    {
        Assert.NotEmpty(playedSeason.Leagues);
        foreach (var league in playedSeason.Leagues)
        {
            var replaceableIds = World.LeaguePlaces.ReplaceableClubs(league).ConvertAll(club => club.Id);
            Assert.NotEmpty(replaceableIds);
            Assert.DoesNotContain(World.Playoffs.RankClubs(league), replaceableIds.Contains);
        }
    }

    /// <summary>Returns what the page of a final says about its result.</summary>
    string GetNewsOnPageOfFinal(ClubLeague league) => World.Playoffs.MeaningOf(playedSeason.FinalOf(league));

    [Fact]
    public void Page_of_a_final_says_who_has_won_the_cup()
    {
        Assert.NotEmpty(playedSeason.Leagues);
        foreach (var league in playedSeason.Leagues)
        {
            string champion = World.Clubs[World.Playoffs.RankClubs(league).First()].Name;
            Assert.Contains($"{champion} win the cup", GetNewsOnPageOfFinal(league).Split('\n'));
        }
    }

    /// <summary>The winner of a final goes up to a higher division, and sometimes the loser does, too.</summary>
    [Fact]
    public void Page_of_a_final_says_so_if_the_loser_goes_up_too()
    {
        var leagues = FindLeagues(isLoserOfFinalPromoted: true);

        Assert.NotEmpty(leagues);
        foreach (var league in leagues)
            Assert.Contains($"{GetLoserOfFinal(league)} go up, too", GetNewsOnPageOfFinal(league).Split('\n'));
    }

    /// <summary>The winner of a final goes up to a higher division. The page says nothing about a loser who stays.</summary>
    [Fact]
    public void Page_of_a_final_names_only_the_winner_if_the_loser_stays_in_the_division()
    {
        var leagues = FindLeagues(isLoserOfFinalPromoted: false);

        Assert.NotEmpty(leagues);
        foreach (var league in leagues)
            Assert.DoesNotContain(GetLoserOfFinal(league), GetNewsOnPageOfFinal(league));
    }

    /// <summary>In such divisions, the table shows all season that the first four clubs go up.</summary>
    [Fact]
    public void All_clubs_in_the_playoffs_go_up_from_some_divisions()
    {
        var promotedIds = World.Pyramid.Moves().ConvertAll(move => move.Rises.Id);
        Assert.NotEmpty(playedSeason.Leagues);
        foreach (var league in playedSeason.Leagues)
        {
            bool doAllGoUp = World.Playoffs.RankClubs(league).All(promotedIds.Contains);
            Assert.Equal(World.Pyramid.PromotesAllInPlayoffs(league), doAllGoUp);
        }
    }

    List<ClubLeague> FindLeagues(bool isLoserOfFinalPromoted)
    {
        var promotedIds = World.Pyramid.Moves().ConvertAll(move => move.Rises.Id);
        return playedSeason.Leagues.FindAll(league =>
            promotedIds.Contains(playedSeason.FinalOf(league).KnockoutLoserId) == isLoserOfFinalPromoted
        );
    }

    string GetLoserOfFinal(ClubLeague league) => World.Clubs[playedSeason.FinalOf(league).KnockoutLoserId].Name;
}
