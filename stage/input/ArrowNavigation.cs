namespace Vantrel.Stage;

/// <summary>Finds the nearest visible node in the direction of an arrow key.</summary>
static class ArrowNavigation
{
    /// <summary>
    /// How much the distances to the side count in comparison to the distance in the direction of the arrow.
    /// </summary>
    const float AsideWeight = 2;
    const float OffCentreWeight = 1 / 8f;

    /// <summary>Looks in the same part of the page first, and in other parts only if it finds nothing there.</summary>
    /// <inheritdoc cref="FindNearest"/>
    public static Node? FindNext(Node from, KeyPress arrow, Node within, float column)
    {
        // the down key enters a panel that can itself be pressed, such as a card with buttons
        if (arrow.Vertical > 0 && GetInnerNodes(from).FirstOrDefault() is { } firstInner)
            return firstInner;

        if (FindInInnermostPart(from, arrow, within, column) is not { } next)
            return null;

        // left and right lead from a card to the next card, not to a node inside it
        if (arrow.Horizontal != 0 && from.Contains(next))
            return FindNearest(from, arrow, GetSimilarSiblings(from)) ?? next;

        // the up key enters a panel from below, so it leads to the lowest node in the panel
        bool entersPanelFromBelow = arrow.Vertical < 0 && !next.Contains(from);
        return entersPanelFromBelow ? GetInnerNodes(next).LastOrDefault(next) : next;
    }

    /// <summary>Looks among the node's siblings first, then in larger and larger parts of the page.</summary>
    static Node? FindInInnermostPart(Node from, KeyPress arrow, Node within, float column)
    {
        var part = within.Contains(from) ? from.Parent : within;
        while (part != null)
        {
            if (FindInPart(part, from, arrow, column) is { } next)
                return next;
            if (part == within)
                return null;
            part = part.Parent;
        }
        return null;
    }

    static Node? FindInPart(Node part, Node from, KeyPress arrow, float column)
    {
        var nearest = FindNearest(from, arrow, part.FindReachableNodes(), column);
        if (nearest == null && arrow.Horizontal != 0 && part is Row row)
            return FindInNextCell(row, from, arrow);
        return nearest;
    }

    static IEnumerable<Node> GetSimilarSiblings(Node node)
    {
        if (node.Parent is not { } parent)
            return [];
        return parent.FindReachableNodes().Where(other => other.Parent == parent && other.GetType() == node.GetType());
    }

    /// <param name="column">The horizontal position that up and down keep to; null for the middle of
    /// <paramref name="from"/>.</param>
    public static T? FindNearest<T>(Node from, KeyPress arrow, IEnumerable<T> among, float? column = null)
        where T : Node
    {
        var startArea = (arrow.Vertical == 0 ? from : GetRowOrNode(from)).ScreenArea;
        List<T> candidates = [.. among.Where(node => node.Focusable && node != from && GetDistanceTo(node) != null)];
        var nearest = candidates.MinBy(GetDistanceTo);
        if (nearest == null || arrow.Vertical == 0)
            return nearest;

        // a node directly above or below takes precedence over a nearer one at about the same height. Otherwise, the
        // focus could jump sideways to another card, just because its buttons are a little closer
        var nearestArea = GetArea(nearest);
        var nodesStraightAhead = candidates.Where(node =>
            GetHorizontalGap(startArea, GetArea(node)) < 0 && GetVerticalGap(nearestArea, GetArea(node)) < 0
        );
        return nodesStraightAhead.MinBy(GetDistanceTo) ?? nearest;

        SKRect GetArea(Node node) => GetVisibleArea(GetRowOrNode(node), from);
        float? GetDistanceTo(Node node) => GetDistance(startArea, GetArea(node), arrow, column ?? from.ScreenArea.MidX);
    }

    /// <summary>Finds the nearest node in the next cell of a row, at any height.</summary>
    static Node? FindInNextCell(Row row, Node from, KeyPress arrow)
    {
        var cell = row.Children.First(child => child.Contains(from));
        return FindNearest(cell, arrow, row.FindReachableNodes().Where(node => !cell.Contains(node)));
    }

    /// <summary>
    /// The nodes that the up and down keys reach inside a panel that can itself be pressed: those in its middle, from
    /// top to bottom. Nodes at its sides, or next to each other, are reached with the left and right keys.
    /// </summary>
    static IEnumerable<Node> GetInnerNodes(Node panel)
    {
        var visibleNodes = panel
            .FindReachableNodes()
            .Where(node => node != panel && node.Focusable && !GetVisibleArea(node, panel).IsEmpty)
            .ToArray();
        return visibleNodes
            .Where(node => IsInMiddle(node) && !visibleNodes.Any(other => AreSideBySide(node, other)))
            .OrderBy(node => node.ScreenArea.Top);

        bool IsInMiddle(Node node) => Math.Abs(node.ScreenArea.MidX - panel.ScreenArea.MidX) < 1;

        static bool AreSideBySide(Node node, Node other) =>
            GetVerticalGap(node.ScreenArea, other.ScreenArea) < 0
            && GetHorizontalGap(node.ScreenArea, other.ScreenArea) >= 0;
    }

