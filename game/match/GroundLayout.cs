namespace Vantrel.Game;

/// <summary>
/// Places the ground of a match. In a wide window the page moves to the right, the ground fills the space to the left
/// of it, and figures and comments about the match take the ground's usual place on the page.
/// </summary>
public sealed class GroundLayout : Node
{
    /// <summary>
    /// The ground moves beside the page if the free space there has at least the minimum width. It never gets wider
    /// than the maximum.
    /// </summary>
    const float MinSideWidth = 900;
    const float MaxSideWidth = 4000;

    /// <summary>
    /// The size of the ground on the page. Everything on the ground is drawn for this size and then scaled.
    /// </summary>
    const float BaseWidth = Screen.PageWidth;
    const float BaseHeight = 660;

    /// <summary>The maximum scale of announcements, which grow less than the ground.</summary>
    const float MaxAnnouncementScale = 1.5f;

    readonly Ground ground;
    readonly Magnifier groundMagnifier,
        announcementMagnifier;
    readonly Node replacement;
    Screen? screen;

    /// <param name="announcementLayers">The layers over the ground for announcements and celebrations, the topmost
    /// last.</param>
    /// <param name="controls">The controls on the ground, which can be pressed at any time.</param>
    /// <param name="replacement">Takes the ground's place on the page while the ground is beside it.</param>
    public GroundLayout(Ground ground, Node[] announcementLayers, Node[] controls, Node replacement)
    {
        this.ground = ground;
        this.replacement = replacement;
        groundMagnifier = new(ground);
        announcementMagnifier = new(announcementLayers);
        GroundLayers = new() { Children = [groundMagnifier, announcementMagnifier, .. controls] };
        Children = [replacement, GroundLayers];
        replacement.Active = false;
    }

    /// <summary>The ground and everything on top of it.</summary>
    public Node GroundLayers { get; }

    /// <summary>Whether the ground is beside the page, as in a wide window.</summary>
    public bool IsBesidePage { get; private set; }

    /// <summary>Raised when the ground has moved beside the page, or back.</summary>
    public event Action? Changed;

    /// <summary>
    /// The area that the ground can use, in the page's coordinates: the page itself, or the space beside it.
    /// </summary>
    public SKRect AvailableArea =>
        IsBesidePage ? new(-SideWidth, 0, 0, Screen.PageHeight) : new(0, 0, Screen.PageWidth, Screen.PageHeight);

    float SideWidth => Math.Min(2 * Screen!.SideMargin, MaxSideWidth);

    protected override void OnStart()
    {
        screen = Screen!;
        screen.MarginChanged += UpdatePlacement;
        UpdatePlacement();
    }

    protected override void OnDestroy()
    {
        if (screen == null)
            return;
        screen.MarginChanged -= UpdatePlacement;
        screen.PageOffset = 0;
    }

    void UpdatePlacement()
    {
        bool isWide = SideWidth >= MinSideWidth;
        float leftMargin = isWide ? SideWidth : 0;
        Screen!.PageOffset = leftMargin / 2;
        GameManager.FindFor(this)?.SidePanels.PageMargins = (leftMargin, 0);
        InvalidateLayout();
        if (isWide == IsBesidePage)
            return;
        IsBesidePage = isWide;
        replacement.Active = isWide;
        Changed?.Invoke();
    }

    protected override void Arrange()
    {
        replacement.Place(0, 0, W, H);
        if (IsBesidePage)
        {
            ScaleGround(Math.Min(SideWidth / BaseWidth, Screen.PageHeight / BaseHeight));
            GroundLayers.Place(-SideWidth, -Top, SideWidth, Screen.PageHeight);
        }
        else
        {
            ScaleGround(1);
            GroundLayers.Place(0, 0, W, H);
        }
    }

    void ScaleGround(float scale)
    {
        groundMagnifier.Factor = scale;
        announcementMagnifier.Factor = Math.Min(scale, MaxAnnouncementScale);
        ground.NameScale = 1 / MathF.Sqrt(scale);
    }

    /// <summary>Clips the ground to the space beside the page, so that it doesn't cover the page.</summary>
    protected override void DrawChildren(SKCanvas canvas)
    {
        if (!IsBesidePage)
        {
            base.DrawChildren(canvas);
            return;
        }
        replacement.Render(canvas);
        canvas.Save();
        canvas.ClipRect(new(-SideWidth, -Top, 0, Screen.PageHeight));
        GroundLayers.Render(canvas);
        canvas.Restore();
    }

    /// <summary>The distance from the page's upper edge to this node.</summary>
    float Top
    {
        get
        {
            float top = 0;
            for (Node? node = this; node is not (null or View); node = node.Parent)
                top += node.Y;
            return top;
        }
    }
}
