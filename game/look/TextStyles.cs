namespace Vantrel.Look;

/// <summary>All text styles: italic condensed capitals for titles and scores, condensed letters for figures and labels, Inter for text to read.</summary>
public static class TextStyles
{
    public static readonly TextStyle Huge = new(Face.NumbersItalic, 112, Palette.Text, 0, true);
    public static readonly TextStyle BigScore = new(Face.NumbersItalic, 64, Palette.Text);
    public static readonly TextStyle Score = new(Face.NumbersItalic, 56, Palette.Text);
    public static readonly TextStyle SmallScore = new(Face.NumbersItalic, 45, Palette.Text);
    public static readonly TextStyle BigTitle = new(Face.NumbersItalic, 44, Palette.Text, .3f, true);
    public static readonly TextStyle Title = new(Face.NumbersItalic, 36, Palette.Text, .3f, true);
    public static readonly TextStyle Heading = new(Face.NumbersItalic, 29, Palette.Text, .3f, true);

    public static readonly TextStyle Figure = new(Face.Numbers, 34, Palette.Text);
    public static readonly TextStyle SmallFigure = new(Face.Numbers, 25, Palette.Text);
    public static readonly TextStyle Button = new(Face.Numbers, 30, Palette.Text, .4f, true);
    public static readonly TextStyle SmallButton = new(Face.Numbers, 24, Palette.Text, .4f, true);
    public static readonly TextStyle Label = new(Face.Numbers, 20, Palette.Muted, .7f, true);

    public static readonly TextStyle Name = new(Face.TextBold, 23, Palette.Text);
    public static readonly TextStyle SmallName = new(Face.TextBold, 21, Palette.Text);
    public static readonly TextStyle Body = new(Face.Text, 22, Palette.Text);
    public static readonly TextStyle Note = new(Face.TextMedium, 20.5f, Palette.Muted);
    public static readonly TextStyle SmallNote = new(Face.TextMedium, 20, Palette.Muted);
}
