namespace Vantrel.Server.Tests;

public class WorldTests
{
    [Fact]
    public void Seasons_go_on_with_promotion_and_relegation()
    {
        using var game = new Playground();
        var world = game.Server.World;
        Assert.All(world.Leagues, league => Assert.Equal(ClubLeague.Clubs, league.Table.Count));
        var first = world.Leagues.ToDictionary(league => league.id, league => league.Table.ConvertAll(standing => standing.ClubId));

        while (world.Calendar.Season < 4)
        {
            game.Clock.Turn(TimeSpan.FromMinutes(10));
            world.MoveOn(somebody_asks: true);
            if (world.Seasons.IsBreak)
                Assert.All(world.Leagues.SelectMany(league => league.Table), standing => Assert.Equal(18, standing.Played));
        }

        Assert.Empty(game.Reports);
        Assert.All(world.Leagues, league => Assert.Equal(ClubLeague.Clubs, league.Table.Count));
        Assert.All(world.Leagues, league => Assert.NotEqual(first[league.id].Order(), league.Table.Select(standing => standing.ClubId).Order()));
        Assert.All(world.Clubs, club => Assert.Contains(world.Leagues[club.LeagueId].Table, standing => standing.ClubId == club.id));
        Assert.All(world.Clubs, club => Assert.Equal(15, club.PlayerIds.Count));
        Assert.Equal(world.Clubs.Count * 15, world.Cricketers.Count);
    }
}
