namespace Vantrel.Game;

/// <summary>One of two answers to a question, as a large button with a picture.</summary>
sealed class AnswerButton : Pressable
{
    const float ButtonHeight = 330;
    const float PictureSize = 150;

    readonly string name,
        note;
    readonly Action<SKCanvas, float, float, float> draw;

    /// <param name="draw">Draws the picture, given the coordinates of its centre and its size.</param>
    public AnswerButton(string name, string note, Action<SKCanvas, float, float, float> draw)
    {
        this.name = name;
        this.note = note;
        this.draw = draw;
        Name = name;
        Grow = 1;
        IsCached = true;
        Bleed = Space.Shadow;
    }

    protected override bool OnKey(KeyPress key) => PromptPanel.ShowFocusFirst(this, key) || base.OnKey(key);

    protected override SKSize Measure(float available) => new(available, ButtonHeight);

    protected override FocusOutline? FocusOutline => new(Box, Space.Corner);

    protected override void Draw(SKCanvas canvas)
    {
        var r = Box.Moved(0, IsPressed ? 3 : 0);
        canvas.Shadow(r, Space.Corner, Palette.Night.Opacity(.5f), 20, 6);
        canvas.Box(r, Space.Corner, Fill.Vertical(Palette.RaisedTop.Lighter(IsHovered ? .14f : 0), Palette.RaisedLow));
        canvas.Outline(r, Space.Corner, Fill.Vertical(SKColors.White.Opacity(.4f), SKColors.White.Opacity(.08f)), 2);
        // without a note, the picture is larger
        float line = note == "" ? 62 : 92;
        float size = PictureSize + 92 - line;
        draw(canvas, r.MidX, r.Top + size / 2 + Space.Large, size);
        canvas.Text(name, r.MidX, r.Bottom - line, TextStyles.BigTitle, .5f, shadow: true);
        var (shown, style) = Texts.Fit(note, TextStyles.Note, W - 2 * Space.Medium);
        canvas.Text(shown, r.MidX, r.Bottom - 46, style, .5f);
    }
}
