namespace Vantrel.Game;

/// <summary>The five-over ladder: the tier, today's goal, and three opponents to choose from.</summary>
public sealed class LadderScreen : KeyScreen
{
    const float OwnBatting = .84f, OwnBowling = .79f;
    const int NewOpponents = 5;

    sealed record Rival(SampleClub Club, string Manager, string Word, string Points, float Batting, float Bowling, SKColor Color);

    static readonly Rival[] rivals =
    [
        new(Sample.Larks, "Mateo Rossi · 1,420", "Easier", "+12", .58f, .49f, Palette.Green),
        new(Sample.Forge, "Hanna Lindqvist · 1,490", "Even", "+24", .82f, .74f, Palette.Gold),
        new(Sample.Comets, "Dev Kapoor · 1,575", "Harder", "+41", .93f, .88f, Palette.Red),
        new(Sample.Lanterns, "Aoife Byrne · 1,398", "Easier", "+10", .52f, .61f, Palette.Green),
        new(Sample.Oaks, "Samuel Mensah · 1,477", "Even", "+22", .79f, .83f, Palette.Gold),
        new(Sample.Royals, "Priya Raghunathan · 1,634", "Harder", "+47", .96f, .91f, Palette.Red),
    ];

    public readonly Purse Glintcoins = new(Currency.Glintcoins);
    public readonly Button NewOpponentsButton = new("New opponents", ButtonKind.Secondary)
    {
        Icon = Icon.Refresh,
        Cost = (Currency.Glintcoins, $"{NewOpponents}"),
        Small = true,
        Grow = 1,
    };

    readonly Column opponents = new() { Grow = 1, Gap = Space.Medium };
    int first;

    protected override Node Build()
    {
        Show();
        Glintcoins.Show(320);
        NewOpponentsButton.Pressed = () =>
        {
            Glintcoins.CountTo(Glintcoins.Value - NewOpponents);
            first = (first + 3) % rivals.Length;
            Show();
        };
        return Page.Of(
            Bar("5-over ladder", "Season ends in 3 days", Glintcoins),
            Page.Foot(NewOpponentsButton),
            Tier(),
            Goal(),
            new Heading("Choose an opponent", "White mark: your squad"),
            opponents);
    }

    void Show()
    {
        opponents.DestroyChildren();
        for (int i = 0; i < 3; i++)
        {
            var panel = opponents.Add(Opponent(rivals[first + i], main: i == 1));
            (panel.Offset, panel.Alpha) = (new(60, 0), 0);
            panel.MoveTo(default, .35f, delay: i * .08f);
            panel.FadeTo(1, .35f, delay: i * .08f);
        }
    }

    static GroundPanel Tier() => new()
    {
        Shade = .6f,
        Children =
        [
            new Row
            {
                Gap = Space.Large,
                Children =
                [
                    new Drawn((canvas, r) => LevelBadge.Draw(canvas, r.MidX, r.MidY, 206, 4, "II")) { Width = 170, Height = 180 },
                    new Column
                    {
                        Grow = 1,
                        Gap = Space.Small,
                        Children =
                        [
                            new Row
                            {
                                Children =
                                [
                                    new Label("Gold II", Letter.Title) { Shadow = true },
                                    new Spacer(),
                                    new Pill("Rank 212", Palette.Text) { Icon = Icon.Podium },
                                ],
                            },
                            new Row
                            {
                                Gap = Space.Small,
                                Cross = Cross.End,
                                Children =
                                [
                                    new Label("1,482", Letter.BigScore) { Shadow = true },
                                    new Label("rating", Letter.Note.In(Palette.Text)) { Shift = new(0, -12) },
                                ],
                            },
                            new Bar(.82f, Palette.Gold) { Height = 16 },
                            new Label("18 more for Gold III and a kit bag", Letter.Note.In(Palette.Text)),
                        ],
                    },
                ],
            },
        ],
    };

    static Panel Goal() => new()
    {
        Padding = new Inset(Space.Medium + 4, Space.Medium),
        Children =
        [
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    new Column { Grow = 1, Gap = 2, Children = [new Label("Win 5 today", Letter.Name), new Label("3 won, 2 to go", Letter.Note)] },
                    new Steps(3, 5, Look.Tier.Silver) { Width = 330, Height = 60 },
                ],
            },
        ],
    };

    Panel Opponent(Rival rival, bool main) => new()
    {
        Grow = 1,
        Along = .5f,
        Tone = main ? Tone.Lit : Tone.Normal,
        Children =
        [
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    new CrestView(rival.Club.Crest, 104),
                    new Column
                    {
                        Grow = 1,
                        Gap = Space.Small,
                        Children =
                        [
                            new Column
                            {
                                Children =
                                [
                                    new Label(rival.Club.Name, Letter.Name),
                                    new Label(rival.Manager, Letter.Note.In(main ? Palette.Text : Palette.Quiet)),
                                ],
                            },
                            Strength("Bat", rival.Batting, OwnBatting, Palette.Gold),
                            Strength("Bowl", rival.Bowling, OwnBowling, Palette.Cyan),
                        ],
                    },
                    new Column
                    {
                        Width = 160,
                        Gap = Space.Small,
                        Cross = Cross.Center,
                        Children =
                        [
                            new Row
                            {
                                Gap = Space.Small,
                                Children =
                                [
                                    new Pill(rival.Word, rival.Color) { Filled = true },
                                    new Label(rival.Points, Letter.Figure.In(Palette.Gold)),
                                ],
                            },
                            new Button("Play", main ? ButtonKind.Primary : ButtonKind.Secondary)
                            {
                                Width = 160,
                                Icon = Icon.Play,
                                Height = 80,
                                Pressed = () => Open("match"),
                            },
                        ],
                    },
                ],
            },
        ],
    };

    static Row Strength(string name, float value, float own, SKColor color) => new()
    {
        Gap = Space.Small,
        Children =
        [
            new Label(name, Letter.Label) { Width = 46 },
            new Bar(value, color) { Grow = 1, Notch = own },
            new Label($"{value * 100:0}", Letter.SmallFigure) { Width = 32, Align = 1 },
        ],
    };
}
