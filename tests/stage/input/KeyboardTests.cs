namespace Vantrel.Stage.Tests;

/// <summary>The base class for tests of the keyboard: a page with two buttons, the second of which has been focused with Tab.</summary>
public abstract class KeyboardTests
{
    protected sealed class Things : View
    {
        public readonly TestButton First = new() { Height = 60 }, Second = new() { Height = 60 };

        protected override Node Build() => new Column { Children = [First, Second] };
    }

    protected sealed class Dialog : Popup
    {
        public readonly TestButton CloseButton = new() { Height = 60 }, Yes = new() { Height = 60, IsDefault = true };

        protected internal override Node TabStartsAfter => CloseButton;

        protected override Node Build() => new Column { Width = 400, Children = [CloseButton, Yes] };
    }

    protected readonly Screen screen = new();
    protected readonly Things page;

    protected KeyboardTests()
    {
        page = screen.Add(new Things());
        screen.Step(0);
        screen.Press(Key.Tab, Key.Tab);
    }

    protected void PressAndCheckFocus(params (Key Key, Node Reached)[] way)
    {
        foreach (var (key, reached) in way)
        {
            screen.Press(key);
            Assert.Same(reached, screen.Focus.Node);
        }
    }
}
