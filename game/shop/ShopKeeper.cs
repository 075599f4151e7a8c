namespace Vantrel.Game;

/// <summary>What the views of the current and the classic shop have in common.</summary>
public interface IShopView : ILoaded
{
    DailyKitPanel DailyKit { get; }
    OfferPanel Offer { get; }
    PowerUpKits PowerUpKits { get; }
    YouthPanel Youth { get; }

    /// <summary>Opens one of the power-ups that the manager has.</summary>
    Pressable PowerUpButton { get; }
}

/// <summary>Sells kits, power-ups and players for Glintcoins, in the current and the classic shop.</summary>
public abstract partial class ShopKeeper<TView>(TView view) : PageController<TView, ToShop>(view) where TView : View, IShopView
{
    /// <summary>The first manager level at which kits lead to the youth scout.</summary>
    const int LevelWithScout = 5;

    Routine? tomorrow;

    /// <summary>The time on the screen's real clock at which the countdowns in <see cref="Data"/> were up to date.</summary>
    double toldAt;

    protected OneStopShopOfferData Data { get; private set; } = new();

    protected override void Start()
    {
        Game.Events.LogPurchase("SHOP_POPUP_SEEN");
        new OfferBook(Game).MarkShopSeen();
        View.DailyKit.Pressed = View.DailyKit.Open.Pressed = () => Run(OpenDailyKit);
        View.Offer.Pressed = View.Offer.Buy.Pressed = () => Run(BuyOffer);
        View.Youth.Pressed = View.Youth.Buy.Pressed = View.Youth.Buy.Denied = () => Run(BuyYouth);
        Wire(View.PowerUpButton, () => Run(OpenPowerUp), "SHOP_POWERUP_OPEN_CLICKED", sells: true);
        View.PowerUpButton.Denied = () =>
        {
            Game.Events.LogPurchase("SHOP_POWERUP_OPEN_FAILED");
            Game.Dialogs.ShowToast("No power-ups available");
        };
    }

    protected override void Ended() => Game.Events.LogPurchase("SHOP_POPUP_CLOSED");

    protected void Look() => Load(View, ApiHelper.OneStopPageOfferUrl(), data =>
    {
        (Data, toldAt) = (data, Page.Screen!.Time.Real);
        ShowWares();
        ShowWantedPacks();
        tomorrow?.Stop();
        if (data.NextPowerupIn > 0) tomorrow = Run(AwaitTomorrow);
    });

    /// <summary>Reloads the shop when the next day begins, which brings a free kit, power-ups and another coach card.</summary>
    async Task AwaitTomorrow()
    {
        await Due(Data.NextPowerupIn + 1);
        Look();
    }

    /// <summary>Reduces the countdowns in <see cref="Data"/> by the time that has passed since they were up to date.</summary>
    void PassTime()
    {
        int passed = (int)(Page.Screen!.Time.Real - toldAt);
        toldAt += passed;
        Data.NextPowerupIn = Left(Data.NextPowerupIn);
        Data.NextGlintcoinPackIn = Left(Data.NextGlintcoinPackIn);
        Data.InGameOfferData.ExpiryTime = Left(Data.InGameOfferData.ExpiryTime);

        int Left(int seconds) => Math.Max(0, seconds - passed);
    }

    void ShowWares()
    {
        PassTime();
        View.DailyKit.Active = Data.CanCollectDailyReward;
        View.Offer.Show(Data.InGameOfferData);
        View.Offer.Buy.Offer(Data.WhyNoCards == "", Data.WhyNoCards);
        View.PowerUpKits.Show(Data);
        foreach (var (i, ware) in View.PowerUpKits.Wares.Index()) ware.Pressed = () => ShowKit(Data.PowerupKitData[i], i);
        View.Youth.Show(Data.PlayerData);
        Show(Data);
    }

    /// <summary>Asks the server to sell or open something. Without a response the shop is reloaded, as the server may have done it nevertheless.</summary>
    protected async Task<T?> Order<T>(Address<T> ware, string loading = "") where T : ResponseDataModel, new()
    {
        var answer = await Request(ware, loading);
        if (answer == null) Look();
        return answer;
    }

    protected abstract void Show(OneStopShopOfferData data);

    /// <summary>Shows the section that sells Glintcoins.</summary>
    protected abstract void ShowGlintcoins();

    /// <summary>Whether the manager has enough Glintcoins. If not, shows them where to get more.</summary>
    protected bool CanPay(int glintcoins)
    {
        if (Game.Manager.Credits >= glintcoins) return true;
        Game.Dialogs.ShowToast("You don't have enough Glintcoins");
        ShowGlintcoins();
        return false;
    }

    /// <summary>Adds a button to an opened kit that leads to the youth scout, who can use what was in it.</summary>
    void OfferScout(KitOpeningView kit) => OfferScout(kit, new());

    void OfferScout(KitOpeningView kit, ToScout route)
    {
        kit.ScoutButton.Active = Game.Manager.ManagerLevel >= LevelWithScout;
        kit.ScoutButton.Pressed = () =>
        {
            kit.Leave();
            Game.Go(route);
        };
    }

    /// <summary>Opens the free kit of the day. Members can also collect the bonus on their daily reward there.</summary>
    async Task OpenDailyKit()
    {
        Game.Events.LogNewUser("NEW_DAILY_KIT_CLICKED");
        if (await Order(ApiHelper.CollectDailyKit(), loading: KitOpening.OnItsWay) is not { } kit) return;
        bool doubles = false;
        await Game.OpenKit(new KitContents { DailyKit = kit }, view =>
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
        if (doubles && await Request(ApiHelper.CollectBonusRewardsForVideoWatch(), loading: "Collecting Bonus Rewards!") is { } bonus)
            Game.Dialogs.ShowToast(bonus);
        Data.CanCollectDailyReward = false;
        ShowWares();
    }

    async Task BuyYouth()
    {
        var offer = Data.PlayerData;
        if ((offer.Available > 0 ? offer.WhyNoRoom : Refusals.NoMoreYouths) is not "" and var whyNot)
        {
            Game.Dialogs.ShowToast(whyNot);
            return;
        }
        if (!CanPay(offer.Cost))
        {
            Log($"AVAILABLE_{offer.Available}_NOT_ENOUGH_CREDITS");
            return;
        }
        if (!await Game.Dialogs.Confirms("Youth player", $"Confirm your purchase for {Quantity.Of(offer.Cost, "Glintcoin")}.")) return;
        if (await Order(ApiHelper.BuyAPlayerFromStore()) is not { PlayerData: var bought }) return;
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
        if (Data.WhyNoCards != "")
        {
            Game.Dialogs.ShowToast(Data.WhyNoCards);
            return;
        }
        if (!CanPay(offer.CreditsRequired)) return;
        if (!await Game.Dialogs.Confirms(offer.ConfirmationText, $"Confirm your purchase for {Quantity.Of(offer.CreditsRequired, "Glintcoin")}.")) return;
        if (await Order(ApiHelper.BuyInGameOffer(offer.Id)) is not { } answer) return;
        Game.Dialogs.ShowBubbleToast(answer.Message ?? "");
        Game.Go(answer.RedirectToPccPage ? new ToPersonalCoach() : new ToHome());
    }
}
