namespace Vantrel.Look;

/// <summary>Longer text, in paragraphs. If the first line of a paragraph is a question, it becomes a heading.</summary>
public sealed class Explanation : Column
{
    public Explanation() => Gap = Space.Medium;

    public string Text
    {
        set
        {
            DestroyChildren();
            foreach (string part in value.Split("\n\n"))
            {
                int end = part.IndexOf('\n');
                bool asks = end > 0 && part[end - 1] == '?';
                if (!asks)
                    Add(CreateParagraph(part));
                else
                    Add(
                        new Column
                        {
                            Gap = Space.Tiny,
                            Children =
                            [
                                CreateParagraph(part[..end], TextStyles.SmallName),
                                CreateParagraph(part[(end + 1)..]),
                            ],
                        }
                    );
            }
        }
    }

    static Paragraph CreateParagraph(string text, TextStyle? style = null) =>
        new(text, style ?? TextStyles.Body.In(Palette.Muted)) { MaxLines = int.MaxValue };
}
