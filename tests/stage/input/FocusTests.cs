namespace Vantrel.Stage.Tests;

public class FocusTests
{
    sealed class Page : View
    {
        public readonly Block First = new() { Height = 60 }, Second = new() { Height = 60 };

        protected override Node Build() => new Column { Children = [First, Second] };
    }

    sealed class Dialog : Popup
    {
        public readonly Block Yes = new() { Height = 60, IsDefault = true };

        protected override Node Build() => new() { Width = 400, Height = 300, Child = Yes };
    }

    readonly Screen screen = new();
    readonly Page page;

    public FocusTests()
    {
        page = screen.Add(new Page());
        screen.Step(0);
        screen.Press(Key.Tab, Key.Tab);
    }

    [Fact]
    public void Keys_go_on_where_they_were_before_a_popup_or_another_page()
    {
        screen.Above.Add(new Dialog());
        screen.Rest();
        screen.Press(Key.Escape);
        screen.Rest();
        Assert.Equal((page.Second, true), (screen.Focus.Node, screen.Focus.ByKey));

        page.Active = false;
        var next = screen.Add(new Page());
        screen.Press(Key.Tab);
        Assert.Same(next.First, screen.Focus.Node);
        next.Destroy();
        page.Active = true;
        Assert.Equal((page.Second, true), (screen.Focus.Node, screen.Focus.ByKey));
    }

    [Fact]
    public void Enter_that_is_pressed_twice_does_not_press_what_it_has_led_to()
    {
        int answered = 0;
        page.Second.Pressed = () =>
        {
            var dialog = screen.Above.Add(new Dialog());
            dialog.Yes.Pressed = () =>
            {
                answered++;
                dialog.Leave();
            };
        };
        screen.Press(Key.Enter, Key.Enter);
        Assert.Equal(0, answered);
        screen.Rest();
        screen.Step(.4f);
        screen.Press(Key.Enter, Key.Enter);
        Assert.Equal(1, answered);
        screen.Rest();
        Assert.Empty(screen.Above.Children);
    }
}
