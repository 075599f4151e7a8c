namespace Vantrel.Game;

/// <param name="Money">What it has brought.</param>
sealed record StoryLine(Icon Icon, SKColor Color, string Text, int Money = 0);

/// <summary>What has happened while the manager was away, told at once: the latest of it line by line.</summary>
sealed class StoryPopup(IReadOnlyList<StoryLine> lines) : PopupView
{
    const int MostLines = 10;

    /// <summary>He wants to see how his club stands now.</summary>
    public bool Goes { get; private set; }

    protected override Node Build()
    {
        int before = lines.Count - MostLines;
        return new Dialog(new Column
        {
            Gap = Space.Medium,
            Children =
            [
                new Label("While you were away", Letter.BigTitle) { Align = .5f },
                new Label($"{Quantity.Of(before, "more thing")}, and then:", Letter.Note) { Align = .5f, Active = before > 0 },
                .. lines.TakeLast(MostLines).Select(Row),
            ],
        }, new Button("OK", ButtonKind.Secondary) { Grow = 1, Pressed = Leave }, new Button("To the league") { Grow = 1.3f, Pressed = Go });
    }

    void Go()
    {
        Goes = true;
        Leave();
    }

    static Row Row(StoryLine line) => new()
    {
        Gap = Space.Medium,
        Children =
        [
            new Symbol(line.Icon, line.Color, 44), new Paragraph(line.Text, Letter.SmallName) { Grow = 1, Lines = 2 },
            new Amount(Currency.Money, Format.Money(line.Money)) { Active = line.Money > 0 },
        ],
    };
}
