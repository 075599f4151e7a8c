namespace Vantrel.Look;

/// <summary>
/// Text that is centred if it is short, and left-aligned if it is long. Lines that start with a hyphen become a
/// bulleted list.
/// </summary>
public sealed class BulletText : Column
{
    const int MaxCentredLength = 240;

    public BulletText(string text, TextStyle style)
    {
        Gap = Space.Small;
        string[] lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (!lines.Any(IsBullet))
        {
            float align = text.Length > MaxCentredLength ? 0 : .5f;
            Add(new Paragraph(text, style) { Align = align, MaxLines = int.MaxValue });
            return;
        }
        foreach (string line in lines)
            if (IsBullet(line))
                Add(CreateBullet(line[1..].TrimStart(), style, Palette.Lime));
            else
                Add(new Paragraph(line, style.WithColor(Palette.Text)) { MaxLines = int.MaxValue });
    }

    static bool IsBullet(string line) => line.StartsWith('-');

    public static Row CreateBullet(string text, TextStyle style, SKColor dotColor) =>
        new()
        {
            Gap = Space.Small,
            Align = Align.Start,
            Children =
            [
                new IconView(Icon.CircleSmall, dotColor, 28),
                new Paragraph(text, style) { Grow = 1, MaxLines = int.MaxValue },
            ],
        };
}
