namespace Vantrel.Game;

/// <summary>
/// Places the ground of a match. In a wide window the page moves to the right, the ground fills the space to the left of it, and figures and comments
/// about the match take the ground's usual place on the page.
/// </summary>
public sealed class GroundPlace : Node
{
    /// <summary>The least width beside the page, in units, for which the ground moves there, and the greatest width that it uses.</summary>
    const float Narrowest = 900, Widest = 4000;

    /// <summary>The size of the ground on the page. Everything on the ground is drawn for this size and then scaled.</summary>
    const float Wide = Screen.PageWidth, High = 660;

    /// <summary>The greatest scale of announcements, which don't grow as much as the ground.</summary>
    const float Loudest = 1.5f;

    readonly Node instead;
    Screen? screen;
    readonly Ground grass;
    readonly Magnifier ground, shouts;

    /// <param name="shouts">The layers over the ground for announcements and celebrations, the topmost last.</param>
    /// <param name="around">The controls on the ground, which can be pressed at any time.</param>
    /// <param name="instead">Takes the ground's place on the page while the ground is beside it.</param>
    public GroundPlace(Ground ground, Node[] shouts, Node[] around, Node instead)
    {
        (grass, this.ground, this.shouts, this.instead) = (ground, new(ground), new(shouts), instead);
        Children = [instead, Everything = new() { Children = [this.ground, this.shouts, .. around] }];
        instead.Active = false;
    }

    /// <summary>The ground and all that lies over it.</summary>
    public Node Everything { get; }

    /// <summary>Whether the ground stands beside the page.</summary>
    public bool IsWide { get; private set; }

    /// <summary>Raised when the ground has moved beside the page, or back.</summary>
    public event Action? Changed;

    /// <summary>The area that the ground can use, in the page's coordinates: the page itself, or the space beside it.</summary>
    public SKRect Room =>
        IsWide ? new(-Beside, 0, 0, Screen.PageHeight) : new(0, 0, Screen.PageWidth, Screen.PageHeight);

    float Beside => Math.Min(2 * Screen!.Margin, Widest);

    protected override void OnStart()
    {
        screen = Screen!;
        screen.Widened += Follow;
        Follow();
    }

    protected override void OnDestroy()
    {
        if (screen == null) return;
        screen.Widened -= Follow;
        screen.Aside = 0;
    }

    void Follow()
    {
        bool isWide = Beside >= Narrowest;
        Screen!.Aside = isWide ? Beside / 2 : 0;
        GameManager.Of(this)?.Surroundings.Taken = (isWide ? Beside : 0, 0);
        Resize();
        if (isWide == IsWide) return;
        instead.Active = IsWide = isWide;
        Changed?.Invoke();
    }

    protected override void Arrange()
    {
        instead.Place(0, 0, W, H);
        float wide = IsWide ? Beside : W, high = IsWide ? Screen.PageHeight : H;
        ground.Times = IsWide ? Math.Min(wide / Wide, high / High) : 1;
        shouts.Times = Math.Min(ground.Times, Loudest);
        grass.NameScale = 1 / MathF.Sqrt(ground.Times);
        if (IsWide) Everything.Place(-wide, -Top, wide, high);
        else Everything.Place(0, 0, wide, high);
    }

    /// <summary>Clips the ground beside the page, so that nothing of it is drawn over the page.</summary>
    protected override void DrawChildren(SKCanvas canvas)
    {
        if (!IsWide)
        {
            base.DrawChildren(canvas);
            return;
        }
        instead.Render(canvas);
        canvas.Save();
        canvas.ClipRect(new(-Beside, -Top, 0, Screen.PageHeight));
        Everything.Render(canvas);
        canvas.Restore();
    }

    /// <summary>The distance from the page's upper edge to this node.</summary>
    float Top
    {
        get
        {
            float top = 0;
            for (Node? node = this; node is not (null or View); node = node.Parent) top += node.Y;
            return top;
        }
    }
}
