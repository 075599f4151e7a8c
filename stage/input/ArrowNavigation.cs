namespace Vantrel.Stage;

/// <summary>Finds the nearest visible node in the direction of an arrow key.</summary>
static class ArrowNavigation
{
    /// <summary>Looks in the same part of the page first, and in other parts only if it finds nothing there.</summary>
    /// <inheritdoc cref="FindNearest"/>
    public static Node? FindNext(Node from, KeyPress arrow, Node within, float column)
    {
        if (arrow.Vertical > 0 && InnerNodes(from).FirstOrDefault() is { } first)
            return first;
        Node? next = null;
        for (
            var part = within.Contains(from) ? from.Parent : within;
            next == null && part != null;
            part = part == within ? null : part.Parent
        )
            next = FindNearest(from, arrow, part.ReachableNodes(), column)
                ?? (arrow.Horizontal != 0 && part is Row row ? FindInNextCell(row, from, arrow) : null);
        if (next == null)
            return null;
        // left and right lead from a card to the next card, not to a node inside it
        if (arrow.Horizontal != 0 && from.Contains(next))
            return FindNearest(from, arrow, SimilarSiblings(from)) ?? next;
        // the up key enters a panel from below, so it leads to the lowest node in the panel
        return arrow.Vertical < 0 && !next.Contains(from) ? InnerNodes(next).LastOrDefault(next) : next;
    }

    static IEnumerable<Node> SimilarSiblings(Node node) =>
        node.Parent is { } list
            ? list.ReachableNodes().Where(other => other.Parent == list && other.GetType() == node.GetType())
            : [];

    /// <param name="column">The horizontal position that up and down keep to; null for the middle of
    /// <paramref name="from"/>.</param>
    public static T? FindNearest<T>(Node from, KeyPress arrow, IEnumerable<T> among, float? column = null)
        where T : Node
    {
        var start = (arrow.Vertical == 0 ? from : RowOrNode(from)).ScreenArea;
        List<T> all = [.. among.Where(node => node.Focusable && node != from && Away(node) != null)];
        if (all.MinBy(Away) is not { } nearest || arrow.Vertical == 0)
            return all.MinBy(Away);
        // a node directly above or below takes precedence over a nearer one at about the same height. Otherwise, the
        // focus could jump sideways to another card, just because its buttons are a little closer
        var nearestArea = Seen(nearest);
        return all.Where(node =>
                Seen(node) is var other
                && GapBetween(start.Left, start.Right, other.Left, other.Right) < 0
                && GapBetween(nearestArea.Top, nearestArea.Bottom, other.Top, other.Bottom) < 0
            )
            .MinBy(Away)
            ?? nearest;

        SKRect Seen(Node node) => VisibleArea(RowOrNode(node), from);
        float? Away(Node node) => DistanceBetween(start, Seen(node), arrow, column ?? from.ScreenArea.MidX);
    }

    /// <summary>Finds the nearest node in the next cell of a row, at any height.</summary>
    static Node? FindInNextCell(Row row, Node from, KeyPress arrow)
    {
        var cell = row.Children.First(child => child.Contains(from));
        return FindNearest(cell, arrow, row.ReachableNodes().Where(node => !cell.Contains(node)));
    }

    /// <summary>
    /// The nodes that the up and down keys reach inside a panel that can itself be pressed: those in its middle, from
    /// top to bottom. Nodes at its sides, or next to each other, are reached with the left and right keys.
    /// </summary>
    static IEnumerable<Node> InnerNodes(Node panel)
    {
        Node[] parts =
        [
            .. panel
                .ReachableNodes()
                .Where(node => node != panel && node.Focusable && !VisibleArea(node, panel).IsEmpty),
        ];
        return parts
            .Where(node =>
                Math.Abs(node.ScreenArea.MidX - panel.ScreenArea.MidX) < 1
                && !parts.Any(other => AreLevel(node.ScreenArea, other.ScreenArea))
            )
            .OrderBy(node => node.ScreenArea.Top);

        static bool AreLevel(SKRect one, SKRect other) =>
            GapBetween(one.Top, one.Bottom, other.Top, other.Bottom) < 0
            && GapBetween(one.Left, one.Right, other.Left, other.Right) >= 0;
    }

    /// <summary>
    /// If this node is the only one in its row that keys can reach, such as the selected tab, returns the whole row;
    /// otherwise the node itself.
    /// </summary>
    static Node RowOrNode(Node node) =>
        node.Parent is Row row && row.Children.Count > 1 && row.ReachableChildren.SequenceEqual([node]) ? row : node;

    /// <summary>
    /// The part of a node that is visible, or would be if the list around <paramref name="from"/> scrolled a little.
    /// </summary>
    static SKRect VisibleArea(Node node, Node from)
    {
        var visible = node.ScreenArea;
        for (var outer = node.Parent; outer != null; outer = outer.Parent)
            if (outer.Clips)
                visible = SKRect.Intersect(visible, outer.Contains(from) ? Near(outer) : outer.ScreenArea);
        return visible;

        // extends the list's area to the focused node, because the list may still be scrolling to it
        SKRect Near(Node list) => SKRect.Union(list.ScreenArea, from.ScreenArea).Grown(ScrollView.LineStep);
    }

    /// <summary>The distance from one place to another; null if the arrow points elsewhere.</summary>
    static float? DistanceBetween(SKRect from, SKRect to, KeyPress arrow, float column)
    {
        if (to.IsEmpty)
            return null;
        int crossed = Math.Abs(SideOf(to) - SideOf(from));
        float apartX = GapBetween(from.Left, from.Right, to.Left, to.Right);
        float apartY = GapBetween(from.Top, from.Bottom, to.Top, to.Bottom);
        if (arrow.Vertical != 0)
        {
            float edge = arrow.Vertical > 0 ? from.Bottom : from.Top;
            return crossed == 0 && (to.MidY - edge) * arrow.Vertical > 0
                ? WeightedDistance(apartY, apartX, GapBetween(column, column, to.Left, to.Right))
                : null;
        }
        // two nodes on the page count as side by side if they overlap in height. Between the page and a panel beside
        // it, height doesn't matter. The nodes' centres decide which one is further left, so that the arrow keys also
        // lead from a pressable row to a button inside it
        bool isAside = crossed == 0 ? apartY < 0 : crossed == 1;
        if (!isAside || (to.MidX - from.MidX) * arrow.Horizontal <= 0)
            return null;
        float askew = GapBetween(from.MidY, from.MidY, to.Top, to.Bottom);
        // between the page and a panel beside it, differences in height count more: otherwise the focus would move to
        // the node nearest to the page's edge, such as a button in the footer
        return WeightedDistance(apartX, apartY, askew) + (crossed == 0 ? 0 : Math.Max(0, askew));
    }

    /// <summary>A node straight ahead counts as nearer than a node at the same distance but at an angle.</summary>
    static float WeightedDistance(float ahead, float aside, float askew) =>
        Math.Max(0, ahead) + 2 * Math.Max(0, aside) + Math.Max(0, askew) / 8;

    /// <summary>The gap between two ranges; negative if they overlap.</summary>
    static float GapBetween(float start, float end, float otherStart, float otherEnd) =>
        Math.Max(otherStart - end, start - otherEnd);

    /// <summary>-1 to the left of the page, 1 to its right, otherwise 0.</summary>
    static int SideOf(SKRect place) =>
        place.Right <= 0 ? -1
        : place.Left >= Screen.PageWidth ? 1
        : 0;
}
