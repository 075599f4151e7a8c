namespace Vantrel.Stage;

/// <summary>
/// A part of the picture and of the page: it has a name, a place in its parent, draws itself, then its children.
/// Later children lie on top. A destroyed node is gone at once, and harmless to whoever still holds it.
/// </summary>
public partial class Node
{
    readonly List<Node> children = [];
    List<Routine>? routines;

    /// <summary>How others find the node; a part of a <see cref="View"/> is named after its field.</summary>
    public string Name { get => field ?? GetType().Name; set { field = value; Named = true; } }

    internal bool Named { get; private set; }

    public Node? Parent { get; private set; }

    /// <summary>The running screen that the node is part of; none before it is added and after it is destroyed.</summary>
    public Screen? Screen { get; private protected set; }

    public bool Destroyed { get; private set; }

    /// <summary>An inactive node takes no room, isn't drawn, and is still found by its path.</summary>
    public bool Active
    {
        get;
        set
        {
            if (field == value) return;
            Invalidate();
            bool was = Shown;
            field = value;
            Resize();
            Invalidate();
            if (Screen != null && was != Shown) TellShown(!was);
        }
    } = true;

    /// <summary>Whether the node and all that it lies in are active and on a screen.</summary>
    public bool Shown
    {
        get
        {
            var node = this;
            while (node is { Active: true, Parent: not null }) node = node.Parent;
            return node is Screen { Active: true };
        }
    }

    public IReadOnlyList<Node> Children { get => children; init { foreach (var child in value) Add(child); } }

    public Node? Child { init { if (value != null) Add(value); } }

    /// <summary>The place among the parent's children; the last one is on top.</summary>
    public int Order
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is not { } parent || Order == value) return;
            parent.children.Remove(this);
            parent.children.Insert(Math.Clamp(value, 0, parent.children.Count), this);
            parent.Resize();
            Invalidate();
        }
    }

    public T Add<T>(T child, int? at = null) where T : Node
    {
        if (child.Parent != null) child.Detach();
        children.Insert(at ?? children.Count, child);
        child.Parent = this;
        if (Screen != null) child.Enter(Screen);
        Resize();
        child.Invalidate();
        return child;
    }

    /// <summary>Changes the parent; with <paramref name="keepPlace"/> the node stays where it is on the screen.</summary>
    public void MoveTo(Node parent, bool keepPlace = false)
    {
        var before = World.MapPoint(default(SKPoint));
        parent.Add(this);
        if (!keepPlace) return;
        Screen?.Arrange();
        var after = parent.World.TryInvert(out var inverse) ? inverse.MapPoint(before) : before;
        Offset += after - new SKPoint(X, Y) - Offset;
    }

    public void Destroy()
    {
        if (Destroyed) return;
        var all = All().ToArray();
        foreach (var node in all) node.Destroyed = true;
        // before what they wait for ends by being taken from the screen, and lets them go on
        foreach (var node in all) node.StopRoutines();
        if (Parent != null) Detach();
        End();
    }

    void StopRoutines()
    {
        foreach (var routine in routines?.ToArray() ?? []) routine.Stop();
    }

    public void DestroyChildren()
    {
        while (children.Count > 0) children[^1].Destroy();
    }

    /// <summary>Whether another node is this one or lies in it.</summary>
    public bool Holds(Node? node)
    {
        while (node != null && node != this) node = node.Parent;
        return node != null;
    }

    /// <summary>The first node at a path such as "Overview/ShareButton" below this one, active or not.</summary>
    public Node? Find(string path)
    {
        int slash = path.IndexOf('/');
        string first = slash < 0 ? path : path[..slash];
        foreach (var child in children)
            if (child.Name == first && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found) return found;
        return null;
    }

    /// <summary>The first node below this one, however deep, that has the name or passes the test.</summary>
    public Node? FindDeep(string name) => FindDeep<Node>(node => node.Name == name);

    public T? FindDeep<T>(Func<T, bool>? test = null) where T : Node
    {
        foreach (var child in children)
        {
            if (child is T wanted && (test == null || test(wanted))) return wanted;
            if (child.FindDeep(test) is { } found) return found;
        }
        return null;
    }

    /// <summary>The node, then all below it, in the order in which they are drawn.</summary>
    public IEnumerable<Node> All()
    {
        yield return this;
        foreach (var child in children)
            foreach (var node in child.All()) yield return node;
    }

    /// <summary>Called once, when the node first becomes part of a running screen.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnShown() { }

    protected virtual void OnHidden() { }

    protected virtual void OnDestroy() { }

    /// <summary>Starts a routine that ends with this node. It runs at once, up to its first wait.</summary>
    public Routine Run(Func<Task> body)
    {
        var routine = new Routine(this, body);
        if (routine.Running) (routines ??= []).Add(routine);
        return routine;
    }

    internal void Forget(Routine routine) => routines?.Remove(routine);

    bool started;

    private protected void Enter(Screen screen)
    {
        Screen = screen;
        if (!started)
        {
            started = true;
            OnStart();
        }
        foreach (var child in children.ToArray())
            if (child.Parent == this && child.Screen != screen) child.Enter(screen);
        if (Active && Shown) OnShown();
    }

    void Detach()
    {
        Invalidate();
        if (Shown) TellShown(false);
        Parent!.children.Remove(this);
        Parent.Resize();
        Parent = null;
        Leave();
    }

    void Leave()
    {
        Screen?.Forget(this);
        Screen = null;
        DropPictures();
        foreach (var child in children) child.Leave();
    }

    void TellShown(bool shown)
    {
        if (shown) OnShown();
        else
        {
            DropPictures();
            OnHidden();
        }
        foreach (var child in children.ToArray())
            if (child.Active) child.TellShown(shown);
    }

    void End()
    {
        Destroyed = true;
        StopRoutines();
        foreach (var child in children.ToArray()) child.End();
        children.Clear();
        Parent = null;
        OnDestroy();
    }
}
