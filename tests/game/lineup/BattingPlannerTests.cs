namespace Vantrel.Game.Tests;

public class BattingPlannerTests
{
    [Fact]
    public void Batting_level_is_set_by_pressing_the_grass_or_the_batsman()
    {
        var planner = new BattingPlanner
        {
            Anchor = default(SKPoint),
            Width = 320,
            Height = 900,
            HasExtremes = false,
        };
        planner.Show([2, 2, 2, 2, 2], powerplayOver: 1);
        var driver = new ScreenDriver(planner);

        Assert.Equal((3, 1, 2), (Press(70, 120), Press(70, 120), Press(70, 120)));
        Assert.Equal(3, Press(100, 20));
        Assert.Equal(1, Press(155, 120));
        Assert.Equal(1, planner.Powerplay.Start);

        int Press(float x, float y)
        {
            driver.Tap(new SKPoint(planner.ScreenArea.Left + x, planner.ScreenArea.Top + y));
            return planner.Levels.First();
        }
    }
}
