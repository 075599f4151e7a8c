/*
 * Builds one touchable board with an icon, two texts and an arrow; the texts stay empty until Show
 * sets them.
 */
namespace Vantrel.Game;

/// <summary>A line about a finished match, which leads to it.</summary>
public sealed class PlayedLine : Touchable
{
    readonly Paragraph words = new("", Letter.SmallName.Sized(19).In(Palette.Cream)) { Grow = 1, Lines = 2, WrappedSize = 16 };
    readonly Label way = new("", Letter.SmallButton.Sized(20).In(Palette.Gold));

    public PlayedLine(Icon sign)
    {
        // Show doesn't change this, so the owner has to activate the line as well as fill it.
        Active = false;
        Add(new Board
        {
            Padding = new Inset(12, 0),
            Child = new Row
            {
                Height = 46, Gap = Space.Small,
                Children = [new Symbol(sign, Palette.Gold, 26), words, way, new Symbol(Icon.ChevronRight, Palette.Gold, 26)],
            },
        });
    }

    public void Show(string text, string leadsTo) => (words.Text, way.Text) = (text, leadsTo);
}
