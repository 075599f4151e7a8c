/*
 * Draws a rank beside a podium icon on a translucent box whose width follows the text, so a new
 * Text invalidates the content.
 */
namespace Vantrel.Game;

/// <summary>A button that shows a rank, and opens the ranking when pressed.</summary>
public sealed class RankButton : Pressable
{
    public RankButton() => TouchMargin = Space.Medium;

    public string Text
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                InvalidateContent();
            }
        }
    } = "";

    /// <summary>
    /// Must agree with the offsets in Draw: the text starts at 40, which leaves 16 of the 56 as the
    /// right margin.
    /// </summary>
    protected override SKSize Measure(float available) =>
        new(Texts.MeasureWidth(Text, TextStyles.Label.WithColor(Palette.Text)) + 56, 40);

    float BackgroundOpacity
    {
        get
        {
            // Checked before hovering, so that a press shows even under the pointer.
            if (IsPressed)
                return .4f;
            return IsHovered ? .32f : .24f;
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawBox(Bounds, 12, SKColors.White.WithOpacity(BackgroundOpacity));
        canvas.DrawOutline(Bounds, 12, SKColors.White.WithOpacity(.25f), 1.5f);
        canvas.DrawIcon(Icon.Podium, 22, H / 2, 24, Palette.Text);
        canvas.DrawText(Text, 40, H / 2, TextStyles.Label.WithColor(Palette.Text));
    }
}
