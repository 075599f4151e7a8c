/*
 * Draws a switch of fixed size from the state that it inherits: being on changes glow, fill and
 * text colour, while being held moves the drawing down by 3.
 */
namespace Vantrel.Game;

/// <summary>Leaves the next balls to the batsmen.</summary>
sealed class AutoToggle : Toggle
{
    public AutoToggle() => (Name, Width, Height, Bleed) = ("Auto", 92, 60, Space.Medium);

    protected override void Draw(SKCanvas canvas)
    {
        var r = Box.Moved(0, Held ? 3 : 0);
        if (On) canvas.Shadow(r, Space.SmallCorner, Palette.Lime.Faint(.45f), 18);
        canvas.Box(r, Space.SmallCorner, On ? Fill.Down(Palette.LimeLight, Palette.LimeDeep) : Fill.Down(Palette.RaisedTop.Lighter(Hovered ? .14f : 0), Palette.RaisedLow));
        // The outline depends on Marked alone, so the mark shows whether the switch is on or off.
        canvas.Outline(r, Space.SmallCorner, Marked ? SKColors.White : SKColors.White.Faint(.25f), Marked ? 3 : 2);
        canvas.Text("Auto", r.MidX, r.MidY, Letter.SmallButton.In(On ? Palette.Ink : Palette.Text), .5f);
    }
}
