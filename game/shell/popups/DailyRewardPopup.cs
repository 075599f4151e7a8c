/*
 * Celebrates a daily login with today's gift and a row of boxes for the week, inside the frame
 * that Celebration gives. The reward is already part of the manager's balances when the popup
 * opens, so the balances before it are worked out by subtraction and the purses begin with those.
 * OnStart then brings in the purses, the kit and the reward tiles by staggered delays. The button
 * leads through the base class to Finish, which must end before the popup leaves and passes both
 * states of the balances to the tiles' collecting.
 */
namespace Vantrel.Game;

/// <summary>The manager has come by once more: what the day brings him, and what the rest of the week will.</summary>
sealed class DailyRewardPopup(DailyLoginRewardData today, List<DailyLoginRewardData> week, CurrentUserData manager)
    : Celebration($"Day {today.current_day}", "Collect", Icon.Gift)
{
    const float KitAt = .2f, OpensAt = .7f, Opening = .6f, TilesAt = 1.1f;

    readonly RewardPurses purses = new();
    readonly Kit kit = new() { Grow = 1 };
    readonly RewardTile[] rewards = RewardTile.For(today.FINANCE_REWARD, 0, today.GLINTCOINS_REWARD);

    /// <summary>The server has paid it already.</summary>
    readonly CurrentUserData before = new()
    {
        current_balance = manager.current_balance - today.FINANCE_REWARD,
        credits = manager.credits - today.GLINTCOINS_REWARD,
        reputation_points = manager.reputation_points,
    };

    protected override Node Centerpiece => kit;

    protected override Node[] Parts() =>
    [
        new Label("Good to see you again, manager!", Letter.Body) { Align = .5f, Shadow = true },
        kit,
        RewardTile.Line(rewards),
        new Heading("Your week", "Come back every day"),
        new Row { Gap = Space.Tiny, Cross = Cross.Stretch, Children = [.. week.Select(day => new DayBox(day, today))] },
    ];

    protected override void OnStart()
    {
        base.OnStart();
        Content.Add(purses);
        Run(() => purses.ComeDown(before));
        SpringUp(kit, KitAt);
        // The kit springs up from .2 s to .65 s and opens from .7 s to 1.3 s, so it stands still
        // before it opens, and the tiles at 1.1 s appear during the last part of the opening.
        kit.Change("Open", 0, 1, Opening, part => kit.Open = part, delay: OpensAt);
        foreach (var tile in rewards) SpringUp(tile, TilesAt);
    }

    protected override Task Finish() => RewardTile.Collect(rewards, before, manager, purses.Of);

    sealed class Kit : Node
    {
        public float Open { get; set { field = value; Invalidate(); } }

        protected override void Draw(SKCanvas canvas) => RewardKit.Draw(canvas, W / 2, H / 2 + 50, Math.Min(380, H * .75f), Tier.Gold, Open);
    }

    /// <summary>A day of the week: collected, missed, today's, or still to come.</summary>
    sealed class DayBox : Node
    {
        const float Coin = 42;

        readonly DailyLoginRewardData day, today;

        public DayBox(DailyLoginRewardData day, DailyLoginRewardData today) => (this.day, this.today, Grow, Height, Kept, Bleed) = (day, today, 1, 118, true, Space.Shadow);

        bool IsToday => day.current_day == today.current_day;
        bool IsPast => day.current_day < today.current_day;

        protected override void Draw(SKCanvas canvas)
        {
            Panel.Paint(canvas, Box, IsToday ? Tone.Lit : IsPast ? Tone.Well : Tone.Normal, Space.SmallCorner);
            canvas.Text($"Day {day.current_day}", W / 2, 22, Letter.Label.In(IsToday ? Palette.Text : Palette.Quiet), .5f);
            if (IsPast) PaintPast(canvas);
            else PaintReward(canvas);
        }

        void PaintPast(SKCanvas canvas)
        {
            // The day's number is looked up as text: day 3 counts as collected if week_progress
            // contains "3", and as missed otherwise.
            bool collected = today.week_progress.Contains($"{day.current_day}");
            canvas.Icon(collected ? Icon.CheckBold : Icon.CloseThick, W / 2, 68, Coin, collected ? Palette.Lime : Palette.Off);
        }

        void PaintReward(SKCanvas canvas)
        {
            // A box has room for one reward, and Glintcoins go first: a day with 5 Glintcoins and
            // 1000 of money shows only the 5, and money is shown when there are no Glintcoins.
            var (currency, amount) = day.GLINTCOINS_REWARD > 0 ? (Currency.Glintcoins, day.GLINTCOINS_REWARD) : (Currency.Money, day.FINANCE_REWARD);
            Amount.Paint(canvas, currency, W / 2, 60, Coin);
            var (shown, style) = Texts.Fit(AppHelper.formatMoney(amount), Letter.SmallFigure.Sized(20), W - 8);
            canvas.Text(shown, W / 2, 98, style, .5f);
        }
    }
}
