namespace Vantrel.Game;

/// <summary>
/// What a wide window shows beside the page: the stands of the ground go on there, and before them is whatever the page that fills
/// the screen puts there. What covers the page covers them too.
/// </summary>
public sealed class Surroundings : Node
{
    /// <summary>Seconds in which they give way to what fills the window.</summary>
    const float Giving = .22f;

    readonly GameManager game;
    readonly Terrace left = new(isLeft: true), right = new(isLeft: false);

    public Surroundings(GameManager game)
    {
        (this.game, Active, InRealTime) = (game, false, true);
        Children = [left, right];
    }

    /// <summary>Puts these beside the page. They are seen while the window is wide enough, and go with the page.</summary>
    public void Show(Node atLeft, Node atRight) => (left.Content, right.Content) = (atLeft, atRight);

    /// <summary>So much of the room on both sides is the page's own: the stands go on beyond. It goes with the page.</summary>
    public (float Left, float Right) Taken { get; set { field = value; Resize(); } }

    /// <summary>The page fills the window itself, for a moment or for as long as it is there: see <see cref="WideGround.FillsWindow"/>.</summary>
    public bool GiveWay { private get; set { field = value; Resize(); } }

    /// <summary>The page is the ground itself, darkened as <see cref="Arena.Darken"/> does: it goes on beside it without a break.</summary>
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
