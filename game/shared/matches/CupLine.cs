namespace Vantrel.Game;

/// <summary>Tells how a cup continues, and opens the cup's page when pressed.</summary>
public sealed class CupLine : Touchable
{
    readonly Paragraph words = new("", Letter.Name) { Grow = 1 };

    public CupLine()
    {
        Corner = Space.Corner;
        Add(new Panel
        {
            Tone = Tone.Match,
            Child = new Row
            {
                Gap = Space.Medium,
                Children = [new Symbol(Icon.Tournament, Palette.GoldLight, 48), words, new Symbol(Icon.ChevronRight, Palette.Text, 36)],
            },
        });
    }

    public string Text { get => words.Text; set => words.Text = value; }
}
