namespace Vantrel.Look;

/// <summary>Shows its children through a round hole, which can grow until they are fully visible.</summary>
public sealed class CircularReveal : Node
{
    const float RimWidth = 16;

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

    float Radius =>
        OpenProgress
        * SKPoint.Distance(HolePosition, new(HolePosition.X < W / 2 ? W : 0, HolePosition.Y < H / 2 ? H : 0));

    protected override void DrawChildren(SKCanvas canvas)
    {
        if (OpenProgress <= 0)
            return;
        if (OpenProgress >= 1)
        {
            base.DrawChildren(canvas);
            return;
        }
        canvas.Save();
        using var hole = new SKRoundRect(
            SKRect.Create(HolePosition.X - Radius, HolePosition.Y - Radius, 2 * Radius, 2 * Radius),
            Radius
        );
        canvas.ClipRoundRect(hole, antialias: true);
        base.DrawChildren(canvas);
        canvas.Restore();
        canvas.Circle(HolePosition.X, HolePosition.Y, Radius, SKColors.White, RimWidth * (1 - OpenProgress));
        canvas.Circle(
            HolePosition.X,
            HolePosition.Y,
            Radius + RimWidth * (1 - OpenProgress),
            Palette.Lime,
            RimWidth * .6f * (1 - OpenProgress)
        );
    }
}
