namespace Vantrel.Stage;

/// <summary>Where the keys were, whatever has become of what they had come to.</summary>
/// <param name="around">That, and what it lay in, from the inside out.</param>
public sealed class KeysPlace(Node[] around, SKRect onScreen)
{
    internal Node Node => around[0];

    /// <summary>
    /// What lies there now, or nearest to it: in the same list if that has anything left, and at least on the same page; null: that has gone too,
    /// and nobody has meant what lies behind it. Where several have taken the place of a main button, it is the main one of them.
    /// </summary>
    /// <param name="key">An arrow leads back only when nothing lies there or ahead.</param>
    internal Node? Nearest(IEnumerable<Node> among, KeyPress key)
    {
        Node[] all = [.. among.Where(node => node.Focusable)];
        int page = Array.FindIndex(around, part => part is View);
        return around.Take(page + 1)
            .Select(part => all.Where(part.Holds).MinBy(node => (LiesBack(node.OnScreen, key), !TakesOver(node), node.OnScreen.AwayFrom(onScreen))))
            .FirstOrDefault(next => next != null);
    }

    bool TakesOver(Node other) => (Node, other) is (Pressable { IsDefault: true }, Pressable { IsDefault: true }) && onScreen.IntersectsWith(other.OnScreen);

    bool LiesBack(SKRect other, KeyPress arrow) => (arrow.Across, arrow.Down) switch
    {
        (-1, _) => other.Left >= onScreen.Right,
        (1, _) => other.Right <= onScreen.Left,
        (_, -1) => other.Top >= onScreen.Bottom,
        (_, 1) => other.Bottom <= onScreen.Top,
        _ => false,
    };
}
