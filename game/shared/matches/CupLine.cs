/*
 * Builds a pressable panel once, in the constructor, and afterwards changes only the words in its
 * paragraph, through Text.
 */
namespace Vantrel.Game;

/// <summary>Shows what happens next in a cup, and opens the cup's page when pressed.</summary>
public sealed class CupLine : PressableArea
{
    readonly Paragraph paragraph = new("", TextStyles.Name) { Grow = 1 };

    public CupLine()
    {
        Corner = Space.Corner;
        var contents = new Row
        {
            Gap = Space.Medium,
            Children =
            [
                new IconView(Icon.Tournament, Palette.GoldLight, 48),
                paragraph,
                new IconView(Icon.ChevronRight, Palette.Text, 36),
            ],
        };
        Add(new Panel { Tone = Tone.Match, Child = contents });
    }

    /// <summary>
    /// Kept only in the paragraph, so reading it returns what is displayed. It is empty until a
    /// caller sets it.
    /// </summary>
    public string Text
    {
        get => paragraph.Text;
        set => paragraph.Text = value;
    }
}
