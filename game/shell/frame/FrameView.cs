namespace Vantrel.Game;

/// <summary>The base of the modern and the classic frame around the pages.</summary>
public abstract class FrameView : View
{
    /// <summary>Contains the current page.</summary>
    public readonly Node MainContainer = new() { Grow = 1 };

    public readonly PageSnapshot PreviousPage = new();

    // shown beside the page in a wide window
    public readonly PermanentMenu PermanentMenu = new();
    public readonly OverviewPanel Overview = new();

    /// <summary>Where the keyboard focus was on the page before it moved to a panel beside the page.</summary>
    FocusPosition? pageFocus;

    public abstract DrawerView Drawer { get; }
    public abstract Menu BottomMenu { get; }
    public abstract Pressable BackButton { get; }

    /// <summary>The height of the bar above the page.</summary>
    public abstract float HeaderHeight { get; }

    /// <summary>
    /// In a wide window, F6 moves the keyboard focus from the page to the overview, to the menu, and back to the page.
    /// </summary>
    protected override bool OnUnhandledKey(KeyPress key)
    {
        if (key.Key != Key.F6 || !Overview.IsVisible)
            return base.OnUnhandledKey(key);
        var focus = Screen!.Focus;
        if (Overview.Contains(focus.Node))
            focus.MoveTo(PermanentMenu.CurrentTile);
        else if (PermanentMenu.Contains(focus.Node))
        {
            focus.Restore(pageFocus);
            // if nothing on the page had the focus, move to its first node, as Enter does; otherwise, do nothing
            focus.MoveToFirst(new(Key.Enter));
        }
        else
        {
            pageFocus = focus.Position;
            focus.MoveTo(Overview.FindDeep<Node>(node => node is { Focusable: true, IsVisible: true })!);
        }
        return true;
    }

    protected abstract Node BuildBackground();

    /// <summary>The bars above the page.</summary>
    protected abstract IEnumerable<Node> Headers { get; }

    protected sealed override Node Build()
    {
        var pages = new Node { Grow = 1, Children = [PreviousPage, MainContainer] };
        var headersAndPages = new Column { Children = [.. Headers, pages] };
        // the drawer slides in over everything except the bottom menu
        var coveredByDrawer = new Node { Grow = 1, Children = [headersAndPages, Drawer] };
        return new() { Children = [BuildBackground(), new Column { Children = [coveredByDrawer, BottomMenu] }] };
    }
}
