namespace Vantrel.Game;

/// <summary>Power-ups: those that the manager has, packs of more, and kits in which some are.</summary>
public abstract partial class ShopKeeper<TView>
{
    /// <summary>The visit whose packs have been shown.</summary>
    ToShop? served;

    /// <summary>One opens there and then. Whoever holds many is led to where several are opened at once.</summary>
    async Task OpenPowerUp()
    {
        if (Game.Manager.PowerupsLeft >= ToPowerUps.Many)
        {
            Game.Go(new ToPowerUps());
            return;
        }
        if (await Order(ApiHelper.GachaRewardsUrl(1), loading: "Opening your power-up...") is not { } found) return;
        // home knows what becomes of the others
        Game.Reminders.Cancel(ToPowerUps.Reminder);
        await Game.OpenKit(new KitContents { PowerUps = found.RewardsValues }, kit => OfferScout(kit, new(ShowPoints: true)));
        ShowWares();
    }

    /// <summary>Newcomers who have come for more power-ups see their packs at once.</summary>
    void ShowWantedPacks()
    {
        if (Given.AutoOpenGetMorePanel && Game.Manager.IsNewcomer && !ReferenceEquals(served, Given)) ShowPowerUpPacks();
        served = Given;
    }

    protected void GetMorePowerUps()
    {
        Game.Events.LogPurchase(Game.Manager.PowerupsLeft > 0 ? "SHOP_POWERUP_MORE_CLICKED" : "SHOP_POWERUP_MORE_INACTIVE_CLICKED");
        ShowPowerUpPacks();
    }

    void ShowPowerUpPacks()
    {
        PassTime();
        var packs = Show(new PowerUpPacks(Data.PowerupsData, Data.NextPowerupIn));
        foreach (var (ware, pack) in packs.Packs.Zip(Data.PowerupsData)) ware.Pressed = () =>
        {
            Game.Events.Log($"{Given.Referral}_{pack.PowerupQuantity}_SHOP_POWERUP_CLICKED");
            packs.Leave();
            if (CanPay(pack.EquivalentCreditsQuantity)) Run(() => BuyPowerUps(pack));
        };
    }

    async Task BuyPowerUps(PowerupsData pack)
    {
        if (!await Game.Dialogs.Confirms("Power-ups", $"This will cost {Quantity.Of(pack.EquivalentCreditsQuantity, "Glintcoin")}.")) return;
        if (await Order(ApiHelper.PurchasePowerups(pack.PowerupQuantity), loading: "Purchasing power-ups...") == null) return;
        Game.Dialogs.ShowToast("Purchase Successful, Claim now!");
        ShowWares();
    }

    void ShowKit(PowerupKit kit, int number)
    {
        Game.Events.LogPurchase($"STORE_PERSONALCOACH_{kit.KitName}_CLICKED");
        var popup = Show(KitPopup.Of(kit, number));
        popup.Buy.Pressed = () => Run(async () =>
        {
            Game.Events.LogNewUser(kit.KitName + "_BUY_CLICKED");
            popup.Leave();
            if (!CanPay(kit.Cost)) return;
            if (await Request(ApiHelper.BuyPcCardUsingCreditsUrl(kit.Id, 1, kit.NextCycleId), loading: KitOpening.OnItsWay) is { } rewards)
                await Game.OpenKit(new KitContents { Kit = rewards, Tier = (int)KitWares.PowerUps(number) }, OfferScout, coaches: false);
            // also when it was refused: it may have been bought before, and others are on sale now
            Look();
        });
    }
}
