namespace Vantrel.Game;

/// <summary>Lets the assistant bid for the manager, up to a limit. Managers who aren't members can try this once.</summary>
sealed class AutoBidDesk(BaseController page, AuctionDesk auction)
{
    // what the manager is being asked; cancelled when the auction ends
    AutoBidView? view;
    Routine? asking;

    GameManager Game => page.Game;
    Transfer Transfer => auction.Profile.ActiveTransfer;
    AutoBid Order => auction.Profile.ActiveAutoBid;
    bool IsUnlocked => Game.Manager.IsMember || auction.Profile.CanUseTrialCorvyFeatureAutoBid;

    /// <summary>Whether the assistant bids for the manager. She stops when the next bid would exceed the limit.</summary>
    public bool IsOn => Order.Id > 0 && Order.Amount >= Transfer.MinAllowedBidAmount;

    /// <summary>Whether the assistant doesn't begin until the last minutes.</summary>
    public bool Waits => IsOn && Order.DelayedStart && Transfer.CanUserBid;

    /// <summary>Whether the manager can see this feature. New managers should first learn to bid themselves.</summary>
    public bool IsOffered => IsUnlocked || Game.Manager.IsExperienced;

    /// <param name="whyNot">The reason why the manager can't bid now, or empty if they can.</param>
    public void Offer(Button button, BidState state, string whyNot)
    {
        button.Pressed = Open;
        // an existing order can always be changed, and a locked button explains who can use it
        button.Offer(whyNot == "" || !IsUnlocked || IsOn || state == BidState.Leads, whyNot);
        button.Icon = IsUnlocked ? Icon.RobotHappy : Icon.Lock;
        button.Text = IsOn && state != BidState.Outbid ? "Vessi bids" : "Auto-bid";
    }

    /// <summary>Closes the view and its questions when the auction has ended.</summary>
    public void Leave()
    {
        asking?.Stop();
        view?.Leave();
    }

    void Open()
    {
        Game.Events.Log("CLICKED_AUTOBID");
        if (!IsUnlocked && !Game.AdmitsMember("CORVY_AUTOBID_CLICKED", 3, "auto-bid")) return;
        if (!IsOn && auction.IsTooDear)
        {
            asking = page.Run(Game.OfferMatches);
            return;
        }
        // what the manager has chosen before closing the view is still there
        var wanted = IsOn ? Order : view?.Wanted
            ?? new() { Amount = Math.Min(auction.Profile.Player.RecommendedPrice, Transfer.MostBesideSalaries), DelayedStart = Order.DelayedStart };
        view = page.Show(new AutoBidView { IsTrial = !Game.Manager.IsMember });
        view.Show(wanted, IsOn, Transfer.MinAllowedBidAmount);
        view.StartButton.Pressed = () => asking = page.Run(() => Begin(view));
        view.StopButton.Pressed = () => page.Run(async () => await End(view, await page.Request(ApiHelper.CancelAutoBid(Order.Id))));
    }

    async Task Begin(AutoBidView view)
    {
        long most = view.Wanted.Amount;
        string whyNot = most <= 0 ? "Invalid Amount"
            : most < Transfer.MinAllowedBidAmount ? Refusals.NextBidIs(Transfer.MinAllowedBidAmount)
            : most > Game.Manager.CurrentBalance ? Refusals.TooLittleMoney : "";
        if (whyNot != "")
        {
            Game.Dialogs.ShowToast(whyNot);
            return;
        }
        string question = $"Are you sure you want to place an auto-bid of {Format.Number(most)}?{auction.Warn(most)}";
        if (!await Game.Dialogs.Confirms("Auto-bid", question)) return;
        // makes no difference: sellers can't bid for their own players
        var answer = await page.Request(ApiHelper.SubmitAutoBid(auction.Profile.Player.Id, most, dontOutBidSeller: false, view.LastMinutes.On));
        if (answer != null) Game.Events.Log("SUBMITTED_AUTOBID");
        await End(view, answer);
    }

    async Task End(AutoBidView view, ResponseDataModel? answer)
    {
        if (answer == null) return;
        view.Leave();
        this.view = null;
        Game.Dialogs.ShowToast(answer);
        await auction.Look();
    }
}
