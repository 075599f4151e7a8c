namespace Vantrel.Game;

/// <summary>The face of a short word to the manager.</summary>
sealed class Toast : Row
{
    const float Face = 84;

    readonly bool spoken;

    /// <param name="spoken">Vessi says it, in a light bubble.</param>
    public Toast(string message, bool spoken)
    {
        this.spoken = spoken;
        (Untouchable, Kept, Bleed) = (true, true, Space.Shadow);
        (Anchor, Shift) = (new(.5f, 0), new(0, Space.TopBar + Space.Medium));
        Padding = new Inset(spoken ? Face + Space.Medium : Space.Large, Space.Medium, Space.Large, Space.Medium);
        Add(new Paragraph(message, Letter.Body.In(spoken ? Palette.Ink : Palette.Text)) { Lines = 5 });
    }

    protected override SKSize Measure(float available) => base.Measure(available - 2 * Space.Edge);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Shadow(Box, Space.Corner, Palette.Night, 28, 8);
        canvas.Box(Box, Space.Corner, spoken ? Fill.Down(SKColors.White, new SKColor(0xFFDCE6FF)) : Fill.Down(Palette.RaisedTop, Palette.RaisedLow));
        canvas.Outline(Box, Space.Corner, Fill.Down(SKColors.White.Faint(.6f), SKColors.White.Faint(.2f)));
        if (spoken) Vessi.Face(canvas, Space.Small, H / 2 - Face / 2, Face, Mood.Normal);
    }
}
