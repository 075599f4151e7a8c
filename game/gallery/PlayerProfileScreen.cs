/*
 * Shows a sample player as a card, four tabs of details and a foot with buttons to sell and to
 * train. Build connects everything: tabs to the deck, skills to Choose, the sell button to a popup
 * that can lead on to the auction, and the train button to the purse and the chosen skill. The
 * skills are the state that matters: exactly one of them trains at any time, and Train relies on
 * finding it. Each skill keeps its own level and progress and rewrites its note when they change.
 */
namespace Vantrel.Game;

/// <summary>One player: what he is worth, how he is, what he can do, and what to do with him.</summary>
public sealed class PlayerProfileScreen : KeyScreen
{
    /// <summary>
    /// Used for the button's label as well as for what a press takes from the purse, so the two
    /// can't differ.
    /// </summary>
    const int TrainingCost = 12_000;

    /// <summary>
    /// In the same order as the content methods that Build adds to the deck.
    /// </summary>
    public readonly Tabs Views = new(("Skills", Icon.ChartBar), ("Career", Icon.History), ("Traits", Icon.LightningBolt), ("Contract", Icon.FileSign));
    public readonly Button SellButton = new("Sell", ButtonKind.Secondary) { Icon = Icon.Gavel, Width = 216, Height = Space.MainButton };
    public readonly Button TrainButton = new("Train")
    {
        Icon = Icon.Dumbbell,
        Cost = (Currency.Money, AppHelper.formatNumber(TrainingCost)),
        Grow = 1,
        Height = Space.MainButton,
    };
    public readonly Purse Money = new(Currency.Money);

    /// <summary>The page starts with the question whether to sell the player.</summary>
    public bool Selling { get; init; }

    readonly SamplePlayer player = Sample.Mehra;
    readonly Deck deck = new() { Grow = 1 };
    /// <summary>
    /// One skill has to start with Trains set, because the train button looks for it and doesn't
    /// expect to find none. The last number is the progress to the next level, from 0 to 1.
    /// </summary>
    readonly Skill[] skills =
    [
        new(Icon.Speedometer, Palette.Gold, "Against pace", 18, .93f) { Trains = true }, new(Icon.RotateRight, Palette.Orange, "Against spin", 14, .42f),
        new(Icon.Flash, Palette.Violet, "Power", 16, .65f), new(Icon.Target, Palette.Cyan, "Placement", 15, .2f),
        new(Icon.Run, Palette.Green, "Running", 12, .78f), new(Icon.HandBackRight, Palette.Blue, "Catching", 9, .5f),
    ];

    protected override Node Build()
    {
        Views.Changed += deck.Show;
        foreach (var skill in skills) skill.Pressed = () => Choose(skill);
        // Passes the methods themselves, so this loop doesn't call them.
        foreach (var content in new[] { Skills, Career, Traits, Contract }) deck.Add(new Later(content));
        // The popup gets the way to the auction as a callback, so it needs to know nothing of this
        // page.
        SellButton.Pressed = () => Screen!.Above.Add(new SellPopup(player, () => Open("auction")));
        Money.Show(2_450_000);
        TrainButton.Pressed = () =>
        {
            // The first press takes the purse from 2,450,000 to 2,438,000.
            Money.CountTo(Money.Value - TrainingCost);
            // Never null, as the list starts with one training skill and Choose always leaves one.
            Array.Find(skills, skill => skill.Trains)!.Train();
        };
        return Page.Of(Bar("Player", "3 of 18 in the squad", Money), Page.Foot(SellButton, TrainButton), Card(), Views, deck);
    }

    protected override void OnStart()
    {
        base.OnStart();
        // Presses the button rather than opening the popup directly, so both ways share one
        // handler. Build has to have set that handler by now.
        if (Selling) SellButton.Press();
    }

    /// <summary>
    /// Sets every skill, not just the chosen one: this turns off the one before and keeps exactly
    /// one training. Pressing the chosen skill again leaves it chosen.
    /// </summary>
    void Choose(Skill chosen)
    {
        foreach (var skill in skills) skill.Trains = skill == chosen;
    }

