namespace Vantrel.Look;

/// <summary>A longer text in paragraphs. If the first line of a paragraph is a question, it is set off as a heading.</summary>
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
                if (!asks) Add(Words(part));
                else Add(new Column { Gap = Space.Tiny, Children = [Words(part[..end], Letter.SmallName), Words(part[(end + 1)..])] });
            }
        }
    }

    static Paragraph Words(string text, TextStyle? style = null) => new(text, style ?? Letter.Body.In(Palette.Quiet)) { Lines = int.MaxValue };
}
