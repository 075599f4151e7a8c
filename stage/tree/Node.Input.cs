namespace Vantrel.Stage;

/// <summary>The pointer and the keys, as a node meets them. The topmost node under the pointer is asked first, then what it lies in.</summary>
public partial class Node
{
    /// <summary>The node stops the pointer: what lies behind it can't be reached through it.</summary>
    public bool Solid { get; init; }

    /// <summary>Nothing in the node can be reached by pointer or keys.</summary>
    public bool Untouchable { get; set; }

    /// <summary>How far taps count past the node's edges.</summary>
    public float TouchReach { get; init; }

    /// <summary>While the node is shown, keys reach nothing that lies below it.</summary>
    public bool Modal { get; init; }

    public virtual bool Focusable => false;

    public bool Focused => Screen?.Focus.Node == this;

    protected internal virtual void OnFocus(bool focused) => Invalidate();

    /// <summary>The pointer has gone down on the node or on something in it.</summary>
    protected internal virtual void OnPress(SKPoint at) { }

    /// <summary>The pointer has gone up, or a drag has taken it away.</summary>
    protected internal virtual void OnRelease() { }

    /// <summary>Returns whether the tap has been used.</summary>
    protected internal virtual bool OnTap(SKPoint at) => false;

    protected internal virtual bool OnLongPress(SKPoint at) => false;

    protected internal virtual void OnHover(bool over) { }

    /// <summary>Whether the node takes over a pointer that has begun to move this far.</summary>
    protected internal virtual bool TakesDrag(SKPoint moved) => false;

    protected internal virtual void OnDragStart(SKPoint at) { }

    protected internal virtual void OnDrag(SKPoint at, SKPoint by) { }

    /// <summary>The drag has ended, at a speed in units a second.</summary>
    protected internal virtual void OnDragEnd(SKPoint at, SKPoint speed) { }

    protected internal virtual bool OnWheel(float lines) => false;

    /// <summary>Returns whether the key has been used.</summary>
    protected internal virtual bool OnKey(KeyPress key) => false;

    protected internal virtual void OnText(string text) { }

    /// <summary>Text that an input method is still composing.</summary>
    protected internal virtual void OnCompose(string text) { }

    /// <summary>Brings a part of the node into view; scroll views answer, others pass it on.</summary>
    public virtual void Reveal(Node? part = null) => Parent?.Reveal(part ?? this);

    /// <summary>From the screen's units to the node's own.</summary>
    public SKPoint FromScreen(SKPoint point) => World.TryInvert(out var inverse) ? inverse.MapPoint(point) : point;

    /// <summary>The topmost node under a point of the parent.</summary>
    internal virtual Node? Hit(SKPoint point)
    {
        if (!Active || Untouchable || !Local.TryInvert(out var inverse)) return null;
        point = inverse.MapPoint(point);
        if (Clips && !Box.Contains(point)) return null;
        for (int i = children.Count - 1; i >= 0; i--)
            if (children[i].Hit(point) is { } hit) return hit;
        return Solid && Box.Grown(TouchReach).Contains(point) ? this : null;
    }
}
