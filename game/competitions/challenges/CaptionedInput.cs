namespace Vantrel.Game;

/// <summary>An input with a small caption above it, and a note beside the caption.</summary>
public abstract class CaptionedInput : Column
{
    protected readonly Label Note = new("", TextStyles.SmallNote) { Grow = 1, Align = 1 };

    protected CaptionedInput(string caption)
    {
        Gap = Space.Tiny;
        Add(
            new Row
            {
                Gap = Space.Medium,
                Padding = new Inset(4, 0),
                Children = [new Label(caption, TextStyles.Label), Note],
            }
        );
    }
}
