namespace Vantrel.Game;

/// <summary>Home: what comes next, what to play now, what there is to earn, and how the club stands.</summary>
public sealed class DashboardScreen : KeyScreen
{
    public readonly Purse Money = new(Currency.Money) { Grow = 1 }, Glintcoins = new(Currency.Glintcoins) { Grow = 1 };
    public readonly Purse Reputation = new(Currency.Reputation, plus: false) { Grow = 1 };

    readonly Countdown untilMatch = new(Letter.Score.Counting, left => $"{left / 3600:00}:{left / 60 % 60:00}:{left % 60:00}") { Shadow = true };

    protected override Node Build()
    {
        Money.Show(2_450_000);
        Glintcoins.Show(320);
        Reputation.Show(1840);
        untilMatch.Start(2 * 3600 + 14 * 60 + 9);
        return Page.Of(
            Header(),
            Places(chosen: 0),
            NextMatch(),
            FiveOverMatch(),
            Tasks(),
            new Row { Grow = 1, Gap = Space.Medium, Cross = Cross.Stretch, Children = [LeaguePlace(), Strengths()] });
    }

    TopGround Header() => new()
    {
        Height = 134,
        Gap = Space.Medium,
        Padding = new Inset(Space.Edge, 0),
        Children =
        [
            new Node { Children = [new CrestView(Sample.Hawks.Crest, 104), new Drawn(Level) { Width = 44, Height = 30, Anchor = new(1, 1), Shift = new(4, 0) }] },
            new Column
            {
                Grow = 1,
                Gap = Space.Small,
                Children =
                [
                    new Row
                    {
                        Gap = Space.Medium,
                        Children =
                        [
                            new Label("Harbour Hawks", Letter.Heading) { Grow = 1 },
                            new Bar(.68f, Palette.Gold) { Width = 96 },
                            new Label("320 to level 25", Letter.Note),
                        ],
                    },
                    new Row { Gap = Space.Small, Children = [Money, Glintcoins, Reputation] },
                ],
            },
        ],
    };

    static void Level(SKCanvas canvas, SKRect r)
    {
        canvas.Box(r, 14, Fill.Down(Palette.GoldLight, Palette.GoldDeep));
        canvas.Outline(r, 14, Palette.PanelLow, 2.5f);
        canvas.Text("24", r.MidX, r.MidY, Letter.Label.In(Palette.Ink), .5f);
    }

    Panel NextMatch() => new()
    {
        Tone = Tone.Match,
        Padding = new Inset(Space.Small, Space.Medium),
        Children =
        [
            new Row
            {
                Children =
                [
                    Side(Sample.Hawks, "4th"),
                    new Column
                    {
                        Grow = 1,
                        Gap = Space.Tiny,
                        Cross = Cross.Center,
                        Children =
                        [
                            new Label("League match · Round 15", Letter.Label.In(Palette.Text.Faint(.85f))),
                            untilMatch,
                            new Button("Set line-up", ButtonKind.Secondary) { Small = true, Icon = Icon.ClipboardList, Pressed = () => Open("player-profile") },
                        ],
                    },
                    Side(Sample.Flames, "5th"),
                ],
            },
        ],
    };

    static Column Side(SampleClub club, string place) => new()
    {
        Width = 176,
        Gap = 2,
        Cross = Cross.Center,
        Children =
        [
            new CrestView(club.Crest, 92),
            new Label(club.Short, Letter.SmallFigure with { Capitals = true }),
            new Label(place, Letter.Note.In(Palette.Text.Faint(.8f))),
        ],
    };

    /// <summary>The one thing to press now: the largest picture and the only lime button.</summary>
    GroundPanel FiveOverMatch() => new()
    {
        Shade = .75f,
        Scene = (canvas, r) =>
        {
            Equipment.Stumps(canvas, 398, r.Bottom - 26, 98);
            Cricketer.Batsman(canvas, 488, r.Bottom - 22, 222, Sample.Hawks.Kit.Figure(), Pose.CoverDrive);
        },
        Children =
        [
            new Column
            {
                Width = 380,
                Gap = Space.Small,
                Children =
                [
                    new Label("5-over match", Letter.BigTitle) { Shadow = true },
                    new Label("Win 2 more for a gold kit bag", Letter.Note.In(Palette.Text)),
                    new Steps(3, 5, Tier.Gold) { Height = 42, Width = 256 },
                    new Button("Play now") { Icon = Icon.Play, Width = 290, Height = Space.MainButton, Pressed = () => Open("ladder") },
                ],
            },
        ],
    };

    Panel Tasks() => new()
    {
        Gap = 2,
        Padding = new Inset(Space.Medium, Space.Small),
        Children =
        [
            new Heading("Daily tasks", "Ends in 6 h"),
            Task(Icon.Cricket, Palette.Green, "Score 60 in a match", 60, 60, Currency.Glintcoins, 5),
            Task(Icon.Dumbbell, Palette.Orange, "Train three players", 1, 3, Currency.Money, 15_000),
            Task(Icon.Gavel, Palette.Violet, "Win an auction", 0, 1, Currency.Glintcoins, 10),
        ],
    };

    Row Task(Icon icon, SKColor color, string name, int done, int of, Currency currency, int reward) => new()
    {
        Height = Space.Touch,
        Gap = Space.Medium,
        Children =
        [
            new Medal(icon, color, 54),
            new Column
            {
                Grow = 1,
                Gap = Space.Small,
                Children = [new Label(name, Letter.SmallName), new Bar(done / (float)of, done == of ? Palette.Gold : Palette.Cyan)],
            },
            new Label($"{done}/{of}", Letter.SmallFigure.In(done == of ? Palette.Gold : Palette.Quiet)) { Width = 62, Align = 1 },
            done == of ? CollectButton(currency, reward) : new Row { Width = 134, Along = .5f, Children = [new Amount(currency, AppHelper.formatNumber(reward))] },
        ],
    };

    Button CollectButton(Currency currency, int reward)
    {
        var button = new Button("Collect", ButtonKind.Gold) { Small = true, Width = 134, Height = Space.Touch };
        button.Pressed = () =>
        {
            RewardFlight.Collect(button, currency == Currency.Money ? Money : Glintcoins, currency, reward);
            (button.Text, button.Icon, button.Enabled) = ("", Icon.CheckBold, false);
        };
        return button;
    }

    static Panel LeaguePlace() => new()
    {
        Width = 224,
        Gap = 2,
        Along = .5f,
        Padding = new Inset(Space.Medium + 4, Space.Small),
        Children =
        [
            new Label("Division 3", Letter.Label),
            new Row { Gap = Space.Small, Children = [new Label("4th", Letter.Score), new Symbol(Icon.ArrowUpBold, Palette.Lime, 32)] },
            new Label("3 points to go up", Letter.Note),
        ],
    };

    static Panel Strengths() => new()
    {
        Grow = 1,
        Along = .5f,
        Padding = new Inset(Space.Medium + 4, Space.Small),
        Children =
        [
            new Row
            {
                Children =
                [
                    new Ring("Batting", 84, Palette.Gold), new Spacer(),
                    new Ring("Bowling", 79, Palette.Cyan), new Spacer(),
                    new Ring("Fielding", 71, Palette.Green),
                ],
            },
        ],
    };
}
