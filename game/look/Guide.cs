/*
 * Points at one lit node with a message and a moving hand. Arrange reads the target's place on the
 * screen, picks the side for the message and places the hand between the two. It also sets the
 * hand's Direction, which both the drawing and the movement of the hand read. The movement changes
 * only Offset, so the place given by Arrange stays the hand's resting point.
 */
namespace Vantrel.Look;

/// <summary>The assistant says what to press: it is lit, her hand points at it, and nothing else can be pressed.</summary>
public sealed class Guide : Spotlight
{
    const float HandSize = 110;

    readonly Node target;
    readonly Message message;
    readonly Hand hand = new();

    public Guide(Node target, string text, Mood mood = Mood.Pointing) : base(target)
    {
        (this.target, Shade) = (target, Palette.Night.Faint(.8f));
        Children = [message = new Message(text, mood), hand];
    }

    public string Text { get => message.Text; set => message.Text = value; }

    /// <summary>The message stands where it leaves most room to the lit part.</summary>
    protected override void Arrange()
    {
        var lit = target.OnScreen;
        float width = W - 2 * Space.Edge, height = message.Want(width).Height;
        // With H at 1000, a target whose middle is at 300 gets the message below it; one at
        // exactly 500 gets it above.
        bool below = lit.MidY < H / 2;
        float near = HandSize + Space.Large;
        // Staying on the screen comes before the gap for the hand: near a border, the limit of
        // Space.Edge replaces the wanted distance.
        float top = below ? Math.Min(lit.Bottom + near, H - height - Space.Edge) : Math.Max(Space.Edge, lit.Top - near - height);
        message.Place(Space.Edge, top, width, height);
        hand.Direction = below ? Direction.Up : Direction.Down;
        hand.Place(lit.MidX - HandSize / 2, below ? lit.Bottom : lit.Top - HandSize, HandSize, HandSize);
    }

    protected override void DrawLight(SKCanvas canvas, SKRect place)
    {
        canvas.Shadow(place, Space.Corner, Palette.Lime.Faint(.7f), 40);
        canvas.Box(place, Space.Corner, Palette.PanelLow);
        canvas.Outline(place, Space.Corner, Palette.Lime, 3);
    }

    /// <summary>Beckons for as long as it is seen.</summary>
    sealed class Hand : Node
    {
        const float Way = 14, Beat = 1.1f;

        float time;

        public Hand() => (Untouchable, Bleed) = (true, HandSize);

        public Direction Direction { get; set { field = value; Invalidate(); } }

        protected override void OnStart() => this.EachFrame(seconds =>
        {
            time += seconds;
            // Runs from 0 at the start to 14 after .55 seconds, and back to 0 after 1.1.
            float away = Way * (.5f - .5f * MathF.Cos(time / Beat * MathF.Tau));
            Offset = new(0, Direction == Direction.Up ? away : -away);
        }, realTime: true);

        protected override void Draw(SKCanvas canvas) => PointingHand.Draw(canvas, W / 2, Direction == Direction.Up ? 8 : H - 8, HandSize, Direction);
    }
}
