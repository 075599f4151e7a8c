using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class BattingPlannerTests
{
    // positions in the first phase, relative to the planner
    static readonly SKPoint batsman = new(70, 120);
    static readonly SKPoint levelName = new(100, 20);
    static readonly SKPoint grassNearBatsman = new(155, 120);

    /// <summary>Creates a planner in which the batsmen play neutrally in all five phases of the innings.</summary>
    static BattingPlanner CreatePlanner()
    {
        var planner = new BattingPlanner
        {
            Anchor = default(SKPoint),
            Width = 320,
            Height = 900,
            HasExtremes = false,
        };
        planner.Show(Enumerable.Repeat(Aggression.Neutral, count: 5), powerplayOver: 1);
        return planner;
    }

    /// <summary>Presses a position, and returns the new batting level of the first phase.</summary>
    static int Press(ScreenDriver driver, BattingPlanner planner, SKPoint at)
    {
        driver.Tap(new SKPoint(planner.ScreenArea.Left + at.X, planner.ScreenArea.Top + at.Y));
        return planner.Levels.First();
    }

    /// <summary>There are three levels: defensive, neutral and aggressive. Neutral is selected at first.</summary>
    [Fact]
    public void Pressing_the_batsman_selects_the_next_level_and_after_the_highest_the_lowest()
    {
        var planner = CreatePlanner();
        var driver = new ScreenDriver(planner);

        int firstLevel = Press(driver, planner, batsman);
        int secondLevel = Press(driver, planner, batsman);
        int thirdLevel = Press(driver, planner, batsman);

        Assert.Equal(Aggression.Aggressive, firstLevel);
        Assert.Equal(Aggression.Defensive, secondLevel);
        Assert.Equal(Aggression.Neutral, thirdLevel);
    }

    /// <summary>There are three levels: defensive, neutral and aggressive. Neutral is selected at first.</summary>
    [Fact]
    public void Pressing_the_name_of_the_level_selects_the_next_one()
    {
        var planner = CreatePlanner();

        int level = Press(new(planner), planner, levelName);

        Assert.Equal(Aggression.Aggressive, level);
    }

    /// <summary>
    /// The batsmen hit the ball to the place that is pressed: the nearer, the more defensively they play.
    /// </summary>
    [Fact]
    public void Pressing_the_grass_near_the_batsman_selects_the_lowest_level()
    {
        var planner = CreatePlanner();

        int level = Press(new(planner), planner, grassNearBatsman);

        Assert.Equal(Aggression.Defensive, level);
    }

    /// <summary>The powerplay is drawn in the same place, and can be dragged.</summary>
    [Fact]
    public void Selecting_a_batting_level_does_not_move_the_powerplay()
    {
        var planner = CreatePlanner();

        Press(new(planner), planner, grassNearBatsman);

        Assert.Equal(1, planner.Powerplay.Start);
    }
}
