namespace Vantrel.Look;

/// <summary>The ground that all pages lie on.</summary>
public sealed class Backdrop : Node
{
    public Backdrop() => (Kept, Solid) = (true, true);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box, 0, Fill.Down(Palette.Dusk.Mix(Palette.Ground, .45f), Palette.Ground, Palette.Night));
        canvas.Box(new SKRect(-160, -60, W + 160, 900), 0, Fill.Glow(Palette.Blue.Faint(.22f), Palette.Blue.Faint(0)));
    }
}

/// <summary>How a whole page is put together: ground, bar, body, and either a menu or the main button at the foot.</summary>
public static class Page
{
    public static Node Of(Node bar, Node? foot, params Node[] body)
    {
        var page = new Column { Children = [bar, Body(body)] };
        if (foot != null) page.Add(foot);
        return new Node { Children = [new Backdrop(), page] };
    }

    /// <summary>The room between bar and foot.</summary>
    public static Column Body(params Node[] parts) => new()
    {
        Grow = 1,
        Gap = Space.Medium,
        Padding = new Inset(Space.Edge, Space.Medium + 2, Space.Edge, Space.Medium + 2),
        Children = parts,
    };

    /// <summary>The part of a body that is longer than its room. It scrolls over the whole width, so that no shadow is cut.</summary>
    public static Scroll Long(Node content) => new()
    {
        Grow = 1,
        Width = Screen.PageWidth,
        Shift = new(-Space.Edge, 0),
        Child = new Column { Padding = new Inset(Space.Edge, 0), Children = [content] },
    };

    /// <summary>The main button at the foot of a page without a menu.</summary>
    public static Row Foot(params Node[] buttons) => new()
    {
        Gap = Space.Medium,
        Padding = new Inset(Space.Edge, 0, Space.Edge, Space.Large),
        Children = buttons,
    };
}
