namespace Vantrel.Look;

/// <summary>
/// The background of a page or popup. In a wide window, it can also fill the space on both sides of the page. A popup
/// with such a background hides the side panels; a page doesn't. The picture is cached in three parts: the page, and
/// the area on each side.
/// </summary>
public abstract class WideBackground : Node
{
    Screen? screen;
    TopLayer? layer;

    protected WideBackground() => Children = [new Section(this), new Section(this), new Section(this)];

    /// <summary>Whether a page's background fills the whole window. A popup's background always does.</summary>
    public bool FillsWindow { private get; init; }

    /// <param name="area">The part of the background to paint, in units of the page.</param>
    protected abstract void Paint(SKCanvas canvas, SKRect area);

    protected void Redraw()
    {
        foreach (var part in Children)
            part.Invalidate();
    }

    protected override void OnStart()
    {
        screen = Screen!;
        layer = TopLayer.Of(this);
        screen.MarginChanged += InvalidateLayout;
        layer?.AddBackground(this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        screen?.MarginChanged -= InvalidateLayout;
        layer?.RemoveBackground(this);
    }

    protected override void Arrange()
    {
        var room = FillsWindow ? Screen!.VisibleArea : TopLayer.AvailableArea(this);
        // rounded up to a whole pixel, so that nothing shows through where two parts meet
        float edge = MathF.Ceiling(W * Screen!.PixelScale) / Screen.PixelScale;
        Place(Children[0], 0, edge);
        Place(Children[1], room.Left, 0);
        Place(Children[2], edge, room.Right);
    }

    void Place(Node part, float left, float right)
    {
        part.Active = right > left;
        part.Place(left, 0, right - left, H);
    }

    sealed class Section : Node
    {
        readonly WideBackground ground;

        public Section(WideBackground background)
        {
            this.ground = background;
            IsCached = true;
        }

        protected override void Draw(SKCanvas canvas)
        {
            using var _ = canvas.Transform(-X, 0);
            var area = Box.Moved(X, 0);
            canvas.ClipRect(area);
            ground.Paint(canvas, area);
        }
    }
}

/// <summary>A <see cref="WideBackground"/> that is painted by a function.</summary>
public sealed class DrawnBackground(Action<SKCanvas, SKRect> paint) : WideBackground
{
    protected override void Paint(SKCanvas canvas, SKRect area) => paint(canvas, area);
}
