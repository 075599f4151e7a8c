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
}
