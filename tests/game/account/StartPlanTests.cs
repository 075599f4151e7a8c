/*
 * Founds a club, spends part of its budget on seats before entering it, and checks the result on
 * the screen and in the server's world.
 */
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class StartPlanTests() : ClubTests(isFirst: true)
{
    [Fact]
    public void New_manager_can_spend_part_of_the_budget_before_entering_the_club()
    {
        Game.Preferences.SetInt("ftue_step_number", 1);
        Play.Tap("Create team");
        Play.Tap("Found the club");
        // Taps on through the presentation until "Plans" appears, but leaves the page alone once
        // the club is announced.
        Play.Until(() =>
        {
            if (!Play.Says("The club is yours")) Play.Tap(new SKPoint(360, 900));
            return Play.Says("Plans");
        });
        Play.Tap("Plans");
        Play.Tap("+200");
        Play.See("Cost - 200K");
        Play.Tap("That's my plan");
        Play.See("300K");
        Play.See("2,700");
        Play.DontSee("Plans");
        // the club counts as entered from here on, so a restart would lead straight into it
        Assert.True(Game.Account.HasEntered);
        Play.Tap("Enter your club");
        Play.Until(() => Game.Frame != null);
        // Reads both values under one lock, so they belong to the same moment.
        lock (World.Gate) Assert.Equal((2_700, 300_000), (Own.Seats, Own.Money));
    }
}
