namespace Vantrel.Game;

/// <summary>Shows the shop's limited-time offers, and opens new offers automatically.</summary>
public abstract partial class HomeControllerBase
{
    /// <summary>The server's name for the network type of a desktop.</summary>
    const string NetworkType = "None";

    /// <summary>The number of seconds without input after which the manager is assumed to stay on the home page.</summary>
    const double IdleSeconds = 3;

    Routine? offerRoutine;

    /// <summary>Whether the shop has been opened automatically. The offers then don't open as well until the home page is created again.</summary>
    bool hasOpenedShop;

    /// <summary>When the current offers were shown, in seconds of the screen's real clock.</summary>
    double offersShownAt;

    protected SeenOffers Offers => field ??= new(Game);

    void ShowSpecialOffers(DashboardData data)
    {
        offersShownAt = RootView.Screen!.Time.Real;
        Offers.MarkListed(data);
        Show(data.EligibleOffers);
    }

    /// <summary>
    /// Opens a new cup or offer automatically, once the manager is free. If the manager has already been interrupted since they came home, or has
    /// come to collect something, it opens the next time they come.
    /// </summary>
    void OpenNewOffer()
    {
        offerRoutine?.Stop();
        if (NewOfferAction != null) offerRoutine = Run(async () =>
        {
            // news from the server comes first
            await RealSeconds(1);
            await RunWhenIdle(() =>
            {
                if (Game.Frame!.WasInterrupted || Args.ShowQuest || NewOfferAction is not { } open) return;
                Game.Frame.WasInterrupted = true;
                open();
            }, IdleSeconds);
        });
    }

    /// <summary>
    /// Opens a cup that is new to the manager, or else the shop's new offers, but these at most once a day. Null if there is nothing new.
    /// </summary>
    Action? NewOfferAction
    {
        get
        {
            if (Game.Home.NewCup is { } cup) return () => ShowCupOffer(cup);
            if (hasOpenedShop || Offers.HasSeenOfferToday) return null;
            var offers = Data!.EligibleOffers;
            bool opensByItself = Data.AutoTriggerOfferPopupForNetworks.Exists(kind => kind is "All" or NetworkType);
            return opensByItself && offers.Exists(Offers.IsNew) ? () => OpenOffers(offers, byItself: true) : null;
        }
    }

    /// <summary>
    /// Opens the shop automatically once a day if a free kit is waiting there: when the game starts, or after the club has spent money at an auction.
    /// News comes first, and the shop doesn't open while the manager is busy at home or is being shown something. Nor does it open if the manager
    /// has seen offers today or has left the home page meanwhile: the list of tasks also mentions the kit.
    /// </summary>
    async Task OpenShopOfTheDay()
    {
        var screen = RootView.Screen!;
        await RootView.UntilShown();
        double freeSince = screen.Time.Real;
        while (screen.Time.Real - Math.Max(freeSince, screen.LastInputAt) < IdleSeconds)
        {
            await RealSeconds(.2);
            if (Offers.HasSeenShopToday || Offers.HasSeenOfferToday || !View.IsVisible) return;
            if (Data == null || !CanInterrupt || Game.PopupLayer.FindDeep<HandPointer>() != null) freeSince = screen.Time.Real;
        }
        if (!Data!.DashboardCounters.Exists(task => task.Type == TaskKind.FreeKit)) return;
        hasOpenedShop = true;
        Game.GoAutomatically(new ToShop(Offers.RecordShopVisit(byItself: true)));
    }

    /// <summary>Shows the button for offers if there are any.</summary>
    protected virtual void Show(List<ApplicableOffer> offers)
    {
        (View.Offer.Active, View.Offer.HasNews) = (offers.Count > 0, offers.Exists(Offers.IsNew));
        Wire(View.Offer, () => OpenOffers(offers), "DASHBOARD_OFFER_CLICKED", sells: true);
    }

    void OpenOffers(List<ApplicableOffer> offers, bool byItself = false)
    {
        Game.Events.Log("OFFER_POPUP_AUTO_TRIGGERED_" + byItself);
        View.Offer.HasNews = false;
        var popup = Show(new OffersPopup(offers, RootView.Screen!.Time.Real - offersShownAt));
        popup.CountdownCompleted = Refresh;
        foreach (var (button, offer) in popup.BuyButtons.Zip(offers)) button.Pressed = () => button.Run(() => Buy(offer, popup));
        foreach (var offer in offers)
        {
            Offers.MarkSeen(offer);
            if (!offer.HasBegun) Game.Server.SendAndForget(ApiHelper.ResetOfferExpiry(offer.OfferId));
        }
        if (!offers.TrueForAll(offer => offer.HasBegun)) Run(async () =>
        {
            await popup.UntilClosed();
            Refresh();
        });
    }

    async Task Buy(ApplicableOffer offer, OffersPopup popup)
    {
        Offers.Log(offer, "PURCHASE_INITIATED");
        if (!await Game.Dialogs.Confirm("Special offer", $"{OffersPopup.ContentsOf(offer)}, for {offer.Price} of practice money. No real money is taken.",
            "Buy", "Cancel")) return;
        if (await Request(ApiHelper.BuyForPracticeMoney(offer.ProductId)) is not { } answer) return;
        popup.ClosePopup();
        // nothing else should open right after the purchase
        Game.Frame!.WasInterrupted = true;
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }
}
