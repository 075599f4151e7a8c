namespace Vantrel.Game;

/// <summary>The base of the present and the classic frame around the pages.</summary>
public abstract class FrameView : View
{
    /// <summary>Contains the current page.</summary>
    public readonly Node MainContainer = new() { Grow = 1 };

    public readonly LastPage Last = new();

    // shown beside the page in a wide window
    public readonly StandingMenu StandingMenu = new();
    public readonly DeskView Desk = new();

    /// <summary>The place of the keyboard focus on the page, while it is in a panel beside the page.</summary>
    KeysPlace? onPage;

    public abstract DrawerView Drawer { get; }
    public abstract Menu BottomMenu { get; }
    public abstract Pressable BackButton { get; }

    /// <summary>The height of the bar above the page.</summary>
    public abstract float Head { get; }

    /// <summary>In a wide window, F6 moves the keyboard focus from the page to the desk, to the menu, and back.</summary>
    protected override bool OnLooseKey(KeyPress key)
    {
        if (key.Key != Key.F6 || !Desk.Shown) return base.OnLooseKey(key);
        var focus = Screen!.Focus;
        if (Desk.Holds(focus.Node)) focus.GoTo(StandingMenu.Here);
        else if (!StandingMenu.Holds(focus.Node))
        {
            onPage = focus.Place;
            focus.GoTo(Desk.FindDeep<Node>(node => node is { Focusable: true, Shown: true })!);
        }
        else
        {
            focus.Return(onPage);
            focus.Begin(new(Key.Enter));
        }
        return true;
    }

    /// <summary>Creates the background of the whole frame.</summary>
    protected abstract Node BuildGround();

    /// <summary>The bars above the page.</summary>
    protected abstract IEnumerable<Node> Heads { get; }

    protected sealed override Node Build() => new()
    {
        Children =
        [
            BuildGround(),
            new Column
            {
                Children =
                [
                    new Node { Grow = 1, Children = [new Column { Children = [.. Heads, new Node { Grow = 1, Children = [Last, MainContainer] }] }, Drawer] },
                    BottomMenu,
                ],
            },
        ],
    };
}
