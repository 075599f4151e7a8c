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
        const float BallSize = 38;
        bool isRaised = IsHighlighted || IsHovered;
        canvas.DrawBox(
            Bounds,
            Space.SmallCorner,
            isRaised ? Fill.Vertical(Palette.RaisedTop, Palette.RaisedLow) : Palette.Well
        );
        if (IsHighlighted)
            canvas.DrawOutline(Bounds, Space.SmallCorner, Palette.Lime, width: 3.5f);
        else
            canvas.DrawOutline(Bounds, Space.SmallCorner, Palette.Edge, width: 1.5f);
        PitchEditor.DrawBall(canvas, 27, H / 2, BallSize, Number, pitch.IsPlaced(Number));
        DrawGrid(canvas, pitch.Cells[Number]);
    }

    /// <summary>Draws a small picture of the pitch, on which the cell of the ball is highlighted.</summary>
    void DrawGrid(SKCanvas canvas, int highlightedCell)
    {
        const int ColumnCount = 3;
        const float CellSize = 11;
        const float ColumnDistance = CellSize + 3;
        const float RowDistance = CellSize + 5;
        float left = W - 9 - ColumnCount * ColumnDistance;
        float top = H / 2 - 1.5f * RowDistance + 2;
        for (int cell = 0; cell < OverPlan.CellCount; cell++)
        {
            var (row, column) = Math.DivRem(cell, ColumnCount);
            var box = SKRect.Create(left + column * ColumnDistance, top + row * RowDistance, CellSize, CellSize);
            canvas.DrawBox(box, 3, cell == highlightedCell ? Palette.Lime : SKColors.White.WithOpacity(.13f));
        }
    }
}
