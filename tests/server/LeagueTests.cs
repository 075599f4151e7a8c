namespace Vantrel.Server.Tests;

public sealed class LeagueTests
{
    [Fact]
    public void There_is_room_for_any_number_of_managers()
    {
        using var ground = new Playground();
        var world = ground.World;
        ground.Play(TimeSpan.FromMinutes(40));
        for (ulong i = 1; i <= 41; i++)
        {
            ground.Game.SignUp(GameClient.Found($"Ann {i}", $"Team {i}", seed: i));
            ground.Game.JoinLeague();
        }
        Assert.Equal([8, 8, 8, 8, 8, 1], world.Leagues.Where(league => league.IsOfNewcomers).Select(league => league.Table.Count(standing => world.IsManaged(standing.ClubId))));
        Assert.Equal("FUTURE", ground.Game.Dashboard().CurrentlyPlayingMatch.Status);
    }
}
