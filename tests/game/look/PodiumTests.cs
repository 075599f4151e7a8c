using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PodiumTests
{
    [Theory]
    [InlineData("1", "wins", "win"), InlineData("11", "wins", "wins"), InlineData("1.00", "an over", "an over")]
    public void Podium_uses_the_singular_for_a_score_of_one(string figure, string unit, string shown) =>
        Assert.Equal(shown, new PodiumEntry("Ann", "", figure, unit, (_, _) => { }).Unit);

    [Fact]
    public void Podium_updates_scores_without_animation_if_the_places_are_unchanged()
    {
        var podium = new Podium();
        var driver = new ScreenDriver(podium);
        podium.Show(Place("Ann", 3), Place("Ben", 2));
        driver.Wait(2);
        podium.Show(Place("Ann", 4), Place("Ben", 2));
        Assert.True(driver.Shows("4") && driver.Shows("Ben"));
        podium.Show(Place("Ben", 5), Place("Ann", 4));
        Assert.False(driver.Shows("Ben"));
        driver.See("Ben");

        static PodiumEntry Place(string name, int points) => new(name, "", $"{points}", "points", (_, _) => { });
    }
}
