namespace Vantrel.Game;

/// <param name="Of">What it is the end of, such as a season.</param>
/// <param name="Money">What it has brought.</param>
sealed record StoryLine(Icon Icon, SKColor Color, string Text, string Of, int Money = 0);

/// <summary>What has happened while the manager was away, told at once. After weeks, only the last season counts, and the last cup.</summary>
sealed class StoryPopup(IReadOnlyList<StoryLine> lines) : PopupView
{
    const int MostLines = 10;

    /// <summary>He wants to see how his club stands now.</summary>
    public bool Goes { get; private set; }

    protected override Node Build() => new Dialog(new Column
    {
        Gap = Space.Medium,
        Children =
        [
            new Label("While you were away", Letter.BigTitle) { Align = .5f },
            .. lines.Count > MostLines ? lines.GroupBy(line => line.Of).Select(alike => Row([.. alike])) : lines.Select(line => Row([line])),
        ],
    }, new Button("OK", ButtonKind.Secondary) { Grow = 1, Pressed = Leave }, new Button("To the league") { Grow = 1.3f, Pressed = Go });

    void Go()
    {
        Goes = true;
        Leave();
    }

    /// <summary>The last of them, and what they have brought together.</summary>
    static Row Row(StoryLine[] alike)
    {
        var (line, money) = (alike[^1], alike.Sum(one => (long)one.Money));
        return new()
        {
            Gap = Space.Medium,
            Children =
            [
                new Symbol(line.Icon, line.Color, 44),
                new Column
                {
                    Grow = 1,
                    Children =
                    [
                        new Paragraph(line.Text, Letter.SmallName) { Lines = 2 },
                        new Label($"The last of {Quantity.Of(alike.Length, line.Of)}", Letter.Note) { Active = alike.Length > 1 },
                    ],
                },
                new Amount(Currency.Money, Format.Money(money)) { Active = money > 0 },
            ],
        };
    }
}
