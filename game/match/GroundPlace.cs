namespace Vantrel.Game;

/// <summary>
/// Where the ground of a match lies. In a wide window the page moves to the right, the ground fills all that is left of it, and
/// what is read of the match has the ground's old place.
/// </summary>
public sealed class GroundPlace : Node
{
    /// <summary>Units beside the page from which on the ground is larger there, and what it needs at most.</summary>
    const float Narrowest = 900, Widest = 4000;

    /// <summary>The ground on the page, in whose size all on it is drawn.</summary>
    const float Wide = Screen.PageWidth, High = 660;

    /// <summary>What is shouted doesn't grow as much as the ground.</summary>
    const float Loudest = 1.5f;

    readonly Node instead;
    Screen? screen;
    readonly Ground grass;
    readonly Magnifier ground, shouts;

    /// <param name="shouts">What is shouted and celebrated over the ground, the last one on top.</param>
    /// <param name="around">What can be pressed there at any time.</param>
    /// <param name="instead">Stands in its place while it has a larger one.</param>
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

    /// <summary>It stands elsewhere now.</summary>
    public event Action? Changed;

    /// <summary>All that the ground can have, as the page counts: the page itself, or what is beside it.</summary>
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

    /// <summary>Nothing of it is seen over the page beside it.</summary>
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

    /// <summary>How far below the page's upper edge it begins.</summary>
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
