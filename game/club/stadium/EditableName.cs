/*
 * Draws a name with a pencil behind it and reacts visibly to hovering and pressing.
 */
namespace Vantrel.Game;

/// <summary>A name with a pencil icon. The manager can press it to change the name.</summary>
public sealed class EditableName : Pressable
{
    const float PencilSize = 30;

    public string Text
    {
        get;
        set
        {
            // Setting the same name again does nothing, which saves a new measurement and drawing.
            if (field == value)
                return;
            field = value;
            InvalidateContent();
        }
    } = "";

    protected override SKSize Measure(float available)
    {
        // A name 200 wide asks for 200 + 30 + 14 = 244, or less if less is available.
        float width = Texts.MeasureWidth(Text, TextStyles.Title) + PencilSize + 14;
        return new(Math.Min(available, width), 52);
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (IsHovered || IsPressed)
            canvas.DrawBox(Bounds.Grown(6), 14, SKColors.White.WithOpacity(IsPressed ? .2f : .12f));
        float textWidth = Headline.PaintName(canvas, Text, 0, H / 2, W - PencilSize - 12, TextStyles.Title);
        // Follows the name but stays inside the right edge: at width 244 and a name of 200, the
        // smaller of 229 and 228 is taken.
        float pencilX = Math.Min(W - PencilSize / 2, textWidth + 28);
        canvas.DrawIcon(Icon.Pencil, pencilX, H / 2, PencilSize - 4, Palette.Text.WithOpacity(.8f));
    }
}
