using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PressableAreaTests
{
    [Fact]
    public void Pressable_area_takes_clicks_and_keyboard_focus_only_with_an_action()
    {
        PressableArea idle = new() { Height = 100 };
        PressableArea active = new() { Height = 100, Pressed = () => { } };
        var driver = new ScreenDriver(new Column { Children = [idle, active] });
        var clicked = new List<Pressable>();
        driver.Screen.ControlPressed += clicked.Add;
        driver.Tap(idle);
        driver.Tap(active);
        Assert.Equal([active], clicked);
        driver.Press(Key.Tab);
        Assert.Equal(active, driver.Screen.Focus.Node);
    }
}
