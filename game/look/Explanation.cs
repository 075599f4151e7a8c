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
                Add(CreatePart(part));
        }
    }

    /// <summary>Creates a paragraph. If its first line is a question, that line becomes a heading.</summary>
    static Node CreatePart(string text)
    {
        int firstLineEnd = text.IndexOf('\n');
        bool startsWithQuestion = firstLineEnd > 0 && text[firstLineEnd - 1] == '?';
        if (!startsWithQuestion)
            return CreateParagraph(text);
        string question = text[..firstLineEnd];
        string answer = text[(firstLineEnd + 1)..];
        return new Column
        {
            Gap = Space.Tiny,
            Children = [CreateParagraph(question, TextStyles.SmallName), CreateParagraph(answer)],
        };
    }

    static Paragraph CreateParagraph(string text, TextStyle? style = null) =>
        new(text, style ?? TextStyles.Body.WithColor(Palette.Muted)) { MaxLines = int.MaxValue };
}
