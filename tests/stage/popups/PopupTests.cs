/*
 * Tests popups that are nodes of their own, added to the layer Above the screen's content. Each
 * test gets a fresh screen with one default button, because xUnit creates a new instance for it.
 * Popups end by a tap beside them, by Escape, by Leave or by Destroy, and the tests check what
 * then happens to focus, keys and waiting code. Rest lets animations finish, so whether it comes
 * before or after a check matters.
 */
namespace Vantrel.Stage.Tests;

public class PopupTests
{
    sealed class Dialog : Popup
    {
        /// <summary>
        /// Field initializers run before the base constructor, so this block exists whenever Build
        /// is called.
        /// </summary>
        public readonly Block Yes = new() { Height = 60 };

        protected override Node Build() => new() { Width = 400, Height = 300, Solid = true, Child = Yes };

        public float Size => Content.Scale;
    }

    /// <summary>
    /// Adds nothing of its own, so the side and the tip that the test reads are those of Bubble.
    /// </summary>
    sealed class Cloud : Bubble;

    readonly Screen screen = new();
    readonly Block button;
    int pressed;

    public PopupTests()
    {
        button = screen.Add(new Block { Width = 200, Height = 100, IsDefault = true, Pressed = () => pressed++ });
        screen.Step(0);
    }

    [Fact]
    public void It_keeps_pointer_and_keys_to_itself_and_moves_while_the_game_stands_still()
    {
        screen.Press(Key.Tab);
        screen.Time.Scale = 0;
        var dialog = screen.Above.Add(new Dialog());
        Assert.Equal(1.3f, dialog.Size);
        screen.Rest();
        Assert.Equal(1, dialog.Size);

        screen.Press(Key.Enter, Key.Tab);
        Assert.Same(dialog.Yes, screen.Focus.Node);
        screen.Tap(new SKPoint(360, 700));
        // A dismissed dialog is destroyed only after its animation, so without this wait the next
        // check would pass even if the tap had dismissed it.
        screen.Rest();
        Assert.False(dialog.Destroyed);

        screen.Tap(button);
        Assert.Equal(0, pressed);
        Assert.Same(button, screen.Focus.Node);
        // The button reacts to Enter again at once, while the dialog is still on its way out.
        screen.Press(Key.Enter);
        Assert.Equal(1, pressed);
        screen.Rest();
        Assert.True(dialog.Destroyed);
    }

    [Fact]
    public void Escape_closes_the_topmost_first_and_only_what_may_be_closed()
    {
        int back = 0;
        screen.Back += () => back++;
        // Without a Dismissed action, Escape can't close this one.
        var first = screen.Above.Add(new Dialog { Dismissed = null });
        var second = screen.Above.Add(new Dialog());

        // The first Escape closes the second dialog. The other one then swallows the next Escape
        // without closing, so Back isn't raised until it is destroyed.
        for (int i = 0; i < 2; i++)
        {
            screen.Press(Key.Escape);
            screen.Rest();
        }
        Assert.Equal((false, true, 0), (first.Destroyed, second.Destroyed, back));
        first.Destroy();
        screen.Press(Key.Escape);
        Assert.Equal(1, back);
    }

    [Fact]
    public void Whoever_waits_for_it_goes_on_however_it_ends()
    {
        int went = 0;
        var popups = new[] { screen.Above.Add(new Dialog()), screen.Above.Add(new Dialog()) };
        // Each pass has its own variable, so each waiting task holds on to its own popup.
        foreach (var popup in popups)
            screen.Run(async () =>
            {
                await popup.Left();
                went++;
            });
        // No step follows, so both tasks must have gone on by the time these two calls return,
        // whether the popup left or was destroyed.
        popups[0].Leave();
        popups[1].Destroy();
        Assert.Equal(2, went);
    }

    /// <summary>
    /// The last column is the side with enough room. At (520, 1180), the button ends at y = 1280
    /// and leaves no space for a height of 300 below it, so the bubble moves above.
    /// </summary>
    [Theory]
    [InlineData(0, 0, Side.Below, Side.Below)]
    [InlineData(0, 0, Side.Above, Side.Below)]
    [InlineData(520, 1180, Side.Below, Side.Above)]
    [InlineData(520, 600, Side.Right, Side.Left)]
    public void A_bubble_finds_room_inside_the_screen_and_points_at_its_node(float x, float y, Side wanted, Side found)
    {
        button.Shift = new(x, y);
        var bubble = new Cloud { Width = 400, Height = 300 };
        screen.Above.Add(new PopOver(button, bubble, wanted));
        screen.Rest();

        Assert.Equal(found, bubble.Side);
        Assert.True(screen.Box.Contains(bubble.OnScreen));
        Assert.False(bubble.OnScreen.IntersectsWith(button.OnScreen));
        // Tip is relative to the bubble's corner, and the margin of 1 lets it lie exactly on the
        // button's edge.
        Assert.True(button.OnScreen.Grown(1).Contains(bubble.OnScreen.Location + bubble.Tip));
    }

    [Fact]
    public void A_spotlight_shows_the_living_button_and_lets_only_it_be_pressed()
    {
        int other = 0;
        // The target starts 900 down in a list that shows only 300, so it must be scrolled into
        // view before the picture can contain its lime.
        var list = screen.Add(new Scroll { Shift = new(0, 200), Height = 300, Child = new Column { Children = [new Block { Height = 900, Pressed = () => other++ }, new Block(SKColors.Lime) { Height = 80, Pressed = () => pressed++ }] } });
        var target = list.Children[0].Children[1];
        var light = screen.Above.Add(new Spotlight(target));
        screen.Rest();

        using (var picture = screen.Picture())
        {
            Assert.Equal(SKColors.Lime, picture.GetPixel(300, (int)target.OnScreen.MidY));
            // Nothing else is drawn at this point, so the alpha is that of the spotlight's shade:
            // dark, but not opaque.
            Assert.InRange(picture.GetPixel(300, 1000).Alpha, 150, 220);
        }
        screen.Tap(new SKPoint(300, 250));
        screen.Press(Key.Tab, Key.Enter);
        screen.Tap(target);
        // Enter and the tap on the target count 2, and the tap on the tall block counts nothing.
        Assert.Equal((2, 0), (pressed, other));

        target.Destroy();
        Assert.True(light.Destroyed);
    }
}
