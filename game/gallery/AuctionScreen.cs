/*
 * Shows an auction of sample players that runs without a server. Choose opens one offer and closes
 * the others, and Filter hides those that don't fit the chosen tab. Each Offer keeps its own
 * price, bid and countdown: the buttons change them through Raise and Place, and Tell then
 * rewrites the texts. After a bid is placed, AwaitOthers plays a rival who tops it six seconds
 * later, unless time has run out. When the countdown ends, Close shuts the offer.
 */
namespace Vantrel.Game;

/// <summary>Players on offer: how long, how much, and whether the manager leads; one is open for a bid.</summary>
public sealed class AuctionScreen : KeyScreen
{
    /// <summary>
    /// Filter goes by the position of a tab, so a new order here needs the same order there.
    /// </summary>
    public readonly Tabs Kinds = new(
        ("All", Icon.AccountGroup),
        ("Batters", Icon.Cricket),
        ("Bowlers", Icon.Baseball),
        ("All-round", Icon.StarFourPoints),
        ("My bids", Icon.Gavel));

    readonly Column list = new() { Gap = Space.Small + 2 };
    readonly Scroll scroll;
    readonly Offer[] offers;

    public AuctionScreen()
    {
        offers =
        [
            new(Sample.Players[1], 48, 860_000) { Bid = Bid.Leads },
            new(Sample.Players[3], 252, 540_000) { Bid = Bid.Outbid },
            new(Sample.Players[5], 1290, 310_000),
            new(Sample.Players[9], 3900, 185_000),
            new(Sample.Players[10], 9600, 96_000),
            new(Sample.Players[13], 18600, 62_000),
            new(Sample.Players[8], 22800, 240_000),
            new(Sample.Players[4], 27900, 710_000),
            new(Sample.Players[14], 33000, 58_000),
            new(Sample.Players[15], 39600, 41_000),
        ];
        foreach (var offer in offers) offer.Summary.Pressed = () => Choose(offer);
        scroll = Page.Long(list);
    }

    protected override Node Build()
    {
        foreach (var offer in offers) list.Add(offer);
        Choose(offers[1]);
        Kinds.Changed += Filter;
        return Page.Of(Bar("Auctions", "148 players on offer", new Purse(Currency.Money, "2.45M")), Places(chosen: 3), Kinds, scroll);
    }

    void Choose(Offer chosen)
    {
        // The chosen offer is compared with its own state, so pressing an open one closes it. The
        // setter runs for the others too, which puts their unsent bids back to the lowest.
        foreach (var offer in offers) offer.Opened = offer == chosen && !offer.Opened;
        if (Screen != null) chosen.Reveal();
    }

    /// <summary>
    /// Role and bid are checked at the moment the tab changes; a bid made later doesn't show or
    /// hide an offer by itself.
    /// </summary>
    void Filter(int kind)
    {
        foreach (var offer in offers)
            offer.Active = kind switch
            {
                0 => true,
                1 => offer.Player.Role is SampleRole.Batter or SampleRole.Keeper,
                2 => offer.Player.Role == SampleRole.Bowler,
                3 => offer.Player.Role == SampleRole.AllRounder,
                _ => offer.Bid != Bid.None,
            };
        scroll.ToStart();
    }

    enum Bid { None, Leads, Outbid }

    /// <summary>A player on offer. Opened, it takes a bid.</summary>
    sealed class Offer : Panel
    {
        const int Funds = 2_450_000, Step = 25_000, Hurry = 60;

        readonly Pill state = new("", Palette.Lime) { Filled = true };
        readonly Amount price = new(Currency.Money, ""), bid = new(Currency.Money, "", Letter.Figure);
        readonly Label lowest = new("", Letter.Note.In(Palette.Text)), rest = new("", Letter.Note.In(Palette.Text));
        readonly Button less = new("", ButtonKind.Secondary) { Name = "LessButton", Small = true, Icon = Icon.MinusThick, Width = 84 };
        readonly Button more = new("", ButtonKind.Secondary) { Name = "MoreButton", Small = true, Icon = Icon.PlusThick, Width = 84 };
        readonly CountDownTimer left;
        readonly Column line;
        readonly int seconds;
        /// <summary>
        /// The price that stands now, and the bid that the manager is preparing. Between calls,
        /// offered is at least asked + Step, because a bid has to top the price.
        /// </summary>
        int asked, offered;

        public Offer(SamplePlayer player, int seconds, int asked)
        {
            (Player, this.seconds, this.asked) = (player, seconds, asked);
            // The player and the seconds are assigned before this, since TimeColor and Describe
            // read them. The timer in turn has to exist before Describe puts it into the row.
            left = new(Letter.SmallFigure.In(TimeColor)) { Words = Tell, time_left = seconds, timer_complete_callback = Close };
            (Name, Gap, Padding) = (player.Name, Space.Medium, Space.Medium);
            Summary = Add(new Touchable { Child = Describe() });
            line = Add(BidLine());
            less.Pressed = () => Raise(-Step);
            more.Pressed = () => Raise(Step);
            // Hides the bid line, so it comes after that line is made. The setter also gives
            // offered its first value.
            Opened = false;
            Tell();
        }

