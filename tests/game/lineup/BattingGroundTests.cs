/*
 * Presses points on one shared ground and reads the first phase's level after each, so the presses
 * build on one another.
 */
namespace Vantrel.Game.Tests;

public class BattingGroundTests
{
    [Fact]
    public void A_press_on_the_grass_moves_the_ball_and_one_on_the_batsman_or_his_way_brings_the_next()
    {
        var ground = new BattingGround { Anchor = default(SKPoint), Width = 320, Height = 900, HasExtremes = false };
        ground.Show([2, 2, 2, 2, 2], powerplayOver: 1);
        var play = new Play(ground);

        // From 2 the level rises to 3, wraps to 1, then returns to 2.
        Assert.Equal((3, 1, 2), (Press(70, 120), Press(70, 120), Press(70, 120)));
        Assert.Equal(3, Press(100, 20));
        Assert.Equal(1, Press(155, 120));
        Assert.Equal(1, ground.Powerplay.Start);

        int Press(float x, float y)
        {
            play.Tap(new SKPoint(ground.OnScreen.Left + x, ground.OnScreen.Top + y));
            return ground.Levels.First();
        }
    }
}
