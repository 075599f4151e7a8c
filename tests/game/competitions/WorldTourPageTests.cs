namespace Vantrel.Game.Tests;

public sealed class WorldTourPageTests : ClubTests
{
    const int MaxMatchSeconds = 15 * 60;

    [Fact]
    public void World_tour_leads_into_a_match_and_shows_the_stars_won()
    {
        Driver.Tap("Menu");
        Driver.Tap("World tour");
        Driver.See("Our journey begins in India!");
        Driver.Wait(2);
        Driver.Tap("Press to continue");
        Driver.Wait(1.5);
        Driver.Tap("Sri Lanka");
        Driver.See("Progress through the world tour to unlock this country!");
        Driver.Tap("Play");
        Driver.See("Coromandel Waves");
        Driver.Wait(6);
        Driver.Tap(Game.FindDeep<TourStop>(stop => stop.Team.Rank == 2)!);
        Driver.See("Defeat the previous opponent to unlock this team!");
        Driver.Tap("Play");

        Driver.WaitUntil(() => Game.Match is { IsInProgress: true });
        var client = Game.Match!;
        client.Speed.Factor = 2;
        for (int seconds = 0; client.IsInProgress; seconds++)
        {
            Assert.True(seconds < MaxMatchSeconds, "The match is stuck");
            Driver.Wait(1);
            Clock.Advance(TimeSpan.FromSeconds(1));
            Driver.AnswerPrompt();
        }
        Driver.See("Collect all");
        Driver.Tap("Collect all");
        Driver.See("Play more");
        Driver.Wait(2);
        Driver.Tap("Play more");
        Driver.See("Mohali Vipers");
        Assert.Single(Manager.Tour.Stars);
        Driver.See($"{Manager.Tour.Stars[0]} of 30 stars");

        // a won match can be replayed with another line-up to win more stars
        Driver.Tap(Game.FindDeep<TourStop>(stop => stop.Team.Rank == 1)!);
        Driver.See("Play again");
        Driver.Tap("Line-up");
        Driver.Tap("Save");
        Driver.See("Changes saved!");
        Driver.Wait(1);
        Driver.See("Play again");
    }
}
