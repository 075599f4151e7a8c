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
        podium.Show(CreateEntry("Ann", 3), CreateEntry("Ben", 2));
        driver.Wait(2);
        podium.Show(CreateEntry("Ann", 4), CreateEntry("Ben", 2));
        Assert.True(driver.Shows("4") && driver.Shows("Ben"));
        podium.Show(CreateEntry("Ben", 5), CreateEntry("Ann", 4));
        Assert.False(driver.Shows("Ben"));
        driver.See("Ben");

        static PodiumEntry CreateEntry(string name, int points) => new(name, "", $"{points}", "points", (_, _) => { });
    }
}
