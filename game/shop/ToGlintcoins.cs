/*
 * Redirects to the shop's Glintcoins section and passes the referral on.
 */
namespace Vantrel.Game;

[Page("CreditsPage", "Glintcoins", Icon.HandCoin)]
public sealed record ToGlintcoins(string Referral = "") : Route
{
    protected internal override Route Resolve(GameManager game) => new ToShop(Referral, ToShop.Glintcoins);
}
