namespace Vantrel.Game;

/// <summary>Something that the match has brought, and how much of it.</summary>
sealed class RewardTile : Panel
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
}
