namespace Vantrel.Stage;

/// <summary>A place that had the focus, which can be found again even if its node has been removed.</summary>
/// <param name="around">The focused node and its ancestors, innermost first.</param>
public sealed class FocusPosition(Node[] around, SKRect onScreen)
{
    internal Node Node => around[0];

    /// <summary>
    /// Finds the focusable node that is nearest to this place: in the same list if possible, otherwise elsewhere on the
    /// same page. If the focus was on a main button, a new main button in its place is preferred to other nodes.
    /// Returns null if the page has closed, so that the key doesn't affect the page behind it.
    /// </summary>
    /// <param name="key">The key that was pressed. An arrow key finds a node in the opposite direction only if there is
    /// no other.</param>
    internal Node? FindNearest(IEnumerable<Node> among, KeyPress key)
    {
        Node[] all = [.. among.Where(node => node.Focusable)];
        int page = Array.FindIndex(around, part => part is View);
        return around
            .Take(page + 1)
            .Select(part =>
                all.Where(part.Contains)
                    .MinBy(node =>
                        (
                            IsBehind(node.ScreenArea, key),
                            !ReplacesMainButton(node),
                            node.ScreenArea.DistanceTo(onScreen)
                        )
                    )
            )
            .FirstOrDefault(next => next != null);
    }

    bool ReplacesMainButton(Node other) =>
        (Node, other) is (Pressable { IsDefault: true }, Pressable { IsDefault: true })
        && onScreen.IntersectsWith(other.ScreenArea);

    bool IsBehind(SKRect other, KeyPress arrow) =>
        (arrow.Horizontal, arrow.Vertical) switch
        {
            (-1, _) => other.Left >= onScreen.Right,
            (1, _) => other.Right <= onScreen.Left,
            (_, -1) => other.Top >= onScreen.Bottom,
            (_, 1) => other.Bottom <= onScreen.Top,
            _ => false,
        };
}
