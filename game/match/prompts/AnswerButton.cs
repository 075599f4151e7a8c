/*
 * Shows a choice as a raised box with a picture, a name and a note that may be empty. The picture
 * comes from a callback, so the layout here knows nothing of what is drawn. Draw places everything
 * relative to one box, which DrawBox paints first so that the rest lies on top.
 */
namespace Vantrel.Game;

/// <summary>One of two answers to a question, as a large button with a picture.</summary>
sealed class AnswerButton : Pressable
{
    const float ButtonHeight = 330;
    const float PictureSize = 150;
    const float NoteHeight = 30;

    readonly string name,
        note;
    readonly Action<SKCanvas, float, float, float> drawPicture;

    /// <param name="drawPicture">Draws the picture, given the coordinates of its centre and its size.</param>
    public AnswerButton(string name, string note, Action<SKCanvas, float, float, float> drawPicture)
    {
        this.name = name;
        this.note = note;
        this.drawPicture = drawPicture;
        Name = name;
        Grow = 1;
        IsCached = true;
        Bleed = Space.Shadow;
    }

    /// <summary>
    /// The base class gets the key only if PromptPanel returns false for it.
    /// </summary>
    protected override bool OnKey(KeyPress key) => PromptPanel.ShowFocusFirst(this, key) || base.OnKey(key);

    protected override SKSize Measure(float available) => new(available, ButtonHeight);

    protected override FocusOutline? FocusOutline => new(Bounds, Space.Corner);

    protected override void Draw(SKCanvas canvas)
    {
        // Picture, name and note all hang from this box, so a press moves them down by 3 together.
        var box = Bounds.Moved(0, IsPressed ? 3 : 0);
        DrawBox(canvas, box);

        // without a note, the picture is larger, and the name is further down
        float noteHeight = note == "" ? 0 : NoteHeight;
        // The height of a missing note goes to the picture: 150 + 30 - 30 = 150 with a note, 150 +
        // 30 - 0 = 180 without.
        float pictureSize = PictureSize + NoteHeight - noteHeight;
        drawPicture(canvas, box.MidX, box.Top + pictureSize / 2 + Space.Large, pictureSize);
        canvas.DrawText(name, box.MidX, box.Bottom - 62 - noteHeight, TextStyles.BigTitle, .5f, shadow: true);
        var (fittedNote, noteStyle) = Texts.Fit(note, TextStyles.Note, W - 2 * Space.Medium);
        canvas.DrawText(fittedNote, box.MidX, box.Bottom - 46, noteStyle, .5f);
    }

    void DrawBox(SKCanvas canvas, SKRect box)
    {
        var topColor = Palette.RaisedTop.Lighten(IsHovered ? .14f : 0);
        var edge = Fill.Vertical(SKColors.White.WithOpacity(.4f), SKColors.White.WithOpacity(.08f));
        canvas.DrawShadow(box, Space.Corner, Palette.Night.WithOpacity(.5f), blur: 20, down: 6);
        canvas.DrawBox(box, Space.Corner, Fill.Vertical(topColor, Palette.RaisedLow));
        canvas.DrawOutline(box, Space.Corner, edge, width: 2);
    }
}
