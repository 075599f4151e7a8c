namespace Vantrel.Game;

/// <summary>What the shop sells the manager for a while, and what home offers him by itself.</summary>
public abstract partial class HomeController
{
    /// <summary>The kind of connection of which a desktop knows.</summary>
    const string Network = "None";

    /// <summary>Seconds after which a manager who has come home doesn't seem to be on his way elsewhere.</summary>
    const double Peace = 3;

    Routine? offering;

    /// <summary>Whoever has just been led to the shop isn't called to the offers as well: they wait until home opens anew.</summary>
    bool hasOpenedShop;

    /// <summary>On the screen's real clock.</summary>
    double offersToldAt;

    protected OfferBook Offers => field ??= new(Game);

    void ShowSpecialOffers(DashboardData data)
    {
        offersToldAt = Page.Screen!.Time.Real;
        Offers.List(data);
        Show(data.EligibleOffers);
    }

    /// <summary>
    /// It opens once, when the manager is free, and one thing at a time: whoever was interrupted since he came home, or has come to collect something, finds
    /// it when he comes again.
    /// </summary>
    void OfferWhatIsNew()
    {
        offering?.Stop();
        if (NewOffer != null) offering = Run(async () =>
        {
            // what the server has to tell comes first
            await RealSeconds(1);
            await WhenFree(() =>
            {
                if (Game.Frame!.WasInterrupted || Given.ShowQuest || NewOffer is not { } open) return;
                Game.Frame.WasInterrupted = true;
                open();
            }, Peace);
        });
    }

    /// <summary>Opens a cup that is new to him, or else what the shop has, but that no more than once a day. Null: there is nothing new.</summary>
    Action? NewOffer
    {
        get
        {
            if (Game.Home.NewCup is { } cup) return () => Offer(cup);
            if (hasOpenedShop || Offers.HasLookedToday) return null;
            var offers = Data!.EligibleOffers;
            bool opensByItself = Data.AutoTriggerOfferPopupForNetworks.Exists(kind => kind is "All" or Network);
            return opensByItself && offers.Exists(Offers.IsNew) ? () => OpenOffers(offers, byItself: true) : null;
        }
    }

    /// <summary>
    /// The shop opens by itself once a day, at the first start or when a club has spent its money, if a free kit waits there. Whatever else there
    /// is to tell comes first, and a manager who is busy at home, or is shown something there, isn't called away; nor is
    /// one who has seen offers today, or has gone elsewhere first and comes back: his list tells of the kit.
    /// </summary>
    async Task OpenShopOfTheDay()
    {
        var screen = Page.Screen!;
        await Page.UntilShown();
        double freeSince = screen.Time.Real;
        while (screen.Time.Real - Math.Max(freeSince, screen.UsedAt) < Peace)
        {
            await RealSeconds(.2);
            if (Offers.HasSeenShopToday || Offers.HasLookedToday || !View.Shown) return;
            if (Data == null || !IsFree || Game.PopupCanvas.FindDeep<HandPointer>() != null) freeSince = screen.Time.Real;
        }
        if (!Data!.DashboardCounters.Exists(task => task.Type == TaskKind.FreeKit)) return;
        hasOpenedShop = true;
        Game.LeadOn(new ToShop(Offers.EnterShop(byItself: true)));
    }

    /// <summary>Shows where there are some.</summary>
    protected virtual void Show(List<ApplicableOffer> offers)
    {
        (View.Offer.Active, View.Offer.HasNews) = (offers.Count > 0, offers.Exists(Offers.IsNew));
        Wire(View.Offer, () => OpenOffers(offers), "DASHBOARD_OFFER_CLICKED", sells: true);
    }

    void OpenOffers(List<ApplicableOffer> offers, bool byItself = false)
    {
        Game.Events.Log("OFFER_POPUP_AUTO_TRIGGERED_" + byItself);
        View.Offer.HasNews = false;
        var popup = Show(new OffersPopup(offers, Page.Screen!.Time.Real - offersToldAt));
        popup.TimeHasCome = Look;
        foreach (var (button, offer) in popup.Buy.Zip(offers)) button.Pressed = () => button.Run(() => Buy(offer, popup));
        foreach (var offer in offers)
        {
            Offers.MarkSeen(offer);
            if (!offer.IsBegun) Game.Server.Tell(ApiHelper.ResetOfferExpiry(offer.OfferId));
        }
        if (!offers.TrueForAll(offer => offer.IsBegun)) Run(async () =>
        {
            await popup.Left();
            Look();
        });
    }

    async Task Buy(ApplicableOffer offer, OffersPopup popup)
    {
        Offers.Log(offer, "PURCHASE_INITIATED");
        if (!await Game.Dialogs.Confirms("Special offer", $"{OffersPopup.ContentsOf(offer)}, for {offer.Price} of practice money. No real money is taken.",
            "Buy", "Cancel")) return;
        if (await Request(ApiHelper.BuyForPracticeMoney(offer.ProductId)) is not { } answer) return;
        popup.Leave();
        // nobody wants it from him at once
        Game.Frame!.WasInterrupted = true;
        Game.Dialogs.ShowToast(answer);
        Look();
    }
}
