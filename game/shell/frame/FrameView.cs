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

    public abstract DrawerView Drawer { get; }
    public abstract Menu BottomMenu { get; }
    public abstract Pressable BackButton { get; }

    /// <summary>What stands over the page is so high.</summary>
    public abstract float Head { get; }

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
