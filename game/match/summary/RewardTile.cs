namespace Vantrel.Game;

/// <summary>Something that the match has brought, and how much of it.</summary>
sealed class RewardTile : Panel
{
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

    protected override void OnStart() => counter.CountTo(Won);
}
