namespace Vantrel.Look;

/// <summary>
/// The background of a page or popup. In a wide window, it can also fill the space on both sides of the page. A popup
/// with such a background hides the side panels; a page doesn't. The picture is cached in three parts: the page, and
/// the area on each side.
/// </summary>
public abstract class WideBackground : Node
{
    readonly Section page;
    readonly Section leftSide;
    readonly Section rightSide;
    Screen? screen;
    TopLayer? layer;

    protected WideBackground()
    {
        page = new Section(this);
        leftSide = new Section(this);
        rightSide = new Section(this);
        Children = [page, leftSide, rightSide];
    }

    /// <summary>Whether a page's background fills the whole window. A popup's background always does.</summary>
    public bool FillsWindow { private get; init; }

    /// <param name="area">The part of the background to paint, in units of the page.</param>
    protected abstract void Paint(SKCanvas canvas, SKRect area);

    protected void Redraw()
    {
        foreach (var section in Children)
            section.Invalidate();
    }

    protected override void OnStart()
    {
        screen = Screen!;
        layer = TopLayer.FindContaining(this);
        screen.MarginChanged += InvalidateLayout;
        layer?.AddBackground(this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        screen?.MarginChanged -= InvalidateLayout;
        layer?.RemoveBackground(this);
    }

    /// <summary>Places the part behind the page, and the parts that fill the window on both sides of it.</summary>
    protected override void Arrange()
    {
        var available = FillsWindow ? Screen!.VisibleArea : TopLayer.GetAvailableArea(this);
        // rounded up to a whole pixel, so that nothing shows through where two parts meet
        float pageRight = MathF.Ceiling(W * Screen!.PixelScale) / Screen.PixelScale;
        Place(page, 0, pageRight);
        Place(leftSide, available.Left, 0);
        Place(rightSide, pageRight, available.Right);
    }

    void Place(Section section, float left, float right)
    {
        section.Active = right > left;
        section.Place(left, 0, right - left, H);
    }

    sealed class Section : Node
    {
        readonly WideBackground background;

        public Section(WideBackground background)
        {
            this.background = background;
            IsCached = true;
        }

        protected override void Draw(SKCanvas canvas)
        {
            using var _ = canvas.Transform(-X, 0);
            var area = Bounds.Moved(X, 0);
            canvas.ClipRect(area);
            background.Paint(canvas, area);
        }
    }
}

/// <summary>A <see cref="WideBackground"/> that is painted by a function.</summary>
public sealed class DrawnBackground(Action<SKCanvas, SKRect> paint) : WideBackground
{
    protected override void Paint(SKCanvas canvas, SKRect area) => paint(canvas, area);
}
