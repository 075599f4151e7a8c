namespace Vantrel.Stage.Tests;

/// <summary>
/// Base class for keyboard tests, which start on a page with two buttons, after Tab has focused the second one.
/// </summary>
public abstract class KeyboardTests
{
    protected sealed class TwoButtonPage : View
    {
        public readonly TestButton First = new() { Height = 60 };
        public readonly TestButton Second = new() { Height = 60 };

        protected override Node Build() => new Column { Children = [First, Second] };
    }

    protected sealed class Dialog : Popup
    {
        public readonly TestButton CloseButton = new() { Height = 60 };
        public readonly TestButton Yes = new() { Height = 60, IsDefault = true };

        protected internal override Node TabStartsAfter => CloseButton;

        protected override Node Build() => new Column { Width = 400, Children = [CloseButton, Yes] };
    }

    protected readonly Screen screen = new();
    protected readonly TwoButtonPage page;

    protected KeyboardTests()
    {
        page = screen.Add(new TwoButtonPage());
        screen.Step(0);
        screen.Press(Key.Tab, Key.Tab);
    }

    protected void PressAndCheckFocus(params (Key Key, Node Reached)[] steps)
    {
        foreach (var (key, reached) in steps)
        {
            screen.Press(key);
            Assert.Same(reached, screen.Focus.Node);
        }
    }
}
