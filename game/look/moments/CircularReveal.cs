namespace Vantrel.Look;

/// <summary>Shows its children through a round hole, which can grow until they are fully visible.</summary>
public sealed class CircularReveal : Node
{
    const float MaxRimWidth = 16;

    /// <summary>The centre of the hole, as a fraction of the node's size.</summary>
    public SKPoint Middle { get; init; } = new(.5f, .5f);

    /// <summary>
    /// The size of the hole through which the contents are visible, from 0 (nothing is visible) to 1 (everything is).
    /// </summary>
    public float OpenProgress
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
    } = 1;

    SKPoint HolePosition => new(W * Middle.X, H * Middle.Y);

    float HoleRadius
    {
        get
        {
            var farthestCorner = new SKPoint(HolePosition.X < W / 2 ? W : 0, HolePosition.Y < H / 2 ? H : 0);
            return OpenProgress * SKPoint.Distance(HolePosition, farthestCorner);
        }
    }

    /// <summary>Draws the children inside the hole, and the two rims around it.</summary>
    protected override void DrawChildren(SKCanvas canvas)
    {
        if (OpenProgress <= 0)
            return;
        if (OpenProgress >= 1)
        {
            base.DrawChildren(canvas);
            return;
        }
        float x = HolePosition.X;
        float y = HolePosition.Y;
        float radius = HoleRadius;
        canvas.Save();
        canvas.Clip(Drawing.SquareAround(x, y, radius), radius);
        base.DrawChildren(canvas);
        canvas.Restore();
        // a white rim with a green one around it, which become thinner as the hole grows
        float rimWidth = MaxRimWidth * (1 - OpenProgress);
        canvas.DrawRing(x, y, radius, SKColors.White, rimWidth);
        canvas.DrawRing(x, y, radius + rimWidth, Palette.Lime, width: rimWidth * .6f);
    }
}
