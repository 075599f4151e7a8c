namespace Vantrel.Game;

/// <summary>What every frame around the pages has, however it looks.</summary>
public abstract class FrameView : View
{
    /// <summary>Where the page stands.</summary>
    public readonly Node MainContainer = new() { Grow = 1 };

    public readonly LastPage Last = new();

    // they stand beside the page when there is room
    public readonly StandingMenu StandingMenu = new();
    public readonly DeskView Desk = new();

    /// <summary>Where the keys were on the page, while they are at what stands beside it.</summary>
    KeysPlace? onPage;

    public abstract DrawerView Drawer { get; }
    public abstract Menu BottomMenu { get; }
    public abstract Pressable BackButton { get; }

    /// <summary>What stands over the page is so high.</summary>
    public abstract float Head { get; }

    /// <summary>In a wide window, F6 leads from the page to the desk, to the menu, and back.</summary>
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

    /// <summary>What lies under all.</summary>
    protected abstract Node BuildGround();

    /// <summary>What stands over the page.</summary>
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