    /// <summary>
    /// If this node is the only one in its row that keys can reach, such as the selected tab, returns the whole row;
    /// otherwise the node itself.
    /// </summary>
    static Node GetRowOrNode(Node node)
    {
        if (node.Parent is not Row row || row.Children.Count == 1)
            return node;
        bool isOnlyReachableNode = row.ReachableChildren.SequenceEqual([node]);
        return isOnlyReachableNode ? row : node;
    }

    /// <summary>
    /// The part of a node that is visible, or would be if the list around <paramref name="from"/> scrolled a little.
    /// </summary>
    static SKRect GetVisibleArea(Node node, Node from)
    {
        var visibleArea = node.ScreenArea;
        foreach (var ancestor in node.Ancestors().Where(ancestor => ancestor.Clips))
        {
            var clipArea = ancestor.Contains(from) ? GetAreaAfterScrolling(ancestor) : ancestor.ScreenArea;
            visibleArea = SKRect.Intersect(visibleArea, clipArea);
        }
        return visibleArea;

        // the list may still be scrolling to the focused node, so everything up to that node counts as visible
        SKRect GetAreaAfterScrolling(Node list) =>
            SKRect.Union(list.ScreenArea, from.ScreenArea).Grown(ScrollView.LineStep);
    }

    /// <summary>The distance from one place to another; null if the arrow points elsewhere.</summary>
    static float? GetDistance(SKRect from, SKRect to, KeyPress arrow, float column)
    {
        if (to.IsEmpty)
            return null;
        return arrow.Vertical != 0
            ? GetVerticalDistance(from, to, arrow.Vertical, column)
            : GetHorizontalDistance(from, to, arrow.Horizontal);
    }

    static float? GetVerticalDistance(SKRect from, SKRect to, int direction, float column)
    {
        float startEdge = direction > 0 ? from.Bottom : from.Top;
        bool isAhead = (to.MidY - startEdge) * direction > 0;
        if (!isAhead || GetSide(from) != GetSide(to))
            return null;
        float distanceFromColumn = GetDistanceFromRange(column, to.Left, to.Right);
        return GetWeightedDistance(GetVerticalGap(from, to), GetHorizontalGap(from, to), distanceFromColumn);
    }

    static float? GetHorizontalDistance(SKRect from, SKRect to, int direction)
    {
        // two nodes on the page count as side by side if they overlap in height. Between the page and a panel beside
        // it, height doesn't matter. The nodes' centres decide which one is further left, so that the arrow keys also
        // lead from a pressable row to a button inside it
        float verticalGap = GetVerticalGap(from, to);
        int sidesBetween = Math.Abs(GetSide(to) - GetSide(from));
        bool isSameSide = sidesBetween == 0;
        bool isSideBySide = isSameSide ? verticalGap < 0 : sidesBetween == 1;
        bool isAhead = (to.MidX - from.MidX) * direction > 0;
        if (!isSideBySide || !isAhead)
            return null;

        float heightDifference = GetDistanceFromRange(from.MidY, to.Top, to.Bottom);
        float distance = GetWeightedDistance(GetHorizontalGap(from, to), verticalGap, heightDifference);
        // between the page and a panel beside it, differences in height count more: otherwise the focus would move to
        // the node nearest to the page's edge, such as a button in the footer
        return isSameSide ? distance : distance + Math.Max(0, heightDifference);
    }

    /// <summary>A node straight ahead counts as nearer than a node at the same distance but at an angle.</summary>
    /// <param name="ahead">The gap in the direction of the arrow.</param>
    /// <param name="aside">The gap in the other direction.</param>
    /// <param name="offCentre">How far the node is from a line straight ahead.</param>
    static float GetWeightedDistance(float ahead, float aside, float offCentre) =>
        Math.Max(0, ahead) + AsideWeight * Math.Max(0, aside) + OffCentreWeight * Math.Max(0, offCentre);

    /// <summary>The gap between two places next to each other; negative if they overlap.</summary>
    static float GetHorizontalGap(SKRect area, SKRect other) => GetGap(area.Left, area.Right, other.Left, other.Right);

    /// <summary>The gap between two places one above the other; negative if they overlap.</summary>
    static float GetVerticalGap(SKRect area, SKRect other) => GetGap(area.Top, area.Bottom, other.Top, other.Bottom);

    /// <summary>The gap between two ranges; negative if they overlap.</summary>
    static float GetGap(float start, float end, float otherStart, float otherEnd) =>
        Math.Max(otherStart - end, start - otherEnd);

    /// <summary>The distance of a position from a range; negative if it lies inside.</summary>
    static float GetDistanceFromRange(float position, float start, float end) => GetGap(position, position, start, end);

    /// <summary>-1 to the left of the page, 1 to its right, otherwise 0.</summary>
    static int GetSide(SKRect area)
    {
        if (area.Right <= 0)
            return -1;
        return area.Left >= Screen.PageWidth ? 1 : 0;
    }
}
