namespace Vantrel.Game;

/// <summary>After a won match: the result, the best player, the rewards, and what comes next.</summary>
public sealed class SummaryScreen : KeyScreen
{
    /// <summary>Upright, the bat held high.</summary>
    static readonly Pose cheer = new(new(0, -88), 2, new(-26, 0), new(26, 0), default, new(58, -126), 168);

    readonly Reward[] rewards =
    [
        new(Currency.Money, 18_500, "Money"), new(Currency.Reputation, 24, "Points"), new(Currency.Glintcoins, 5, "Glintcoins"),
    ];
    readonly Purse[] purses = [new(Currency.Money) { Grow = 1 }, new(Currency.Reputation, plus: false) { Grow = 1 }, new(Currency.Glintcoins) { Grow = 1 }];
    readonly TopGround header;
    readonly ConfettiShower confetti = new();

    public readonly Button ReplayButton = new("Replay", ButtonKind.Secondary) { Icon = Icon.PlayCircleOutline, Width = 216, Height = Space.MainButton };
    public readonly Button CollectButton = new("Collect all") { Icon = Icon.Gift, Grow = 1, Height = Space.MainButton };

    public SummaryScreen()
    {
        header = new TopGround
        {
            Height = 84,
            Gap = Space.Medium,
            Padding = new Inset(Space.Edge, 0),
            Anchor = new(0, 0),
            Width = Screen.PageWidth,
            Active = false,
            Children = purses,
        };
        foreach (var (purse, amount) in purses.Zip([2_450_000, 1_840, 320])) purse.Show(amount);
    }

    protected override Node Build()
    {
        ReplayButton.Pressed = () => Open("match-wheel");
        CollectButton.Pressed = () => Run(Collect);
        return new Node
        {
            Children =
            [
                new Drawn(Celebration) { Kept = true },
                confetti,
                new Column
                {
                    Gap = Space.Medium,
                    Padding = new Inset(Space.Edge, 36, Space.Edge, Space.Large),
                    Children =
                    [
                        new ShinyText("Victory", Letter.Shout, Fill.Down(Palette.GoldLight, Palette.Gold, Palette.GoldDeep), new SKColor(0xFF5A2A08)),
                        new Label("Hawks win by 6 wickets, 2 balls left", Letter.Body) { Align = .5f, Shadow = true },
                        new Spacer(),
                        BestPlayer(),
                        Result(),
                        new Heading("Rewards"),
                        new Row { Gap = Space.Small, Cross = Cross.Stretch, Children = [.. rewards, KitReward()] },
                        Next(),
                        new Row { Gap = Space.Medium, Children = [ReplayButton, CollectButton] },
                    ],
                },
                header,
            ],
        };
    }

    protected override void OnStart()
    {
        base.OnStart();
        confetti.Rain();
    }

    async Task Collect()
    {
        CollectButton.Enabled = false;
        (header.Active, header.Offset) = (true, new(0, -120));
        await header.MoveTo(default, .3f).Ended();
        Tween last = null!;
        for (int i = 0; i < rewards.Length; i++)
        {
            last = RewardFlight.Collect(rewards[i].Coin, purses[i], rewards[i].Currency, rewards[i].Won);
            await Screen!.Time.Seconds(.25);
        }
        await last.Ended();
        (CollectButton.Text, CollectButton.Icon, CollectButton.Enabled) = ("Go on", Icon.ArrowRight, true);
        CollectButton.Pressed = () => Open("dashboard");
    }

    /// <summary>The ground by night, and light from behind the batter.</summary>
    static void Celebration(SKCanvas canvas, SKRect r)
    {
        const float light = 330;
        Look.Stadium.Draw(canvas, r.Moved(0, -150), floodlit: true);
        canvas.Box(new SKRect(0, 420, r.Right, r.Bottom), 0, Fill.Down(Palette.Ground.Faint(0), Palette.Ground, Palette.Night));
        for (int i = 0; i < 16; i++)
            using (canvas.At(r.MidX, light, turn: i * 22.5f)) canvas.Shape("M0,0 L-60,-700 L60,-700 Z", Fill.Down(Palette.Gold.Faint(0), Palette.Gold.Faint(.2f)));
        canvas.Disc(r.MidX, light, 300, Fill.Glow(Palette.GoldLight.Faint(.6f), Palette.Gold.Faint(.2f), Palette.Gold.Faint(0)));
        Cricketer.Batsman(canvas, r.MidX - 10, 532, 300, Sample.Hawks.Kit.Figure(), cheer);
    }

    static Panel BestPlayer() => new()
    {
        Tone = Tone.Gold,
        Padding = new Inset(Space.Medium, Space.Small),
        Children =
        [
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    new JerseyView(Sample.Hawks.Kit, 116, "18"),
                    new Column
                    {
                        Grow = 1,
                        Gap = Space.Tiny,
                        Children =
                        [
                            new Label("Player of the match", Letter.Label.In(Palette.Ink)),
                            new Label("Arjun Mehra", Letter.Title),
                            new Label("3 fours, 3 sixes", Letter.Note.In(Palette.Text)),
                        ],
                    },
                    new Column
                    {
                        Cross = Cross.End,
                        Children = [new Label("39*", Letter.BigScore) { Shadow = true }, new Label("off 15 balls", Letter.Note.In(Palette.Text))],
                    },
                ],
            },
        ],
    };

    static Panel Result() => new()
    {
        Children =
        [
            new Row
            {
                Gap = Space.Medium,
                Children = [Side(Sample.Hawks, "64/4", "4.4 overs", Palette.Text), Side(Sample.Flames, "63/5", "5 overs", Palette.Quiet)],
            },
        ],
    };

    static Row Side(SampleClub club, string score, string overs, SKColor color) => new()
    {
        Grow = 1,
        Gap = Space.Medium,
        Children =
        [
            new CrestView(club.Crest, 96),
            new Column
            {
                Grow = 1,
                Children = [new Label(club.Short, Letter.Label), new Label(score, Letter.Score.In(color)), new Label(overs, Letter.Note)],
            },
        ],
    };

    static Tile KitReward() => new(
        new JerseyView(
            new Kit(JerseyPattern.Rays, Palette.Gold, new(0xFFC8202F)),
            66), new Label("New", Letter.Figure.In(Palette.Gold)), new Label("Sunrise kit", Letter.SmallNote));

    static Panel Next() => new()
    {
        Children =
        [
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    new Drawn((canvas, r) => RewardKit.Draw(canvas, r.MidX, r.MidY + 2, 88, Tier.Gold)) { Width = 72, Height = 64 },
                    new Column
                    {
                        Grow = 1,
                        Gap = Space.Small,
                        Children =
                        [
                            new Row
                            {
                                Children = [new Label("Next: gold kit bag", Letter.Name), new Spacer(), new Label("4 of 5 wins", Letter.Note)],
                            },
                            new Bar(.8f, Palette.Lime),
                        ],
                    },
                ],
            },
        ],
    };

    class Tile : Panel
    {
        public Tile(params Node[] parts) => (Grow, Cross, Along, Gap, Padding, Children) = (1, Cross.Center, .5f, 4, Space.Small, parts);
    }

    sealed class Reward(Currency currency, int won, string name) : Tile(
        new Drawn(
            (canvas, r) => Amount.Paint(canvas, currency, r.MidX, r.MidY, 56)) { Width = 60, Height = 62 }, new Label(
                $"+{AppHelper.formatNumber(won)}",
                Letter.Figure), new Label(name, Letter.SmallNote))
    {
        public Currency Currency => currency;
        public int Won => won;
        public Node Coin => Children[0];
    }
}
