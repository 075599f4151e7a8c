namespace Vantrel.Stage;

/// <summary>Which node the keys reach, and how they move on from there.</summary>
public sealed class Focus(Screen screen)
{
    public Node? Node { get; private set; }

    /// <summary>Whether the keys, not the pointer, chose the node: only then is it marked.</summary>
    public bool ByKey { get; private set; }

    public void Set(Node? node, bool byKey = false)
    {
        if (node is { Focusable: false }) node = null;
        ByKey = byKey;
        if (node == Node) return;
        var before = Node;
        Node = node;
        before?.OnFocus(false);
        node?.OnFocus(true);
    }

    internal void Forget(Node node)
    {
        if (node == Node) Set(null);
    }

    /// <summary>A key goes to the focused node, then to what it lies in; the rest is common to all pages.</summary>
    public void Press(KeyPress key) => screen.Guarded(() =>
    {
        if (Node is { Shown: false }) Set(null);
        var scope = Scope();
        for (var node = Node ?? scope; node != null; node = node.Parent)
            if (node.OnKey(key)) return;
        switch (key.Key)
        {
            case Key.Tab: Move(key.Shift ? -1 : 1, scope); break;
            case Key.Enter when Default(scope) is { } button: button.Press(); break;
            case Key.Escape: screen.GoBack(); break;
        }
    });

    public void Type(string text) => screen.Guarded(() => Node?.OnText(text));

    public void Compose(string text) => screen.Guarded(() => Node?.OnCompose(text));

    /// <summary>The topmost modal node, or the whole screen.</summary>
    Node Scope() => Reachable(screen).LastOrDefault(node => node.Modal) ?? screen;

    static IEnumerable<Node> Reachable(Node node)
    {
        if (!node.Active || node.Untouchable) yield break;
        yield return node;
        foreach (var child in node.Children)
            foreach (var below in Reachable(child)) yield return below;
    }

    static Pressable? Default(Node scope) => Reachable(scope).OfType<Pressable>().LastOrDefault(button => button.IsDefault && button.Enabled);

    void Move(int by, Node scope)
    {
        var all = Reachable(scope).Where(node => node.Focusable).ToList();
        if (all.Count == 0) return;
        int at = Node == null ? -1 : all.IndexOf(Node);
        Set(all[at < 0 ? by > 0 ? 0 : all.Count - 1 : (at + by + all.Count) % all.Count], byKey: true);
        Node?.Reveal();
    }
}
