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

    public Attention Attention
    {
        get
        {
            bool hasDeadline = IsRunning && Transfer.HasDeadline;
            bool endsSoon = hasDeadline && Transfer.EndsAt - Game.Screen!.Time.Real < FinalSeconds;
            return endsSoon ? Attention.All : Attention.Some;
        }
    }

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
        WireButtons();
        string advice = CreateAdvice();
        view.Advice = advice;
        UpdateView();
        if (!isSubscribed)
            page.Subscribe(Rooms.OfAuction(Player.Id), Refresh);
        isSubscribed = true;

        bool canBid = view.BidButton.Active && WhyNotBid == "" && !IsUnaffordable;
        if (canBid && advice == "")
            Game.Assistant.ShowGesture(MarketLessons.FirstBid, view);
    }

    void WireButtons()
    {
        view.BidButton.Pressed = AskToBid;
        view.RaiseButton.Pressed = AskToBid;
        view.RefreshButton.Pressed = () => page.Run(Refresh);

        void AskToBid() => openQuestion = page.Run(ConfirmBid);
    }

    void UpdateView()
    {
        Transfer.EndsAt = Game.Screen!.Time.Real + Transfer.TimeLeft;
        var state = GetState();
        string deadline = Format.TimeAndDate(Game.Clock.UnixSeconds + Transfer.TimeLeft);
        view.Show(Transfer, state, Player.RecommendedPrice, deadline);
        UpdateButtons(state);

        // managers can't report their own bids
        bool isAnotherLeading = HasBid && state is BidState.Outbid or BidState.AutoBidWaits;
        view.CanBeReported = Profile.CanReportCheating && isAnotherLeading;
    }

    void UpdateButtons(BidState state)
    {
        // the highest bidder doesn't need to bid again, so a different button lets them raise their own bid
        bool isLeading = state == BidState.Leading;
        view.BidButton.Active = !IsSeller && !isLeading;
        view.RaiseButton.Active = !IsSeller && isLeading;
        foreach (var button in new[] { view.BidButton, view.RaiseButton })
        {
            button.Cost = (Currency.Money, Format.Number(Transfer.MinAllowedBidAmount));
            button.SetEnabled(WhyNotBid == "", WhyNotBid);
        }
        view.AutoBidButton.Active = !IsSeller && AutoBid.IsOffered;
        AutoBid.UpdateButton(view.AutoBidButton, state, WhyNotBid);
    }

    bool HasBid => Transfer.CurrentBid.Id > 0;

    BidState GetState()
    {
        if (Transfer.IsManagerLeading)
            return BidState.Leading;
        if (AutoBid.WaitsForEnd)
            return BidState.AutoBidWaits;
        if (!HasBid)
            return BidState.NoBids;
        return IsSeller ? BidState.Selling : BidState.Outbid;
    }

    /// <summary>
    /// Returns a message that warns new managers against buying an old or unfit player. Empty if there is no need for a
    /// warning.
    /// </summary>
    string CreateAdvice()
    {
        if (Game.Manager.IsExperienced || IsSeller)
            return "";
        const string AgeWarning = "Boss, this player is quite old already and his skills will keep decreasing.";
        const string FitnessWarning =
            "fitness level is too low, so his star rating during matches will be greatly reduced. I don't recommend that we buy him.";
        return (Player.IsTooOldToBuy(), Player.IsUnfitToBuy()) switch
        {
            (true, true) => $"{AgeWarning} His {FitnessWarning}",
            (false, true) => $"Boss, this player's {FitnessWarning}",
            (true, false) => $"{AgeWarning} I don't recommend that we buy him.",
            _ => "",
        };
    }

    public async Task ReportCheating()
    {
        const string Question =
            "Does this transfer seem suspicious? Report the transfer and we'll investigate further.\nAsking your friends, creating "
            + "another team or using Glintcoins to make an inflated bid will lead to both accounts involved being locked.";
        if (!await Game.Dialogs.Confirm("Report cheating", Question, "Submit", "Cancel"))
            return;
        if (await page.Request(ApiHelper.ReportCheating(Player.Id)) is not { } response)
            return;
        Profile.CanReportCheating = false;
        view.CanBeReported = false;
        Game.Dialogs.ShowToast(response);
    }

    public async Task Refresh()
    {
        if (!IsRunning)
            return;
        var update = await page.Request(ApiHelper.GetAuction(Player.Id), quiet: true);
        // another refresh may have found out in the meantime that the auction has ended
        if (update == null || !IsRunning)
            return;
        if (update.IsOver)
            OnEnded(update.Auction);
        else
            ShowUpdate(update);
    }

    /// <summary>Shows the latest bids, and tells the manager if somebody has just outbid them.</summary>
    void ShowUpdate(AuctionUpdateData update)
    {
        bool wasLeading = Transfer.IsManagerLeading;
        bool hasNewBid = update.Auction.TotalBids != Transfer.TotalBids;
        // after the first bid, everybody except the seller can report the sale
        if (hasNewBid && Transfer.TotalBids == 0)
            Profile.CanReportCheating = !IsSeller;
        Profile.Auction = update.Auction;
        Profile.AutoBid = update.AutoBid;
        UpdateView();
        bool isOutbid = wasLeading && !Transfer.IsManagerLeading;
        if (isOutbid && hasNewBid)
            view.ShowOutbid();
    }

    /// <param name="result">The auction's final state. There may have been further bids since the last refresh.</param>
    void OnEnded(PlayerAuction result)
    {
        var buyer = result.CurrentBid.Team;
        bool hasWon = !IsSeller && result.IsManagerLeading;
        // if the manager has won, PlayerArrivalNews tells them
        if (!hasWon)
            Game.Dialogs.ShowToast(
                buyer.Id == 0 ? $"Nobody bid for {Player.Name}." : $"{Player.Name} has gone to {buyer.Name}."
            );
        Profile.Auction = new();
        openQuestion?.Stop();
        AutoBid.CloseView();
        ended(hasWon);
    }

    /// <summary>Places the next bid. The manager has to confirm it, because a bid can't be withdrawn.</summary>
    async Task ConfirmBid()
    {
        Game.Events.Log("auction raise_bid_clicked");
        long amount = Transfer.MinAllowedBidAmount;
        if (IsUnaffordable)
        {
            Game.Events.Log("auction insufficient_funds");
            // the manager can earn money in a five-over match
            await Game.OfferFiveOverMatch();
            return;
        }
        string note = "";
        if (Transfer.IsManagerLeading)
            note = "\nYou already have the highest bid, so you can wait until you're outbid.";
        else if (HasBid)
            note = "\nYour bid is adjusted to 3% above the current highest bid.";
        string question = $"Place a bid of {Format.Number(amount)} for {Player.Name}?{note}{SalaryWarningFor(amount)}";
        if (!await Game.Dialogs.Confirm("Bid", question, no: "Cancel"))
            return;
        Game.Events.Log("auction confirm_bid_clicked");
        await PlaceBid(amount);
    }

    /// <summary>
    /// Returns a warning if a bid would leave too little money for the next salaries, otherwise an empty string.
    /// </summary>
    public string SalaryWarningFor(long amount)
    {
        const string Warning = "\nThat won't leave enough for the next salaries!";
        long limit = Transfer.MaxSafeBid;
        if (amount <= limit)
            return "";
        bool isLowerBidPossible = limit >= Transfer.MinAllowedBidAmount;
        return isLowerBidPossible ? $"{Warning} You can afford {Format.Number(limit)}." : Warning;
    }

    async Task PlaceBid(long amount)
    {
        var response = await page.Request(ApiHelper.SubmitBid(Player.Id, $"{amount}"));
        await Refresh();
        if (response == null)
            return;
        Game.Events.LogForNewManager("REAL_BID_SUBMITTED");
        if (!IsRunning)
            return;

        float animationSeconds = view.AnimateBid();
        if (Transfer.IsManagerLeading)
            await ConfirmLead(animationSeconds);
        else
            Game.Dialogs.ShowToast("Your bid has been placed, but you've already been outbid.");
    }

    /// <summary>
    /// Tells the manager that they have the highest bid. After their first bid, a lesson explains what happens next.
    /// </summary>
    async Task ConfirmLead(float animationSeconds)
    {
        string lessonKey = MarketLessons.AfterBid.Key;
        bool hasTimeForLesson = Transfer.TimeLeft >= NearEndSeconds;
        if (hasTimeForLesson && !Game.SeenHints.Has(lessonKey))
        {
            await page.RootView.Screen!.Time.Seconds(animationSeconds);
            page.Teach(MarketLessons.AfterBid, view, LeadHome);
            return;
        }
        // a lesson that there was no time for isn't shown after later bids either
        Game.SeenHints.Add(lessonKey);
        Game.Dialogs.ShowToast("Your bid has been placed!");
    }

    /// <summary>
    /// Opens the home page after the lesson. If the manager has been outbid in the meantime, stays on this page, because
    /// the home page wouldn't tell them.
    /// </summary>
    void LeadHome()
    {
        if (Transfer.IsManagerLeading)
            Game.Go(new ToHome());
    }
}
