/*
 * Checks the wording of podium entries and when the podium animates. Show is called twice on one
 * podium: the same names in the same order only update the scores, a new order replays the climb.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PodiumTests
{
    static PodiumEntry CreateEntry(string name, string score, string unit) => new(name, "", score, unit, (_, _) => { });

    /// <summary>
    /// "11" keeps the plural although it begins with a 1, "1.00" counts as one, and a unit without
    /// a plural form stays as it is.
    /// </summary>
    [Theory]
    [InlineData("1", "wins", "win"), InlineData("11", "wins", "wins"), InlineData("1.00", "an over", "an over")]
    public void Podium_uses_the_singular_for_a_score_of_one(string score, string unit, string expectedUnit)
    {
        var entry = CreateEntry("Ann", score, unit);

        Assert.Equal(expectedUnit, entry.Unit);
    }

    [Fact]
    public void Podium_updates_scores_without_animation_if_the_places_are_unchanged()
    {
        var podium = new Podium();
        var driver = new ScreenDriver(podium);
        podium.Show(CreateEntry("Ann", "3", "points"), CreateEntry("Ben", "2", "points"));
        // Lets the first climb finish, so that it can't hide what the second call does.
        driver.Wait(2);

        podium.Show(CreateEntry("Ann", "4", "points"), CreateEntry("Ben", "2", "points"));

        // both are shown at once, while an animation would begin with an empty podium
        Assert.True(driver.Shows("4"));
        Assert.True(driver.Shows("Ben"));
    }

    [Fact]
    public void Players_climb_the_podium_again_if_their_places_change()
    {
        var podium = new Podium();
        var driver = new ScreenDriver(podium);
        podium.Show(CreateEntry("Ann", "3", "points"), CreateEntry("Ben", "2", "points"));
        driver.Wait(2);

        podium.Show(CreateEntry("Ben", "5", "points"), CreateEntry("Ann", "4", "points"));

        // the podium is empty at first
        Assert.False(driver.Shows("Ben"));
        // Shows looks at the present frame, while See lets time pass until the text appears.
        driver.See("Ben");
    }
}
