namespace Vantrel.Game;

/// <param name="Noun">A noun for the kind of event, such as "season". In a long summary, lines with the same noun are
/// combined.</param>
/// <param name="Money">The club money that the manager has received for the event.</param>
sealed record StoryLine(Icon Icon, SKColor Color, string Text, string Noun, int Money = 0);

/// <summary>
/// A summary of what happened while the manager was away. If it would be too long, only the last event of each kind is
/// shown, such as the last season.
/// </summary>
sealed class StoryPopup(IReadOnlyList<StoryLine> lines) : PopupView
{
    const int MaxLines = 10;

    /// <summary>Whether the manager has pressed the button that leads to the league.</summary>
    public bool IsAccepted { get; private set; }

    protected override Node Build() =>
        new Dialog(
            new Column
            {
                Gap = Space.Medium,
                Children = [new Label("While you were away", TextStyles.BigTitle) { Align = .5f }, .. CreateRows()],
            },
            new Button("OK", ButtonKind.Secondary) { Grow = 1, Pressed = ClosePopup },
            new Button("To the league") { Grow = 1.3f, Pressed = Accept }
        );

    void Accept()
    {
        IsAccepted = true;
        ClosePopup();
    }

    IEnumerable<Row> CreateRows()
    {
        if (lines.Count <= MaxLines)
            return lines.Select(line => CreateRow([line]));
        return lines.GroupBy(line => line.Noun).Select(sameKind => CreateRow([.. sameKind]));
    }

    /// <summary>Shows the last of several events of the same kind, and the total money from all of them.</summary>
    static Row CreateRow(StoryLine[] events)
    {
        var line = events[^1];
        long money = events.Sum(item => (long)item.Money);
        return new()
        {
            Gap = Space.Medium,
            Children =
            [
                new IconView(line.Icon, line.Color, 44),
                new Column
                {
                    Grow = 1,
                    Children =
                    [
                        new Paragraph(line.Text, TextStyles.SmallName) { MaxLines = 2 },
                        new Label($"Latest of {Quantity.Of(events.Length, line.Noun)}", TextStyles.Note)
                        {
                            Active = events.Length > 1,
                        },
                    ],
                },
                new Amount(Currency.Money, Format.Money(money)) { Active = money > 0 },
            ],
        };
    }
}
