/*
 * Shows sample controls on five tabs, with fixed texts and figures instead of game data. Build
 * connects the tabs to a deck and gives the deck one entry for each content method, wrapped in a
 * long page. The content methods are static and share no state: what a press changes lives in
 * local variables that the handlers capture. List stacks parts below each other and Line sets them
 * side by side.
 */
namespace Vantrel.Game;

/// <summary>The parts that pages are made of, each in its states, to be tried.</summary>
public sealed class PartsScreen : KeyScreen
{
    /// <summary>
    /// The order has to match the array of content methods in Build, because tabs and deck are
    /// matched by position and not by name.
    /// </summary>
    public readonly Tabs Views = new(
        ("Buttons", Icon.GestureTapButton),
        ("To fill in", Icon.FormTextbox),
        ("Figures", Icon.ChartBar),
        ("Messages", Icon.MessageText),
        ("Wheel", Icon.ShipWheel));

    readonly Deck deck = new() { Grow = 1 };

    protected override Node Build()
    {
        Views.Changed += deck.Show;
        // Later is handed a function and not a finished page, so this loop builds no content
        // itself. Each round has its own content variable, so each function keeps its own method.
        foreach (var content in new[] { Buttons, Inputs, Figures, Messages, Luck }) deck.Add(new Later(() => Page.Long(content())));
        return Page.Of(Bar("Parts", "What pages are made of"), null, Views, deck);
    }

    static Column List(params Node[] parts) => new() { Gap = Space.Medium, Children = parts };

    static Row Line(params Node[] parts) => new() { Gap = Space.Medium, Children = parts };

    /// <summary>
    /// The buttons get no Pressed handler here: they are shown for their kinds, sizes, icons, costs
    /// and the state of being off.
    /// </summary>
    static Column Buttons() => List(
        new Heading("Main buttons", "One lime button a page"),
        new Button("Play now") { Icon = Icon.Play, Height = Space.MainButton },
        Line(new Button("Secondary", ButtonKind.Secondary) { Grow = 1 }, new Button("Gold", ButtonKind.Gold) { Grow = 1, Icon = Icon.Gift }),
        Line(new Button("Danger", ButtonKind.Danger) { Grow = 1, Icon = Icon.Delete }, new Button("Off") { Grow = 1, Enabled = false }),
        new Button("Train") { Cost = (Currency.Money, "12,000"), Icon = Icon.Dumbbell },
        new Heading("Small ones"),
        Line(
            new Button("Follow", ButtonKind.Secondary) { Small = true, Icon = Icon.Plus },
            new Button("Buy", ButtonKind.Gold) { Small = true, Cost = (Currency.Glintcoins, "5") },
            new Button("Off") { Small = true, Enabled = false }),
        Line(
            new IconButton(Icon.Bell) { News = 3 },
            new IconButton(Icon.Cog),
            new IconButton(Icon.Close),
            new IconButton(Icon.Share) { Enabled = false },
            new Purse(Currency.Money, "2.45M")),
        new Heading("Signs"),
        Line(
            new Pill("Batter", Palette.Gold) { Icon = Icon.Cricket },
            new Pill("You lead", Palette.Lime) { Filled = true },
            new Pill("Outbid", Palette.Red) { Filled = true },
            new Stars(3.5f)),
        Line(
            new Medal(Icon.Cricket, Palette.Green),
            new Medal(Icon.Gavel, Palette.Violet),
            new Amount(Currency.Reputation, "1,840"),
            new Amount(Currency.Glintcoins, "320")));

    /// <summary>
    /// Fields are filled differently to show their states: one with a hint and a limit, one with an
    /// error, one for a password, one with three lines. Initializers assign in written order, so
    /// the option fields have their Options before Chosen picks one.
    /// </summary>
    static Column Inputs()
    {
        var volume = new ValueSlider { Value = .6f };
        return List(
            new Field("Manager", Icon.Account) { Hint = "How others will know you", Limit = 24 },
            new Field("Club name", Icon.ShieldHalfFull) { Text = "Harbour Hawks", Error = "Another club has this name" },
            new Field("Password", Icon.Lock, password: true) { Text = "silly mid on" },
            new Field("", Icon.Magnify) { Hint = "Search for players" },
            new Field("Message", Icon.MessageText) { Hint = "Say something to your league", Lines = 3 },
            Line(
                new OptionField("Bowling", Icon.Baseball) { Options = ["Pace", "Seam", "Off spin", "Leg spin", "Left-arm spin"], Chosen = 2, Grow = 1 },
                new OptionField("Country", Icon.Earth) { Options = ["Ireland", "New Zealand", "Sri Lanka"], Flagged = true, Chosen = 1, Grow = 1 }),
            new Panel
            {
                Children =
                [
                    new Switch("Sounds") { On = true }, new Switch("Match reminders"), new Switch("Only on a phone") { Enabled = false },
                    new Label("Volume", Letter.Label), volume,
                    new Label("Age, from and to", Letter.Label), new ValueRange { From = 16, To = 40, Step = 1, Low = 19, High = 27 },
                ],
            });
    }

