namespace Vantrel.Server;

sealed class ShopArea : Area
{
    public ShopArea(World world) : base(world)
    {
        On(ApiHelper.OneStopPageOfferUrl, World.Shop.Show);
        On<int, int, int>(ApiHelper.BuyPcCardUsingCreditsUrl, (manager, kit, number, cycle) =>
            World.PowerUpKits.Sells(kit) ? World.PowerUpKits.Buy(manager, kit, cycle) : World.Shop.BuyKits(manager, kit, number));
        On<int>(ApiHelper.BuyInGameOffer, (manager, id) =>
        {
            World.CardsOfTheDay.Buy(manager, id);
            return new InGameOfferResponse { RedirectToPccPage = true, Message = "The card is yours!" };
        });
        On(ApiHelper.CollectDailyKit, World.DailyKits.Open);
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
        On<int>(ApiHelper.ResetOfferExpiry, (manager, id) =>
        {
            World.SpecialOffers.Begin(manager, id);
            return new();
        });
        On(ApiHelper.MembersAround, World.Shop.MembersAround);
        On(ApiHelper.CreditsPageUrl, World.Shop.ShowGlintcoins);
    }
}
