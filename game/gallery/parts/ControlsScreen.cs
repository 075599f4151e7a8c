/*
 * Lets the building blocks of pages be tried out, sorted into tabs. Build pairs each tab with a
 * function that creates a column of sample controls, and wraps the call in a LazyNode and a
 * scrollable page. Most columns are plain arrangements with invented values. The figures, messages
 * and wheel also react to presses, through handlers that capture the local variables of the method
 * that creates them, so their state belongs to that one column and not to the screen.
 */
namespace Vantrel.Game;

/// <summary>Shows the controls from which pages are built, so that they can be tried out.</summary>
public sealed class ControlsScreen : GalleryScreen
{
    /// <summary>
    /// The order has to match the parts array in Build, because a tab and its content are matched
    /// by position alone.
    /// </summary>
    public readonly Tabs Tabs = new(
        ("Buttons", Icon.GestureTapButton),
        ("Fields", Icon.FormTextbox),
        ("Choices", Icon.ViewCarousel),
        ("Lists", Icon.FormatListBulleted),
        ("Figures", Icon.ChartBar),
        ("Compare", Icon.ScaleBalance),
        ("Messages", Icon.MessageText),
        ("Wheel", Icon.ShipWheel)
    );

    protected override Node Build()
    {
        // Holds functions rather than finished columns, so that a column is built only when its
        // function is called. There must be one for each entry of Tabs, in the same order: the
        // fourth, "Lists", belongs to ListControls.Create.
        Func<Column>[] parts =
        [
            CreateButtons,
            CreateInputs,
            CreateChoices,
            ListControls.Create,
            CreateFigures,
            CreateComparisons,
            CreateMessages,
            CreateWheels,
        ];
        // Tabs is used twice: as the bar itself and as the maker of the contents that it switches
        // between. Each lambda captures its own part, so a LazyNode that runs later still creates
        // the right column.
        return Page.Create(
            CreateBar("Parts", "What pages are made of"),
            null,
            Tabs,
            Tabs.CreateContents([.. parts.Select(part => new LazyNode(() => Page.Scrollable(part())))])
        );
    }

    /// <summary>
    /// Stacks the parts of a tab with the common gap; CreateLine does the same side by side. Using
    /// both keeps the spacing equal on the tabs.
    /// </summary>
    static Column CreateList(params Node[] parts) => new() { Gap = Space.Medium, Children = parts };

    static Row CreateLine(params Node[] parts) => new() { Gap = Space.Medium, Children = parts };

    /// <summary>
    /// Shows the button kinds with and without icon, price and the disabled state. No Pressed
    /// handler is set here, so these buttons are for looks only. Prices and amounts are passed as
    /// finished text, such as "12,000", and not as numbers to be formatted.
    /// </summary>
    static Column CreateButtons() =>
        CreateList(
            new Heading("Main buttons", "One lime button per page"),
            new Button("Play now") { Icon = Icon.Play, Height = Space.MainButton },
            CreateLine(
                new Button("Secondary", ButtonKind.Secondary) { Grow = 1 },
                new Button("Gold", ButtonKind.Gold) { Grow = 1, Icon = Icon.Gift }
            ),
            CreateLine(
                new Button("Danger", ButtonKind.Danger) { Grow = 1, Icon = Icon.Delete },
                new Button("Off") { Grow = 1, Enabled = false }
            ),
            new Button("Train") { Cost = (Currency.Money, "12,000"), Icon = Icon.Dumbbell },
            new Heading("Small buttons"),
            CreateLine(
                new Button("Follow", ButtonKind.Secondary) { Small = true, Icon = Icon.Plus },
                new Button("Buy", ButtonKind.Gold) { Small = true, Cost = (Currency.Glintcoins, "5") },
                new Button("Off") { Small = true, Enabled = false }
            ),
            CreateLine(
                new IconButton(Icon.Bell) { NewsCount = 3 },
                new IconButton(Icon.Cog),
                new IconButton(Icon.Close),
                new IconButton(Icon.Share) { Enabled = false },
                new Purse(Currency.Money, "2.45M")
            ),
            new Heading("Labels"),
            CreateLine(
                new Pill("Batsman", Palette.Gold) { Icon = Icon.Cricket },
                new Pill("You lead", Palette.Lime) { Filled = true },
                new Pill("Outbid", Palette.Red) { Filled = true },
                new StarRating(3.5f)
            ),
            CreateLine(
                new IconBadge(Icon.Cricket, Palette.Green),
                new IconBadge(Icon.Gavel, Palette.Violet),
                new Amount(Currency.Reputation, "1,840"),
                new Amount(Currency.Glintcoins, "320")
            )
        );

