namespace Vantrel.Game;

/// <summary>What every shop sells, however it looks.</summary>
public interface IShopView : ILoaded
{
    DailyKitPanel DailyKit { get; }
    OfferPanel Offer { get; }
    PowerUpKits PowerUpKits { get; }
    YouthPanel Youth { get; }

    /// <summary>Opens one of the power-ups that the manager has.</summary>
    Pressable PowerUpButton { get; }
}

/// <summary>Sells kits, power-ups and players for Glintcoins, however the shop looks.</summary>
public abstract class ShopKeeper<TView>(TView view) : PageController<TView, ToShop>(view) where TView : View, IShopView
{
    ToShop? served;

    protected OneStopShopOfferData Data { get; private set; } = new();

    protected override void Start()
    {
        Game.Events.LogPurchase("SHOP_POPUP_SEEN");
        new OfferBook(Game).MarkShopSeen();
        View.DailyKit.Pressed = View.DailyKit.Open.Pressed = () => Run(OpenDailyKit);
        View.Offer.Pressed = View.Offer.Buy.Pressed = () => Run(BuyOffer);
        View.Youth.Pressed = View.Youth.Buy.Pressed = () => Run(BuyYouth);
        Wire(View.PowerUpButton, () => Run(OpenPowerUp), "SHOP_POWERUP_OPEN_CLICKED", sells: true);
        View.PowerUpButton.Denied = () =>
        {
            Game.Events.LogPurchase("SHOP_POWERUP_OPEN_FAILED");
            Game.Dialogs.ShowToast("No Powerups available");
        };
    }

    protected override void Ended() => Game.Events.LogPurchase("SHOP_POPUP_CLOSED");

    protected void Look() => Load(View, ApiHelper.OneStopPageOfferUrl(), data =>
    {
        Data = data;
        ShowWares();
        ShowWantedPacks();
    });

    void ShowWares()
    {
        View.DailyKit.Active = Data.CanCollectDailyReward;
        View.Offer.Show(Data.InGameOfferData);
        View.PowerUpKits.Show(Data);
        foreach (var (i, ware) in View.PowerUpKits.Wares.Index()) ware.Pressed = () => ShowKit(Data.PowerupKitData[i], i);
        View.Youth.Show(Data.PlayerData);
        Show(Data);
    }

    protected abstract void Show(OneStopShopOfferData data);

    /// <summary>Leads to where they are sold.</summary>
    protected abstract void ShowGlintcoins();

    protected void ShowKit(ChestData kit, int number)
    {
        Game.Events.LogPurchase($"STORE_PERSONALCOACH_{kit.KitName}_CLICKED");
        var popup = Show(KitPopup.Of(kit, number, Data.DivisionName));
        popup.Buy.Pressed = () => Run(async () =>
        {
            popup.Leave();
            Game.Events.LogPurchase($"STORE_PERSONALCOACH_{(number == 0 ? "PIONEER" : "ULTIMATE")}_BUY_"
                + (Game.Manager.Credits >= kit.Cost ? "SUCCESS" : "FAILED_INSUFFICIENT_GLINTCOINS"));
            await BuyKits(kit, number);
            ShowWares();
        });
    }

    /// <summary>Who can't is led to more Glintcoins.</summary>
    protected bool CanPay(int glintcoins)
    {
        if (Game.Manager.Credits >= glintcoins) return true;
        Game.Dialogs.ShowToast("You don't have enough Glintcoins");
        ShowGlintcoins();
        return false;
    }

    /// <summary>Whoever has opened a kit can buy another one there and then, and after that five at once.</summary>
    async Task BuyKits(ChestData kit, int number)
    {
        string kitType = number == 0 ? "pioneer_kit" : "store_kit";
        int opened = 0, wanted = 1;
        while (wanted > 0)
        {
            bool isOne = wanted == 1, canPay = CanPay(wanted * kit.Cost);
            if (opened > 0) LogMore(isOne, canPay);
            if (!canPay) return;
            if (await Request(ApiHelper.BuyPcCardUsingCreditsUrl(kit.Id, wanted, -1)) is not { } rewards) break;
            wanted = 0;
            await Game.OpenKit(Prize.Of(rewards), KitWares.Coach(number), allAtOnce: !isOne, prepare: view =>
            {
                Offer(view, view.BuyOneButton, 1);
                if (opened > 0) Offer(view, view.BuyFiveButton, 5);
            });
            opened++;
        }
        if (opened == 0) return;
        if (Given.Referral == ToShop.FromCoach) Game.Frame!.GoBack();
        else Game.ShowCoach();

        void LogMore(bool isOne, bool canPay)
        {
            Game.Events.LogPurchase($"STORE_PERSONALCOACH_{kitType}_{(canPay ? "SUCCESS" : "BUY_FAILED_INSUFFICIENT_GLINTCOINS")}");
            Game.Events.LogNewUser(
                $"BUY_{(isOne ? "ONE" : "FIVE")}_{kitType}_{(canPay ? "KIT_SUCCESS" : isOne ? "KIT_INSUFFICIENT_GLINTCOINS" : "FAILED_INSUFFICIENT_GLINTCOINS")}");
        }

        void Offer(KitOpeningView view, Button button, int number)
        {
            (button.Active, button.Cost) = (true, (Currency.Glintcoins, AppHelper.FormatNumber(number * kit.Cost)));
            button.Pressed = () =>
            {
                wanted = number;
                view.Leave();
            };
        }
    }

