/*
 * Puts an area without an action beside one that has one, and taps both.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class TouchableTests
{
    [Fact]
    public void Touchable_clicks_and_takes_keyboard_focus_only_with_an_action()
    {
        Touchable idle = new() { Height = 100 }, works = new() { Height = 100, Pressed = () => { } };
        var play = new Play(new Column { Children = [idle, works] });
        var clicked = new List<Pressable>();
        play.Screen.SomethingPressed += clicked.Add;
        play.Tap(idle);
        play.Tap(works);
        // Only the second may report a click, and the Tab key must also end there, though the idle
        // one comes first.
        Assert.Equal([works], clicked);
        play.Press(Key.Tab);
        Assert.Equal(works, play.Screen.Focus.Node);
    }
}
