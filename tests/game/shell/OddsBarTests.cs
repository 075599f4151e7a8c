namespace Vantrel.Game.Tests;

/// <summary>Tests the bar that compares the manager's chance of winning with the opponent's.</summary>
public class OddsBarTests
{
    /// <summary>The chances of both sides add up to 100%.</summary>
    [Theory]
    [InlineData(98, "2%"), InlineData(3, "97%")]
    public void Chance_of_the_opponent_is_shown_even_if_one_side_is_far_stronger(int ownOdds, string opponentOdds)
    {
        var bar = new OddsBar();
        bar.Show(ownOdds, ownOdds, "York Rams");

        var driver = new ScreenDriver(bar);

        driver.See($"{ownOdds}%");
        driver.See(opponentOdds);
    }
}
