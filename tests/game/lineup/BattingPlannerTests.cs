using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class BattingPlannerTests
{
    [Fact]
    public void Batting_level_is_set_by_pressing_the_batsman_or_the_grass()
    {
        const int PhaseCount = 5;
        var planner = new BattingPlanner
        {
            Anchor = default(SKPoint),
            Width = 320,
            Height = 900,
            HasExtremes = false,
        };
        planner.Show(Enumerable.Repeat(Aggression.Neutral, PhaseCount), powerplayOver: 1);
        var driver = new ScreenDriver(planner);

        // positions in the first phase
        var batsman = new SKPoint(70, 120);
        var levelName = new SKPoint(100, 20);
        var grassNearBatsman = new SKPoint(155, 120);

        // the batsman and the name select the next level, and after the highest one the lowest
        Assert.Equal(Aggression.Aggressive, Press(batsman));
        Assert.Equal(Aggression.Defensive, Press(batsman));
        Assert.Equal(Aggression.Neutral, Press(batsman));
        Assert.Equal(Aggression.Aggressive, Press(levelName));

        // the ball lands where the grass is pressed
        Assert.Equal(Aggression.Defensive, Press(grassNearBatsman));

        // none of this moves the powerplay, which is drawn in the same place
        Assert.Equal(1, planner.Powerplay.Start);

        int Press(SKPoint at)
        {
            driver.Tap(new SKPoint(planner.ScreenArea.Left + at.X, planner.ScreenArea.Top + at.Y));
            return planner.Levels.First();
        }
    }
}
