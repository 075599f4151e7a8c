/*
 * Maps the shop's requests to the world's components. Handlers that return data themselves are
 * mapped directly, while actions without a result run inside RespondAfter. The longer ones are
 * methods below, and OpenShop also settles the login reward and the popup before it creates the
 * page.
 */
namespace Vantrel.Server;

sealed class ShopEndpoints : Endpoints
{
    public ShopEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetShopOffers).To(OpenShop);
        Map(ApiHelper.BuyKits).To(BuyKits);
        Map(ApiHelper.BuyCardOfTheDay).To(BuyCardOfTheDay);
        Map(ApiHelper.CollectDailyKit).To(World.DailyKits.Open);
        Map(ApiHelper.BuyPowerUps)
            .To((manager, quantity) => RespondAfter(() => World.Shop.BuyPowerUps(manager, quantity)));
        Map(ApiHelper.BuyYouthPlayer).To(manager => new BoughtYouthData { Player = World.Shop.BuyYouth(manager) });
        Map(ApiHelper.BuyForPracticeMoney)
            .To((manager, product) => new() { Message = World.Shop.BuyForPracticeMoney(manager, product) });
        // Without an ID, StartOffers takes its default of 0, which means all of the manager's
        // offers. Those already running keep their end.
        Map(ApiHelper.StartAllOffers).To(manager => RespondAfter(() => World.SpecialOffers.StartOffers(manager)));
        Map(ApiHelper.StartOffer).To((manager, id) => RespondAfter(() => World.SpecialOffers.StartOffers(manager, id)));
        Map(ApiHelper.GetMembersAround).To(World.Shop.CountMembersAround);
        Map(ApiHelper.GetGlintcoinsPage).To(World.Shop.CreateGlintcoinsPage);
    }

    ShopPage OpenShop(Manager manager)
    {
        // if the manager has played past midnight, the new day's reward is due
        World.LoginRewards.GiveToday(manager);
        // the shop shows that a power-up is waiting, so there is no need for a popup
        World.Popups.Discard(manager, PopupKind.PowerUp);
        return World.Shop.CreatePage(manager);
    }

    /// <summary>
    /// The cycle only matters for power-up kits and the number only for other kits, so each branch
    /// drops one of them.
    /// </summary>
    KitRewards BuyKits(Manager manager, int kitId, int number, int cycle) =>
        World.PowerUpKits.Sells(kitId)
            ? World.PowerUpKits.Buy(manager, kitId, cycle)
            : World.Shop.BuyKits(manager, kitId, number);

    DailyOfferResponse BuyCardOfTheDay(Manager manager, int id)
    {
        World.CardsOfTheDay.Buy(manager, id);
        return new() { OpenPersonalCoach = true, Message = "The card is yours!" };
    }
}
