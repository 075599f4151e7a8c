namespace Vantrel.Game;

/// <summary>Movements that many pages share: rewards that fly to the manager's purse, and lists whose rows come in one by one.</summary>
public sealed class TweensController(GameManager game)
{
    const float CountsAfter = 1.5f, BetweenSteps = .1f, BetweenRows = .1f, RowMoves = .3f;

    /// <summary>Club money flies from where it was won to the header, where the purse counts up.</summary>
    /// <param name="from_position">The coin or sign of the reward.</param>
    /// <param name="max_value">The steps of the count.</param>
    /// <param name="onEnd">Called when the last coin has arrived.</param>
    /// <param name="end_position">The purse, where it isn't the header's.</param>
    public void collectFinancesReward(
        Node from_position, long init_value, long target_value, int max_value, Action? onEnd = null, int no_of_trails = 10, Purse? end_position = null) =>
        Collect(Currency.Money, from_position, init_value, target_value, max_value, onEnd, no_of_trails, end_position);

    public void collectCreditsReward(
        Node from_position, long init_value, long target_value, int max_value, Action? onEnd = null, int no_of_trails = 10, Purse? end_position = null) =>
        Collect(Currency.Glintcoins, from_position, init_value, target_value, max_value, onEnd, no_of_trails, end_position);

    /// <summary>Reputation fills the way to the next level: its values are percents of that way.</summary>
    public void collectMRPReward(Node from_position, long init_value, long target_value, Action? onEnd = null, int no_of_trails = 10)
    {
        var frame = game.getCurrentPageLayoutController();
        frame?.fillBar(init_value, target_value, (target_value - init_value) * BetweenSteps, CountsAfter);
        game.Run(() => Fly(Currency.Reputation, from_position, frame?.purseOf(Currency.Reputation), no_of_trails, onEnd));
    }

    void Collect(Currency currency, Node from, long init, long target, int step, Action? onEnd, int coins, Purse? purse)
    {
        purse ??= game.getCurrentPageLayoutController()?.purseOf(currency);
        if (purse != null && init <= target)
        {
            long steps = (target - init + step - 1) / step;
            purse.Show(init);
            purse.CountTo(target, steps * BetweenSteps, step, CountsAfter);
        }
        game.Run(() => Fly(currency, from, purse, coins, onEnd));
    }

    async Task Fly(Currency currency, Node from, Purse? purse, int coins, Action? onEnd)
    {
        const float size = 52, flight = .2f;
        var time = game.Screen!.Time;
        await time.Seconds(.5);
        from.ScaleTo(1.5f, .5f).Then(() => from.ScaleTo(1, .2f));
        await time.Seconds(.7);
        for (int i = 0; i < coins; i++)
        {
            if (purse is { Shown: true } && from.Shown)
            {
                var (start, end) = (from.OnScreen, purse.CoinOnScreen);
                var coin = game.popup_canvas.Add(new Drawn((canvas, r) => Amount.Paint(canvas, currency, r.MidX, r.MidY, size))
                {
                    Width = size, Height = size, Offset = new(start.MidX - size / 2, start.MidY - size / 2), Untouchable = true,
                });
                coin.MoveTo(new(end.X - size / 2, end.Y - size / 2), flight, Ease.In).Then(() =>
                {
                    coin.Destroy();
                    purse.Scale = 1.1f;
                    purse.ScaleTo(1, .25f);
                });
                game.playOneShot(Sounds.Coin);
            }
            await time.Seconds(.15);
        }
        onEnd?.Invoke();
    }

    /// <summary>The first rows of a list come in from below, one after the other. Nothing in the list can be pressed until they are there.</summary>
    public void listSlideAnim(Node row_container, int number_of_rows, Action? onComplete = null)
    {
        Node[] rows = [.. row_container.Children.Take(number_of_rows)];
        row_container.Untouchable = true;
        foreach (var (i, row) in rows.Index())
        {
            (row.Alpha, row.Offset) = (0, new(0, row.H));
            row.FadeTo(1, RowMoves, delay: BetweenRows * (i + 1));
            row.MoveTo(default, RowMoves, delay: BetweenRows * (i + 1));
        }
        row_container.Run(async () =>
        {
            await row_container.Screen!.Time.Seconds(BetweenRows * (rows.Length + 1) + RowMoves);
            row_container.Untouchable = false;
            onComplete?.Invoke();
        });
    }
}
