namespace Vantrel.Look;

/// <summary>
/// All text styles: italic condensed capitals for titles and scores, condensed letters for figures and labels, Inter
/// for running text.
/// </summary>
public static class TextStyles
{
    const float TinySize = 18;

    public static readonly TextStyle Huge = new(FontFace.NumbersItalic, 112, Palette.Text, 0, true);
    public static readonly TextStyle BigScore = new(FontFace.NumbersItalic, 64, Palette.Text);
    public static readonly TextStyle Score = new(FontFace.NumbersItalic, 56, Palette.Text);
    public static readonly TextStyle SmallScore = new(FontFace.NumbersItalic, 45, Palette.Text);
    public static readonly TextStyle BigTitle = new(FontFace.NumbersItalic, 44, Palette.Text, .3f, true);
    public static readonly TextStyle Title = new(FontFace.NumbersItalic, 36, Palette.Text, .3f, true);
    public static readonly TextStyle Heading = new(FontFace.NumbersItalic, 29, Palette.Text, .3f, true);

    public static readonly TextStyle Figure = new(FontFace.Numbers, 34, Palette.Text);
    public static readonly TextStyle SmallFigure = new(FontFace.Numbers, 25, Palette.Text);
    public static readonly TextStyle Button = new(FontFace.Numbers, 30, Palette.Text, .4f, true);
    public static readonly TextStyle SmallButton = new(FontFace.Numbers, 24, Palette.Text, .4f, true);
    public static readonly TextStyle Label = new(FontFace.Numbers, 20, Palette.Muted, .7f, true);

    public static readonly TextStyle Name = new(FontFace.TextBold, 23, Palette.Text);
    public static readonly TextStyle SmallName = new(FontFace.TextBold, 21, Palette.Text);
    public static readonly TextStyle Body = new(FontFace.Text, 22, Palette.Text);
    public static readonly TextStyle Note = new(FontFace.TextMedium, 20.5f, Palette.Muted);
    public static readonly TextStyle SmallNote = new(FontFace.TextMedium, 20, Palette.Muted);

    // The smallest text. On a laptop, whose window is 700 pixels high, its letters are still 10 pixels in size.
    public static readonly TextStyle TinyLabel = Label.WithSize(TinySize);
    public static readonly TextStyle TinyNote = SmallNote.WithSize(TinySize);
}
