/*
 * Builds a page once and then only moves parts of it. The constructor assembles the node tree and
 * keeps the purse, the card row and the scrolling column in fields; the callback from OnStart adds
 * up the frame times and sets these nodes' offsets and scale as sine waves of the total. Cards and
 * table rows derive their figures from their index alone.
 */
namespace Vantrel.Bench;

/// <summary>A full page of the game in which all moves at once: player cards, a long table, the purse.</summary>
sealed class SquadPage : Node
{
    const int Cards = 11, Clubs = 18;

    readonly Purse purse = new(Currency.Money, "128,450");
    /// <summary>
    /// Card uses its number as an index into Jersey.Kits, so Cards must not exceed the number of
    /// kits.
    /// </summary>
    readonly Row cards = new() { Gap = Space.Medium, Height = 352, Children = [.. Enumerable.Range(0, Cards).Select(Card)] };
    readonly Column list;
    float time;

    public SquadPage()
    {
        list = new Column
        {
            Gap = Space.Medium,
            Padding = Space.Edge,
            Anchor = new(0, 0),
            Width = Screen.PageWidth,
            Children = [new Heading("Your squad", "All players"), cards, new Heading("Premier League", "Fixtures"), Table()],
        };
        Children =
        [
            new Backdrop(),
            new Column { Children = [new TopBar("Harbour Hawks", "Level 12", purse), new Node { Grow = 1, Clips = true, Child = list }, new Menu()] },
        ];
    }

    protected override void OnStart() => this.EachFrame(seconds =>
    {
        time += seconds;
        // Swings between -1580 and -20, with a full cycle in about 7 seconds (2π / 0.9).
        cards.Offset = new(-800 + 780 * MathF.Sin(time * .9f), 0);
        // Swings between -820 and -20 in about 9 seconds, so the two movements drift out of step.
        list.Offset = new(0, -420 + 400 * MathF.Sin(time * .7f));
        purse.Scale = 1 + .1f * MathF.Sin(time * 6);
    });

    static Panel Card(int number) => new()
    {
        Width = 228,
        Tone = (Tone)(number % 5),
        Cross = Cross.Center,
        Children =
        [
            new JerseyView(Jersey.Kits[number], 130, $"{number * 7 + 4}"),
            new Label($"Player {number}", Letter.Name),
            new Stars(number % 5 + .5f),
            new Bar(.4f + number * .05f, Palette.Orange),
            new Bar(.9f - number * .05f, Palette.Cyan),
            new Bar(.6f, Palette.Green),
        ],
    };

    /// <summary>
    /// Place counts from 0: the first four rows are marked, and the last column falls from 1.84 to
    /// -1.56.
    /// </summary>
    static Panel Table() => new()
    {
        Gap = 0,
        Children = [.. Enumerable.Range(0, Clubs).Select(place => new ListRow
        {
            Height = 58,
            Lit = place == 1,
            Even = place % 2 == 0,
            Mark = place < 4 ? Palette.Lime : null,
            Children =
            [
                new Label($"{place + 1}", Letter.SmallFigure) { Width = 34, Align = .5f }, new CrestView(place, 44),
                new Label($"Club of the town {place}", Letter.SmallName) { Grow = 1 },
                new Label($"{14 - place / 2}", Letter.SmallFigure) { Width = 50, Align = .5f },
                new Label($"{place / 2}", Letter.SmallFigure) { Width = 50, Align = .5f },
                new Label($"{1.84f - place * .2f:0.00}", Letter.SmallFigure) { Width = 80, Align = .5f },
            ],
        })],
    };
}
