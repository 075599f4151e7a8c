using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PressableAreaTests
{
    [Fact]
    public void Pressable_area_takes_clicks_and_keyboard_focus_only_with_an_action()
    {
        PressableArea withoutAction = new() { Height = 100 };
        PressableArea withAction = new() { Height = 100, Pressed = () => { } };
        var driver = new ScreenDriver(new Column { Children = [withoutAction, withAction] });
        var clickedControls = new List<Pressable>();
        driver.Screen.ControlPressed += clickedControls.Add;

        driver.Tap(withoutAction);
        driver.Tap(withAction);
        Assert.Equal([withAction], clickedControls);

        driver.Press(Key.Tab);
        Assert.Same(withAction, driver.Screen.Focus.Node);
    }
}
