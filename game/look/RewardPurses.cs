namespace Vantrel.Look;

/// <summary>What the manager owns, on a bar that comes down over a page when there is something to add.</summary>
public sealed class RewardPurses : TopGround
{
    const float High = 84;

    readonly Dictionary<Currency, Purse> purses =
        new[] { Currency.Money, Currency.Reputation, Currency.Glintcoins }
            .ToDictionary(currency => currency, currency => new Purse(currency, plus: false) { Grow = 1 });

    public RewardPurses()
    {
        (Height, Width, Anchor, Active) = (High, Screen.PageWidth, new(0, 0), false);
        (Gap, Padding, Children) = (Space.Medium, new Inset(Space.Edge, 0), [.. purses.Values]);
    }

    public Purse Of(Currency currency) => purses[currency];

    public async Task ComeDown(CurrentUserData manager)
    {
        foreach (var (currency, purse) in purses) purse.Show(Owned(manager, currency));
        (Active, Offset) = (true, new(0, -High));
        await this.MoveTo(default, .3f).Ended();
    }

    public static double Owned(CurrentUserData manager, Currency currency) => currency switch
    {
        Currency.Money => manager.current_balance,
        Currency.Reputation => manager.reputation_points,
        _ => manager.credits,
    };
}