    Panel Card()
    {
        // Icon and name of the role come from the role itself; the third value isn't needed here.
        var (icon, role, _) = player.Role.Look();
        return new()
        {
            Tone = Tone.Gold,
            Scene = Rays,
            Padding = new Inset(Space.Medium, Space.Medium, Space.Large, Space.Medium),
            Children =
            [
                new Row
                {
                    Gap = Space.Large,
                    Children =
                    [
                        new Node
                        {
                            Width = 252,
                            Height = 276,
                            Children =
                            [
                                new JerseyView(player.Club.Kit, 226, $"{player.Number}") { Anchor = new(.6f, .8f) },
                                new Label($"{player.Rating}", Letter.BigScore) { Shadow = true, Anchor = new(0, 0), Shift = new(8, -6) },
                            ],
                        },
                        new Column
                        {
                            Grow = 1,
                            Gap = Space.Small,
                            Children =
                            [
                                new Label(player.Name, Letter.Title) { Shadow = true },
                                new Row
                                {
                                    Gap = Space.Small,
                                    Children =
                                    [
                                        new Pill(role, Palette.Gold) { Filled = true, Icon = icon },
                                        new Label($"Age {player.Age} · Right-hand", Letter.Note.In(Palette.Text)),
                                    ],
                                },
                                new Row
                                {
                                    Gap = Space.Small,
                                    Children =
                                    [
                                        new Stars(4.5f, 29),
                                        new Spacer(),
                                        new Label("Worth", Letter.Label.In(Palette.Text.Faint(.8f))),
                                        new Amount(Currency.Money, "2.4M", Letter.Figure),
                                    ],
                                },
                                Condition("Form", "Great", .86f, Palette.Lime),
                                Condition("Fitness", "92%", .92f, Palette.Cyan),
                            ],
                        },
                    ],
                },
            ],
        };
    }

    /// <summary>
    /// Draws behind the card's content twelve rays around a fixed point, and then a glow over their
    /// middle. The point doesn't follow the size of the card.
    /// </summary>
    static void Rays(SKCanvas canvas, SKRect r)
    {
        const float x = 166, y = 170;
        // Twelve steps of 30 degrees make the full circle. A ray is 160 wide at a distance of 560,
        // about 16 degrees, which leaves gaps of about 14. The using ends each turn before the
        // next begins, so the angles don't add up.
        for (int i = 0; i < 12; i++)
            using (canvas.At(x, y, turn: i * 30)) canvas.Shape("M0,0 L-80,-560 L80,-560 Z", SKColors.White.Faint(.09f));
        canvas.Disc(x, y, 210, Fill.Glow(Palette.GoldLight.Faint(.85f), Palette.GoldLight.Faint(0)));
    }

    /// <summary>
    /// The word and the bar's value are passed separately, so a text such as 92% has to be kept
    /// equal to its .92 by the caller.
    /// </summary>
    static Column Condition(string name, string word, float value, SKColor color) => new()
    {
        Gap = Space.Tiny,
        Children =
        [
            new Row { Children = [new Label(name, Letter.Label.In(Palette.Text.Faint(.8f))), new Spacer(), new Label(word, Letter.SmallFigure.In(color))] },
            new Bar(value, color),
        ],
    };

    static Panel List(Node head, IEnumerable<Node> rows) => new() { Gap = Space.Tiny, Padding = Space.Small, Children = [head, .. rows] };

    /// <summary>
    /// The width of 52 is also that of the figure in each skill, so that the levels stand below
    /// their heading.
    /// </summary>
    Panel Skills() => List(new TableHead(new("Skill"), new("Level", 52)), skills);

    /// <summary>
    /// The average is a text of its own and can't be had from the other columns: it divides runs by
    /// dismissals, not by matches. In season 14, 612 runs at 51.0 mean 12 dismissals in 15 matches.
    /// </summary>
    static Panel Career()
    {
        (string Season, int Matches, int Runs, string Average)[] seasons =
        [
            ("Season 14", 15, 612, "51.0"),
            ("Season 13", 18, 540, "36.0"),
            ("Season 12", 18, 488, "34.9"),
            ("Season 11", 16, 301, "23.2"),
            ("Season 10", 9, 122, "17.4"),
            ("Youth", 12, 377, "37.7"),
        ];
        return List(
            new TableHead(new("Season"), new("Matches", 96), new("Runs", 84), new("Average", 96)),
            seasons.Select((season, i) => Line(i, season.Season, $"{season.Matches}", $"{season.Runs}", season.Average)));
    }

    /// <summary>
    /// The column counts the figures without the name, so column 1 is Runs with 84 and the others
    /// have 96, as in the heading of Career. A change there needs the same change here. The
    /// contract's single figure is column 0 and gets 96.
    /// </summary>
    static ListRow Line(int i, string name, params string[] figures) => new()
    {
        Grow = 1,
        Even = i % 2 == 0,
        Children =
        [
            new Label(name, Letter.Name) { Grow = 1 },
            .. figures.Select((figure, column) => new Label(figure, Letter.Figure) { Width = column == 1 ? 84 : 96, Align = .5f }),
        ],
    };

