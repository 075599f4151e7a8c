/*
 * Follows one manager along the world tour, from the menu through a first match to the road with
 * its second team open. It is a single chain of steps on one screen: locked countries and teams
 * are tried before the match, because the win unlocks the second team. The match is driven second
 * by second, and the stars stored for the manager are then compared with those shown.
 */
namespace Vantrel.Game.Tests;

public sealed class WorldTourTests : ClubTests
{
    const int LongestMatch = 15 * 60;

    [Fact]
    public void World_tour_leads_into_a_match_and_shows_the_stars_won()
    {
        Play.Tap("Menu");
        Play.Tap("World tour");
        Play.See("Our journey begins in India!");
        Play.Wait(2);
        Play.Tap("Press to continue");
        Play.Wait(1.5);
        Play.Tap("Sri Lanka");
        Play.See("Progress through the world tour to unlock this country!");
        Play.Tap("Play");
        Play.See("Coromandel Waves");
        Play.Wait(6);
        // Stops are found by the team's rank in its country, counted from 1, so this is the team
        // behind the first.
        Play.Tap(Game.FindDeep<RouteStop>(stop => stop.Team.Rank == 2)!);
        Play.See("Defeat the previous opponent to unlock this team!");
        Play.Tap("Play");

        Play.Until(() => Game.Match is { UnderWay: true });
        var client = Game.Match!;
        client.Speed.Factor = 2;
        // The loop ends when the match is no longer under way, and fails after 900 passes of one
        // second each.
        for (int seconds = 0; client.UnderWay; seconds++)
        {
            Assert.True(seconds < LongestMatch, "The match stands still");
            Play.Wait(1);
            Clock.Turn(TimeSpan.FromSeconds(1));
            Play.Decide();
        }
        Play.See("Collect all");
        Play.Tap("Collect all");
        Play.See("Play More");
        Play.Wait(2);
        Play.Tap("Play More");
        Play.See("Mohali Vipers");
        // Exactly one beaten team is on record, which also makes index 0 valid below. Ten teams
        // with up to three stars each give the 30, so two stars read "2 of 30 stars".
        Assert.Single(Manager.Tour.Stars);
        Play.See($"{Manager.Tour.Stars[0]} of 30 stars");

        // a match that was won can be played again with another line-up, for more stars
        Play.Tap(Game.FindDeep<RouteStop>(stop => stop.Team.Rank == 1)!);
        Play.See("Play again");
        Play.Tap("Line-up");
        Play.Tap("Save");
        Play.See("Changes Saved!");
        Play.Wait(1);
        Play.See("Play again");
    }
}
