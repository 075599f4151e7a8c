namespace Vantrel.Game;

/// <summary>
/// The ground behind two rows of players. The boundary rope runs just behind the second row, however tall the picture
/// is.
/// </summary>
sealed class PhotoBackground : Node
{
    public PhotoBackground() => IsCached = true;

    /// <summary>The total height of the two rows of players.</summary>
    public float RowsHeight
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
        const float RopePosition = .474f; // where the rope is in the picture of the ground, relative to its height
        float groundHeight = W * Screen.PageHeight / Screen.PageWidth;
        float backRowTop = H - RowsHeight;
        float groundTop = Math.Min(0, backRowTop - groundHeight * RopePosition);
        Arena.Draw(canvas, SKRect.Create(0, groundTop, W, groundHeight), floodlit: true, pitch: false);
        var shade = Fill.Vertical(
            Palette.Night.WithOpacity(.45f),
            Palette.Night.WithOpacity(0),
            Palette.Night.WithOpacity(.1f)
        );
        canvas.DrawBox(Bounds, 0, shade);
    }

    protected override void DrawAboveChildren(SKCanvas canvas) =>
        canvas.DrawOutline(
            Bounds,
            Space.Corner,
            Fill.Vertical(SKColors.White.WithOpacity(.4f), SKColors.White.WithOpacity(.1f))
        );
}
