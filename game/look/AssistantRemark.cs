namespace Vantrel.Look;

/// <summary>
/// A short remark by the assistant, with her face in a light bubble. It doesn't interrupt the manager.
/// </summary>
public sealed class AssistantRemark : Row
{
    const float FaceSize = 92;

    readonly Paragraph paragraph;

    public AssistantRemark(string text, Mood mood = Mood.Normal)
    {
        Mood = mood;
        IsCached = true;
        Bleed = Space.Shadow;
        IgnoresInput = true;
        Padding = new Inset(FaceSize + Space.Medium + 4, Space.Medium + 2, Space.Large, Space.Medium + 2);
        paragraph = Add(new Paragraph(text, TextStyles.Name.WithColor(Palette.Ink)) { Grow = 1 });
    }

    public string Text
    {
        get => paragraph.Text;
        set => paragraph.Text = value;
    }
    public Mood Mood
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    protected override SKSize Measure(float available)
    {
        var size = base.Measure(available);
        return new(size.Width, Math.Max(FaceSize + Space.Small, size.Height));
    }

    /// <summary>Draws the bubble, with the assistant's face in its lower left corner.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawShadow(Bounds, Space.Corner, Palette.Night.WithOpacity(.75f), blur: 30, down: 8);
        canvas.DrawBox(Bounds, Space.Corner, Fill.Vertical(SKColors.White, Palette.PaperLow));
        canvas.Save();
        canvas.Clip(Bounds, Space.Corner);
        AssistantPicture.DrawFace(canvas, Space.Small, H - FaceSize, FaceSize, Mood);
        canvas.Restore();
    }
}
