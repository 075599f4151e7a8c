namespace Vantrel.Game;

/// <summary>What the manager has won flies to his purse, on whatever page he gets it.</summary>
public sealed class Earnings(GameManager game)
{
    /// <summary>Club money flies from where it was won to the header, where the purse counts up.</summary>
    /// <param name="from">The coin or sign of the reward.</param>
    /// <param name="then">Called when the last coin has arrived.</param>
    public void CollectMoney(Node from, long before, long now, Action? then = null) => Collect(Currency.Money, from, before, now, then, null);

    /// <param name="purse">Where it isn't the header's.</param>
    public void CollectGlintcoins(Node from, double before, double now, Action? then = null, IPurse? purse = null) =>
        Collect(Currency.Glintcoins, from, before, now, then, purse);

    /// <summary>
    /// Reputation fills the way to the next level, which the page frame shows: the values are percents of that way. Its purse goes again where the page has
    /// none.
    /// </summary>
    public void CollectReputation(Node from, int before, int now)
    {
        var frame = game.Frame!;
        var (first, last) = RewardFlight.Fly(from, frame.PurseOf(Currency.Reputation), Currency.Reputation);
        Await(frame.FillBar(before, now, last - first, first), frame.RenderHead);
    }

    void Collect(Currency currency, Node from, double before, double now, Action? then, IPurse? purse)
    {
        purse ??= game.Frame?.PurseOf(currency);
        if (purse == null)
        {
            // he has gone on to a match meanwhile
            then?.Invoke();
            return;
        }
        purse.Show(before);
        Await(RewardFlight.Collect(from, purse, currency, now - before), then);
    }

    /// <summary>The page goes on in any case, also when an answer of the server has had the purse count on by itself.</summary>
    void Await(Tween tween, Action? then) => game.Run(async () =>
    {
        await tween.Ended();
        then?.Invoke();
    });
}
