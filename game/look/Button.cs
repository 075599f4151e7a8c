/*
 * Draws and measures the game's text buttons, its square symbol buttons and the red counter on
 * them. In Button, Measure and DrawContent share the same width properties, so what is reserved in
 * layout matches what is painted; a change to one part's width must be made for both. Draw settles
 * colours and the pressed position first, then hands the moved face to DrawContent so that the
 * words travel with it. IconButton has a fixed size and calls RedDot only when there is news.
 */
namespace Vantrel.Look;

public enum ButtonKind { Primary, Secondary, Danger, Gold }

/// <summary>A button that looks pressable: a lit face on a darker lip. One primary button a screen.</summary>
public sealed class Button : Pressable
{
    /// <summary>
    /// The height of the darker strip that shows below the face while the button is not held.
    /// </summary>
    const float Lip = 7;

    readonly ButtonKind kind;

    public Button(string text, ButtonKind kind = ButtonKind.Primary)
    {
        (Text, this.kind, Bleed) = (text, kind, Space.Medium + Space.Small);
        IsDefault = kind == ButtonKind.Primary;
    }

    /// <summary>
    /// The text, the icon and the cost all count towards the width in Measure, so a change calls
    /// Refit, where IconButton, whose size is fixed, only calls Invalidate. Setting an equal value
    /// does nothing.
    /// </summary>
    public string Text { get; set { if (field != value) { field = value; Refit(); } } }
    public Icon? Icon { get; set { if (field != value) { field = value; Refit(); } } }
    public bool Small { get; init; }

    /// <summary>What it costs to press the button.</summary>
    public (Currency Coin, string Amount)? Cost { get; set { if (field != value) { field = value; Refit(); } } }

    static (SKColor Top, SKColor Low, SKColor Lip, SKColor Text) Colors(ButtonKind kind) => kind switch
    {
        ButtonKind.Primary => (Palette.LimeLight, Palette.LimeDeep, Palette.LimeLip, Palette.Ink),
        ButtonKind.Danger => (Palette.Red.Lighter(.18f), Palette.RedDeep.Lighter(.08f), Palette.RedDeep.Darker(.4f), Palette.Text),
        ButtonKind.Gold => (Palette.GoldLight, Palette.Gold.Mix(Palette.GoldDeep, .5f), Palette.GoldDeep.Darker(.4f), Palette.Ink),
        _ => (Palette.RaisedTop.Lighter(.12f), Palette.RaisedTop.Darker(.06f), Palette.PanelLow.Darker(.25f), Palette.Text),
    };

    /// <summary>
    /// Replaces the colours of every kind while the button is disabled.
    /// </summary>
    static readonly (SKColor Top, SKColor Low, SKColor Lip, SKColor Text) off =
        (Palette.PanelTop.Lighter(.06f), Palette.PanelTop, Palette.PanelLow.Darker(.3f), Palette.Off);

    TextStyle Style => Small ? Letter.SmallButton : Letter.Button;
    float IconSize => Icon == null ? 0 : Small ? 28 : 36;
    /// <summary>
    /// A gap is needed only between an icon and words; with an icon alone it would push the icon
    /// off centre.
    /// </summary>
    float IconGap => Icon != null && Text != "" ? Space.Small : 0;
    /// <summary>
    /// The 78 covers what DrawContent puts around the amount: 46 before it for the coin, 16 after
    /// it, and 16 that stay outside the pill towards the gap before it. An amount 50 wide gives
    /// 128, of which the pill takes 112.
    /// </summary>
    float CostWidth => Cost is { } cost ? Texts.Width(cost.Amount, Letter.SmallFigure) + 78 : 0;
    float ContentWidth => (Text == "" ? 0 : Texts.Width(Text, Style)) + IconSize + IconGap + CostWidth;

    /// <summary>
    /// Adds 32 on either side of the content, or 20 if small. If less is available the button gets
    /// narrower, and DrawContent fits the words to it.
    /// </summary>
    protected override SKSize Measure(float available) =>
        new(Math.Min(available, ContentWidth + (Small ? 40 : 64)), Small ? Space.Touch : Space.Button);

