namespace Vantrel.Game;

/// <summary>Explains that the manager pays with practice money, not with real money.</summary>
public sealed class PracticeMoneyPanel : Panel
{
    const string UsualNote = "No real money involved.";

    readonly Label note = new(UsualNote, TextStyles.Note);

    public PracticeMoneyPanel()
    {
        Tone = Tone.Well;
        Corner = Space.SmallCorner;
        Padding = new Inset(Space.Medium, Space.Small);
        var banknote = new DrawnNode((canvas, r) => PracticeBanknote.Draw(canvas, r.MidX, r.MidY, 84))
        {
            Width = 88,
            Height = 54,
        };
        var texts = new Column
        {
            Grow = 1,
            Children = [new Label("Practice money", TextStyles.SmallName.WithColor(Palette.Lime)), note],
        };
        Add(new Row { Gap = Space.Medium, Children = [banknote, texts] });
    }

    /// <summary>A sentence to add to the note, such as "One pack a season."</summary>
    public string Rule
    {
        set => note.Text = $"{UsualNote} {value}";
    }
}
