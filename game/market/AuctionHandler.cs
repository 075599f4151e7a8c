namespace Vantrel.Game;

/// <summary>Follows a player's auction to its end, and places the manager's bids. Used by every page that shows an auction.</summary>
/// <param name="ended">Called when the auction has ended, with true if the manager has won the player.</param>
sealed class AuctionHandler(BaseController page, IAuctionView view, Action<bool> ended)
{
    /// <summary>The number of seconds before the end of an auction in which the manager isn't interrupted by anything else.</summary>
    public const int FinalSeconds = 60;

    /// <summary>The number of seconds before the end in which a manager who has bid isn't sent away to other tasks.</summary>
    const int NearEndSeconds = 300;

    bool isSubscribed;

    /// <summary>The question whether the manager wants to bid. It is cancelled when the auction ends.</summary>
    Routine? openQuestion;

    AutoBidHandler AutoBid => field ??= new(page, this);

    public PlayerProfileData Profile { get; private set; } = new();

    GameManager Game => page.Game;
    Player Player => Profile.Player;
    Transfer Transfer => Profile.ActiveTransfer;

    /// <summary>Whether the auction is still running.</summary>
    public bool IsRunning => Transfer.Id > 0;

    bool IsSeller => Transfer.SellerTeam.Id == Game.Manager.ClubId;

    /// <summary>
    /// The reason why the manager can't bid, or empty if they can. Too little money isn't such a reason: a manager who tries to bid is then offered
    /// matches that bring money.
    /// </summary>
    string WhyNotBid => Transfer.CanUserBid || Transfer.CannotBidMsg == Refusals.TooLittleMoney ? "" : Transfer.CannotBidMsg;

    /// <summary>Whether the manager doesn't have enough money for the next bid.</summary>
    public bool IsUnaffordable => Game.Manager.CurrentBalance < Transfer.MinAllowedBidAmount;

    public Attention Attention =>
        Transfer is { Id: > 0, ShowTimer: true } && Transfer.EndsAt - Game.Screen!.Time.Real < FinalSeconds ? Attention.All : Attention.Some;

    /// <summary>Shows a player's auction, and follows it from now on.</summary>
    public void ShowAuction(PlayerProfileData data)
    {
        if (IsRunning && data.ActiveTransfer.Id == 0)
        {
            // the auction has ended, and the manager is told how
            page.Run(Refresh);
            return;
        }
        Profile = data;
        if (!IsRunning) return;
        view.BidButton.Pressed = view.RaiseButton.Pressed = () => openQuestion = page.Run(ConfirmBid);
        view.RefreshButton.Pressed = () => page.Run(Refresh);
        string advice = CreateAdvice();
        view.Advice = advice;
        UpdateView();
        if (!isSubscribed) page.Subscribe(Rooms.OfAuction(Player.Id), Refresh);
        isSubscribed = true;
        if (advice == "" && view.BidButton.Active && WhyNotBid == "" && !IsUnaffordable) Game.Assistant.ShowGesture(MarketLessons.FirstBid, view);
    }

    void UpdateView()
    {
        Transfer.EndsAt = Game.Screen!.Time.Real + Transfer.TimeLeft;
        var state = Transfer.CurrentUserIsWinning ? BidState.Leading
            : AutoBid.WaitsForEnd ? BidState.AutoBidWaits
            : Transfer.CurrentBid.Id == 0 ? BidState.NoBids
            : IsSeller ? BidState.Selling : BidState.Outbid;
        view.Show(Transfer, state, Player.RecommendedPrice, Format.TimeAndDate(Game.Clock.UnixSeconds + Transfer.TimeLeft));
        bool leads = state == BidState.Leading;
        // the highest bidder can raise their own bid, but only has to wait
        (view.BidButton.Active, view.RaiseButton.Active, view.AutoBidButton.Active) = (!IsSeller && !leads, !IsSeller && leads, !IsSeller && AutoBid.IsOffered);
        foreach (var button in new[] { view.BidButton, view.RaiseButton })
        {
            button.Cost = (Currency.Money, Format.Number(Transfer.MinAllowedBidAmount));
            button.SetEnabled(WhyNotBid == "", WhyNotBid);
        }
        AutoBid.UpdateButton(view.AutoBidButton, state, WhyNotBid);
        view.CanBeReported = Profile.ShowReportCheatingButton && Transfer.CurrentBid.Id > 0 && state is BidState.Outbid or BidState.AutoBidWaits;
    }

