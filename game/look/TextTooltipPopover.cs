/*
 * Shows a paragraph in a light box with an arrow, placed by the Side and Tip that it gets from
 * Bubble.
 */
namespace Vantrel.Look;

/// <summary>A light bubble with a few words about what it points at.</summary>
public sealed class TextTooltipPopover : Bubble
{
    static readonly SKColor low = new(0xFFDCE6FF);

    public TextTooltipPopover(string message_text)
    {
        (Padding, Kept, Bleed) = (new Inset(Space.Medium + 4, Space.Medium), true, Space.Shadow);
        Add(new Paragraph(message_text, Letter.Body.In(Palette.Ink)));
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Shadow(Box, Space.SmallCorner, Palette.Night.Faint(.6f), 26, 8);
        float turn = Side switch { Side.Below => 0, Side.Left => 90, Side.Above => 180, _ => 270 };
        // The arrow is drawn pointing up and turned towards the target. Its base reaches 1 unit
        // into the box, which is painted afterwards and hides the seam.
        using (canvas.At(Math.Clamp(Tip.X, 0, W), Math.Clamp(Tip.Y, 0, H), turn: turn))
            canvas.Shape("M-15 1 L0 -15 L15 1 Z", Side == Side.Above ? low : SKColors.White);
        canvas.Box(Box, Space.SmallCorner, Fill.Down(SKColors.White, low));
    }
}
