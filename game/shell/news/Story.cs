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
        var last = events[^1];
        long totalMoney = events.Sum(line => (long)line.Money);

        var icon = new IconView(last.Icon, last.Color, 44);
        var text = new Paragraph(last.Text, TextStyles.SmallName) { MaxLines = 2 };
        var note = new Label($"Latest of {Quantity.Of(events.Length, last.Noun)}", TextStyles.Note)
        {
            Active = events.Length > 1,
        };
        var money = new Amount(Currency.Money, Format.Money(totalMoney)) { Active = totalMoney > 0 };
        return new() { Gap = Space.Medium, Children = [icon, new Column { Grow = 1, Children = [text, note] }, money] };
    }
}
