namespace Vantrel.Look;

/// <summary>
/// A text field with its name above the text. It can mark the text as valid, or show an error below it.
/// </summary>
public class TextField : TextEdit
{
    const float IconWidth = 62;

    readonly string name;
    readonly Icon icon;
    readonly bool isPasswordField;
    readonly Paragraph error = new("", TextStyles.Note.WithColor(Palette.Red.Lighten(.35f))) { Active = false };

    /// <param name="name">The name of the field. Empty for search and chat fields, which have a
    /// <see cref="TextEdit.Hint"/> instead.</param>
    public TextField(string name, Icon icon, bool password = false)
    {
        this.name = name;
        this.icon = icon;
        isPasswordField = password;
        IsPassword = password;
        float textTop = name == "" ? 12 : FieldPainter.TextTop;
        Padding = new Inset(FieldPainter.TextLeft, textTop, IconWidth, 12);
        Style = TextStyles.Name;
        HintColor = Palette.Disabled;
        CaretColor = Palette.Lime;
        SelectionColor = Palette.Blue.WithOpacity(.6f);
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

    /// <summary>The height of the error message and the gap above it.</summary>
    float MeasureErrorHeight(float width) =>
        Error == "" ? 0 : error.GetDesiredSize(width - Space.Medium).Height + Space.Tiny;

    /// <summary>No focus ring: the highlighted edge and the caret show the focus.</summary>
    protected override FocusOutline? FocusOutline => null;

    protected override SKRect FieldArea => new(0, 0, W, H - MeasureErrorHeight(W));

    protected override SKSize Measure(float available) =>
        new(available, Math.Max(Space.Field, base.Measure(available).Height) + MeasureErrorHeight(available));

    protected override void Arrange()
    {
        base.Arrange();
        float errorTop = FieldArea.Bottom + Space.Tiny;
        error.Place(Space.Medium, errorTop, W - Space.Medium, H - errorTop);
    }

    /// <summary>Draws the field with its text, and at the right edge an eye, an error or a tick.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        FieldPainter.Paint(canvas, FieldArea, name, icon, Enabled, IsFocused, Error != "");
        DrawValue(canvas);
        if (isPasswordField)
            DrawMark(canvas, IsPassword ? Icon.EyeOutline : Icon.EyeOffOutline, Palette.Muted);
        else if (Error != "")
            DrawMark(canvas, Icon.AlertCircle, Palette.Red);
        else if (IsValid)
            DrawMark(canvas, Icon.CheckCircle, Palette.Lime);
    }

    /// <summary>Draws an icon at the right edge of the field.</summary>
    void DrawMark(SKCanvas canvas, Icon mark, SKColor color) =>
        canvas.DrawIcon(mark, W - 34, Math.Min(FieldArea.Height, Space.Field) / 2, size: 32, color);

    protected virtual void DrawValue(SKCanvas canvas) => DrawText(canvas);

    /// <summary>Shows or hides the password when the eye at the right edge is pressed.</summary>
    protected override bool OnTap(SKPoint at)
    {
        if (isPasswordField && at.X > W - IconWidth)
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
        FieldPainter.Paint(canvas, Bounds, name, Flag == "" ? icon : null, Enabled, IsPressed, nameOnly: Value == "");
        FieldPainter.PaintChoice(canvas, Bounds, Value, Enabled, IsHovered);
        if (Flag != "")
            Look.Flag.Draw(canvas, 17, H / 2 - 15, width: 45, Flag);
    }
}

/// <summary>Draws what all input fields have in common: a sunken background with an icon and a small label.</summary>
static class FieldPainter
{
    public const float TextLeft = 76;
    public const float TextTop = 38;

    const float Corner = Space.SmallCorner + 2;

    /// <summary>The vertical centre of the text, if it is a single line.</summary>
    public const float TextCenterY = 53;

    /// <param name="nameOnly">Whether there is no text below the name.</param>
    public static void Paint(
        SKCanvas canvas,
        SKRect area,
        string name,
        Icon? icon,
        bool enabled,
        bool highlighted,
        bool hasError = false,
        bool nameOnly = false
    )
    {
        canvas.DrawBox(area, Corner, Palette.Well);
        PaintOutline(canvas, area, highlighted, hasError);
        var nameColor = GetNameColor(enabled, highlighted, hasError);
        if (icon is { } symbol)
            canvas.DrawIcon(symbol, 39, Math.Min(area.Height, Space.Field) / 2, size: 32, nameColor);
        if (name == "")
            return;
        var (shown, style) = Texts.Fit(name, TextStyles.Label.WithColor(nameColor), area.Width - TextLeft - 60);
        canvas.DrawText(shown, TextLeft, nameOnly ? area.MidY : 25, style);
    }

    static void PaintOutline(SKCanvas canvas, SKRect area, bool highlighted, bool hasError)
    {
        var color = highlighted ? Palette.Lime : Palette.Edge;
        float width = highlighted ? 3 : 1.5f;
        if (hasError)
        {
            color = Palette.Red;
            width = Math.Max(2.5f, width);
        }
        canvas.DrawOutline(area, Corner, color, width);
    }

    static SKColor GetNameColor(bool enabled, bool highlighted, bool hasError)
    {
        if (hasError)
            return Palette.Red.Lighten(.2f);
        if (!enabled)
            return Palette.Disabled;
        return highlighted ? Palette.Lime : Palette.Muted;
    }

    /// <summary>Draws the chosen value, and a chevron to show that other values can be chosen.</summary>
    public static void PaintChoice(
        SKCanvas canvas,
        SKRect area,
        string value,
        bool enabled,
        bool hovered,
        bool open = false
    )
    {
        if (hovered && enabled)
            canvas.DrawBox(area, Corner, SKColors.White.WithOpacity(.05f));
        Headline.PaintName(
            canvas,
            value,
            TextLeft,
            TextCenterY,
            area.Width - TextLeft - 62,
            TextStyles.Name.WithColor(enabled ? Palette.Text : Palette.Disabled),
            twoLineScale: .72f
        );
        canvas.DrawIcon(open ? Icon.ChevronUp : Icon.ChevronDown, area.Width - 32, area.MidY, size: 34, Palette.Muted);
    }
}
