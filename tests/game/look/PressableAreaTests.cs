/*
 * Runs each test with and without an action, to show that the action alone decides whether an area
 * can be focused or clicked.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PressableAreaTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Pressable_area_takes_the_keyboard_focus_only_with_an_action(bool hasAction)
    {
        PressableArea area = new() { Height = 100, Pressed = hasAction ? () => { } : null };
        var driver = new ScreenDriver(area);

        driver.Press(Key.Tab);

        // Comparing with hasAction checks both cases: focused with an action, not focused without.
        Assert.Equal(hasAction, driver.Screen.Focus.Node == area);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Pressable_area_takes_clicks_only_with_an_action(bool hasAction)
    {
        PressableArea area = new() { Height = 100, Pressed = hasAction ? () => { } : null };
        var driver = new ScreenDriver(area);
        var clickedControls = new List<Pressable>();
        // The screen's own event is observed, so an area without an action can be checked too.
        driver.Screen.ControlPressed += clickedControls.Add;

        driver.Tap(area);

        Assert.Equal(hasAction, clickedControls.Contains(area));
    }
}
