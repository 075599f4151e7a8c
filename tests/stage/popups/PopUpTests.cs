/*
 * Tests pop-ups, bubbles, messages and spotlights on a screen that the test itself drives. xUnit
 * builds a new instance for every test, so each starts with its own screen, one default button and
 * a count of zero. A test shows something over the button, sends taps or keys and lets time pass
 * with Rest or Step. Then it reads what is open, where the focus is and how often a button was
 * pressed.
 */
namespace Vantrel.Stage.Tests;

public class PopUpTests
{
    sealed class Bubble(Node target, Side side, float width, float height) : PopOver(target, side)
    {
        /// <summary>
        /// A primary constructor has no body, so the size is set here, and the bubble is returned
        /// to allow chaining.
        /// </summary>
        public Bubble Sized()
        {
            (Width, Height) = (width, height);
            return this;
        }

        /// <summary>
        /// Measured from the bubble's top left corner, so its place on the screen has to be added.
        /// </summary>
        public SKPoint Points => Tip;
    }

    readonly Screen screen = new();
    readonly Block button;
    int pressed;

    public PopUpTests()
    {
        button = screen.Add(new Block { Width = 200, Height = 100, IsDefault = true, Pressed = () => pressed++ });
        screen.Step(0);
    }

    static Node Dialog(out Block yes) => new() { Width = 400, Height = 300, Anchor = new(.5f, .5f), Solid = true, Child = yes = new Block { Height = 60 } };

    [Fact]
    public void It_keeps_pointer_and_keys_to_itself_and_moves_while_the_game_stands_still()
    {
        screen.Press(Key.Tab);
        // With game time at a standstill, the content only gets from 1.3 to 1 if its animation
        // doesn't depend on that time.
        screen.Time.Scale = 0;
        var popup = screen.PopUps.Show(Dialog(out var yes));
        Assert.Equal(1.3f, popup.Content.Scale);
        screen.Rest();
        Assert.Equal((1, 1), (popup.Content.Scale, popup.Content.Alpha));

        // If keys got past the pop-up, Enter would press the button behind it, and the count below
        // would no longer be 0.
        screen.Press(Key.Enter, Key.Tab);
        Assert.Same(yes, screen.Focus.Node);
        screen.Tap(new SKPoint(360, 700));
        Assert.True(popup.Open);
        screen.Tap(button);
        Assert.False(popup.Open);
        Assert.Equal(0, pressed);

        // The focus returns as soon as the pop-up closes, but its content is destroyed only after
        // the animation has run.
        Assert.Same(button, screen.Focus.Node);
        screen.Rest();
        Assert.True(popup.Content.Destroyed);
        screen.Press(Key.Enter);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void Escape_closes_the_topmost_first_and_only_what_may_be_closed()
    {
        int back = 0;
        screen.Back += () => back++;
        var first = screen.PopUps.Show(Dialog(out _), closable: false);
        var second = screen.PopUps.Show(Dialog(out _));

        screen.Press(Key.Escape);
        Assert.Equal((true, false, 0), (first.Open, second.Open, back));
        // Only the pop-up that can't be closed is left, so this Escape leaves it open and goes on
        // to Back.
        screen.Press(Key.Escape);
        Assert.Equal((true, 1), (first.Open, back));
        screen.Tap(button);
        Assert.True(first.Open);
    }

    [Fact]
    public void One_that_is_destroyed_counts_as_closed()
    {
        int closed = 0;
        var popup = screen.PopUps.Show(Dialog(out _));
        popup.Closed = () => closed++;
        // Destroy, Close and the time that follows may report the closing only once between them.
        popup.Content.Destroy();
        popup.Close();
        screen.Rest();

        Assert.Equal(1, closed);
        screen.Tap(button);
        Assert.Equal(1, pressed);
    }

    /// <summary>
    /// The wanted side is given up when there's no room. At (0, 0), nothing fits above the button.
    /// At (520, 600), the button reaches to x = 720, but the 520 to its left are enough for a
    /// bubble 400 wide.
    /// </summary>
    [Theory]
    [InlineData(0, 0, Side.Below, Side.Below)]
    [InlineData(0, 0, Side.Above, Side.Below)]
    [InlineData(520, 1180, Side.Below, Side.Above)]
    [InlineData(520, 600, Side.Right, Side.Left)]
    public void A_bubble_finds_room_inside_the_screen_and_points_at_its_node(float x, float y, Side wanted, Side found)
    {
        button.Shift = new(x, y);
        var bubble = new Bubble(button, wanted, 400, 300).Sized();
        screen.PopUps.Show(bubble, dark: false);
        screen.Rest();

        Assert.Equal(found, bubble.Side);
        Assert.True(screen.Box.Contains(bubble.OnScreen));
        Assert.False(bubble.OnScreen.IntersectsWith(button.OnScreen));
        // Growing the button by 1 admits a tip that just touches its edge.
        Assert.True(button.OnScreen.Grown(1).Contains(bubble.OnScreen.Location + bubble.Points));
    }

    [Fact]
    public void A_message_goes_by_itself_and_blocks_nothing()
    {
        var message = new Node { Width = 720, Height = 100 };
        screen.PopUps.Tell(message, 2);
        screen.Tap(button);
        Assert.Equal(1, pressed);
        // These 25 steps make 2.5 seconds: the 2 that the message stays, and half a second for it
        // to go.
        for (int i = 0; i < 25; i++) screen.Step(.1f);
        Assert.True(message.Destroyed);
    }

    [Fact]
    public void A_spotlight_shows_the_living_button_and_lets_only_it_be_pressed()
    {
        int other = 0;
        // The list shows y from 200 to 500. Unscrolled, the lime block would lie at 1100 to 1180,
        // so its colour can only be found in the picture once it has been scrolled into view.
        var list = screen.Add(new Scroll { Shift = new(0, 200), Height = 300, Child = new Column { Children = [new Block { Height = 900, Pressed = () => other++ }, new Block(SKColors.Lime) { Height = 80, Pressed = () => pressed++ }] } });
        var target = list.Children[0].Children[1];
        var light = screen.PopUps.Add(new Spotlight(target));
        screen.Rest();

        using (var picture = screen.Picture())
        {
            Assert.Equal(SKColors.Lime, picture.GetPixel(300, (int)target.OnScreen.MidY));
            Assert.InRange(picture.GetPixel(300, 1000).Alpha, 150, 220);
        }
        screen.Tap(new SKPoint(300, 250));
        // Enter and the tap on the target make the 2 presses, while the tap at y = 250 must count
        // for nothing.
        screen.Press(Key.Tab, Key.Enter);
        screen.Tap(target);
        Assert.Equal((2, 0), (pressed, other));

        target.Destroy();
        Assert.True(light.Destroyed);
    }
}
