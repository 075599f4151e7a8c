namespace Vantrel.Game;

/// <summary>
/// Follows a player's auction to its end, and places the manager's bids. Used by every page that shows an auction.
/// </summary>
/// <param name="ended">Called when the auction has ended, with true if the manager has won the player.</param>
sealed class AuctionHandler(BaseController page, IAuctionView view, Action<bool> ended)
{
    /// <summary>
    /// The number of seconds before the end of an auction during which nothing else interrupts the manager.
    /// </summary>
    public const int FinalSeconds = 60;

    /// <summary>
    /// If the auction ends within this time, a new manager isn't led back to the home page after their first bid.
    /// </summary>
    const int NearEndSeconds = 300;

    bool isSubscribed;

    /// <summary>The routine that asks the manager to confirm a bid. Stopped when the auction ends.</summary>
    Routine? openQuestion;

    AutoBidHandler AutoBid => field ??= new(page, this);

    public PlayerProfileData Profile { get; private set; } = new();

    GameManager Game => page.Game;
    Player Player => Profile.Player;
    PlayerAuction Transfer => Profile.Auction;

    public bool IsRunning => Transfer.Id > 0;

    bool IsSeller => Transfer.SellerTeam.Id == Game.Manager.ClubId;

    /// <summary>
    /// The reason why the manager can't bid, or empty if they can. Also empty if they just don't have enough money:
    /// when they try to bid, they are offered a match that earns some.
    /// </summary>
    string WhyNotBid => Transfer.CanBid || Transfer.WhyNotBid == Refusals.TooLittleMoney ? "" : Transfer.WhyNotBid;

    /// <summary>Whether the manager doesn't have enough money for the next bid.</summary>
    public bool IsUnaffordable => Game.Manager.Money < Transfer.MinAllowedBidAmount;

    public Attention Attention =>
        Transfer is { Id: > 0, HasDeadline: true } && Transfer.EndsAt - Game.Screen!.Time.Real < FinalSeconds
            ? Attention.All
            : Attention.Some;

    /// <summary>Shows a player's auction, and updates it until it ends.</summary>
    public void ShowAuction(PlayerProfileData data)
    {
        if (IsRunning && data.Auction.Id == 0)
        {
            // the auction has just ended, and Refresh tells the manager the result
            page.Run(Refresh);
            return;
        }
        Profile = data;
        if (!IsRunning)
            return;
        view.BidButton.Pressed = view.RaiseButton.Pressed = () => openQuestion = page.Run(ConfirmBid);
        view.RefreshButton.Pressed = () => page.Run(Refresh);
        string advice = CreateAdvice();
        view.Advice = advice;
        UpdateView();
        if (!isSubscribed)
            page.Subscribe(Rooms.OfAuction(Player.Id), Refresh);
        isSubscribed = true;
        if (advice == "" && view.BidButton.Active && WhyNotBid == "" && !IsUnaffordable)
            Game.Assistant.ShowGesture(MarketLessons.FirstBid, view);
    }

    void UpdateView()
    {
        Transfer.EndsAt = Game.Screen!.Time.Real + Transfer.TimeLeft;
        var state =
            Transfer.IsManagerLeading ? BidState.Leading
            : AutoBid.WaitsForEnd ? BidState.AutoBidWaits
            : Transfer.CurrentBid.Id == 0 ? BidState.NoBids
            : IsSeller ? BidState.Selling
            : BidState.Outbid;
        view.Show(
            Transfer,
            state,
            Player.RecommendedPrice,
            Format.TimeAndDate(Game.Clock.UnixSeconds + Transfer.TimeLeft)
        );
        bool leads = state == BidState.Leading;
        // the highest bidder doesn't need to bid again, so a different button lets them raise their own bid
        view.BidButton.Active = !IsSeller && !leads;
        view.RaiseButton.Active = !IsSeller && leads;
        view.AutoBidButton.Active = !IsSeller && AutoBid.IsOffered;
        foreach (var button in new[] { view.BidButton, view.RaiseButton })
        {
            button.Cost = (Currency.Money, Format.Number(Transfer.MinAllowedBidAmount));
            button.SetEnabled(WhyNotBid == "", WhyNotBid);
        }
        AutoBid.UpdateButton(view.AutoBidButton, state, WhyNotBid);
        view.CanBeReported =
            Profile.CanReportCheating
            && Transfer.CurrentBid.Id > 0
            && state is BidState.Outbid or BidState.AutoBidWaits;
    }

    /// <summary>
    /// Returns a message that warns new managers against buying an old or unfit player. Empty if there is no need for a
    /// warning.
    /// </summary>
    string CreateAdvice()
    {
        if (Game.Manager.IsExperienced || IsSeller)
            return "";
        bool isOld = Player.IsTooOldToBuy();
        bool isUnfit = Player.IsUnfitToBuy();
        const string Age = "Boss, this player is quite old already and his skills will keep decreasing.";
        const string Rating =
            "so his star rating during matches will be greatly reduced. I don't recommend that we buy him.";
        return isOld && isUnfit ? $"{Age} His fitness level is too low, {Rating}"
            : isUnfit ? $"Boss, this player's fitness level is too low, {Rating}"
            : isOld ? $"{Age} I don't recommend that we buy him."
            : "";
    }

