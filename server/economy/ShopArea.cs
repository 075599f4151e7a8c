/*
 * Answers the game's requests about the shop. The constructor ties each address to a handler, most
 * of which pass straight on to the part of the world that does the work. Purchases that need a
 * particular reply wrap the call, and Show does some chores before it returns the page.
 */
namespace Vantrel.Server;

sealed class ShopArea : Area
{
    public ShopArea(World world) : base(world)
    {
        On(ApiHelper.OneStopPageOfferUrl).Answer(Show);
        // The kit number alone decides who sells. Power-up kits use the cycle and ignore how many
        // were asked for, and all other kits do the reverse.
        On(ApiHelper.BuyPcCardUsingCreditsUrl).Answer((manager, kit, number, cycle) =>
            World.PowerUpKits.Sells(kit) ? World.PowerUpKits.Buy(manager, kit, cycle) : World.Shop.BuyKits(manager, kit, number));
        On(ApiHelper.BuyInGameOffer).Answer((manager, id) =>
        {
            World.CardsOfTheDay.Buy(manager, id);
            return new InGameOfferResponse { RedirectToPccPage = true, Message = "The card is yours!" };
        });
        On(ApiHelper.CollectDailyKit).Answer(World.DailyKits.Open);
        On(ApiHelper.PurchasePowerups).Answer((manager, quantity) => Do(() => World.Shop.BuyPowerUps(manager, quantity)));
        On(ApiHelper.BuyAPlayerFromStore).Answer(manager => new YouthPlayerResponseData { PlayerData = World.Shop.BuyYouth(manager) });
        On(ApiHelper.BuyForPracticeMoney).Answer((manager, ware) => new() { Message = World.Shop.BuyForPracticeMoney(manager, ware) });
        On(ApiHelper.ResetVictoryPackExpiry).Answer(manager => Do(() => World.SpecialOffers.Begin(manager)));
        On(ApiHelper.ResetOfferExpiry).Answer((manager, id) => Do(() => World.SpecialOffers.Begin(manager, id)));
        On(ApiHelper.MembersAround).Answer(World.Shop.MembersAround);
        On(ApiHelper.CreditsPageUrl).Answer(World.Shop.ShowGlintcoins);
    }

    /// <summary>
    /// The page is made last, so that it is built after the reward has been given.
    /// </summary>
    OneStopShopOfferData Show(Manager manager)
    {
        // if the manager has played past midnight, the reward of the new day is due
        World.LoginRewards.Give(manager);
        // the shop shows that a power-up is waiting, so there is no need for a popup
        World.Popups.Skip(manager, NewsKind.PowerUp);
        return World.Shop.Show(manager);
    }
}
