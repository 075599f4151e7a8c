namespace Vantrel.Game;

[Page("OneStopShopPopup", "Shop", Icon.Store, Place = PagePlace.OverPage, Tab = Tab.Shop)]
public sealed record ToShop(string Referral) : Way
{
    /// <summary>Referrals that lead to a counter of their own.</summary>
    public const string Glintcoins = "top_hud_buy_credits", Membership = "top_hud_buy_corvalant";
}
