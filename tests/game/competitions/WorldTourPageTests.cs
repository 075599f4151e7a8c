namespace Vantrel.Game.Tests;

/// <summary>Tests the world tour, on which the manager defeats one team after another, country by country.</summary>
public sealed class WorldTourPageTests : ClubTests
{
    /// <param name="number">The number of the team in its country, from 1.</param>
    TourStop FindTeam(int number) => Game.FindDeep<TourStop>(stop => stop.Team.Rank == number)!;

    [Fact]
    public void World_tour_leads_into_a_match_and_shows_the_stars_won()
    {
        Driver.Tap("Menu");
        Driver.Tap("World tour");
        Driver.See("Our journey begins in India!");
        Driver.Wait(2);
        Driver.Tap("Press to continue");
        Driver.Wait(1.5);

        // only the first team of the first country can be played yet
        Driver.Tap("Sri Lanka");
        Driver.See("Progress through the world tour to unlock this country!");
        Driver.Tap("Play");
        Driver.See("Coromandel Waves");
        Driver.Wait(6);
        Driver.Tap(FindTeam(2));
        Driver.See("Defeat the previous opponent to unlock this team!");

        Driver.Tap("Play");
        Driver.WaitUntil(() => Game.Match is { IsInProgress: true });
        var match = Game.Match!;
        PlayMatchUntil(() => !match.IsInProgress);
        Driver.See("Collect all");
        Driver.Tap("Collect all");
        Driver.See("Play more");
        Driver.Wait(2);
        Driver.Tap("Play more");
        Driver.See("Mohali Vipers");
        int wonStars = Assert.Single(Manager.Tour.Stars);
        Driver.See($"{wonStars} of 30 stars");

        // a won match can be replayed with another line-up to win more stars
        Driver.Tap(FindTeam(1));
        Driver.See("Play again");
        Driver.Tap("Line-up");
        Driver.Tap("Save");
        Driver.See("Changes saved!");
        Driver.Wait(1);
        Driver.See("Play again");
    }
}
