namespace Vantrel.Server;

sealed class ShopArea : Area
{
    public ShopArea(World world) : base(world)
    {
        On(ApiHelper.OneStopPageOfferUrl, World.Shop.Show);
        On<int, int, int>(ApiHelper.BuyPcCardUsingCreditsUrl, (manager, kit, _, _) => World.Shop.BuyKit(manager, kit));
        On<int>(ApiHelper.PurchasePowerups, (manager, quantity) =>
        {
            World.Shop.BuyPowerUps(manager, quantity);
            return new();
        });
        On(ApiHelper.BuyAPlayerFromStore, manager => new YouthPlayerResponseData { PlayerData = World.Shop.BuyYouth(manager) });
        On(ApiHelper.BuyForPracticeMoney, manager => new() { Message = World.Shop.BuyForPracticeMoney(manager, Call.Form["ware"]) });
        On(ApiHelper.ResetVictoryPackExpiry, manager =>
        {
            World.SpecialOffers.Begin(manager);
            return new();
        });
        On(ApiHelper.CreditsPageUrl, World.Shop.ShowGlintcoins);
    }
}
