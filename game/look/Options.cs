namespace Vantrel.Look;

/// <summary>A line of a list of which one is chosen.</summary>
public sealed class Option : Pressable
{
    public Option() => Height = Space.Touch;

    public string Text { get; set { field = value; Invalidate(); } } = "";
    public bool Lit { get; set { field = value; Invalidate(); } }

    /// <summary>The text is a country's name, and its flag stands before it.</summary>
    public bool Flagged { get; set { field = value; Invalidate(); } }

    protected override void Draw(SKCanvas canvas)
    {
        Panel.Paint(canvas, Box, Lit ? Tone.Lit : Tone.Well, Space.SmallCorner);
        if (Hovered || Held) canvas.Box(Box, Space.SmallCorner, SKColors.White.Faint(Held ? .16f : .08f));
        if (Marked) canvas.Outline(Box, Space.SmallCorner, SKColors.White, 3);
        float left = Flagged ? FieldFace.Left : Space.Large;
        if (Flagged) Flag.Draw(canvas, 16, H / 2 - 15, 45, Text);
        var (shown, style) = Texts.Fit(Text, Letter.Name, W - left - Space.Medium);
        canvas.Text(shown, left, H / 2, style);
    }
}

/// <summary>One of several texts, chosen from a list that opens below the field.</summary>
public sealed class OptionField(string name, Icon icon) : DropDown
{
    /// <summary>The options are countries, and have their flags.</summary>
    public bool Flagged { get; init; }

    protected override SKSize Measure(float available) => new(available, Space.Field);

    protected override Pressable BuildOption(string text, bool chosen) => new Option { Text = text, Lit = chosen, Flagged = Flagged };

    protected override Bubble BuildList() => new OptionList();

    protected override void Draw(SKCanvas canvas)
    {
        FieldFace.Paint(canvas, Box, name, Flagged && Chosen >= 0 ? null : icon, Enabled, Marked || Held || Open);
        if (Flagged && Chosen >= 0) Flag.Draw(canvas, 17, H / 2 - 15, 45, Text);
        FieldFace.PaintChoice(canvas, Box, Text, Enabled, Hovered, Open);
    }
}

sealed class OptionList : Bubble
{
    public OptionList() => (Padding, Bleed, Cross) = (Space.Small, Space.Shadow, Cross.Stretch);

    protected override void Draw(SKCanvas canvas) => Panel.Paint(canvas, Box, Tone.Normal);
}