    protected override void Draw(SKCanvas canvas)
    {
        var (top, low, lip, ink) = Enabled ? Colors(kind) : off;
        if (Hovered && Enabled && !Held) (top, low) = (top.Lighter(.14f), low.Lighter(.1f));
        // Held, everything moves down by 5 while the bottom edge stays at H, so 2 of the lip's 7
        // remain visible.
        float corner = Small ? 18 : 22, down = Held ? Lip - 2 : 0;
        var face = new SKRect(0, down, W, H - Lip + down);
        var whole = new SKRect(0, down, W, H);
        if (Enabled) canvas.Shadow(whole, corner, kind == ButtonKind.Primary ? Palette.LimeDeep.Faint(.35f) : Palette.Night.Faint(.5f), 20, 5);
        // The lip's colour fills the whole shape first; the face then covers all but the strip at
        // the bottom.
        canvas.Box(whole, corner, lip);
        canvas.Box(face, corner, Fill.Down(top, low));
        canvas.Outline(face, corner, Fill.Down(SKColors.White.Faint(Enabled ? .55f : .1f), SKColors.White.Faint(.05f)), 2);
        // The ring shows only for focus that came by key. Its corner grows by the same 5 as its
        // box, which keeps it parallel to the button's edge.
        if (Focused && Screen!.Focus.ByKey) canvas.Outline(whole.Grown(5), corner + 5, SKColors.White, 3);
        DrawContent(canvas, face, ink);
    }

    void DrawContent(SKCanvas canvas, SKRect face, SKColor ink)
    {
        // Only the words give way when room is short: icon, gap and cost keep their full widths.
        // The rest can fall below zero on a very narrow button, hence the Math.Max below.
        float room = W - Space.Medium, words = room - IconSize - IconGap - CostWidth;
        var (shown, style) = Texts.Fit(Text, Style.In(ink), Math.Max(0, words));
        // Centres the whole group, using the width of the words as fitted. With an icon of 36
        // alone on a button 300 wide, it starts at 132 and the icon's middle is at 150.
        float width = Text == "" ? 0 : Texts.Width(shown, style), at = (W - width - IconSize - IconGap - CostWidth) / 2;
        if (Icon is { } icon)
        {
            canvas.Icon(icon, at + IconSize / 2, face.MidY, IconSize, ink);
            at += IconSize + IconGap;
        }
        canvas.Text(shown, at, face.MidY, style);
        if (Cost is not { } cost) return;
        at += width + Space.Medium;
        // The pill is 46 high, so a corner of 23 rounds its ends fully.
        canvas.Box(new SKRect(at, face.MidY - 23, at + CostWidth - 16, face.MidY + 23), 23, Palette.Ink.Faint(.85f));
        Amount.Paint(canvas, cost.Coin, at + 25, face.MidY, 32);
        canvas.Text(cost.Amount, at + 46, face.MidY, Letter.SmallFigure);
    }
}

/// <summary>A square button with a symbol alone: back, close, settings.</summary>
public sealed class IconButton : Pressable
{
    readonly float size;

    public IconButton(Icon icon, float size = Space.Touch) => (Icon, this.size, Bleed) = (icon, size, 6);

    public Icon Icon { get; set { field = value; Invalidate(); } }

    /// <summary>How many new things wait behind the button.</summary>
    public int News { get; set { if (field != value) { field = value; Invalidate(); } } }

    protected override SKSize Measure(float available) => new(size, size);

    protected override void Draw(SKCanvas canvas)
    {
        // The inset of 2 leaves room for the move by 2 when held, so the face doesn't pass the
        // lower edge.
        var r = Box.Grown(-2).Moved(0, Held ? 2 : 0);
        float light = Hovered ? .12f : 0;
        canvas.Box(r, 20, Fill.Down(Palette.RaisedTop.Lighter(light), Palette.RaisedLow.Lighter(light)));
        canvas.Outline(r, 20, Focused && Screen!.Focus.ByKey ? SKColors.White : Fill.Down(SKColors.White.Faint(.35f), SKColors.White.Faint(.06f)));
        canvas.Icon(Icon, r.MidX, r.MidY, size * .64f, Enabled ? Palette.Text : Palette.Off);
        // The smallest dot reaches 4 beyond the button's right and top edges, which the Bleed of 6
        // covers.
        if (News > 0) RedDot.Paint(canvas, r.Right - 8, r.Top + 8, News);
    }
}

/// <summary>The red dot that says how many new things wait.</summary>
public static class RedDot
{
    public static void Paint(SKCanvas canvas, float x, float y, int count)
    {
        // 99 is still written out; 100 becomes "99+", which limits how wide the dot can get.
        string text = count > 99 ? "99+" : count.ToString();
        // Half the width, at least 11 to match the height of 22, so a short number gets a circle.
        // Text 30 wide gives 21, a pill 42 wide.
        float half = Math.Max(11, Texts.Width(text, Letter.Label.Sized(17)) / 2 + 6);
        // A rim, 3 wider on each side than the red, that sets the dot off from the button; it has
        // to be drawn first.
        canvas.Box(new SKRect(x - half - 3, y - 14, x + half + 3, y + 14), 14, Palette.PanelTop);
        canvas.Box(new SKRect(x - half, y - 11, x + half, y + 11), 11, Palette.Red);
        canvas.Text(text, x, y, Letter.Label.Sized(17).In(Palette.Text) with { Spacing = 0 }, .5f);
    }
}
