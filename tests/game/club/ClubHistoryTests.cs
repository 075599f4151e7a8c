/*
 * Gives the page 300 canned seasons, S1 to S300, and tells from the visible labels which part of
 * the chart is in view.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page with a club's results in all its seasons.</summary>
public class ClubHistoryTests
{
    [Fact]
    public void Chart_of_hundreds_of_seasons_begins_with_the_latest_and_scrolls_to_the_first()
    {
        var seasons = Enumerable.Range(1, 300).Select(number => new SeasonResults { SeasonName = $"S{number}" });
        var history = new AllTimeRecordsPage { Seasons = [.. seasons] };
        var page = new GamePage(new ToClubHistory(), (ApiHelper.GetRecordsHistory(0), history));
        var driver = new ScreenDriver(page);
        driver.See("S300");
        Assert.True(driver.Shows("S299"));
        Assert.False(driver.Shows("S200"));

        // The chart lies directly in its scroll view, so its parent can be cast. Fraction 0 is the
        // end with the first seasons, where S2 is visible and S300 is not.
        var strip = (ScrollView)page.Game.FindDeep<SeasonChart>()!.Parent!;
        strip.ScrollFraction = 0;
        driver.Tap("Away");
        driver.Settle();

        Assert.True(driver.Shows("S2"));
        Assert.False(driver.Shows("S300"));
    }
}
