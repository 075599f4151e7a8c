namespace Vantrel.Game;

/// <summary>Opens the manager's power-ups, and sells packs and kits of more.</summary>
public abstract partial class ShopKeeper<TView>
{
    /// <summary>The visit to the shop for which <see cref="ShowWantedPacks"/> has run, so that the packs open only once in each visit.</summary>
    ToShop? served;

    /// <summary>Opens one power-up right here. A manager with many is led to the page that can open several at once.</summary>
    async Task OpenPowerUp()
    {
        if (Game.Manager.PowerupsLeft >= ToPowerUps.Many)
        {
            Game.Go(new ToPowerUps());
            return;
        }
        if (await Order(ApiHelper.GachaRewardsUrl(1), loading: "Opening your power-up...") is not { } found) return;
        // the home page schedules the reminder again if there are other power-ups
        Game.Reminders.Cancel(ToPowerUps.Reminder);
        await Game.OpenKit(new KitContents { PowerUps = found.RewardsValues }, kit => OfferScout(kit, new(ShowPoints: true)));
        ShowWares();
    }

    /// <summary>Shows the packs of power-ups at once to newcomers who have come to the shop for them.</summary>
    void ShowWantedPacks()
    {
        if (Args.AutoOpenGetMorePanel && Game.Manager.IsNewcomer && !ReferenceEquals(served, Args)) ShowPowerUpPacks();
        served = Args;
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
            Game.Events.Log($"{Args.Referral}_{pack.PowerupQuantity}_SHOP_POWERUP_CLICKED");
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
            // also after a refusal: the kit may have been bought before, and others may be on sale now
            Look();
        });
    }
}