    /// <summary>One opens there and then. Whoever holds many is led to where several are opened at once.</summary>
    async Task OpenPowerUp()
    {
        if (Game.Manager.PowerupsLeft >= ToPowerUps.Many)
        {
            Game.Go(new ToPowerUps());
            return;
        }
        if (await Request(ApiHelper.GachaRewardsUrl(1)) is not { } found) return;
        // home knows what becomes of the others
        Game.Reminders.Cancel(ToPowerUps.Reminder);
        await Game.OpenKit(Prize.Of(found.RewardsValues), Tier.Gold, prepare: OfferScout);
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
        if (await Request(ApiHelper.PurchasePowerups(pack.PowerupQuantity), loading: "Purchasing Powerups...") == null) return;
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
            if (!CanPay(kit.Cost) || await Request(ApiHelper.BuyPcCardUsingCreditsUrl(kit.Id, 1, kit.NextCycleId)) is not { } rewards) return;
            await Game.OpenKit(Prize.Of(rewards), KitWares.PowerUps(number), prepare: OfferScout);
            Look();
        });
    }

    /// <summary>What a kit has brought the youth scout can be used there and then.</summary>
    void OfferScout(KitOpeningView kit)
    {
        kit.ScoutButton.Active = Game.OpensAt(Feature.YouthScout) == null;
        kit.ScoutButton.Pressed = () =>
        {
            kit.Leave();
            Game.Go(new ToScout());
        };
    }

    /// <summary>The free kit. Members can have their reward of the day once more there.</summary>
    async Task OpenDailyKit()
    {
        Game.Events.LogNewUser("NEW_DAILY_KIT_CLICKED");
        if (await Request(ApiHelper.CollectDailyKit()) is not { } kit) return;
        bool doubles = false;
        await Game.OpenKit(Prize.Of(kit), Tier.Gold, prepare: view =>
        {
            OfferScout(view);
            (view.BonusButton.Active, view.BonusButton.Text) = (kit.BonusPercentageText != "", kit.BonusPercentageText);
            view.BonusButton.Pressed = () =>
            {
                Game.Events.LogNewUser("DAILY_LOGIN_BONUS_CLICKED");
                Game.Events.LogClaim("DAILY_LOGIN_CLAIM_PLUS_RV_CLICKED");
                doubles = true;
                view.Leave();
            };
        });
        if (doubles && await Request(ApiHelper.CollectBonusRewardsForVideoWatch("UNITY-App"), loading: "Collecting Bonus Rewards!") is { } bonus)
            Game.Dialogs.ShowToast(bonus.Message ?? "You have successfully claimed the bonus reward!");
        Data.CanCollectDailyReward = false;
        ShowWares();
    }

    async Task BuyYouth()
    {
        var offer = Data.PlayerData;
        if (offer.Available > 0 && !CanPay(offer.Cost))
        {
            Log($"AVAILABLE_{offer.Available}_NOT_ENOUGH_CREDITS");
            return;
        }
        if (offer.Available > 0 && !await Game.Dialogs.Confirms("Youth player", $"Confirm your purchase for {Quantity.Of(offer.Cost, "Glintcoin")}.")) return;
        if (await Request(ApiHelper.BuyAPlayerFromStore()) is not { PlayerData: var bought }) return;
        Log($"AVAILABLE_{offer.Available}_STARS_{offer.Stars}_SUCCESS");
        await Game.Show(new SignedPopup(bought)).Left();
        Log($"{bought.MainCraft() switch { Craft.Bowling => "BOWLER", Craft.Keeping => "WK", _ => "BATSMAN" }}_BOUGHT_POPUP_DISMISSED");
        Game.Go(new ToPlayer(bought.Id));

        void Log(string what) => Game.Events.LogPurchase("STORE_SCOUT_" + what);
    }

    async Task BuyOffer()
    {
        var offer = Data.InGameOfferData;
        Game.Events.LogNewUser("INGAME_OFFER_CLICKED");
        if (!await Game.Dialogs.Confirms(offer.ConfirmationText, $"Confirm your purchase for {Quantity.Of(offer.CreditsRequired, "Glintcoin")}.")) return;
        if (!CanPay(offer.CreditsRequired) || await Request(ApiHelper.BuyInGameOffer(offer.Id)) is not { } answer) return;
        Game.Dialogs.ShowBubbleToast(answer.Message ?? "");
        Game.Go(answer.RedirectToPccPage ? new ToPersonalCoach() : new ToHome());
    }
}
