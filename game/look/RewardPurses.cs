/*
 * Holds a purse for each currency on a bar that starts inactive and with no height. ComeDown fills
 * the purses and opens the bar, and Of then hands out a purse to count further. Owned finds a
 * currency's amount in the user data.
 */
namespace Vantrel.Look;

/// <summary>What the manager owns, on a bar that comes down when there is something to add. The page below makes room for it.</summary>
public sealed class RewardPurses : Node
{
    const float High = 84;

    readonly Dictionary<Currency, Purse> purses =
        new[] { Currency.Money, Currency.Reputation, Currency.Glintcoins }
            .ToDictionary(currency => currency, currency => new Purse(currency, plus: false) { Grow = 1 });

    public RewardPurses()
    {
        (Height, Active) = (0, false);
        Add(new TopGround
        {
            Anchor = new(0, 1), Width = Screen.PageWidth, Height = High, Gap = Space.Medium, Padding = new Inset(Space.Edge, 0), Children = [.. purses.Values],
        });
    }

    public Purse Of(Currency currency) => purses[currency];

    public async Task ComeDown(CurrentUserData manager)
    {
        // Filled before the bar becomes active, so that it doesn't open on the purses' initial 0.
        foreach (var (currency, purse) in purses) purse.Show(Owned(manager, currency));
        Active = true;
        // Only this node's height grows; the bar inside keeps its full 84.
        await this.Change(nameof(Height), 0, High, .3f, height => Height = height).Ended();
    }

    public static double Owned(CurrentUserData manager, Currency currency) => currency switch
    {
        Currency.Money => manager.current_balance,
        Currency.Reputation => manager.reputation_points,
        _ => manager.credits,
    };
}
