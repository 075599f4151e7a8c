/*
 * Shows a message near the foot of the screen for a while and then removes itself. The constructor
 * picks one child, a dark Plain or a light Bubble with a face, which draws its own background
 * around the text. OnStart lets the toast rise and fade in, and at the same time starts the wait
 * that ends in its destruction.
 */
namespace Vantrel.Game;

/// <summary>A short word to the manager that goes by itself. It is in nobody's way.</summary>
sealed class Toast : Node
{
    const float FromFoot = 150, Moving = .25f;

    readonly double seconds;

    /// <param name="spoken">Vessi says it, in a light bubble.</param>
    public Toast(string message, double seconds, bool spoken)
    {
        this.seconds = seconds;
        Name = spoken ? "BubbleToastMessage(Clone)" : "ToastMessage(Clone)";
        (Untouchable, Anchor, Shift) = (true, new(.5f, 1), new(0, -FromFoot));
        Add<Node>(spoken ? new Bubble(message) : new Plain(message));
    }

    /// <summary>
    /// The toast is as large as its one child wants to be when Edge is kept free on both sides.
    /// </summary>
    protected override SKSize Measure(float available) => Children[0].Want(available - 2 * Space.Edge);

    protected override void OnStart()
    {
        (Alpha, Offset) = (0, new(0, 40));
        this.FadeTo(1, Moving);
        this.MoveTo(default, Moving);
        Run(async () =>
        {
            // The wait includes the entrance: with 2 seconds, the toast stands still for 1.75,
            // then takes another .25 to fade before it is destroyed.
            await Screen!.Time.RealSeconds(seconds);
            await this.FadeTo(0, Moving).Ended();
            Destroy();
        });
    }

    sealed class Plain : Row
    {
        public Plain(string message)
        {
            (Padding, Bleed, Kept) = (new Inset(Space.Large, Space.Medium), Space.Shadow, true);
            Add(new Paragraph(message, Letter.Body) { Align = .5f, Lines = 5 });
        }

        protected override void Draw(SKCanvas canvas)
        {
            canvas.Shadow(Box, Space.Corner, Palette.Night, 28, 8);
            canvas.Box(Box, Space.Corner, Fill.Down(Palette.RaisedLow.Darker(.35f), Palette.PanelLow.Darker(.35f)));
            canvas.Outline(Box, Space.Corner, Fill.Down(SKColors.White.Faint(.5f), SKColors.White.Faint(.15f)));
        }
    }

    sealed class Bubble : Row
    {
        const float Face = 84;

        /// <summary>
        /// The wide left padding keeps the words clear of the face, which Draw paints there itself
        /// and the layout doesn't know of.
        /// </summary>
        public Bubble(string message)
        {
            (Padding, Bleed, Kept) = (new Inset(Face + Space.Medium, Space.Medium, Space.Large, Space.Medium), Space.Shadow, true);
            Add(new Paragraph(message, Letter.Body.In(Palette.Ink)) { Lines = 5 });
        }

        protected override void Draw(SKCanvas canvas)
        {
            canvas.Shadow(Box, Space.Corner, Palette.Night, 28, 8);
            canvas.Box(Box, Space.Corner, Fill.Down(SKColors.White, new SKColor(0xFFDCE6FF)));
            Vessi.Face(canvas, Space.Small, H / 2 - Face / 2, Face, Mood.Normal);
        }
    }
}
