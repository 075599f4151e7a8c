namespace Vantrel.Look;

/// <summary>
/// A text field with its name above the text. It can mark the text as valid, or show an error below it.
/// </summary>
public class TextField : TextEdit
{
    const float IconWidth = 62;

    readonly string name;
    readonly Icon icon;
    readonly bool password;
    readonly Paragraph error = new("", TextStyles.Note.In(Palette.Red.Lighter(.35f))) { Active = false };

    /// <param name="name">The name of the field. Empty for search and chat fields, which have a
    /// <see cref="TextEdit.Hint"/> instead.</param>
    public TextField(string name, Icon icon, bool password = false)
    {
        this.name = name;
        this.icon = icon;
        this.password = password;
        IsPassword = password;
        Padding =
            name == ""
                ? new Inset(FieldPainter.TextLeft, 12, IconWidth, 12)
                : new Inset(FieldPainter.TextLeft, FieldPainter.TextTop, IconWidth, 12);
        Style = TextStyles.Name;
        HintColor = Palette.Disabled;
        CaretColor = Palette.Lime;
        SelectionColor = Palette.Blue.Opacity(.6f);
        Add(error);
    }

    /// <summary>Whether the text has been checked and is marked as valid.</summary>
    public bool IsValid
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    /// <summary>The error message below the text. Empty if there is none.</summary>
    public string Error
    {
        get => error.Text;
        set
        {
            error.Text = value;
            error.Active = value != "";
            Invalidate();
        }
    }

    float ErrorHeight(float width) => Error == "" ? 0 : error.GetDesiredSize(width - Space.Medium).Height + Space.Tiny;

    /// <summary>No focus ring: the highlighted edge and the caret show the focus.</summary>
    protected override FocusOutline? FocusOutline => null;

    protected override SKRect FieldArea => new(0, 0, W, H - ErrorHeight(W));

    protected override SKSize Measure(float available) =>
        new(available, Math.Max(Space.Field, base.Measure(available).Height) + ErrorHeight(available));

    protected override void Arrange()
    {
        base.Arrange();
        error.Place(Space.Medium, FieldArea.Bottom + Space.Tiny, W - Space.Medium, H - FieldArea.Bottom - Space.Tiny);
    }

    protected override void Draw(SKCanvas canvas)
    {
        FieldPainter.Paint(canvas, FieldArea, name, icon, Enabled, IsFocused, Error != "");
        DrawValue(canvas);
        var (mark, color) =
            password ? (IsPassword ? Icon.EyeOutline : Icon.EyeOffOutline, Palette.Muted)
            : Error != "" ? (Icon.AlertCircle, Palette.Red)
            : (Icon.CheckCircle, Palette.Lime);
        if (password || Error != "" || IsValid)
            canvas.Icon(mark, W - 34, Math.Min(FieldArea.Height, Space.Field) / 2, 32, color);
    }

    protected virtual void DrawValue(SKCanvas canvas) => DrawText(canvas);

    /// <summary>Shows or hides the password when the eye at the right edge is pressed.</summary>
    protected override bool OnTap(SKPoint at)
    {
        if (password && at.X > W - IconWidth)
            IsPassword = !IsPassword;
        return base.OnTap(at);
    }
}

/// <summary>
/// A button that looks like a field, for a value that is chosen elsewhere, such as in a list or on another page.
/// </summary>
public sealed class FieldButton(string name, Icon icon) : Pressable
{
    public string Value
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = "";

    /// <summary>The country whose flag is drawn instead of the icon. Empty for the icon.</summary>
    public string Flag
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = "";

    protected override SKSize Measure(float available) => new(available, Space.Field);

    protected override void Draw(SKCanvas canvas)
    {
        FieldPainter.Paint(canvas, Box, name, Flag == "" ? icon : null, Enabled, IsPressed, nameOnly: Value == "");
        FieldPainter.PaintChoice(canvas, Box, Value, Enabled, IsHovered);
        if (Flag != "")
            Look.Flag.Draw(canvas, 17, H / 2 - 15, 45, Flag);
    }
}

/// <summary>Draws what all input fields have in common: a sunken background with an icon and a small label.</summary>
static class FieldPainter
{
    public const float TextLeft = 76;
    public const float TextTop = 38;

    /// <summary>The vertical centre of the text, if it is a single line.</summary>
    public const float TextCenterY = 53;

    /// <param name="nameOnly">Whether there is no text below the name.</param>
    public static void Paint(
        SKCanvas canvas,
        SKRect r,
        string name,
        Icon? icon,
        bool enabled,
        bool highlighted,
        bool hasError = false,
        bool nameOnly = false
    )
    {
        const float Corner = Space.SmallCorner + 2;
        var color =
            hasError ? Palette.Red.Lighter(.2f)
            : !enabled ? Palette.Disabled
            : highlighted ? Palette.Lime
            : Palette.Muted;
        canvas.Box(r, Corner, Palette.Well);
        canvas.Outline(
            r,
            Corner,
            hasError ? Palette.Red
                : highlighted ? Palette.Lime
                : Palette.Edge,
            highlighted ? 3
                : hasError ? 2.5f
                : 1.5f
        );
        if (icon is { } symbol)
            canvas.Icon(symbol, 39, Math.Min(r.Height, Space.Field) / 2, 32, color);
        if (name == "")
            return;
        var (shown, style) = Texts.Fit(name, TextStyles.Label.In(color), r.Width - TextLeft - 60);
        canvas.Text(shown, TextLeft, nameOnly ? r.MidY : 25, style);
    }

    /// <summary>Draws the chosen value, and a chevron to show that other values can be chosen.</summary>
    public static void PaintChoice(
        SKCanvas canvas,
        SKRect r,
        string value,
        bool enabled,
        bool hovered,
        bool open = false
    )
    {
        if (hovered && enabled)
            canvas.Box(r, Space.SmallCorner + 2, SKColors.White.Opacity(.05f));
        Headline.PaintName(
            canvas,
            value,
            TextLeft,
            TextCenterY,
            r.Width - TextLeft - 62,
            TextStyles.Name.In(enabled ? Palette.Text : Palette.Disabled),
            twoLineScale: .72f
        );
        canvas.Icon(open ? Icon.ChevronUp : Icon.ChevronDown, r.Width - 32, r.MidY, 34, Palette.Muted);
    }
}
