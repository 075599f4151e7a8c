namespace Vantrel.Game;

/// <summary>A small name over something to choose.</summary>
public abstract class Captioned : Column
{
    protected readonly Label Note = new("", Letter.SmallNote) { Grow = 1, Align = 1 };

    protected Captioned(string caption)
    {
        Gap = Space.Tiny;
        Add(new Row { Gap = Space.Medium, Padding = new Inset(4, 0), Children = [new Label(caption, Letter.Label), Note] });
    }
}
