using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class TouchableTests
{
    [Fact]
    public void Only_what_a_press_leads_on_clicks_and_is_reached_by_the_keys()
    {
        Touchable idle = new() { Height = 100 }, works = new() { Height = 100, Pressed = () => { } };
        var play = new Play(new Column { Children = [idle, works] });
        var clicked = new List<Pressable>();
        play.Screen.SomethingPressed += clicked.Add;
        play.Tap(idle);
        play.Tap(works);
        Assert.Equal([works], clicked);
        play.Press(Key.Tab);
        Assert.Equal(works, play.Screen.Focus.Node);
    }
}
