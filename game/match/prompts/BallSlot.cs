namespace Vantrel.Game;

/// <summary>
/// One of the six balls of an over, with its number and the part of the pitch on which it is to bounce.
/// </summary>
sealed class BallSlot(PitchEditor pitch, int number) : Pressable
{
    public int Number { get; } = number;

    /// <summary>Whether this is the next ball to be placed.</summary>
    public bool IsHighlighted
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    protected override SKSize Measure(float available) => new(available, 84);

    protected override void Draw(SKCanvas canvas)
    {
        const float Dot = 11;
        const float Step = Dot + 3;
        canvas.Box(
            Box,
            Space.SmallCorner,
            IsHighlighted || IsHovered ? Fill.Vertical(Palette.RaisedTop, Palette.RaisedLow) : Palette.Well
        );
        canvas.Outline(
            Box,
            Space.SmallCorner,
            IsHighlighted ? Palette.Lime : Palette.Edge,
            IsHighlighted ? 3.5f : 1.5f
        );
        PitchEditor.PaintBall(canvas, 27, H / 2, 38, Number, pitch.IsPlaced(Number));
        int cell = pitch.Cells[Number];
        for (int i = 0; i < 9; i++)
            canvas.Box(
                SKRect.Create(
                    W - 9 - 3 * Step + i % 3 * Step,
                    H / 2 - 1.5f * (Step + 2) + 2 + i / 3 * (Step + 2),
                    Dot,
                    Dot
                ),
                3,
                i == cell ? Palette.Lime : SKColors.White.Opacity(.13f)
            );
    }
}