    static Column Traits()
    {
        static Panel Trait(Icon icon, SKColor color, string name, string effect, int level) => new()
        {
            Grow = 1,
            Along = .5f,
            Children =
            [
                new Row
                {
                    Gap = Space.Medium,
                    Children =
                    [
                        new Medal(icon, color, 72),
                        new Column { Grow = 1, Gap = Space.Tiny, Children = [new Label(name, Letter.Name), new Paragraph(effect, Letter.Note) { Lines = 2 }] },
                        new Stars(level, 22),
                    ],
                },
            ],
        };

        return new()
        {
            Gap = Space.Medium,
            Children =
            [
                Trait(Icon.Fire, Palette.Red, "Finisher", "Hits harder in the last two overs", 4),
                Trait(Icon.WeatherNight, Palette.Violet, "Night owl", "Sees the ball better under floodlights", 3),
                Trait(Icon.AccountHeart, Palette.Green, "Mentor", "Young batters beside him learn faster", 2),
            ],
        };
    }

    /// <summary>
    /// The rows are written out one by one, so the 0 and 1 that shade them in turn are given by
    /// hand.
    /// </summary>
    static Panel Contract() => List(new Heading("Until the end of season 16"),
    [
        Line(0, "Wage a week", "8,400"),
        Line(1, "Bonus for a hundred", "5,000"),
        Line(0, "Bonus for going up", "20,000"),
        Line(1, "Lowest fee", "1.9M"),
        Line(0, "Happy here", "94%"),
    ]);

    /// <summary>A skill with the way to its next level; the chosen one is trained.</summary>
    sealed class Skill : Touchable
    {
        /// <summary>
        /// The part of a level that one training adds. As it is below 1, a training raises the
        /// level once at most.
        /// </summary>
        const float Session = .09f;

        readonly ListRow row = new() { Gap = Space.Medium };
        readonly Label note = new("", Letter.Note.In(Palette.Lime)), figure;
        readonly Bar bar;
        int level;

        public Skill(Icon icon, SKColor color, string name, int level, float toNext)
        {
            (Name, Grow, this.level, bar) = (name, 1, level, new Bar(toNext, color));
            // Here level is the parameter, which hides the field of the same name; later changes
            // go through the field.
            figure = new Label($"{level}", Letter.Figure) { Width = 52, Align = .5f };
            row.Add(new Medal(icon, color, 50));
            row.Add(new Column { Grow = 1, Gap = Space.Small, Children = [new Row { Children = [new Label(name, Letter.Name), new Spacer(), note] }, bar] });
            row.Add(figure);
            Add(row);
        }

        public bool Trains
        {
            get;
            set
            {
                // Stored before Tell is called, because Tell reads Trains to decide whether there
                // is a note.
                field = row.Lit = value;
                figure.Style = Letter.Figure.In(value ? Palette.Lime : Palette.Text);
                Tell();
            }
        }

        /// <summary>
        /// Adds one session to the bar and carries what is left over into the next level. From .93
        /// the sum is 1.02: the bar fills up, the level goes from 18 to 19, and the bar starts
        /// again and ends at .02.
        /// </summary>
        public void Train()
        {
            float to = bar.Value + Session;
            // A sum of exactly 1 counts as a full level and goes the other way. Tell waits for the
            // bar, since it works from the bar's value.
            if (to < 1) bar.FillTo(to).Then(Tell);
            else bar.FillTo(1, .4f).Then(() =>
            {
                // Raised only once the bar is full, so the new number appears together with the
                // emptied bar.
                level++;
                (figure.Text, bar.Value, figure.Scale) = ($"{level}", 0, 1.8f);
                // The figure has just been set to 1.8 times its size, and bounces back to normal
                // from there.
                figure.ScaleTo(1, .5f, Ease.Bounce);
                bar.FillTo(to - 1).Then(Tell);
            });
        }

        /// <summary>
        /// Called whenever Trains is set and after each training, so the note follows both.
        /// </summary>
        void Tell()
        {
            // Rounded up, because a session begun counts as a whole one: at .93, .07 / .09 gives
            // 1, and at .42, .58 / .09 is about 6.4 and gives 7.
            int sessions = (int)MathF.Ceiling((1 - bar.Value) / Session);
            note.Text = !Trains ? "" : sessions == 1 ? "Level up after 1 session" : $"Level up after {sessions} sessions";
        }
    }
}
