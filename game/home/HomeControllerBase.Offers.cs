namespace Vantrel.Game;

/// <summary>Shows the shop's limited-time offers, and opens new offers automatically.</summary>
public abstract partial class HomeControllerBase
{
    /// <summary>
    /// The type that stands for desktop computers in the server's list of networks on which offers open automatically.
    /// </summary>
    const string NetworkType = "None";

    /// <summary>After this many seconds without input, the manager is assumed to be staying on the home page.</summary>
    const double IdleSeconds = 3;

    Routine? offerRoutine;

    /// <summary>
    /// Whether the shop has been opened automatically. If so, no offers open automatically until the home page is
    /// created again.
    /// </summary>
    bool hasOpenedShop;

    /// <summary>When the current offers were shown, in seconds on the screen's real-time clock.</summary>
    double offersShownAt;

    protected SeenOffers Offers => field ??= new(Game);

    void ShowSpecialOffers(DashboardData data)
    {
        offersShownAt = RootView.Screen!.Time.Real;
        Offers.MarkListed(data);
        Show(data.EligibleOffers);
    }

    /// <summary>
    /// Opens a new cup or offer automatically once the manager is idle. Waits for the next visit to the home page if
    /// something else has already interrupted the manager on this visit, or if they have come to collect something.
    /// </summary>
    void OpenNewOffer()
    {
        offerRoutine?.Stop();
        if (FindNewOffer() == null)
            return;
        offerRoutine = Run(async () =>
        {
            // gives news from the server time to appear first
            await RealSeconds(1);
            await RunWhenIdle(OpenOfferUnlessInterrupted, IdleSeconds);
        });
    }

    void OpenOfferUnlessInterrupted()
    {
        if (Game.Frame!.WasInterrupted || Args.ShowQuest)
            return;
        if (FindNewOffer() is not { } openOffer)
            return;
        Game.Frame.WasInterrupted = true;
        openOffer();
    }

    /// <summary>
    /// Returns an action that opens a cup that the manager hasn't been told about or, at most once a day, the new
    /// offers. Null if there is nothing new.
    /// </summary>
    Action? FindNewOffer()
    {
        if (Game.Home.NewCup is { } cup)
            return () => ShowCupOffer(cup);
        if (hasOpenedShop || Offers.HasSeenOfferToday)
            return null;
        var offers = Data!.EligibleOffers;
        bool canOpenAutomatically = Data.NetworkTypesWithOfferPopup.Exists(type => type is "All" or NetworkType);
        if (!canOpenAutomatically || !offers.Exists(Offers.IsNew))
            return null;
        return () => OpenOffers(offers, isAutomatic: true);
    }

    /// <summary>
    /// Opens the shop automatically, at most once a day, if a free kit is waiting there. Doesn't open it if the manager
    /// has seen offers today or leaves the home page first. They can still find the kit, because the list of tasks
    /// mentions it too.
    /// </summary>
    async Task OpenShopAutomatically()
    {
        await RootView.UntilShown();
        bool isIdle = await WaitForIdleManager(() => Offers.HasSeenShopToday || Offers.HasSeenOfferToday);
        bool hasFreeKit = isIdle && Data!.Tasks.Exists(task => task.Type == TaskKind.FreeKit);
        if (!hasFreeKit)
            return;
        hasOpenedShop = true;
        Game.GoAutomatically(new ToShop(Offers.RecordShopVisit(isAutomatic: true)));
    }

    /// <summary>
    /// Waits until the manager has seen all news, and has then done nothing for some seconds. Returns false if they
    /// leave the home page first, or if there is no reason to wait any more.
    /// </summary>
    async Task<bool> WaitForIdleManager(Func<bool> isPointless)
    {
        var screen = RootView.Screen!;
        double lastBusyAt = screen.Time.Real;
        while (screen.Time.Real - Math.Max(lastBusyAt, screen.LastInputAt) < IdleSeconds)
        {
            await RealSeconds(.2);
            if (isPointless() || !View.IsVisible)
                return false;
            bool isAssistantPointing = Game.PopupLayer.FindDeep<HandPointer>() != null;
            bool isBusy = Data == null || !CanInterrupt || isAssistantPointing;
            if (isBusy)
                lastBusyAt = screen.Time.Real;
        }
        return true;
    }

    /// <summary>Shows the button for offers if there are any.</summary>
    protected virtual void Show(List<TimedOffer> offers)
    {
        View.Offer.Active = offers.Count > 0;
        View.Offer.HasNews = offers.Exists(Offers.IsNew);
        Wire(View.Offer, () => OpenOffers(offers), "DASHBOARD_OFFER_CLICKED", sells: true);
    }

    void OpenOffers(List<TimedOffer> offers, bool isAutomatic = false)
    {
        Game.Events.Log("OFFER_POPUP_AUTO_TRIGGERED_" + isAutomatic);
        View.Offer.HasNews = false;
        var popup = Show(new OffersPopup(offers, RootView.Screen!.Time.Real - offersShownAt));
        popup.CountdownCompleted = Refresh;
        foreach (var (button, offer) in popup.BuyButtons.Zip(offers))
            button.Pressed = () => button.Run(() => Buy(offer, popup));
        foreach (var offer in offers)
            Offers.MarkSeen(offer);
        StartOffers([.. offers.Where(offer => !offer.HasBegun)], popup);
    }

    /// <summary>
    /// Starts the countdowns of offers that the manager sees for the first time, and shows them on the home page later.
    /// </summary>
    void StartOffers(List<TimedOffer> offers, OffersPopup popup)
    {
        if (offers.Count == 0)
            return;
        foreach (var offer in offers)
            Game.Server.SendAndForget(ApiHelper.StartOffer(offer.OfferId));
        Run(async () =>
        {
            await popup.UntilClosed();
            Refresh();
        });
    }

    async Task Buy(TimedOffer offer, OffersPopup popup)
    {
        Offers.Log(offer, "PURCHASE_INITIATED");
        string question = $"{OffersPopup.ContentsOf(offer)}, for {offer.Price} in practice money, not real money.";
        if (!await Game.Dialogs.Confirm("Special offer", question, "Buy", "Cancel"))
            return;
        if (await Request(ApiHelper.BuyForPracticeMoney(offer.ProductId)) is not { } answer)
            return;
        popup.ClosePopup();
        // keeps other offers from opening right after the purchase
        Game.Frame!.WasInterrupted = true;
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }
}
