namespace Vantrel.Game;

/// <summary>A note that things are paid for with practice money, so that no real money is taken.</summary>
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

    /// <summary>A sentence to add to the note, such as "One pack a day."</summary>
    public string Rule { set => words.Text = "No real money is taken. " + value; }
}
