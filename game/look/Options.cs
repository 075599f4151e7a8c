namespace Vantrel.Look;

/// <summary>A line of a list of which one is chosen.</summary>
public sealed class Option : Pressable
{
    public Option() => Height = Space.Touch;

    public string Text { get; set { field = value; Invalidate(); } } = "";
    public bool Lit { get; set { field = value; Invalidate(); } }

    protected override void Draw(SKCanvas canvas)
    {
        Panel.Paint(canvas, Box, Lit ? Tone.Lit : Tone.Well, Space.SmallCorner);
        if (Hovered || Held) canvas.Box(Box, Space.SmallCorner, SKColors.White.Faint(Held ? .16f : .08f));
        if (Marked) canvas.Outline(Box, Space.SmallCorner, SKColors.White, 3);
        var (shown, style) = Texts.Fit(Text, Letter.Name, W - 2 * Space.Large);
        canvas.Text(shown, Space.Large, H / 2, style);
    }
}

/// <summary>One of several texts, chosen from a list that opens below the field.</summary>
public sealed class OptionField(string name, Icon icon) : DropDown
{
    protected override SKSize Measure(float available) => new(available, Space.Field);

    protected override Pressable BuildOption(string text, bool chosen) => new Option { Text = text, Lit = chosen };

    protected override Bubble BuildList() => new OptionList();

    protected override void Draw(SKCanvas canvas)
    {
        FieldFace.Paint(canvas, Box, name, icon, Enabled, Marked || Held || Open);
        FieldFace.PaintChoice(canvas, Box, Text, Enabled, Hovered, Open);
    }
}

sealed class OptionList : Bubble
{
    public OptionList() => (Padding, Bleed, Cross) = (Space.Small, Space.Shadow, Cross.Stretch);

    protected override void Draw(SKCanvas canvas) => Panel.Paint(canvas, Box, Tone.Normal);
}
