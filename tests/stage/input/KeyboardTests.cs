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

        /// <summary>The column of the buttons, to which tests can add more.</summary>
        public Node Column => First.Parent!;

        protected override Node Build() => new Column { Children = [First, Second] };
    }

    protected sealed class Dialog : Popup
    {
        public readonly TestButton CloseButton = new() { Height = 60 };
        public readonly TestButton Yes = new() { Height = 60, IsDefault = true };

        /// <summary>The column of the buttons, to which tests can add more.</summary>
        public Node Column => Yes.Parent!;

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

    /// <summary>Shows other nodes instead of the page, and focuses one of them.</summary>
    protected void ReplacePage(Node newPage, Node? focusedNode = null)
    {
        page.Destroy();
        screen.Add(newPage);
        screen.Step(0);
        if (focusedNode != null)
            screen.Focus.Set(focusedNode, byKey: true);
    }

    /// <summary>Presses some keys, and checks after each one which node has the focus.</summary>
    protected void PressAndCheckFocus(params (Key Key, Node ExpectedFocus)[] steps)
    {
        foreach (var (key, expectedFocus) in steps)
        {
            screen.Press(key);
            Assert.Same(expectedFocus, screen.Focus.Node);
        }
    }
}