    public async Task ReportCheating()
    {
        const string Question =
            "Does this transfer seem suspicious? Report the transfer and we'll investigate further.\nAsking your friends, creating "
            + "another team or using Glintcoins to make an inflated bid will lead to both accounts involved being locked.";
        if (!await Game.Dialogs.Confirm("Report cheating", Question, "Submit", "Cancel"))
            return;
        if (await page.Request(ApiHelper.ReportCheating(Player.Id)) is not { } answer)
            return;
        view.CanBeReported = Profile.CanReportCheating = false;
        Game.Dialogs.ShowToast(answer);
    }

    public async Task Refresh()
    {
        if (
            !IsRunning
            || await page.Request(ApiHelper.GetAuction(Player.Id), quiet: true) is not { } update
            || !IsRunning
        )
            return;
        bool wasLeading = Transfer.IsManagerLeading;
        if (update.IsOver)
        {
            OnEnded(update.Auction);
            return;
        }
        bool hasNewBid = update.Auction.TotalBids != Transfer.TotalBids;
        // after the first bid, everybody except the seller can report the sale
        if (hasNewBid && Transfer.TotalBids == 0)
            Profile.CanReportCheating = !IsSeller;
        Profile.Auction = update.Auction;
        Profile.AutoBid = update.AutoBid;
        UpdateView();
        if (hasNewBid && wasLeading && !Transfer.IsManagerLeading)
            view.ShowOutbid();
    }

    /// <param name="last">The auction's final state. There may have been further bids since the last refresh.</param>
    void OnEnded(PlayerAuction last)
    {
        bool isOurs = !IsSeller && last.IsManagerLeading;
        // if the manager has won, PlayerArrivalNews tells them
        if (!isOurs)
            Game.Dialogs.ShowToast(
                last.CurrentBid.Team.Id == 0
                    ? $"Nobody bid for {Player.Name}."
                    : $"{Player.Name} has gone to {last.CurrentBid.Team.Name}."
            );
        Profile.Auction = new();
        openQuestion?.Stop();
        AutoBid.CloseView();
        ended(isOurs);
    }

    /// <summary>Places the next bid. The manager has to confirm it, because a bid can't be withdrawn.</summary>
    async Task ConfirmBid()
    {
        Game.Events.Log("auction raise_bid_clicked");
        long amount = Transfer.MinAllowedBidAmount;
        if (IsUnaffordable)
        {
            Game.Events.Log("auction insufficient_funds");
            await Game.OfferFiveOverMatch();
            return;
        }
        string raised =
            Transfer.IsManagerLeading ? "\nYou already have the highest bid, so you can wait until you're outbid."
            : Transfer.CurrentBid.Id > 0 ? "\nYour bid is adjusted to 3% above the current highest bid."
            : "";
        if (
            !await Game.Dialogs.Confirm(
                "Bid",
                $"Place a bid of {Format.Number(amount)}?{raised}{SalaryWarningFor(amount)}",
                no: "Cancel"
            )
        )
            return;
        Game.Events.Log("auction confirm_bid_clicked");
        await Bid(amount);
    }

    /// <summary>
    /// Returns a warning if a bid would leave too little money for the next salaries, otherwise an empty string.
    /// </summary>
    public string SalaryWarningFor(long amount)
    {
        long limit = Transfer.MaxSafeBid;
        return amount <= limit
            ? ""
            : "\nThat won't leave enough for the next salaries!"
                + (limit < Transfer.MinAllowedBidAmount ? "" : $" You can afford {Format.Number(limit)}.");
    }

    async Task Bid(long amount)
    {
        bool isAccepted = await page.Request(ApiHelper.SubmitBid(Player.Id, $"{amount}")) != null;
        await Refresh();
        if (isAccepted)
            Game.Events.LogForNewManager("REAL_BID_SUBMITTED");
        if (!IsRunning || !isAccepted)
            return;
        float seconds = view.AnimateBid();
        if (!Transfer.IsManagerLeading)
            Game.Dialogs.ShowToast("Your bid has been placed, but you've already been outbid.");
        else if (Transfer.TimeLeft < NearEndSeconds || Game.SeenHints.Has(MarketLessons.AfterBid.Key))
        {
            // if the auction is about to end, there is no time for the lesson. Mark it as seen, so that it isn't shown
            // after later bids either
            Game.SeenHints.Add(MarketLessons.AfterBid.Key);
            Game.Dialogs.ShowToast("Your bid has been placed!");
        }
        else
        {
            await page.RootView.Screen!.Time.Seconds(seconds);
            page.Teach(MarketLessons.AfterBid, view, () =>
            {
                // if the manager has been outbid in the meantime, stay on this page: the home page wouldn't tell them
                if (Transfer.IsManagerLeading)
                    Game.Go(new ToHome());
            });
        }
    }
}
