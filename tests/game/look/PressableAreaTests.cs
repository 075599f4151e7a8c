using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PressableAreaTests
{
    [Fact]
    public void Touchable_clicks_and_takes_keyboard_focus_only_with_an_action()
    {
        PressableArea idle = new() { Height = 100 }, works = new() { Height = 100, Pressed = () => { } };
        var driver = new ScreenDriver(new Column { Children = [idle, works] });
        var clicked = new List<Pressable>();
        driver.Screen.ControlPressed += clicked.Add;
        driver.Tap(idle);
        driver.Tap(works);
        Assert.Equal([works], clicked);
        driver.Press(Key.Tab);
        Assert.Equal(works, driver.Screen.Focus.Node);
    }
}
