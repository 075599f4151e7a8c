namespace Vantrel.Look;

/// <summary>A text to write, with its name above it. It says whether the text will do.</summary>
public class Field : TextEdit
{
    const float Side = 62;

    readonly string name;
    readonly Icon icon;
    readonly bool password;
    readonly Paragraph error = new("", Letter.Note.In(Palette.Red.Lighter(.35f))) { Active = false };

    /// <param name="name">None for a search or a chat, which say what they want in their <see cref="TextEdit.Hint"/>.</param>
    public Field(string name, Icon icon, bool password = false)
    {
        (this.name, this.icon, this.password, Secret) = (name, icon, password, password);
        Padding = name == "" ? new Inset(FieldFace.Left, 12, Side, 12) : new Inset(FieldFace.Left, FieldFace.Top, Side, 12);
        (Style, HintColor, CaretColor, SelectionColor) = (Letter.Name, Palette.Off, Palette.Lime, Palette.Blue.Faint(.6f));
        Add(error);
    }

    /// <summary>The text has been found good.</summary>
    public bool Valid { get; set { field = value; Invalidate(); } }

    /// <summary>What is wrong with the text, said below it; empty when nothing is.</summary>
    public string Error
    {
        get => error.Text;
        set
        {
            (error.Text, error.Active) = (value, value != "");
            Invalidate();
        }
    }

    float ErrorHeight(float width) => Error == "" ? 0 : error.Want(width - Space.Medium).Height + Space.Tiny;

    protected override SKRect Ground => new(0, 0, W, H - ErrorHeight(W));

    protected override SKSize Measure(float available) =>
        new(available, Math.Max(Space.Field, base.Measure(available).Height) + ErrorHeight(available));

    protected override void Arrange()
    {
        base.Arrange();
        error.Place(Space.Medium, Ground.Bottom + Space.Tiny, W - Space.Medium, H - Ground.Bottom - Space.Tiny);
    }

    protected override void Draw(SKCanvas canvas)
    {
        FieldFace.Paint(canvas, Ground, name, icon, Enabled, Focused, Error != "");
        DrawText(canvas);
        var (mark, color) = password ? (Secret ? Icon.EyeOutline : Icon.EyeOffOutline, Palette.Quiet)
            : Error != "" ? (Icon.AlertCircle, Palette.Red)
            : (Icon.CheckCircle, Palette.Lime);
        if (password || Error != "" || Valid) canvas.Icon(mark, W - 34, Math.Min(Ground.Height, Space.Field) / 2, 32, color);
    }

    /// <summary>The eye shows the password, and hides it again.</summary>
    protected override bool OnTap(SKPoint at)
    {
        if (password && at.X > W - Side) Secret = !Secret;
        return base.OnTap(at);
    }
}

/// <summary>Something that is chosen elsewhere: from a list, on another page. It looks like a field.</summary>
public sealed class ChoiceField(string name, Icon icon, string value = "") : Pressable
{
    public string Value { get; set { field = value; Invalidate(); } } = value;

    /// <summary>A country whose flag stands in place of the symbol.</summary>
    public string Flag { get; set { field = value; Invalidate(); } } = "";

    protected override SKSize Measure(float available) => new(available, Space.Field);

    protected override void Draw(SKCanvas canvas)
    {
        FieldFace.Paint(canvas, Box, name, Flag == "" ? icon : null, Enabled, Marked || Held);
        FieldFace.PaintChoice(canvas, Box, Value, Enabled, Hovered);
        if (Flag != "") Look.Flag.Draw(canvas, 17, H / 2 - 15, 45, Flag);
    }
}

/// <summary>What all fields have in common: a well with a symbol and a small name.</summary>
static class FieldFace
{
    public const float Left = 76, Top = 38;

    public static void Paint(SKCanvas canvas, SKRect r, string name, Icon? icon, bool enabled, bool lit, bool wrong = false)
    {
        const float corner = Space.SmallCorner + 2;
        var color = wrong ? Palette.Red.Lighter(.2f) : !enabled ? Palette.Off : lit ? Palette.Lime : Palette.Quiet;
        canvas.Box(r, corner, Palette.Well);
        canvas.Outline(r, corner, wrong ? Palette.Red : lit ? Palette.Lime : Palette.Edge, lit ? 3 : wrong ? 2.5f : 1.5f);
        if (icon is { } symbol) canvas.Icon(symbol, 39, Math.Min(r.Height, Space.Field) / 2, 32, color);
        if (name == "") return;
        var (shown, style) = Texts.Fit(name, Letter.Label.In(color), r.Width - Left - 60);
        canvas.Text(shown, Left, 25, style);
    }

    /// <summary>What has been chosen, and the sign that there is more to choose.</summary>
    public static void PaintChoice(SKCanvas canvas, SKRect r, string value, bool enabled, bool hovered, bool open = false)
    {
        if (hovered && enabled) canvas.Box(r, Space.SmallCorner + 2, SKColors.White.Faint(.05f));
        var (shown, style) = Texts.Fit(value, Letter.Name.In(enabled ? Palette.Text : Palette.Off), r.Width - Left - 62);
        canvas.Text(shown, Left, 53, style);
        canvas.Icon(open ? Icon.ChevronUp : Icon.ChevronDown, r.Width - 32, r.MidY, 34, Palette.Quiet);
    }
}
