namespace Vantrel.Game;

[Page("OneStopShopPopup", "Shop", Icon.Store, Place = PagePlace.OverPage, Tab = Tab.Shop)]
public sealed record ToShop(string Referral) : Way;
