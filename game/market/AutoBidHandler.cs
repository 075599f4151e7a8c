namespace Vantrel.Game;

/// <summary>
/// Lets the assistant bid for the manager, up to a limit. Managers who aren't members can try this once.
/// </summary>
sealed class AutoBidHandler(BaseController page, AuctionHandler auction)
{
    /// <summary>The popup in which the manager sets the limit. Null until they open it.</summary>
    AutoBidView? view;

    /// <summary>The routine that asks the manager a question. Stopped when the auction ends.</summary>
    Routine? openQuestion;

    GameManager Game => page.Game;
    PlayerAuction Transfer => auction.Profile.Auction;
    AutoBid CurrentOrder => auction.Profile.AutoBid;
    bool IsUnlocked => Game.Manager.IsMember || auction.Profile.CanTryAutoBid;

    /// <summary>
    /// Whether the assistant bids for the manager. She stops when the next bid would exceed the limit.
    /// </summary>
    public bool IsBidding => CurrentOrder.Id > 0 && CurrentOrder.MaxAmount >= Transfer.MinAllowedBidAmount;

    /// <summary>Whether the assistant only starts bidding in the last minutes of the auction.</summary>
    public bool WaitsForEnd => IsBidding && CurrentOrder.HasDelayedStart && Transfer.CanBid;

    /// <summary>
    /// Whether the manager can see this feature. New managers should first learn to place bids of their own.
    /// </summary>
    public bool IsOffered => IsUnlocked || Game.Manager.IsExperienced;

    /// <param name="whyNot">The reason why the manager can't bid now, or empty if they can.</param>
    public void UpdateButton(Button button, BidState state, string whyNot)
    {
        // even if the manager can't bid now, they can change an existing order; if the feature is locked, pressing the
        // button explains who can use it
        bool canBid = whyNot == "" || state == BidState.Leading;
        button.SetEnabled(canBid || IsBidding || !IsUnlocked, whyNot);
        button.Pressed = OpenView;
        button.Icon = IsUnlocked ? Icon.RobotHappy : Icon.Lock;
        button.Text = IsBidding && state != BidState.Outbid ? "Auto-bid on" : "Auto-bid";
    }

    /// <summary>Closes the view and its questions when the auction has ended.</summary>
    public void CloseView()
    {
        openQuestion?.Stop();
        view?.ClosePopup();
    }

    void OpenView()
    {
        const int MemberFeatureGroupId = 3;
        Game.Events.Log("CLICKED_AUTOBID");
        // CheckMembership offers a membership to managers who have none
        if (!IsUnlocked && !Game.CheckMembership("CORVY_AUTOBID_CLICKED", MemberFeatureGroupId, "auto-bid"))
            return;
        if (!IsBidding && auction.IsUnaffordable)
        {
            // stored like any other question, so that it can be stopped when the auction ends
            openQuestion = page.Run(Game.OfferFiveOverMatch);
            return;
        }

        // if the manager has closed the view before, it reopens with what they had entered
        var order = IsBidding ? CurrentOrder : view?.EnteredOrder ?? CreateProposal();
        view = page.Show(new AutoBidView { IsTrial = !Game.Manager.IsMember });
        view.Show(order, IsBidding, Transfer.MinAllowedBidAmount);
        view.StartButton.Pressed = () => openQuestion = page.Run(() => StartBidding(view));
        view.StopButton.Pressed = () => page.Run(() => StopBidding(view));
    }

    AutoBid CreateProposal() =>
        new()
        {
            MaxAmount = Math.Min(auction.Profile.Player.RecommendedPrice, Transfer.MaxSafeBid),
            HasDelayedStart = CurrentOrder.HasDelayedStart,
        };

    async Task StartBidding(AutoBidView view)
    {
        long maxAmount = view.EnteredOrder.MaxAmount;
        if (FindProblem(maxAmount) is { } problem)
        {
            Game.Dialogs.ShowToast(problem);
            return;
        }
        string question =
            $"Are you sure you want to place an auto-bid of {Format.Number(maxAmount)}?{auction.SalaryWarningFor(maxAmount)}";
        if (!await Game.Dialogs.Confirm("Auto-bid", question))
            return;
        // sparesSeller means "don't outbid the seller", and has no effect, because sellers can't bid for their own
        // players
        var request = ApiHelper.SubmitAutoBid(
            auction.Profile.Player.Id,
            maxAmount,
            sparesSeller: false,
            view.OnlyLastMinutes.IsOn
        );
        if (await page.Request(request) is not { } response)
            return;
        Game.Events.Log("SUBMITTED_AUTOBID");
        await OnOrderChanged(view, response);
    }

    /// <summary>Returns the reason why the assistant can't bid up to an amount. Null if she can.</summary>
    string? FindProblem(long maxAmount)
    {
        if (maxAmount <= 0)
            return "Invalid amount";
        if (maxAmount < Transfer.MinAllowedBidAmount)
            return Refusals.BidTooLow(Transfer.MinAllowedBidAmount);
        return maxAmount > Game.Manager.Money ? Refusals.TooLittleMoney : null;
    }

    async Task StopBidding(AutoBidView view)
    {
        if (await page.Request(ApiHelper.CancelAutoBid(CurrentOrder.Id)) is { } response)
            await OnOrderChanged(view, response);
    }

    async Task OnOrderChanged(AutoBidView view, ApiResponse response)
    {
        view.ClosePopup();
        this.view = null;
        Game.Dialogs.ShowToast(response);
        await auction.Refresh();
    }
}