    /// <summary>
    /// Puts the fields into states that otherwise need typing: filled, empty with a hint, and
    /// rejected with an error. The error is set by hand and doesn't come from a check of the name.
    /// MoneyField gets bare digits, unlike the amounts on the buttons tab. The preset ages 19 and
    /// 27 lie within the slider's limits of 16 and 40.
    /// </summary>
    static Column CreateInputs()
    {
        var volume = new ValueSlider { Value = .6f };
        return CreateList(
            new TextField("Manager", Icon.Account) { Hint = "How others will know you", MaxLength = 24 },
            new TextField("Club name", Icon.ShieldHalfFull)
            {
                Text = "Harbour Hawks",
                Error = "Another club has this name",
            },
            CreateLine(
                new TextField("Password", Icon.Lock, password: true) { Text = "silly mid on", Grow = 1 },
                new MoneyField("Highest price") { Text = "2400000", Grow = 1 }
            ),
            new TextField("", Icon.Magnify) { Hint = "Search for players" },
            new TextField("Message", Icon.MessageText) { Hint = "Say something to your league", Lines = 3 },
            CreateLine(
                new DropdownField("Bowling", Icon.Baseball)
                {
                    Options = ["Fast", "Medium", "Off spin", "Leg spin", "Left-arm spin"],
                    SelectedIndex = 2,
                    Grow = 1,
                },
                new DropdownField("Country", Icon.Earth)
                {
                    Options = ["Ireland", "New Zealand", "Sri Lanka"],
                    SelectedIndex = 1,
                    Grow = 1,
                }
            ),
            new Panel
            {
                Children =
                [
                    new Switch("Sounds") { IsOn = true },
                    new Switch("Match reminders"),
                    new Switch("Only on a phone") { Enabled = false },
                    new Label("Volume", TextStyles.Label),
                    volume,
                    new Label("Age range", TextStyles.Label),
                    new ValueRangeSlider
                    {
                        Minimum = 16,
                        Maximum = 40,
                        Step = 1,
                        Low = 19,
                        High = 27,
                    },
                ],
            }
        );
    }

    static Column CreateChoices()
    {
        var steps = new StepTabs("Eleven", "Batting", "Bowling");
        // The count is set by a call, not by an initializer, which is why the steps are created
        // ahead of the list.
        steps.SetMissingCount(2, missing: 3);
        // The last argument turns a value into its caption. The format "0" rounds to whole years,
        // so 26.8 would read "27".
        var age = new LabelledRangeSlider("Age", 16, 40, years => $"{years:0}");
        age.Show(19, 27);
        // The crest tiles are painted by the callback, which gets the number of the tile and its
        // rectangle and draws the crest of that number in the middle. The form levels take their
        // names from FormScale, so a change to the scale reaches this picker without an edit here.
        return CreateList(
            new Heading("Segments", "For a few short options"),
            new SegmentedControl(("Bat", Icon.Cricket), ("Bowl", Icon.Baseball)),
            new Heading("Chips", "For many options"),
            new ChipRow(
                ("Runs", Icon.Cricket),
                ("Wickets", Icon.Baseball),
                ("Sixes", Icon.Fire),
                ("Catches", Icon.HandBackRight),
                ("Fifties", Icon.Star)
            ),
            new Heading("Steps", "To do in order"),
            steps,
            new Heading("Pictures"),
            new TilePicker(9, 96, (canvas, number, r) => Crest.Draw(canvas, r.MidX, r.MidY, 70, number))
            {
                ExtendsToEdges = true,
            },
            new Heading("Limits"),
            age,
            new LevelPicker("Form", Icon.TrendingUp, Palette.Lime, [.. FormScale.Levels.Select(level => level.Name)])
            {
                SelectedIndex = 3,
            },
            CreateLine(
                new CheckBox { IsChecked = true },
                new CheckBox(),
                new ToolButton("Sort", Icon.Sort),
                new ToolButton("Form", Icon.Heart) { IsOn = true },
                new DropdownPill { Options = ["This season", "Last season"], SelectedIndex = 0 }
            )
        );
    }

