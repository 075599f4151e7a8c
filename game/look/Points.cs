namespace Vantrel.Look;

/// <summary>A few words, centred, or a long text, aligned to the left. Lines that begin with a hyphen become the points of a list.</summary>
public sealed class Points : Column
{
    const int FewLetters = 240;

    public Points(string text, TextStyle style)
    {
        Gap = Space.Small;
        string[] lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (!lines.Any(IsPoint))
        {
            Add(new Paragraph(text, style) { Align = text.Length > FewLetters ? 0 : .5f, Lines = int.MaxValue });
            return;
        }
        foreach (string line in lines)
            if (IsPoint(line)) Add(Point(line[1..].TrimStart(), style, Palette.Lime));
            else Add(new Paragraph(line, style.In(Palette.Text)) { Lines = int.MaxValue });
    }

    static bool IsPoint(string line) => line.StartsWith('-');

    public static Row Point(string text, TextStyle style, SKColor dot) => new()
    {
        Gap = Space.Small, Cross = Cross.Start,
        Children = [new Symbol(Icon.CircleSmall, dot, 28), new Paragraph(text, style) { Grow = 1, Lines = int.MaxValue }],
    };
}
