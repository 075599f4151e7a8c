/*
 * Asks whether to sell a player, with the assistant's advice above the question. Build puts the
 * price panel and two buttons into the dialog; one button only leaves, the other leaves and then
 * runs the action given by the caller. The advice and both prices are fixed text, while the name
 * and the jersey come from the player.
 */
namespace Vantrel.Game;

/// <summary>The assistant says what to think of, the dialog asks.</summary>
sealed class SellPopup(SamplePlayer player, Action sell) : PopupView
{
    protected override Node Build() => new Column
    {
        Children =
        [
            new Message("Arjun is your best batter, and his form is rising. I would wait a week, manager: his price will go up.", Mood.Thinking),
            new Dialog($"Sell {player.Name}?", "He goes to the auction for 24 hours. You can't take him back once somebody has bid.", Price(),
                new Button("Sell", ButtonKind.Danger) { Grow = 1, Icon = Icon.Gavel, Pressed = Sell },
                new Button("Keep him") { Grow = 1, Icon = Icon.Heart, Pressed = Leave }),
        ],
    };

    /// <summary>
    /// Leaves first, so the popup has been told to go before the caller's action opens or changes
    /// anything.
    /// </summary>
    void Sell()
    {
        Leave();
        sell();
    }

    Panel Price() => new()
    {
        Tone = Tone.Well,
        Padding = Space.Medium,
        Children =
        [
            new Row
            {
                // The middle column grows, which pushes the worth to the right edge.
                Gap = Space.Medium,
                Children =
                [
                    new JerseyView(player.Club.Kit, 96, $"{player.Number}"),
                    new Column
                    {
                        Grow = 1,
                        Gap = Space.Tiny,
                        Children = [new Label("Lowest price", Letter.Label), new Amount(Currency.Money, "1,900,000", Letter.Figure)],
                    },
                    new Column
                    {
                        Cross = Cross.End,
                        Gap = Space.Tiny,
                        Children = [new Label("Worth", Letter.Label), new Label("2.4M", Letter.Figure.In(Palette.Quiet))],
                    },
                ],
            },
        ],
    };
}
