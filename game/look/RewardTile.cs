namespace Vantrel.Look;

/// <summary>Something that the manager has won, and how much of it.</summary>
public sealed class RewardTile : Panel
{
    public const float Counting = .8f;

    readonly Counter counter = new(Letter.Figure, won => $"+{AppHelper.formatNumber(won)}");

    public RewardTile(Currency currency, int won)
    {
        (Currency, Won, Grow, Cross, Along, Gap, Padding) = (currency, won, 1, Cross.Center, .5f, 4, Space.Small);
        string name = currency switch { Currency.Money => "Money", Currency.Reputation => "Reputation", _ => "Glintcoins" };
        Coin = new Drawn((canvas, r) => Amount.Paint(canvas, currency, r.MidX, r.MidY, 56)) { Width = 60, Height = 62 };
        Children = [Coin, counter, new Label(name, Letter.SmallNote)];
    }

    public Currency Currency { get; }
    public int Won { get; }

    /// <summary>From here the coins fly to the purse.</summary>
    public Node Coin { get; }

    protected override void OnStart() => counter.CountTo(Won, Counting);

    /// <summary>A tile for each currency of which there is something.</summary>
    public static RewardTile[] For(int money, int reputation, int glintcoins) =>
    [
        .. new (Currency Currency, int Won)[] { (Currency.Money, money), (Currency.Reputation, reputation), (Currency.Glintcoins, glintcoins) }
            .Where(reward => reward.Won > 0).Select(reward => new RewardTile(reward.Currency, reward.Won)),
    ];

    public static Row Line(RewardTile[] tiles) => new() { Gap = Space.Small, Cross = Cross.Stretch, Children = tiles };

    /// <summary>The rewards fly to the manager's purses, which count from what he had to what he has.</summary>
    public static async Task Collect(RewardTile[] tiles, CurrentUserData before, CurrentUserData after, Func<Currency, Purse> purseOf)
    {
        const float apart = .25f;
        foreach (var tile in tiles) purseOf(tile.Currency).Show(RewardPurses.Owned(before, tile.Currency));
        Tween? last = null;
        foreach (var tile in tiles)
        {
            double won = RewardPurses.Owned(after, tile.Currency) - RewardPurses.Owned(before, tile.Currency);
            last = RewardFlight.Collect(tile.Coin, purseOf(tile.Currency), tile.Currency, won);
            await tile.Screen!.Time.RealSeconds(apart);
        }
        if (last != null) await last.Ended();
    }
}
