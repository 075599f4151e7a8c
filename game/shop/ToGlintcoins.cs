namespace Vantrel.Game;

[Page("CreditsPage", "Glintcoins", Icon.HandCoin)]
public sealed record ToGlintcoins(string Referral = "") : Way
{
    protected internal override Way For(GameManager game) => new ToShop(Referral, ToShop.Glintcoins);
}
