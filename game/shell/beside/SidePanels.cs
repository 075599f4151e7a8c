namespace Vantrel.Game;

/// <summary>
/// Fills a wide window on both sides of the page with the stands of the ground, and with panels of the root page in
/// front of them. Popups that cover the page cover both sides too.
/// </summary>
public sealed class SidePanels : Node
{
    /// <summary>How long the side panels take to fade out when a popup fills the window, in seconds.</summary>
    const float FadeSeconds = .22f;

    readonly GameManager game;
    readonly SidePanel left = new(isLeft: true);
    readonly SidePanel right = new(isLeft: false);

    public SidePanels(GameManager game)
    {
        this.game = game;
        Active = false;
        InRealTime = true;
        Children = [left, right];
    }

    /// <summary>
    /// Puts two panels beside the page. They are visible while the window is wide enough, and are removed with the root
    /// page.
    /// </summary>
    public void Show(Node atLeft, Node atRight)
    {
        left.Content = atLeft;
        right.Content = atRight;
    }

    /// <summary>
    /// The widths of the strips to the left and right that are drawn by the page itself. The stands start beyond them.
    /// Reset when the root page changes.
    /// </summary>
    public (float Left, float Right) PageMargins
    {
        get;
        set
        {
            field = value;
            InvalidateLayout();
        }
    }

    /// <summary>
    /// Whether both sides are hidden because the page fills the whole window. See
    /// <see cref="WideBackground.FillsWindow"/>.
    /// </summary>
    public bool AreHidden
    {
        private get;
        set
        {
            field = value;
            InvalidateLayout();
        }
    }

    /// <summary>
    /// Whether the page itself shows the ground, darkened by <see cref="Arena.Darken"/>. The stands are then darkened
    /// in the same way, so that no edge is visible between them and the page.
    /// </summary>
    public bool AreSeamless
    {
        set
        {
            left.IsSeamless = value;
            right.IsSeamless = value;
        }
    }

    internal void Clear()
    {
        left.Content = null;
        right.Content = null;
        PageMargins = default;
        AreHidden = false;
        AreSeamless = false;
    }

    protected override void OnStart()
    {
        Screen!.MarginChanged += Update;
        game.PopupLayer.CoverChanged += Update;
        Update();
    }

    void Update()
    {
        // a match that ends because the game closes may reset the page margins after this node has left the screen
        if (Screen == null)
            return;
        var popups = game.PopupLayer;
        Active = Screen.SideMargin > 0;
        IgnoresInput = popups.BlocksPages;
        foreach (var panel in new[] { left, right })
        {
            panel.IsShaded = popups.DarkensPages;
            panel.IsMarginBright = popups.HasOnlySpotlights;
        }
        this.FadeTo(popups.FillsWindow ? 0 : 1, FadeSeconds);
        InvalidateLayout();
    }

    protected override void Arrange()
    {
        var visibleArea = Screen!.VisibleArea;
        float leftWidth = -visibleArea.Left;
        float rightWidth = visibleArea.Right - W;
        left.PageMargin = AreHidden ? leftWidth : PageMargins.Left;
        right.PageMargin = AreHidden ? rightWidth : PageMargins.Right;
        left.Place(visibleArea.Left, 0, leftWidth, H);
        right.Place(W, 0, rightWidth, H);
    }
}
