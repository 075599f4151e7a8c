namespace Vantrel.Game;

/// <summary>Says that nobody pays here.</summary>
public sealed class PracticeMoney : Panel
{
    readonly Label words = new("No real money is taken.", Letter.Note);

    public PracticeMoney()
    {
        (Tone, Corner, Padding) = (Tone.Well, Space.SmallCorner, new Inset(Space.Medium, Space.Small));
        Add(new Row
        {
            Gap = Space.Medium,
            Children =
            [
                new Drawn((canvas, r) => PracticeNote.Draw(canvas, r.MidX, r.MidY, 84)) { Width = 88, Height = 54 },
                new Column
                {
                    Grow = 1,
                    Children =
                    [
                        new Label("Practice money", Letter.SmallName.In(Palette.Lime)),
                        words,
                    ],
                },
            ],
        });
    }

    /// <summary>What else there is to know.</summary>
    public string Rule { set => words.Text = "No real money is taken. " + value; }
}
