namespace Vantrel.Look;

/// <summary>
/// The ground of a page, which goes on beside it in a wide window. Above the pages it takes the place of all that stands there; a page
/// of its own has to make its surroundings give way. It is kept in three parts: the page, and what is seen on its sides.
/// </summary>
public abstract class WideGround : Node
{
    Screen? screen;
    TopLayer? layer;

    protected WideGround() => Children = [new Part(this), new Part(this), new Part(this)];

    /// <summary>The page has nothing else beside itself.</summary>
    public bool FillsWindow { private get; init; }

    /// <param name="area">A part of the ground, in units of the page.</param>
    protected abstract void Paint(SKCanvas canvas, SKRect area);

    protected void Redraw()
    {
        foreach (var part in Children) part.Invalidate();
    }

    protected override void OnStart()
    {
        (screen, layer) = (Screen!, TopLayer.Of(this));
        screen.Widened += Resize;
        layer?.Lay(this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        screen?.Widened -= Resize;
        layer?.TakeUp(this);
    }

    protected override void Arrange()
    {
        var room = FillsWindow ? Screen!.Seen : TopLayer.RoomOf(this);
        // nothing shines through where two of them meet on the edge of a pixel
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

    sealed class Part : Node
    {
        readonly WideGround ground;

        public Part(WideGround ground) => (this.ground, Kept) = (ground, true);

        protected override void Draw(SKCanvas canvas)
        {
            using var _ = canvas.At(-X, 0);
            var area = Box.Moved(X, 0);
            canvas.ClipRect(area);
            ground.Paint(canvas, area);
        }
    }
}

/// <summary>One that is drawn by whoever shows it.</summary>
public sealed class DrawnGround(Action<SKCanvas, SKRect> paint) : WideGround
{
    protected override void Paint(SKCanvas canvas, SKRect area) => paint(canvas, area);
}
