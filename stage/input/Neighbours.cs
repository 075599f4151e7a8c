namespace Vantrel.Stage;

/// <summary>Finds what lies nearest to a thing where an arrow key points, of all that can be seen.</summary>
static class Neighbours
{
    /// <summary>In another part of the page only when there is none in this one.</summary>
    /// <inheritdoc cref="Beside"/>
    public static Node? Next(Node from, KeyPress arrow, Node within, float column)
    {
        if (arrow.Down > 0 && Inside(from).FirstOrDefault() is { } first) return first;
        Node? next = null;
        for (var part = within.Holds(from) ? from.Parent : within; next == null && part != null; part = part == within ? null : part.Parent)
            next = Beside(from, arrow, part.InReach(), column) ?? (arrow.Across != 0 && part is Row row ? InNextCell(row, from, arrow) : null);
        if (next == null) return null;
        // beside a card lies the next one, not what explains it
        if (arrow.Across != 0 && from.Holds(next)) return Beside(from, arrow, Alike(from)) ?? next;
        // up leads into a panel at its foot, as down has come out of it
        return arrow.Down < 0 && !next.Holds(from) ? Inside(next).LastOrDefault(next) : next;
    }

    static IEnumerable<Node> Alike(Node node) =>
        node.Parent is { } list ? list.InReach().Where(other => other.Parent == list && other.GetType() == node.GetType()) : [];

    /// <param name="column">Up and down lead to what is nearest to it. Null: to the middle of the thing.</param>
    public static T? Beside<T>(Node from, KeyPress arrow, IEnumerable<T> among, float? column = null) where T : Node
    {
        var start = (arrow.Down == 0 ? from : Whole(from)).OnScreen;
        List<T> all = [.. among.Where(node => node.Focusable && node != from && Away(node) != null)];
        if (all.MinBy(Away) is not { } nearest || arrow.Down == 0) return all.MinBy(Away);
        // a card whose only button stands at its foot is as near as the card beside it
        var place = Seen(nearest);
        return all.Where(node => Seen(node) is var other && Apart(start.Left, start.Right, other.Left, other.Right) < 0
            && Apart(place.Top, place.Bottom, other.Top, other.Bottom) < 0).MinBy(Away) ?? nearest;

        SKRect Seen(Node node) => InSight(Whole(node), from);
        float? Away(Node node) => Way(start, Seen(node), arrow, column ?? from.OnScreen.MidX);
    }

    /// <summary>What lies in the next cell of a row, at whatever height.</summary>
    static Node? InNextCell(Row row, Node from, KeyPress arrow)
    {
        var cell = row.Children.First(child => child.Holds(from));
        return Beside(cell, arrow, row.InReach().Where(node => !cell.Holds(node)));
    }

    /// <summary>
    /// What stands alone in the middle of a panel which is pressed as a whole, from top to bottom. What stands at its side, or in a row with
    /// others, lies beside what the panel does.
    /// </summary>
    static IEnumerable<Node> Inside(Node panel)
    {
        Node[] parts = [.. panel.InReach().Where(node => node != panel && node.Focusable && !InSight(node, panel).IsEmpty)];
        return parts.Where(node => Math.Abs(node.OnScreen.MidX - panel.OnScreen.MidX) < 1 && !parts.Any(other => AreLevel(node.OnScreen, other.OnScreen)))
            .OrderBy(node => node.OnScreen.Top);

        static bool AreLevel(SKRect one, SKRect other) =>
            Apart(one.Top, one.Bottom, other.Top, other.Bottom) < 0 && Apart(one.Left, one.Right, other.Left, other.Right) >= 0;
    }

    /// <summary>One that the keys come to before all others in a row, such as the chosen tab, stands for the whole row.</summary>
    static Node Whole(Node node) => node.Parent is Row row && row.Children.Count > 1 && row.WithinKeys.SequenceEqual([node]) ? row : node;

    /// <summary>The part of a node that isn't cut off. What a list only has to scroll a little for counts as seen.</summary>
    static SKRect InSight(Node node, Node from)
    {
        var seen = node.OnScreen;
        for (var outer = node.Parent; outer != null; outer = outer.Parent)
            if (outer.Clips) seen = SKRect.Intersect(seen, outer.Holds(from) ? Near(outer) : outer.OnScreen);
        return seen;

        // a list may still be on its way to the focused node
        SKRect Near(Node list) => SKRect.Union(list.OnScreen, from.OnScreen).Grown(Scroll.Line);
    }

    /// <summary>How far it is from one place to another; null: the arrow points elsewhere.</summary>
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
        // one that is pressed in a row lies beside what the row does; menu and desk have all of the page beside them, and only the page
        bool isAside = crossed == 0 ? apartY < 0 : crossed == 1;
        if (!isAside || (to.MidX - from.MidX) * arrow.Across <= 0) return null;
        float askew = Apart(from.MidY, from.MidY, to.Top, to.Bottom);
        // what is level with them comes before what reaches nearest to the page's edge, as its foot does
        return Cost(apartX, apartY, askew) + (crossed == 0 ? 0 : Math.Max(0, askew));
    }

    /// <summary>What lies straight ahead is nearer than what is as far away at an angle.</summary>
    static float Cost(float ahead, float aside, float askew) => Math.Max(0, ahead) + 2 * Math.Max(0, aside) + Math.Max(0, askew) / 8;

    /// <summary>The gap between two lengths; less than 0: they overlap.</summary>
    static float Apart(float start, float end, float otherStart, float otherEnd) => Math.Max(otherStart - end, start - otherEnd);

    /// <summary>-1: left of the page; 1: right of it.</summary>
    static int SideOf(SKRect place) => place.Right <= 0 ? -1 : place.Left >= Screen.PageWidth ? 1 : 0;
}
