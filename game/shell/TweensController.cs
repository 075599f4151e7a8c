namespace Vantrel.Game;

/// <summary>Movements that many pages share: rewards that fly to the manager's purse, and lists whose rows come in one by one.</summary>
public sealed class TweensController(GameManager game)
{
    /// <summary>Club money flies from where it was won to the header, where the purse counts up.</summary>
    /// <param name="from_position">The coin or sign of the reward.</param>
    /// <param name="onEnd">Called when the last coin has arrived.</param>
    /// <param name="end_position">The purse, where it isn't the header's.</param>
    public void collectFinancesReward(Node from_position, long init_value, long target_value, Action? onEnd = null, Purse? end_position = null) =>
        Collect(Currency.Money, from_position, init_value, target_value, onEnd, end_position);

    public void collectCreditsReward(Node from_position, double init_value, double target_value, Action? onEnd = null, Purse? end_position = null) =>
        Collect(Currency.Glintcoins, from_position, init_value, target_value, onEnd, end_position);

    /// <summary>Reputation fills the way to the next level, which the page frame shows: the values are percents of that way.</summary>
    public void collectMRPReward(Node from_position, int init_value, int target_value, Action? onEnd = null)
    {
        var frame = game.getCurrentPageLayoutController()!;
        var (first, last) = RewardFlight.Fly(from_position, frame.purseOf(Currency.Reputation), Currency.Reputation);
        Then(frame.fillBar(init_value, target_value, last - first, first), onEnd);
    }

    void Collect(Currency currency, Node from, double init, double target, Action? onEnd, Purse? purse)
    {
        purse ??= game.getCurrentPageLayoutController()!.purseOf(currency);
        purse.Show(init);
        Then(RewardFlight.Collect(from, purse, currency, target - init), onEnd);
    }

    /// <summary>The page goes on in any case, also when an answer of the server has had the purse count on by itself.</summary>
    void Then(Tween tween, Action? onEnd) => game.Run(async () =>
    {
        await tween.Ended();
        onEnd?.Invoke();
    });

    /// <summary>The first rows of a list come in from below, one after the other. Nothing in the list can be pressed until they are there.</summary>
    public void listSlideAnim(Node row_container, int number_of_rows, Action? onComplete = null)
    {
        const float between = .1f, moving = .3f;
        Node[] rows = [.. row_container.Children.Take(number_of_rows)];
        row_container.Untouchable = true;
        foreach (var (i, row) in rows.Index())
        {
            (row.Alpha, row.Offset) = (0, new(0, row.H));
            row.FadeTo(1, moving, delay: between * (i + 1));
            row.MoveTo(default, moving, delay: between * (i + 1));
        }
        row_container.Run(async () =>
        {
            await row_container.Screen!.Time.Seconds(between * (rows.Length + 1) + moving);
            row_container.Untouchable = false;
            onComplete?.Invoke();
        });
    }
}
