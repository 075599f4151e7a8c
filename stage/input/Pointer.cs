/*
 * Turns pointer positions into presses, taps, long presses, drags and hovering, offered to the
 * node hit and then its ancestors, innermost first. Down stores the node and starts the wait for a
 * long press. While it stays pressed, Move may hand the gesture to a node that takes the drag;
 * otherwise Move only hovers. Up ends the drag or offers a tap.
 */
namespace Vantrel.Stage;

/// <summary>Mouse or finger: finds out whether it taps, presses long, drags or only passes by.</summary>
public sealed class Pointer(Screen screen)
{
    const float Slop = 9, LongPress = .5f;
    const double RestsAfter = .08;

    Node? dragged;
    SKPoint start, last, speed;
    double lastAt;
    /// <summary>
    /// Goes up with each Down, so that a wait begun for an earlier press can tell that it is
    /// outdated.
    /// </summary>
    int press;

    /// <summary>What has been pressed and not let go.</summary>
    internal Node? Pressed { get; private set; }

    /// <summary>What the mouse rests on.</summary>
    public Node? Over { get; private set; }

    public void Down(SKPoint at) => screen.Guarded(() =>
    {
        Drop();
        press++;
        (Pressed, start, last, speed, lastAt) = (screen.Hit(at), at, at, default, screen.Time.Real);
        var focus = Pressed;
        while (focus is { Focusable: false }) focus = focus.Parent;
        screen.Focus.Set(focus);
        foreach (var node in Chain(Pressed)) node.OnPress(node.FromScreen(at));
        if (Pressed != null) screen.Run(() => AwaitLongPress(press));
    });

    public void Move(SKPoint at) => screen.Guarded(() =>
    {
        if (Pressed == null)
        {
            Hover(screen.Hit(at));
            return;
        }
        var moved = at - start;
        if (dragged == null && moved.Length > Slop && Chain(Pressed).FirstOrDefault(node => node.TakesDrag(moved)) is { } taker)
        {
            // Must come before dragged is set, because Release does nothing during a drag.
            Release();
            dragged = taker;
            taker.OnDragStart(taker.FromScreen(start));
        }
        double now = screen.Time.Real;
        var by = at - last;
        dragged?.OnDrag(dragged.FromScreen(at), by);
        // At least 1/240 s, so that two moves at the same time don't divide by zero.
        float passed = (float)Math.Max(1 / 240.0, now - lastAt);
        // Smooths the speed: from rest, two steps of 10 in .01 s each give 400, then 640.
        speed = new(speed.X * .6f + by.X / passed * .4f, speed.Y * .6f + by.Y / passed * .4f);
        (last, lastAt) = (at, now);
    });

    public void Up(SKPoint at) => screen.Guarded(() =>
    {
        var (tapped, drag) = (Pressed, dragged);
        if (drag != null)
        {
            (Pressed, dragged) = (null, null);
            // lastAt is the time of the last move, so a pointer held still for over .08 s ends the
            // drag without speed.
            drag.OnDragEnd(drag.FromScreen(at), screen.Time.Real - lastAt > RestsAfter ? default : speed);
            return;
        }
        Release();
        Pressed = null;
        // Up to 9 from the start, a tap counts whatever lies there now; farther away, only if the
        // same node is hit.
        if (tapped == null || (at - start).Length > Slop && screen.Hit(at) != tapped) return;
        foreach (var node in Chain(tapped))
            if (node.OnTap(node.FromScreen(at))) return;
    });

    public void Wheel(SKPoint at, float lines) => screen.Guarded(() =>
    {
        foreach (var node in Chain(screen.Hit(at)))
            if (node.OnWheel(lines)) return;
    });

    /// <summary>The pointer has left the window, or something else has taken it.</summary>
    public void Cancel() => screen.Guarded(() =>
    {
        Drop();
        Hover(null);
    });

    /// <summary>
    /// Clears the fields before OnDragEnd, so that its handler finds no drag in progress.
    /// </summary>
    void Drop()
    {
        Release();
        var drag = dragged;
        (Pressed, dragged) = (null, null);
        drag?.OnDragEnd(drag.FromScreen(last), default);
    }

    internal void Forget(Node node)
    {
        if (Over == node) Over = null;
        if (dragged == node) dragged = null;
        if (Pressed == node) Pressed = null;
    }

    void Release()
    {
        if (dragged != null) return;
        foreach (var node in Chain(Pressed)) node.OnRelease();
    }

    /// <summary>
    /// Ancestors common to both chains hear nothing: between siblings, only the siblings are told.
    /// </summary>
    void Hover(Node? node)
    {
        if (node == Over) return;
        var before = Chain(Over).ToArray();
        Over = node;
        var now = Chain(Over).ToArray();
        foreach (var left in before.Except(now)) left.OnHover(false);
        foreach (var met in now.Except(before)) met.OnHover(true);
    }

    async Task AwaitLongPress(int which)
    {
        await screen.Time.RealSeconds(LongPress);
        if (which != press || Pressed == null || dragged != null) return;
        foreach (var node in Chain(Pressed))
        {
            if (!node.OnLongPress(node.FromScreen(start))) continue;
            Release();
            // Leaves Up nothing to tap once a node has taken the long press.
            Pressed = null;
            return;
        }
    }

    /// <summary>
    /// A finished list, so handlers that move a node don't change the walk.
    /// </summary>
    static List<Node> Chain(Node? node)
    {
        var chain = new List<Node>();
        for (; node != null; node = node.Parent) chain.Add(node);
        return chain;
    }
}