    static Column Figures()
    {
        // Five names, one for each of the five figures that Fill passes to Show.
        var overs = new BarChart("1", "2", "3", "4", "5") { Lit = 3 };
        // The ratings that Fill passes run from 1340 to 1530, so they all lie above this lowest
        // value.
        var rating = new LineChart { Lowest = 1300 };
        var count = new Counter(Letter.BigScore, AppHelper.formatNumber, 1482);
        var more = new Button("Win a match", ButtonKind.Secondary) { Small = true };
        // Gives both charts their figures, shifted by a bonus from 0 to 4. With 4 the bars are 10,
        // 11, 12, 17 and 13, so the fourth stays the highest, and the last rating is 1482 + 48 =
        // 1530.
        void Fill(int bonus)
        {
            overs.Show([6 + bonus, 11, 4 + bonus * 2, 17, 9 + bonus]);
            rating.Show([1340, 1362, 1355, 1401, 1398, 1436, 1430, 1482 + bonus * 12]);
        }
        // Captured by the handler below, so it goes on counting from press to press for as long as
        // this content lives.
        int wins = 0;
        more.Pressed = () =>
        {
            // The remainder makes the bonus go 1, 2, 3, 4, 0 and round again, which keeps the
            // charts within their range however often the button is pressed.
            Fill(++wins % 5);
            // Adds to the counter's own value, so unlike the charts it doesn't start again after
            // five presses.
            count.CountTo(count.Value + 24);
        };
        // Fills the charts before the first press. With a bonus of 0 the last rating is 1482, the
        // number that the counter starts from.
        Fill(0);
        return List(
            new Panel { Children = [new Heading("Runs an over"), overs] },
            new Panel { Children = [new Heading("Rating"), rating, new Row { Children = [count, new Spacer(), more] }] },
            new Panel
            {
                Children =
                [
                    new Row
                    {
                        Along = .5f,
                        Gap = Space.Large,
                        Children =
                        [
                            new Ring("Batting", 84, Palette.Gold),
                            new Ring("Bowling", 79, Palette.Cyan),
                            new Ring("Fielding", 71, Palette.Green),
                            new LoadingMark(),
                        ],
                    },
                ],
            });
    }

    static Column Messages()
    {
        var list = new Rows<ListRow>
        {
            Empty = new EmptyList(
                "No player is on your list yet. Mark one with the star, and he will wait for you here.",
                new Button("Find players", ButtonKind.Secondary) { Small = true, Icon = Icon.Magnify }),
        };
        // Shows no items, so that the list has its Empty part to present. The row filler has
        // nothing to do, and int merely gives the items a type.
        list.Show(Array.Empty<int>(), (_, _) => { });
        var explained = new Button("Explained", ButtonKind.Secondary)
        {
            Grow = 1,
            Tip = () => new Hint("A bubble tells what a thing is for, while the mouse rests on it.", "Hint"),
        };
        var guided = new Button("Show me", ButtonKind.Secondary) { Grow = 1 };
        // Set after the button is made, because the handler uses the variable guided itself, which
        // its own initializer can't do. Screen is read at the press, when the button is on a
        // screen. The tutorial points at the neighbouring button, not at this one.
        guided.Pressed = () => guided.Screen!.Above.Add(new InPageTutorial(
            new("Press this button, and you will see what bubbles are for.", explained) { vessi_mood = Mood.Pointing, navigate_by_clicking_element_on_page = true }));
        return List(
            new Message("Welcome back, manager! The squad is rested, and the pitch looks fast today.", Mood.Happy),
            Line(explained, guided),
            new Panel { Children = [new Heading("Followed players"), list] });
    }

    /// <summary>
    /// The wheel without a match: the result is only called out over the place that holds it, and
    /// nothing is counted.
    /// </summary>
    static Column Luck()
    {
        var wheel = new Wheel(
            new("4", .2f, Palette.Blue), new("1", .17f, Palette.Green), new("W", .08f, Palette.Red), new("2", .16f, Palette.Cyan),
            new("0", .11f, Palette.Off), new("6", .13f, Palette.Violet), new("1", .15f, Palette.Green)) { Anchor = new(.5f, .5f) };
        var place = new Node { Height = 700, Children = [wheel] };
        wheel.Spin.Pressed = () =>
        {
            int part = Random.Shared.Next(wheel.Parts.Length);
            // Off until both the turn and the shout have ended, so a second press can't send the
            // wheel elsewhere in between.
            wheel.Spin.Enabled = false;
            // The steps are chained with Then because the handler isn't async: the shout waits for
            // the wheel, and the button waits for the shout.
            wheel.SpinTo(part).Then(() => Shout.Over(place, wheel.Parts[part].Name, wheel.Parts[part].Color).Then(() => wheel.Spin.Enabled = true));
        };
        return List(new Heading("The wheel", "The wider, the likelier"), place);
    }
}