        public SamplePlayer Player { get; }
        public Touchable Summary { get; }
        public Bid Bid { get; set { field = value; Tell(); } }

        public bool Opened
        {
            get;
            set
            {
                field = line.Active = value;
                Tone = value ? Tone.Lit : Tone.Normal;
                // Opening or closing drops a bid that was raised but not placed: at a price of
                // 540,000 it returns to 565,000.
                offered = asked + Step;
                Tell();
            }
        }

        /// <summary>
        /// Minutes and seconds below an hour, hours and minutes from there on: 252 gives "4:12",
        /// 3900 gives "1 h 05", and 0 gives "Sold".
        /// </summary>
        static string Tell(int time) => time == 0 ? "Sold" : time < 3600 ? $"{time / 60}:{time % 60:00}" : $"{time / 3600} h {time / 60 % 60:00}";

        /// <summary>
        /// Judged by the seconds at the start: 48 is below Hurry and gives red, 252 gives the quiet
        /// colour.
        /// </summary>
        SKColor TimeColor => seconds < Hurry ? Palette.Red.Lighter(.25f) : Palette.Quiet;

        void Close()
        {
            // Disabling the summary as well keeps a sold player from being opened again.
            Opened = Summary.Enabled = false;
            Alpha = .6f;
        }

        void Raise(int by)
        {
            offered += by;
            Tell();
        }

        /// <summary>
        /// The prepared bid becomes the price, and the next one starts a step above it. At 540,000
        /// with 565,000 prepared, the price becomes 565,000 and the next bid 590,000.
        /// </summary>
        void Place()
        {
            (asked, Bid) = (offered, Bid.Leads);
            offered += Step;
            Tell();
            Run(AwaitOthers);
        }

        /// <summary>Somebody else wants the player too.</summary>
        async Task AwaitOthers()
        {
            await Screen!.Time.Seconds(6);
            // At zero the player is sold, so the manager's bid stands.
            if (left.time_left == 0) return;
            asked += Step;
            // The price rose while the manager may have been raising the next bid. A higher figure
            // is kept, and one that is now too low is lifted to the new lowest bid.
            offered = Math.Max(offered, asked + Step);
            Bid = Bid.Outbid;
            this.Shake(6);
        }

        /// <summary>
        /// Everything shown is derived here from asked, offered and Bid, so each change to them has
        /// to be followed by a call. Without a bid the pill still gets a text, but it is inactive.
        /// </summary>
        void Tell()
        {
            (state.Text, state.Color, state.Active) = Bid == Bid.Leads ? ("You lead", Palette.Lime, true) : ("Outbid", Palette.Red, Bid == Bid.Outbid);
            (price.Text, bid.Text) = (AppHelper.formatNumber(asked), AppHelper.formatNumber(offered));
            lowest.Text = $"Lowest bid {AppHelper.formatNumber(asked + Step)}";
            rest.Text = $"Leaves you {AppHelper.formatMoney(Funds - offered)}";
            // At the lowest bid there is nothing to take off, so Raise can't bring offered below
            // asked + Step.
            less.Enabled = offered > asked + Step;
            // Another step must still be covered by Funds. From 540,000 the raises end at
            // 2,440,000, because 2,465,000 would be too much.
            more.Enabled = offered + Step <= Funds;
        }

        Row Describe()
        {
            var (icon, role, color) = Player.Role.Look();
            return new()
            {
                Gap = Space.Medium,
                Children =
                [
                    new Label($"{Player.Rating}", Letter.SmallScore) { Width = 50 },
                    new JerseyView(Player.Club.Kit, 88, $"{Player.Number}"),
                    new Column
                    {
                        Grow = 1,
                        Gap = Space.Tiny,
                        Children =
                        [
                            new Label(Player.Name, Letter.Name),
                            new Row
                            {
                                Gap = Space.Small,
                                Children = [new Pill(role, color) { Icon = icon }, new Label($"Age {Player.Age}", Letter.Note)],
                            },
                        ],
                    },
                    new Column
                    {
                        Cross = Cross.End,
                        Gap = Space.Tiny,
                        Children = [price, new Row { Gap = Space.Tiny, Children = [state, new Symbol(Icon.ClockOutline, TimeColor, 24), left] }],
                    },
                ],
            };
        }

        Column BidLine() => new()
        {
            Gap = Space.Medium,
            Children =
            [
                new Row
                {
                    Gap = Space.Small,
                    Children =
                    [
                        less,
                        new Panel { Tone = Tone.Well, Corner = 18, Grow = 1, Height = Space.Touch, Along = .5f, Cross = Cross.Center, Padding = 0, Child = bid },
                        more,
                        new Button("Place bid") { Small = true, Icon = Icon.Gavel, Width = 210, Pressed = Place },
                    ],
                },
                new Row { Children = [lowest, new Spacer(), rest] },
            ],
        };
    }
}
