namespace Vantrel.Game;

/// <summary>An input with a small caption above it, and a note beside the caption.</summary>
public abstract class Captioned : Column
{
    protected readonly Label Note = new("", Letter.SmallNote) { Grow = 1, Align = 1 };

    protected Captioned(string caption)
    {
        Gap = Space.Tiny;
        Add(new Row { Gap = Space.Medium, Padding = new Inset(4, 0), Children = [new Label(caption, Letter.Label), Note] });
    }
}