    static Column CreateComparisons()
    {
        // These controls are created empty and get their figures from the Show calls below, so
        // each needs its call before the column is returned.
        var batting = new ComparisonBars("Batting");
        var wins = new ShareBar("Wins") { IsLarge = true };
        var economy = new Gauge("Economy", 12, 4) { Grow = 1 };
        // The three figures given to Show later stand in the order of these parts: 36 for sixes,
        // 64 for fours, 51 for running. Adding a part calls for another figure there.
        var runs = new ShareRing(
            "How he scores",
            ("sixes", Palette.Violet),
            ("fours", Palette.Cyan),
            ("running", Palette.Gold)
        )
        {
            Grow = 1,
        };
        var web = new SkillRadar { Height = 440 };
        var podium = new Podium();
        // Texts and bar lengths are passed separately, so they have to be kept in step by hand: 19
        // / 23.5 and .73 / .9 are both about .81.
        batting.Show(("23.5", "19"), (.9f, .73f));
        wins.Show(7, 4);
        economy.Show("5.8");
        runs.Show(36, 64, 51);
        web.Show(SampleSquad.Players[0]);
        // Wins are derived from the position, 31, 30 and 29, so the clubs are already in
        // descending order. Take accepts a shorter list of clubs and would then yield fewer
        // entries.
        podium.Show([
            .. Sample
                .Clubs.Take(3)
                .Select(
                    (club, i) =>
                        new PodiumEntry(club.Short, "", $"{31 - i}", "wins", PodiumEntry.Portrait($"logo_{club.Crest}"))
                ),
        ]);
        return CreateList(
            podium,
            new Panel { Children = [batting, wins, new FormLine("WWLTW") { Height = 34 }] },
            new Panel { Children = [CreateLine(economy, runs)] },
            new Panel { Children = [web] }
        );
    }

    /// <summary>Demonstrates the controls that show figures, with invented values.</summary>
    static Column CreateFigures()
    {
        // Lives on after the method returns, because the handler of the button captures it; each
        // new column starts again at 0.
        int wins = 0;
        var runs = new LineChart();
        var count = new Counter(TextStyles.BigScore, Format.Number, 1482);
        var plate = new FlipPlate("0");
        var win = new Button("Win a match", ButtonKind.Secondary) { Small = true };
        // Fills the chart before the first press; otherwise it would have no values until then.
        ShowRuns(0);
        win.Pressed = () =>
        {
            wins++;
            // The remainder keeps the bonus between 0 and 4, so the chart doesn't grow without
            // end: the fifth press brings back the first picture, while the plate goes on to 5.
            ShowRuns(wins % 5);
            // Adds to the value the counter has at the time of the press: from 1482 it runs to
            // 1506.
            count.CountTo(count.Value + 24);
            plate.Text = $"{wins}";
        };
        return CreateList(
            new Panel
            {
                Children =
                [
                    new Heading("Runs per over"),
                    runs,
                    new Row { Gap = Space.Medium, Children = [count, new Spacer(), plate, win] },
                ],
            },
            new Panel
            {
                Children =
                [
                    new Row
                    {
                        Justify = .5f,
                        Gap = Space.Large,
                        Children =
                        [
                            new ValueRing("Batting", 84, Palette.Gold),
                            new ValueRing("Bowling", 79, Palette.Cyan),
                            new ValueRing("Fielding", 71, Palette.Green),
                            new LoadingAnimation(),
                        ],
                    },
                ],
            }
        );

        // Only the first, third and fifth over depend on the bonus, the third twice as much. A
        // bonus of 2 gives 8, 11, 8, 17, 11.
        void ShowRuns(int bonus) => runs.Show([6 + bonus, 11, 4 + bonus * 2, 17, 9 + bonus]);
    }

