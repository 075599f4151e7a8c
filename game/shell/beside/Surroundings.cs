namespace Vantrel.Game;

/// <summary>
/// Fills a wide window on both sides of the page: with the stands of the ground, and with panels of the root page in front of them.
/// Popups that cover the page cover both sides too.
/// </summary>
public sealed class Surroundings : Node
{
    /// <summary>Seconds in which the surroundings fade when a popup fills the window.</summary>
    const float Giving = .22f;

    readonly GameManager game;
    readonly Terrace left = new(isLeft: true), right = new(isLeft: false);

    public Surroundings(GameManager game)
    {
        (this.game, Active, InRealTime) = (game, false, true);
        Children = [left, right];
    }

    /// <summary>Puts two panels beside the page. They are visible while the window is wide enough, and are removed with the root page.</summary>
    public void Show(Node atLeft, Node atRight) => (left.Content, right.Content) = (atLeft, atRight);

    /// <summary>The widths on both sides that the page draws itself; the stands begin beyond them. Reset when the root page changes.</summary>
    public (float Left, float Right) Taken { get; set { field = value; Resize(); } }

    /// <summary>Whether the page fills the window itself, temporarily or for as long as it is open. See <see cref="WideGround.FillsWindow"/>.</summary>
    public bool GiveWay { private get; set { field = value; Resize(); } }

    /// <summary>
    /// Whether the page shows the ground itself, darkened by <see cref="Arena.Darken"/>. The stands are then darkened alike, and no edge is visible
    /// between them.
    /// </summary>
    public bool GoOn { set => left.GoesOn = right.GoesOn = value; }

    internal void Clear() => (left.Content, right.Content, Taken, GiveWay, GoOn) = (null, null, default, false, false);

    protected override void OnStart()
    {
        Screen!.Widened += Follow;
        game.PopupCanvas.CoverChanged += Follow;
        Follow();
    }

    void Follow()
    {
        Active = Screen!.Margin > 0;
        Untouchable = game.PopupCanvas.Covers;
        left.IsShaded = right.IsShaded = game.PopupCanvas.Shades;
        left.IsPageLit = right.IsPageLit = game.PopupCanvas.Lights;
        this.FadeTo(game.PopupCanvas.Fills ? 0 : 1, Giving);
        Resize();
    }

    protected override void Arrange()
    {
        var seen = Screen!.Seen;
        (left.Taken, right.Taken) = GiveWay ? (-seen.Left, seen.Right - W) : Taken;
        left.Place(seen.Left, 0, -seen.Left, H);
        right.Place(W, 0, seen.Right - W, H);
    }
}
