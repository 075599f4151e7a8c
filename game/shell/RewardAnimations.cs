namespace Vantrel.Game;

/// <summary>Animates rewards that fly to the manager's purse, from any page.</summary>
public sealed class RewardAnimations(GameManager game)
{
    /// <summary>
    /// Animates club money that flies from the place where it was won to the header, where the purse counts up.
    /// </summary>
    /// <param name="from">The node that shows the reward.</param>
    /// <param name="then">Called when the last coin has arrived.</param>
    public void AnimateMoney(Node from, long before, long now, Action? then = null) =>
        Animate(Currency.Money, from, before, now, then, null);

    /// <param name="purse">The purse to which the Glintcoins fly. Null for the one in the header.</param>
    public void AnimateGlintcoins(Node from, double before, double now, Action? then = null, IPurse? purse = null) =>
        Animate(Currency.Glintcoins, from, before, now, then, purse);

    /// <summary>
    /// Animates reputation that flies to the page frame, and fills the bar towards the next level. The values are
    /// percentages of that bar. On pages that don't normally show the reputation, it is hidden again afterwards.
    /// </summary>
    public void AnimateReputation(Node from, int before, int now)
    {
        var frame = game.Frame!;
        var (firstArrival, lastArrival) = RewardFlight.Fly(
            from,
            frame.PurseOf(Currency.Reputation),
            Currency.Reputation
        );
        var filling = frame.FillLevelBar(before, now, seconds: lastArrival - firstArrival, delay: firstArrival);
        InvokeAfter(filling, frame.RenderHeader);
    }

    void Animate(Currency currency, Node from, double before, double now, Action? then, IPurse? purse)
    {
        purse ??= game.Frame?.PurseOf(currency);
        if (purse == null)
        {
            // skip the animation: the manager has gone to a match in the meantime, where there is no purse
            then?.Invoke();
            return;
        }
        purse.Show(before);
        var counting = RewardFlight.Collect(from, purse, currency, won: now - before);
        InvokeAfter(counting, then);
    }

    /// <summary>
    /// Calls <paramref name="then"/> when the tween ends, even if the server's response has cut it short by changing
    /// the purse.
    /// </summary>
    void InvokeAfter(Tween tween, Action? then) =>
        game.Run(async () =>
        {
            await tween.UntilEnded();
            then?.Invoke();
        });
}
