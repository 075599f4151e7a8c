namespace Vantrel.Stage;

/// <summary>A place that had the focus, which can be found again even if its node has been removed.</summary>
/// <param name="nodeAndAncestors">The focused node and its ancestors, innermost first.</param>
public sealed class FocusPosition(Node[] nodeAndAncestors, SKRect screenArea)
{
    internal Node Node => nodeAndAncestors[0];

    /// <summary>
    /// Finds the focusable node that is nearest to this place: in the same list if possible, otherwise elsewhere on the
    /// same page. If the focus was on a main button, a new main button in its place is preferred to other nodes.
    /// Returns null if the page has closed, so that the key doesn't affect the page behind it.
    /// </summary>
    /// <param name="key">The key that was pressed. An arrow key finds a node in the opposite direction only if there is
    /// no other.</param>
    internal Node? FindNearest(IEnumerable<Node> among, KeyPress key)
    {
        Node[] candidates = [.. among.Where(node => node.Focusable)];
        int pageIndex = Array.FindIndex(nodeAndAncestors, part => part is View);
        foreach (var part in nodeAndAncestors.Take(pageIndex + 1))
        {
            var nearest = candidates
                .Where(part.Contains)
                .OrderBy(node => IsBehind(node.ScreenArea, key))
                .ThenByDescending(ReplacesMainButton)
                .ThenBy(node => node.ScreenArea.DistanceTo(screenArea))
                .FirstOrDefault();
            if (nearest != null)
                return nearest;
        }
        return null;
    }

    bool ReplacesMainButton(Node other)
    {
        bool areMainButtons = Node is Pressable { IsDefault: true } && other is Pressable { IsDefault: true };
        return areMainButtons && screenArea.IntersectsWith(other.ScreenArea);
    }

    bool IsBehind(SKRect other, KeyPress key) =>
        key.Key switch
        {
            Key.Left => other.Left >= screenArea.Right,
            Key.Right => other.Right <= screenArea.Left,
            Key.Up => other.Top >= screenArea.Bottom,
            Key.Down => other.Bottom <= screenArea.Top,
            _ => false,
        };
}
