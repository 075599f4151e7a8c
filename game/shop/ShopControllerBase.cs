namespace Vantrel.Game;

/// <summary>The parts that the views of the modern and the classic shop have in common.</summary>
public interface IShopView : ILoaded
{
    DailyKitPanel DailyKit { get; }
    OfferPanel Offer { get; }
    PowerUpKits PowerUpKits { get; }
    YouthPanel Youth { get; }

    /// <summary>Opens one of the power-ups that the manager has.</summary>
    Pressable PowerUpButton { get; }
}

/// <summary>Sells kits, power-ups and players for Glintcoins, in the modern and the classic shop.</summary>
public abstract partial class ShopControllerBase<TView>(TView view) : PageController<TView, ToShop>(view)
    where TView : View, IShopView
{
    /// <summary>The lowest manager level at which an opened kit has a button for the youth scout.</summary>
    const int MinScoutLevel = 5;

    Routine? nextDayRefresh;

    /// <summary>
    /// The time on the screen's real clock at which the countdowns in <see cref="Data"/> were up to date.
    /// </summary>
    double loadedAt;

    protected ShopPage Data { get; private set; } = new();

    protected override void OnStart()
    {
        Game.Events.LogSalesEvent("SHOP_POPUP_SEEN");
        new SeenOffers(Game).MarkShopSeen();
        WireItems();
    }

    /// <summary>Sets what happens when items are pressed. Pressing an item does the same as its button.</summary>
    void WireItems()
    {
        View.DailyKit.Pressed = () => Run(OpenDailyKit);
        View.DailyKit.OpenButton.Pressed = View.DailyKit.Pressed;
        View.Offer.Pressed = () => Run(BuyOffer);
        View.Offer.BuyButton.Pressed = View.Offer.Pressed;
        View.Youth.Pressed = () => Run(BuyYouthPlayer);
        View.Youth.BuyButton.Pressed = View.Youth.Pressed;
        // if no player can be bought, this tells the manager why
        View.Youth.BuyButton.DisabledPressed = View.Youth.Pressed;
        Wire(View.PowerUpButton, () => Run(OpenPowerUp), "SHOP_POWERUP_OPEN_CLICKED", sells: true);
        View.PowerUpButton.DisabledPressed = () =>
        {
            Game.Events.LogSalesEvent("SHOP_POWERUP_OPEN_FAILED");
            Game.Dialogs.ShowToast("No power-ups available");
        };
    }

    protected override void OnClosed() => Game.Events.LogSalesEvent("SHOP_POPUP_CLOSED");

    protected void Refresh() => Load(View, ApiHelper.GetShopOffers(), data =>
        {
            Data = data;
            loadedAt = RootView.Screen!.Time.Real;
            ShowItems();
            ShowRequestedPacks();
            nextDayRefresh?.Stop();
            if (data.SecondsUntilPowerUp > 0)
                nextDayRefresh = Run(RefreshTomorrow);
        });

    /// <summary>
    /// Reloads the shop when the next day starts, to show the new free kit, power-ups and coach card.
    /// </summary>
    async Task RefreshTomorrow()
    {
        await Countdown(Data.SecondsUntilPowerUp + 1);
        Refresh();
    }

    /// <summary>
    /// Reduces the countdowns in <see cref="Data"/> by the time that has passed since <see cref="loadedAt"/>.
    /// </summary>
    void ReduceCountdowns()
    {
        int secondsPassed = (int)(RootView.Screen!.Time.Real - loadedAt);
        loadedAt += secondsPassed;
        Data.SecondsUntilPowerUp = Reduce(Data.SecondsUntilPowerUp);
        Data.SecondsUntilGlintcoinPack = Reduce(Data.SecondsUntilGlintcoinPack);
        Data.DailyOffer.SecondsLeft = Reduce(Data.DailyOffer.SecondsLeft);

        int Reduce(int countdown) => Math.Max(0, countdown - secondsPassed);
    }

    void ShowItems()
    {
        ReduceCountdowns();
        View.DailyKit.Active = Data.CanCollectDailyKit;
        View.Offer.Show(Data.DailyOffer);
        View.Offer.BuyButton.SetEnabled(Data.WhyNoCards == "", Data.WhyNoCards);
        View.PowerUpKits.Show(Data);
        foreach (var (i, tile) in View.PowerUpKits.Tiles.Index())
            tile.Pressed = () => ShowKit(Data.PowerUpKits[i], i);
        View.Youth.Show(Data.YouthOffer);
        Show(Data);
    }

    /// <summary>
    /// Asks the server to sell or open something. If no response arrives, reloads the shop, because the server may have
    /// done it anyway.
    /// </summary>
    protected async Task<T?> SendOrder<T>(ApiRequest<T> request, string loading = "")
        where T : ApiResponse, new()
    {
        var answer = await Request(request, loading);
        if (answer == null)
            Refresh();
        return answer;
    }

    protected abstract void Show(ShopPage data);

    protected abstract void OpenGlintcoinSection();

    /// <summary>Whether the manager has enough Glintcoins. If not, shows them where to get more.</summary>
    protected bool CheckGlintcoins(int glintcoins)
    {
        if (Game.Manager.Glintcoins >= glintcoins)
            return true;
        Game.Dialogs.ShowToast("You don't have enough Glintcoins");
        OpenGlintcoinSection();
        return false;
    }

    /// <summary>Adds a button that leads to the youth scout, who can use the contents of the opened kit.</summary>
    void AddScoutButton(KitOpeningView kit) => AddScoutButton(kit, new());

    void AddScoutButton(KitOpeningView kit, ToScout route)
    {
        kit.ScoutButton.Active = Game.Manager.ManagerLevel >= MinScoutLevel;
        kit.ScoutButton.Pressed = () =>
        {
            kit.ClosePopup();
            Game.Go(route);
        };
    }

    /// <summary>Opens the free kit of the day. Members can then also collect the bonus on their daily reward.</summary>
    async Task OpenDailyKit()
    {
        Game.Events.LogForNewManager("NEW_DAILY_KIT_CLICKED");
        if (await SendOrder(ApiHelper.CollectDailyKit(), loading: KitOpening.OpeningMessage) is not { } kit)
            return;
        bool wantsBonus = false;
        await Game.OpenKit(new KitContents { DailyKit = kit }, view =>
        {
            AddScoutButton(view);
            view.BonusButton.Active = kit.BonusText != "";
            view.BonusButton.Text = kit.BonusText;
            view.BonusButton.Pressed = () =>
            {
                Game.Events.LogForNewManager("DAILY_LOGIN_BONUS_CLICKED");
                Game.Events.LogClaim("DAILY_LOGIN_CLAIM_PLUS_RV_CLICKED");
                wantsBonus = true;
                view.ClosePopup();
            };
        });
        if (wantsBonus)
            await CollectBonus();
        Data.CanCollectDailyKit = false;
        ShowItems();
    }

    async Task CollectBonus()
    {
        var bonus = await Request(ApiHelper.CollectLoginBonus(), loading: "Collecting bonus rewards!");
        if (bonus != null)
            Game.Dialogs.ShowToast(bonus);
    }

    async Task BuyYouthPlayer()
    {
        var offer = Data.YouthOffer;
        string whyNot = offer.AvailableCount > 0 ? offer.WhyNoRoom : Refusals.NoMoreYouths;
        if (whyNot != "")
        {
            Game.Dialogs.ShowToast(whyNot);
            return;
        }
        if (!CheckGlintcoins(offer.Cost))
        {
            LogScoutEvent($"AVAILABLE_{offer.AvailableCount}_NOT_ENOUGH_CREDITS");
            return;
        }
        const string ResaleHint = "\nOther clubs pay hardly anything for him until he has proved himself in your team.";
        if (!await ConfirmPurchase("Youth player", offer.Cost, ResaleHint))
            return;
        if (await SendOrder(ApiHelper.BuyYouthPlayer()) is not { } answer)
            return;
        LogScoutEvent($"AVAILABLE_{offer.AvailableCount}_STARS_{offer.MinStars}_SUCCESS");
        await PresentYouthPlayer(answer.Player);
    }

    async Task PresentYouthPlayer(Player player)
    {
        await Game.Show(new NewPlayerPopup(player)).UntilClosed();
        string role = player.GetMainDiscipline() switch
        {
            Discipline.Bowling => "BOWLER",
            Discipline.Keeping => "WK",
            _ => "BATSMAN",
        };
        LogScoutEvent($"{role}_BOUGHT_POPUP_DISMISSED");
        Game.Go(new ToPlayer(player.Id));
    }

    void LogScoutEvent(string eventName) => Game.Events.LogSalesEvent("STORE_SCOUT_" + eventName);

    Task<bool> ConfirmPurchase(string item, int glintcoins, string hint = "") =>
        Game.Dialogs.Confirm(item, $"Confirm your purchase for {Quantity.Of(glintcoins, "Glintcoin")}.{hint}");

    async Task BuyOffer()
    {
        var offer = Data.DailyOffer;
        Game.Events.LogForNewManager("INGAME_OFFER_CLICKED");
        if (Data.WhyNoCards != "")
        {
            Game.Dialogs.ShowToast(Data.WhyNoCards);
            return;
        }
        bool isConfirmed =
            CheckGlintcoins(offer.GlintcoinsRequired) && await ConfirmPurchase(offer.Title, offer.GlintcoinsRequired);
        if (!isConfirmed)
            return;
        if (await SendOrder(ApiHelper.BuyCardOfTheDay(offer.Id)) is not { } answer)
            return;
        Game.Dialogs.ShowAssistantToast(answer.Message ?? "");
        Game.Go(answer.OpenPersonalCoach ? new ToPersonalCoach() : new ToHome());
    }
}
