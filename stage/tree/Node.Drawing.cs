namespace Vantrel.Stage;

public partial class Node
{
    public float Alpha { get; set { if (field != value) { field = value; InvalidatePlace(); } } } = 1;

    /// <summary>Movement on top of the layout: what tweens change, and no neighbour notices.</summary>
    public SKPoint Offset { get; set => Transform(ref field, value); }
    /// <summary>How far the node is shaken aside, on top of all other movement.</summary>
    internal float Jolt { get; set => Transform(ref field, value); }

    public float Scale { get; set => Transform(ref field, value); } = 1;

    /// <summary>Degrees, clockwise.</summary>
    public float Turn { get; set => Transform(ref field, value); }

    /// <summary>The point that stays where it is when the node is scaled or turned, as a part of its size.</summary>
    public SKPoint Pivot { get; set => Transform(ref field, value); } = new(.5f, .5f);

    /// <summary>How far the drawing reaches over the node's edges: shadows, glow, a dot at a corner.</summary>
    public float Bleed { get; init; }

    /// <summary>Children are only seen inside the node, with round corners if given.</summary>
    public bool Clips { get; init; }
    public float ClipCorner { get; init; }

    /// <summary>Movements in the node go on in real time while the game's time stands still.</summary>
    public bool InRealTime { get; init; }

    internal bool MovesInRealTime => InRealTime || Parent is { MovesInRealTime: true };

    protected virtual void Draw(SKCanvas canvas) { }

    /// <summary>Drawn above the children.</summary>
    protected virtual void DrawOver(SKCanvas canvas) { }

    SKRect Reach => new(-Bleed, -Bleed, W + Bleed, H + Bleed);

    /// <summary>From the node's own units to its parent's.</summary>
    public SKMatrix Local
    {
        get
        {
            var place = SKMatrix.CreateTranslation(X + Offset.X + Jolt, Y + Offset.Y);
            if (Scale == 1 && Turn == 0) return place;
            float x = W * Pivot.X, y = H * Pivot.Y;
            return place.PreConcat(SKMatrix.CreateTranslation(x, y)).PreConcat(SKMatrix.CreateRotationDegrees(Turn))
                .PreConcat(SKMatrix.CreateScale(Scale, Scale)).PreConcat(SKMatrix.CreateTranslation(-x, -y));
        }
    }

    /// <summary>From the node's own units to the screen's.</summary>
    public SKMatrix World
    {
        get
        {
            var matrix = Local;
            for (var node = Parent; node != null; node = node.Parent) matrix = node.Local.PreConcat(matrix);
            return matrix;
        }
    }

    /// <summary>Where the node is in one of those that it lies in.</summary>
    public SKRect Within(Node outer)
    {
        var place = Box;
        for (var node = this; node != null && node != outer; node = node.Parent) place = node.Local.MapRect(place);
        return place;
    }

    /// <summary>Where the node is on the screen.</summary>
    public SKRect OnScreen => World.MapRect(Box);

    /// <summary>The node has to be drawn again.</summary>
    public void Invalidate()
    {
        Change();
        InvalidatePlace();
    }

    /// <summary>A part of the node has to be drawn again.</summary>
    protected void Invalidate(SKRect part)
    {
        Change();
        Touch(part);
    }

    /// <summary>The node looks the same, but its place on the parent, or how it shines through, is another.</summary>
    void InvalidatePlace()
    {
        if (Screen != null && Active) Touch(Extent());
    }

    void Touch(SKRect area)
    {
        if (Screen is not { } screen || !Active) return;
        area = Local.MapRect(area);
        for (var node = Parent; node != null; node = node.Parent)
        {
            if (!node.Active || node.Clips && !area.IntersectsWith(node.Box)) return;
            if (node.Clips) area.Intersect(node.Box);
            node.Stir(screen.Frame + 1);
            area = node.Local.MapRect(area);
        }
        screen.Touch(area);
    }

    /// <summary>All that the node and its children cover.</summary>
    SKRect Extent()
    {
        var extent = Reach;
        if (Clips) return extent;
        foreach (var child in children)
            if (child.Active) extent.Union(child.Local.MapRect(child.Extent()));
        return extent;
    }

    void Transform<T>(ref T field, T value) where T : struct, IEquatable<T>
    {
        if (field.Equals(value)) return;
        InvalidatePlace();
        field = value;
        InvalidatePlace();
    }

    public void Render(SKCanvas canvas)
    {
        if (!Active || Alpha <= 0) return;
        canvas.Save();
        canvas.Concat(Local);
        if (!(Clips || Kept || children.Count == 0) || !canvas.QuickReject(Reach))
        {
            if (Kept && Screen is { KeepsPictures: true } screen && W * H <= LargestKept) DrawKept(canvas, screen);
            else if (Alpha < 1)
            {
                using var paint = new SKPaint { Color = SKColors.White.Faint(Alpha) };
                canvas.SaveLayer(Extent(), paint);
                DrawAll(canvas);
                canvas.Restore();
            }
            else DrawAll(canvas);
        }
        canvas.Restore();
    }

    void DrawAll(SKCanvas canvas)
    {
        Draw(canvas);
        DrawInside(canvas);
    }

    void DrawInside(SKCanvas canvas)
    {
        if (Clips)
        {
            canvas.Save();
            if (ClipCorner > 0) canvas.ClipRoundRect(new SKRoundRect(Box, ClipCorner), antialias: true);
            else canvas.ClipRect(Box);
        }
        DrawChildren(canvas);
        if (Clips) canvas.Restore();
        DrawOver(canvas);
    }

    protected virtual void DrawChildren(SKCanvas canvas)
    {
        foreach (var child in children) child.Render(canvas);
    }
}
