namespace Vantrel.Stage;

public partial class Node
{
    bool measured, arranged;
    float measuredFor;
    SKSize wanted;

    /// <summary>The place that the parent gave the node.</summary>
    public float X { get; private set; }
    public float Y { get; private set; }
    public float W { get; private protected set; }
    public float H { get; private protected set; }

    public SKRect Box => new(0, 0, W, H);

    /// <summary>A fixed size; empty: as much as the content wants.</summary>
    public float? Width { get; set { if (field != value) { field = value; Resize(); } } }
    public float? Height { get; set { if (field != value) { field = value; Resize(); } } }

    /// <summary>The share that the node takes of the room left over in a row or column.</summary>
    public float Grow { get; set { if (field != value) { field = value; Resize(); } } }

    /// <summary>Where the node sits in a parent that layers: (0, 0) top left, (1, 1) bottom right. Empty: it fills the parent.</summary>
    public SKPoint? Anchor { get; set { if (field != value) { field = value; Resize(); } } }

    /// <summary>Moves the node from the place that the layout gives it.</summary>
    public SKPoint Shift { get; set { if (field != value) { field = value; Resize(); } } }

    /// <summary>The size that the node wants, within the width on offer.</summary>
    public SKSize Want(float available)
    {
        if (measured && measuredFor == available) return wanted;
        wanted = Width is { } w && Height is { } h ? new(w, h) : Measure(Width ?? available);
        wanted = new(Width ?? wanted.Width, Height ?? wanted.Height);
        (measured, measuredFor) = (true, available);
        return wanted;
    }

    protected IEnumerable<Node> Present => children.Where(child => child.Active);

    protected virtual SKSize Measure(float available)
    {
        float w = 0, h = 0;
        foreach (var child in children)
        {
            if (!child.Active) continue;
            var size = child.Want(available);
            w = Math.Max(w, size.Width);
            h = Math.Max(h, size.Height);
        }
        return new(w, h);
    }

    public void Place(float x, float y, float w, float h)
    {
        bool resized = w != W || h != H;
        if (resized || x != X || y != Y)
        {
            InvalidatePlace();
            (X, Y, W, H) = (x, y, w, h);
            if (resized)
            {
                arranged = false;
                Change();
            }
            InvalidatePlace();
        }
        if (arranged) return;
        arranged = true;
        Arrange();
    }

    protected virtual void Arrange()
    {
        foreach (var child in children)
            if (child.Active) PlaceFree(child);
    }

    /// <summary>Puts a child where its own anchor, size and shift want it, whatever lies beside it.</summary>
    protected void PlaceFree(Node child)
    {
        if (child.Anchor is { } at)
        {
            var size = child.Want(W);
            child.Place((W - size.Width) * at.X + child.Shift.X, (H - size.Height) * at.Y + child.Shift.Y, size.Width, size.Height);
        }
        else child.Place(child.Shift.X, child.Shift.Y, child.Width ?? W, child.Height ?? H);
    }

    /// <summary>The content is another one: drawn anew, and laid out anew only if it wants another size.</summary>
    protected void Refit()
    {
        bool isFixed = Width != null && Height != null;
        if (!isFixed && (!measured || Measure(Width ?? measuredFor) is var size && new SKSize(Width ?? size.Width, Height ?? size.Height) != wanted)) Resize();
        Invalidate();
    }

    /// <summary>Tells the layout that the node may want another size, or place its children anew.</summary>
    public void Resize()
    {
        for (var node = this; node != null; node = node.Parent)
        {
            if (!node.measured && !node.arranged && node != this) break;
            node.measured = node.arranged = false;
        }
        Screen?.AwaitArrange();
    }
}
