namespace Vantrel.Game;

/// <summary>Opens the manager's power-ups, and sells more in packs and kits.</summary>
public abstract partial class ShopControllerBase<TView>
{
    /// <summary>
    /// The route for which <see cref="ShowRequestedPacks"/> last ran, so that the packs open only once per visit to the
    /// shop.
    /// </summary>
    ToShop? handledRoute;

    /// <summary>
    /// Opens one power-up in the shop. If the manager has many, leads to the page that can open several at once.
    /// </summary>
    async Task OpenPowerUp()
    {
        if (Game.Manager.PowerUpsLeft >= ToPowerUps.MinForMany)
        {
            Game.Go(new ToPowerUps());
            return;
        }
        if (await SendOrder(ApiHelper.OpenPowerUps(1), loading: "Opening your power-up...") is not { } found)
            return;
        // the manager has just used a power-up, so cancel the reminder; if others are left, the home page schedules it
        // again
        Game.Reminders.Cancel(ToPowerUps.ReminderType);
        await Game.OpenKit(new KitContents { PowerUps = found.Rewards }, kit =>
            AddScoutButton(kit, new(ShowPoints: true))
        );
        ShowItems();
    }

    /// <summary>Shows the packs of power-ups to newcomers who have come to the shop for them.</summary>
    void ShowRequestedPacks()
    {
        bool isHandled = ReferenceEquals(handledRoute, Args);
        if (isHandled)
            return;
        handledRoute = Args;
        if (Args.OpensPowerUpPacks && Game.Manager.IsNewcomer)
            ShowPowerUpPacks();
    }

    protected void GetMorePowerUps()
    {
        bool hasPowerUps = Game.Manager.PowerUpsLeft > 0;
        Game.Events.LogSalesEvent(hasPowerUps ? "SHOP_POWERUP_MORE_CLICKED" : "SHOP_POWERUP_MORE_INACTIVE_CLICKED");
        ShowPowerUpPacks();
    }

    void ShowPowerUpPacks()
    {
        ReduceCountdowns();
        var popup = Show(new PowerUpPacksView(Data.PowerUpPacks, Data.SecondsUntilPowerUp));
        foreach (var (tile, pack) in popup.Packs.Zip(Data.PowerUpPacks))
            tile.Pressed = () =>
            {
                Game.Events.Log($"{Args.Referral}_{pack.PowerUpCount}_SHOP_POWERUP_CLICKED");
                popup.ClosePopup();
                if (CheckGlintcoins(pack.GlintcoinsRequired))
                    Run(() => BuyPowerUps(pack));
            };
    }

    async Task BuyPowerUps(PowerUpPack pack)
    {
        string price = Quantity.Of(pack.GlintcoinsRequired, "Glintcoin");
        if (!await Game.Dialogs.Confirm("Power-ups", $"This will cost {price}."))
            return;
        if (await SendOrder(ApiHelper.BuyPowerUps(pack.PowerUpCount), loading: "Buying power-ups...") == null)
            return;
        Game.Dialogs.ShowToast("Purchase successful. Claim now!");
        ShowItems();
    }

    void ShowKit(PowerUpKit kit, int number)
    {
        Game.Events.LogSalesEvent($"STORE_PERSONALCOACH_{kit.KitName}_CLICKED");
        var popup = Show(KitPopup.Of(kit, number));
        popup.BuyButton.Pressed = () =>
        {
            Game.Events.LogForNewManager(kit.KitName + "_BUY_CLICKED");
            popup.ClosePopup();
            if (CheckGlintcoins(kit.Cost))
                Run(() => BuyKit(kit, KitPictures.GetPowerUpTier(number)));
        };
    }

    async Task BuyKit(PowerUpKit kit, KitTier tier)
    {
        var request = ApiHelper.BuyKits(kit.Id, 1, kit.NextCycleId);
        var rewards = await Request(request, loading: KitOpening.OpeningMessage);
        if (rewards != null)
        {
            var contents = new KitContents { Kit = rewards, Tier = (int)tier };
            await Game.OpenKit(contents, AddScoutButton, coaches: false);
        }
        // refresh even after a refusal, because the kit may already have been bought, and other kits may be on sale now
        Refresh();
    }
}
