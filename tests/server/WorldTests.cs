/*
 * Runs a whole game world on a clock that the tests turn themselves, and checks what managers see
 * and whether clubs, leagues and players still fit together. Each test has its own playground, and
 * gets to the state it needs by playing on, or by stopping the server, turning the clock and
 * starting it again. Matches kick off every 15 minutes, from which the expected times and round
 * numbers follow.
 */
namespace Vantrel.Server.Tests;

public class WorldTests
{
    [Fact]
    public void An_hour_later_matches_have_been_played_and_the_dashboard_shows_it()
    {
        using var ground = new Playground();
        var game = ground.Game;
        game.SignUp();
        var before = game.Dashboard();

        ground.Play(TimeSpan.FromMinutes(16));
        var live = game.Dashboard().currently_playing_match;
        Assert.Equal((before.currently_playing_match.id, "LIVE", 0, ""), (live.id, live.status, live.winner_team_id, live.home_team_performance));

        // Kick-offs come after 15, 30, 45 and 60 minutes: by now three rounds are over, and the
        // fourth is live.
        ground.Play(TimeSpan.FromMinutes(44));
        var after = game.Dashboard();
        Assert.Equal((1, 4), (before.league_rankings.match_number, after.league_rankings.match_number));
        Assert.Equal("LIVE", after.currently_playing_match.status);
        Assert.Equal(3, after.notifications_data.notifications.Count(notice => notice.message.StartsWith("League, round")));
        Assert.NotEqual(500_000, game.Ask(ApiHelper.skipLevelUpFeedback()).current_user_data.current_balance);
    }

    [Fact]
    public void The_world_waits_while_nobody_plays()
    {
        using var ground = new Playground();
        ground.Game.SignUp();
        ground.Stop();
        ground.Clock.Turn(TimeSpan.FromDays(3));
        ground.Start();
        Assert.Equal(15 * 60, ground.Game.Dashboard().currently_playing_match.time_left);

        // left open, it goes on for ten minutes more
        ground.Clock.Turn(TimeSpan.FromHours(8));
        // Only ten of the 480 minutes count, so 15 - 10 = 5 are left until kick-off.
        Assert.Equal(5 * 60, ground.Game.Dashboard().currently_playing_match.time_left);
    }

    [Fact]
    public void A_server_by_itself_makes_up_for_the_time_that_it_was_off()
    {
        using var ground = new Playground(waits_for_managers: false);
        ground.Stop();
        ground.Clock.Turn(TimeSpan.FromHours(3));
        ground.Start();
        // One call needn't catch up on everything: the loop calls again after a zero, and any
        // other time ends it.
        while (ground.World.MoveOn(somebody_asks: false) == TimeSpan.Zero) { }
        // Three hours hold twelve kick-offs, but the twelfth comes only at their very end, so its
        // round hasn't been played yet.
        Assert.Equal(11, ground.World.Calendar.RoundsPlayed);
    }

    [Fact]
    public void There_is_room_for_any_number_of_managers()
    {
        using var ground = new Playground();
        ground.Play(TimeSpan.FromMinutes(40));
        for (ulong i = 1; i <= 41; i++) ground.Game.SignUp(GameClient.Found($"Ann {i}", $"Team {i}", seed: i));
        Assert.Equal(110, ground.World.Clubs.Count);
        Assert.Equal("FUTURE", ground.Game.Dashboard().currently_playing_match.status);
    }

    [Fact]
    public void Seasons_go_on_with_promotion_and_relegation()
    {
        using var ground = new Playground();
        var world = ground.World;
        // ConvertAll copies the IDs into new lists, so this snapshot stays as it is when the
        // tables change.
        var first = world.Leagues.ToDictionary(league => league.id, league => league.Table.ConvertAll(standing => standing.ClubId));

        while (world.Calendar.Season < 3)
        {
            ground.Play(TimeSpan.FromMinutes(5));
            if (world.Seasons.IsBreak)
                Assert.All(world.Leagues.SelectMany(league => league.Table), standing => Assert.Equal(18, standing.Played));
        }

        Assert.Empty(ground.Reports);
        Assert.All(world.Leagues, league => Assert.Equal(ClubLeague.Clubs, league.Table.Count));
        // Sorting both sides compares which clubs are in the league, not how they rank: the same
        // clubs in a new order would fail.
        Assert.All(world.Leagues, league => Assert.NotEqual(first[league.id].Order(), league.Table.Select(standing => standing.ClubId).Order()));
        Assert.All(world.Clubs, club => Assert.Contains(world.Leagues[club.LeagueId].Table, standing => standing.ClubId == club.id));
        Assert.All(world.Clubs, club => Assert.Equal(15, club.PlayerIds.Count));
        // Each club has 15 players, so an equal total shows that no cricketers pile up outside the
        // clubs.
        Assert.Equal(world.Clubs.Count * 15, world.Cricketers.Count);
    }
}