    static Column CreateMessages()
    {
        var list = new Rows<ListRow>
        {
            WhenEmpty = new EmptyList(
                "No players on your list yet. Mark one with the star, and he'll wait for you here.",
                new Button("Find players", ButtonKind.Secondary) { Small = true, Icon = Icon.Magnify }
            ),
        };
        // Showing no items brings up the WhenEmpty content. The element type is arbitrary, and the
        // callback can stay empty because there is no row to fill.
        list.Show(Array.Empty<int>(), (_, _) => { });
        // Tip is a function, so the hint is created when it is asked for and not along with the
        // button.
        var explained = new Button("Explained", ButtonKind.Secondary)
        {
            Grow = 1,
            Tip = () => new Hint("A bubble tells you what a thing is for when the mouse rests on it.", "Hint"),
        };
        var guided = new Button("Show me", ButtonKind.Secondary) { Grow = 1 };
        // Set in a statement of its own because the lambda refers to guided, which its own
        // initializer can't do. Screen is read at the time of the press, when the button is on a
        // screen; while the column is being built, it may still be null. Each press adds a new
        // tutorial that points to the other button, so both must stay on this page.
        guided.Pressed = () =>
            guided.Screen!.TopLayer.Add(
                new InPageTutorial(
                    new("Press this button, and you'll see what bubbles are for.", explained) { NeedsPress = true }
                )
            );
        return CreateList(
            new AssistantMessage(
                "Welcome back, manager! The squad is rested, and the pitch looks fast today.",
                Mood.Happy
            ),
            CreateLine(explained, guided),
            new Panel { Children = [new Heading("Followed players"), list] }
        );
    }

    static Column CreateWheels()
    {
        // The second value of a segment is its share of the wheel. The shares add up to 1: .2 +
        // .17 + .08 + .16 + .11 + .13 + .15. The name "1" occurs twice, so segments are told apart
        // by index and not by name.
        var wheel = new FortuneWheel(
            new("4", .2f, Palette.Blue),
            new("1", .17f, Palette.Green),
            new("W", .08f, Palette.Red) { IsStriped = true },
            new("2", .16f, Palette.Cyan),
            new("0", .11f, Palette.Disabled),
            new("6", .13f, Palette.Violet),
            new("1", .15f, Palette.Green)
        )
        {
            Anchor = new(.5f, .5f),
        };
        // Gives the wheel a fixed height to be centred in, and is also the node over which Spin
        // shows the result.
        var place = new Node { Height = 700, Children = [wheel] };
        // Assigned after construction, since the button belongs to the wheel and the handler needs
        // both the wheel and Spin.
        wheel.SpinButton.Pressed = () => wheel.Run(Spin);
        return CreateList(new Heading("The wheel", "The wider, the likelier"), place);

        async Task Spin()
        {
            // One index picks both the segment where the wheel stops and the name and colour shown
            // afterwards, so the two agree.
            int number = Random.Shared.Next(wheel.Segments.Length);
            var segment = wheel.Segments[number];
            // Stays off through both animations, so that a press can't start a second spin while
            // the first still turns the wheel or shows its result.
            wheel.SpinButton.Enabled = false;
            // Waits for the wheel to stop before the next step, or the burst would give away the
            // result early.
            await wheel.SpinTo(number).UntilEnded();
            await BurstText.ShowOver(place, segment.Name, segment.Color).UntilEnded();
            wheel.SpinButton.Enabled = true;
        }
    }
}
