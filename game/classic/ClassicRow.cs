namespace Vantrel.Game;

/// <summary>
/// A short line on a panel: an icon, text, and figures on the right. Pressing it opens the related page.
/// </summary>
public sealed class ClassicRow : PressableRow
{
    const float RowHeight = 48;

    /// <param name="sign">The node in front of the text, such as an icon.</param>
    public ClassicRow(Node sign, string text, params Node[] figures)
        : this() => Show(sign, text, figures);

    public ClassicRow(params Node[] parts)
    {
        Corner = Space.Tiny;
        Height = RowHeight;
        Gap = Space.Small;
        Padding = new Inset(Space.Tiny, 0, Space.Small, 0);
        Contents = parts;
    }

    /// <summary>
    /// Replaces the contents of the row. Long text wraps onto a second line in a smaller font, unless the row is too
    /// short for that.
    /// </summary>
    public void Show(Node sign, string text, params Node[] figures)
    {
        Name = text;
        Contents = [sign, CreateText(text), .. figures];
    }

    Node CreateText(string text)
    {
        var style = TextStyles.SmallName.WithSize(19);
        bool canWrap = Height >= RowHeight;
        if (!canWrap)
            return new Label(text, style) { Grow = 1 };
        return new Paragraph(text, style)
        {
            Grow = 1,
            MaxLines = 2,
            WrappedSize = 16.5f,
        };
    }
}