    /// <summary>Returns advice for a new manager not to buy an old or unfit player. Empty if there is none.</summary>
    string CreateAdvice()
    {
        if (Game.Manager.IsExperienced || IsSeller) return "";
        bool isOld = Player.IsTooOldToBuy(), isUnfit = Player.IsUnfitToBuy();
        const string Age = "Boss, this player is quite old already and his skills will keep decreasing.";
        const string Rating = "so his Star Rating during the match will be greatly reduced. I don't recommend that we buy him.";
        return isOld && isUnfit ? $"{Age} His Fitness level is too low, {Rating}"
            : isUnfit ? $"Boss, this player's Fitness level is too low, {Rating}"
            : isOld ? $"{Age} I don't recommend that we buy him."
            : "";
    }

    public async Task ReportCheating()
    {
        const string Question = "Does this transfer seem to be suspicious? Report the transfer and we'll investigate further.\nAsking your friends or creating "
            + "another team or using Glintcoins to make an inflated bid will lead to locking of both accounts involved.";
        if (!await Game.Dialogs.Confirm("Report cheating", Question, "Submit", "Cancel")) return;
        if (await page.Request(ApiHelper.ReportCheating(Player.Id)) is not { } answer) return;
        view.CanBeReported = Profile.ShowReportCheatingButton = false;
        Game.Dialogs.ShowToast(answer);
    }

    public async Task Refresh()
    {
        if (!IsRunning || await page.Request(ApiHelper.RefreshActiveTransfer(Player.Id), quiet: true) is not { } now || !IsRunning) return;
        bool led = Transfer.CurrentUserIsWinning;
        if (now.Transferred)
        {
            OnEnded(now.ActiveTransfer);
            return;
        }
        bool isNew = now.ActiveTransfer.TotalBids != Transfer.TotalBids;
        // a sale can be reported from its first bid on, and nobody can have done so before
        if (isNew && Transfer.TotalBids == 0) Profile.ShowReportCheatingButton = !IsSeller;
        (Profile.ActiveTransfer, Profile.ActiveAutoBid) = (now.ActiveTransfer, now.ActiveAutoBid);
        UpdateView();
        if (isNew && led && !Transfer.CurrentUserIsWinning) view.ShowOutbid();
    }

    /// <param name="last">The auction as it ended. There may have been further bids since the last refresh.</param>
    void OnEnded(Transfer last)
    {
        bool isOurs = !IsSeller && last.CurrentUserIsWinning;
        // a manager who has won is told by ArrivalNews
        if (!isOurs)
            Game.Dialogs.ShowToast(
                last.CurrentBid.Team.Id == 0 ? $"Nobody has bid for {Player.Name}." : $"{Player.Name} has gone to {last.CurrentBid.Team.Name}.");
        Profile.ActiveTransfer = new();
        openQuestion?.Stop();
        AutoBid.CloseView();
        ended(isOurs);
    }

    /// <summary>Places the next bid. The manager has to confirm it, because a bid can't be taken back.</summary>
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
        string raised = Transfer.CurrentUserIsWinning ? "\nYou lead already, and can wait until somebody bids more."
            : Transfer.CurrentBid.Id > 0 ? "\nYour bids are adjusted to +3% of the current highest bid" : "";
        if (!await Game.Dialogs.Confirm("Bid", $"Place a Bid of {Format.Number(amount)}. Confirm?{raised}{SalaryWarningFor(amount)}", no: "Cancel")) return;
        Game.Events.Log("auction confirm_bid_clicked");
        await Bid(amount);
    }

    /// <summary>Returns a warning if a bid leaves too little money for the next salaries. Empty if it doesn't.</summary>
    public string SalaryWarningFor(long amount)
    {
        long most = Transfer.MostBesideSalaries;
        return amount <= most ? ""
            : "\nThat leaves too little for the next salaries!" + (most < Transfer.MinAllowedBidAmount ? "" : $" You can spare {Format.Number(most)}.");
    }

    async Task Bid(long amount)
    {
        bool isTaken = await page.Request(ApiHelper.SubmitBid(Player.Id, $"{amount}")) != null;
        await Refresh();
        if (isTaken) Game.Events.LogNewUser("REAL_BID_SUBMITTED");
        if (!IsRunning || !isTaken) return;
        float seconds = view.AnimateBid();
        if (!Transfer.CurrentUserIsWinning) Game.Dialogs.ShowToast("Your Bid has been placed, but somebody has bid more at once.");
        else if (Transfer.TimeLeft < NearEndSeconds || Game.SeenHints.Has(MarketLessons.AfterBid.Key))
        {
            // shortly before the end there is no time to explain what happens next
            Game.SeenHints.Add(MarketLessons.AfterBid.Key);
            Game.Dialogs.ShowToast("Your Bid has been placed!");
        }
        else
        {
            await page.RootView.Screen!.Time.Seconds(seconds);
            page.Teach(MarketLessons.AfterBid, view, () =>
            {
                // a manager who has been outbid meanwhile stays, because only this page has told them so
                if (Transfer.CurrentUserIsWinning) Game.Go(new ToHome());
            });
        }
    }
}
