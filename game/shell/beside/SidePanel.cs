namespace Vantrel.Game;

/// <summary>
/// One side of a wide window: the stands of the ground, with one of the page's panels in front of them.
/// </summary>
sealed class SidePanel : Node
{
    const float Gap = Space.Small;
    const float MinContentWidth = 250;
    const float MaxContentWidth = 400;
    const float ShadowWidth = 46;
    const float ShadeSeconds = .22f;
    const float ShadeAlpha = .8f;

    readonly bool isLeft;
    readonly Node stands;
    readonly Shade shade = new();

    public SidePanel(bool isLeft)
    {
        this.isLeft = isLeft;
        stands = new DrawnNode(DrawStands) { IsCached = true, BlocksPointer = true };
        Children = [stands, shade];
    }

    public Node? Content
    {
        get;
        set
        {
            field?.Destroy();
            field = value;
            if (value != null)
                Add(value, at: 1);
        }
    }

    /// <summary>The width of the strip that the page itself draws on this side. The stands fill the rest.</summary>
    public float PageMargin
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                InvalidateLayout();
            }
        }
    }

    /// <summary>Whether the strip drawn by the page stays bright while a popup darkens the stands.</summary>
    public bool IsMarginBright
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                InvalidateLayout();
            }
        }
    }

    /// <summary>Whether a popup darkens the page, and this panel with it.</summary>
    public bool IsShaded
    {
        set => shade.IsOn = value;
    }

    protected override void Arrange()
    {
        stands.Place(isLeft ? 0 : PageMargin, 0, Math.Max(0, W - PageMargin), H);
        if (IsMarginBright)
            shade.Place(stands.X, 0, stands.W, H);
        else
            shade.Place(0, 0, W, H);
        if (Content == null)
            return;
        float contentWidth = Math.Min(MaxContentWidth, W - 2 * Gap);
        Content.Active = contentWidth >= MinContentWidth;
        Content.Place(isLeft ? W - Gap - contentWidth : Gap, Gap, contentWidth, H - 2 * Gap);
    }

    /// <summary>
    /// Whether the page itself shows the ground. If so, no edge is drawn between the page and the stands.
    /// </summary>
    public bool IsSeamless
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            stands.Invalidate();
        }
    }

    void DrawStands(SKCanvas canvas, SKRect r)
    {
        SideStands.Draw(canvas, r, isLeft);
        if (IsSeamless)
        {
            Arena.Darken(canvas, r);
            return;
        }
        // the page casts a shadow on the stands
        float pageEdge = isLeft ? r.Right : r.Left;
        float shadowEnd = isLeft ? pageEdge - ShadowWidth : pageEdge + ShadowWidth;
        var shadowColor = Palette.Night.WithOpacity(.6f);
        canvas.DrawBox(r, 0, Fill.Linear(pageEdge, 0, shadowEnd, 0, shadowColor, Palette.Night.WithOpacity(0)));
    }

    /// <summary>Darkens the area beside the page while a popup darkens the page itself.</summary>
    sealed class Shade : Node
    {
        float opacity;

        public Shade() => Active = false;

        /// <summary>Whether the area is dark. Changes are animated.</summary>
        public bool IsOn
        {
            get;
            set
            {
                if (field == value)
                    return;
                field = value;
                Active = true;
                this.Animate("Opacity", opacity, value ? ShadeAlpha : 0, ShadeSeconds, ShowOpacity)
                    .Then(() => Active = IsOn);
            }
        }

        void ShowOpacity(float value)
        {
            opacity = value;
            Invalidate();
        }

        protected override void Draw(SKCanvas canvas) => canvas.DrawBox(Bounds, 0, Palette.Night.WithOpacity(opacity));
    }
}
