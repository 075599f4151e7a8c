/*
 * Checks the text of a league place on a panel that stands alone, without a game or server.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class LeagueRankPanelTests
{
    /// <summary>
    /// The last digit decides the ending, as in 21, except for 11 and 12. Rank 0 gives a dash.
    /// </summary>
    [Theory]
    [InlineData(1, "1st")]
    [InlineData(2, "2nd")]
    [InlineData(3, "3rd")]
    [InlineData(4, "4th")]
    [InlineData(11, "11th")]
    [InlineData(12, "12th")]
    [InlineData(21, "21st")]
    [InlineData(0, "–")]
    public void League_place_is_shown_as_an_ordinal_number(int place, string expectedText)
    {
        var panel = new LeagueRankPanel();
        panel.Show(new() { LeaguePlace = new() { Rank = place } });

        var shownTexts = ScreenText.ReadAll(new ScreenDriver(panel).Screen).Select(seen => seen.Text);

        Assert.Contains(expectedText, shownTexts);
    }
}
