namespace Vantrel.Game;

/// <summary>
/// The ground behind two rows of players. The boundary rope runs just behind the second row, however tall the picture
/// is.
/// </summary>
sealed class PhotoBackground : Node
{
    public PhotoBackground() => IsCached = true;

    /// <summary>The total height of the two rows of players.</summary>
    public float Rows
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    } = 328;

    protected override void Draw(SKCanvas canvas)
    {
        const float Rope = .474f;
        float height = W * Screen.PageHeight / Screen.PageWidth;
        Arena.Draw(
            canvas,
            new SKRect(0, 0, W, height).Moved(0, Math.Min(0, H - Rows - height * Rope)),
            floodlit: true,
            pitch: false
        );
        canvas.Box(
            Box,
            0,
            Fill.Vertical(Palette.Night.Opacity(.45f), Palette.Night.Opacity(0), Palette.Night.Opacity(.1f))
        );
    }

    protected override void DrawAboveChildren(SKCanvas canvas) =>
        canvas.Outline(Box, Space.Corner, Fill.Vertical(SKColors.White.Opacity(.4f), SKColors.White.Opacity(.1f)));
}
