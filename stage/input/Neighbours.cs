namespace Vantrel.Stage;

/// <summary>Finds the nearest visible node in the direction of an arrow key.</summary>
static class Neighbours
{
    /// <summary>Looks in the same part of the page first, and in others only if there is none.</summary>
    /// <inheritdoc cref="Beside"/>
    public static Node? Next(Node from, KeyPress arrow, Node within, float column)
    {
        if (arrow.Down > 0 && Inside(from).FirstOrDefault() is { } first) return first;
        Node? next = null;
        for (var part = within.Holds(from) ? from.Parent : within; next == null && part != null; part = part == within ? null : part.Parent)
            next = Beside(from, arrow, part.InReach(), column) ?? (arrow.Across != 0 && part is Row row ? InNextCell(row, from, arrow) : null);
        if (next == null) return null;
        // left and right lead from a card to the next card, not to a node inside it
        if (arrow.Across != 0 && from.Holds(next)) return Beside(from, arrow, Alike(from)) ?? next;
        // up enters a panel at its bottom, where down has left it
        return arrow.Down < 0 && !next.Holds(from) ? Inside(next).LastOrDefault(next) : next;
    }

    static IEnumerable<Node> Alike(Node node) =>
        node.Parent is { } list ? list.InReach().Where(other => other.Parent == list && other.GetType() == node.GetType()) : [];

    /// <param name="column">The horizontal position that up and down keep to; null for the middle of <paramref name="from"/>.</param>
    public static T? Beside<T>(Node from, KeyPress arrow, IEnumerable<T> among, float? column = null) where T : Node
    {
        var start = (arrow.Down == 0 ? from : Whole(from)).OnScreen;
        List<T> all = [.. among.Where(node => node.Focusable && node != from && Away(node) != null)];
        if (all.MinBy(Away) is not { } nearest || arrow.Down == 0) return all.MinBy(Away);
        // a card whose only button is at its bottom is as near as the card beside it
        var place = Seen(nearest);
        return all.Where(node => Seen(node) is var other && Apart(start.Left, start.Right, other.Left, other.Right) < 0
            && Apart(place.Top, place.Bottom, other.Top, other.Bottom) < 0).MinBy(Away) ?? nearest;

        SKRect Seen(Node node) => InSight(Whole(node), from);
        float? Away(Node node) => Way(start, Seen(node), arrow, column ?? from.OnScreen.MidX);
    }

    /// <summary>Finds the nearest node in the next cell of a row, at any height.</summary>
    static Node? InNextCell(Row row, Node from, KeyPress arrow)
    {
        var cell = row.Children.First(child => child.Holds(from));
        return Beside(cell, arrow, row.InReach().Where(node => !cell.Holds(node)));
    }

    /// <summary>
    /// The nodes in the middle of a panel that can itself be pressed, from top to bottom. Nodes at its side, or next to each other, aren't included:
    /// left and right lead to them.
    /// </summary>
    static IEnumerable<Node> Inside(Node panel)
    {
        Node[] parts = [.. panel.InReach().Where(node => node != panel && node.Focusable && !InSight(node, panel).IsEmpty)];
        return parts.Where(node => Math.Abs(node.OnScreen.MidX - panel.OnScreen.MidX) < 1 && !parts.Any(other => AreLevel(node.OnScreen, other.OnScreen)))
            .OrderBy(node => node.OnScreen.Top);

        static bool AreLevel(SKRect one, SKRect other) =>
            Apart(one.Top, one.Bottom, other.Top, other.Bottom) < 0 && Apart(one.Left, one.Right, other.Left, other.Right) >= 0;
    }

    /// <summary>The whole row of a node that is the only one in it that keys enter, such as the selected tab; for all others, the node itself.</summary>
    static Node Whole(Node node) => node.Parent is Row row && row.Children.Count > 1 && row.WithinKeys.SequenceEqual([node]) ? row : node;

    /// <summary>The part of a node that isn't clipped. It includes what a list only has to scroll a little to show.</summary>
    static SKRect InSight(Node node, Node from)
    {
        var seen = node.OnScreen;
        for (var outer = node.Parent; outer != null; outer = outer.Parent)
            if (outer.Clips) seen = SKRect.Intersect(seen, outer.Holds(from) ? Near(outer) : outer.OnScreen);
        return seen;

        // a list may still be scrolling to the focused node
        SKRect Near(Node list) => SKRect.Union(list.OnScreen, from.OnScreen).Grown(Scroll.Line);
    }

    /// <summary>The distance from one place to another; null if the arrow points elsewhere.</summary>
    static float? Way(SKRect from, SKRect to, KeyPress arrow, float column)
    {
        if (to.IsEmpty) return null;
        int crossed = Math.Abs(SideOf(to) - SideOf(from));
        float apartX = Apart(from.Left, from.Right, to.Left, to.Right), apartY = Apart(from.Top, from.Bottom, to.Top, to.Bottom);
        if (arrow.Down != 0)
        {
            float edge = arrow.Down > 0 ? from.Bottom : from.Top;
            return crossed == 0 && (to.MidY - edge) * arrow.Down > 0 ? Cost(apartY, apartX, Apart(column, column, to.Left, to.Right)) : null;
        }
        // compares centres, so that a button in a pressable row counts as beside it; from panels beside the page, height doesn't matter
        bool isAside = crossed == 0 ? apartY < 0 : crossed == 1;
        if (!isAside || (to.MidX - from.MidX) * arrow.Across <= 0) return null;
        float askew = Apart(from.MidY, from.MidY, to.Top, to.Bottom);
        // from panels beside the page, nodes at the same height come before those nearest to the page's edge, such as its footer
        return Cost(apartX, apartY, askew) + (crossed == 0 ? 0 : Math.Max(0, askew));
    }

    /// <summary>The weighted distance: a node straight ahead is nearer than one that is as far away at an angle.</summary>
    static float Cost(float ahead, float aside, float askew) => Math.Max(0, ahead) + 2 * Math.Max(0, aside) + Math.Max(0, askew) / 8;

    /// <summary>The gap between two ranges; negative if they overlap.</summary>
    static float Apart(float start, float end, float otherStart, float otherEnd) => Math.Max(otherStart - end, start - otherEnd);

    /// <summary>-1 to the left of the page, 1 to its right, otherwise 0.</summary>
    static int SideOf(SKRect place) => place.Right <= 0 ? -1 : place.Left >= Screen.PageWidth ? 1 : 0;
}
