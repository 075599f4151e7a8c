namespace Vantrel.Game;

/// <summary>Follows a player's auction to its end, and places the manager's bids. Used by every page that shows an auction.</summary>
/// <param name="ended">Called when the auction has ended, with true if the manager has won the player.</param>
sealed class AuctionDesk(BaseController page, IAuctionView view, Action<bool> ended)
{
    /// <summary>The number of seconds before the end of an auction in which the manager isn't interrupted by anything else.</summary>
    public const int LastMoments = 60;

    /// <summary>The number of seconds before the end in which a manager who has bid isn't sent away to other tasks.</summary>
    const int NearTheEnd = 300;

    bool isFollowed;

    /// <summary>The question whether the manager wants to bid. It is cancelled when the auction ends.</summary>
    Routine? asking;

    AutoBidDesk Helper => field ??= new(page, this);

    public PlayerProfileData Profile { get; private set; } = new();

    GameManager Game => page.Game;
    Player Player => Profile.Player;
    Transfer Transfer => Profile.ActiveTransfer;

    /// <summary>Whether the auction is still running.</summary>
    public bool IsOn => Transfer.Id > 0;

    bool Sells => Transfer.SellerTeam.Id == Game.Manager.ClubId;

    /// <summary>
    /// The reason why the manager can't bid, or empty if they can. Too little money isn't such a reason: a manager who tries to bid is then offered
    /// matches that bring money.
    /// </summary>
    string WhyNot => Transfer.CanUserBid || Transfer.CannotBidMsg == Refusals.TooLittleMoney ? "" : Transfer.CannotBidMsg;

    /// <summary>Whether the manager doesn't have enough money for the next bid.</summary>
    public bool IsTooDear => Game.Manager.CurrentBalance < Transfer.MinAllowedBidAmount;

    public Attention Attention =>
        Transfer is { Id: > 0, ShowTimer: true } && Transfer.EndsAt - Game.Screen!.Time.Real < LastMoments ? Attention.All : Attention.Some;

    /// <summary>Shows a player's auction, and follows it from now on.</summary>
    public void Open(PlayerProfileData data)
    {
        if (IsOn && data.ActiveTransfer.Id == 0)
        {
            // the auction has ended, and the manager is told how
            page.Run(Look);
            return;
        }
        Profile = data;
        if (!IsOn) return;
        view.BidButton.Pressed = view.RaiseButton.Pressed = () => asking = page.Run(Ask);
        view.RefreshButton.Pressed = () => page.Run(Look);
        string advice = Advise();
        view.Advice = advice;
        Tell();
        if (!isFollowed) page.Follow(Rooms.OfAuction(Player.Id), Look);
        isFollowed = true;
        if (advice == "" && view.BidButton.Active && WhyNot == "" && !IsTooDear) Game.Assistant.Point(MarketLessons.FirstBid, view);
    }

    void Tell()
    {
        Transfer.EndsAt = Game.Screen!.Time.Real + Transfer.TimeLeft;
        var state = Transfer.CurrentUserIsWinning ? BidState.Leads
            : Helper.Waits ? BidState.Waits
            : Transfer.CurrentBid.Id == 0 ? BidState.Open
            : Sells ? BidState.Sells : BidState.Outbid;
        view.Show(Transfer, state, Player.RecommendedPrice, Format.Moment(Game.Clock.UnixSeconds + Transfer.TimeLeft));
        bool leads = state == BidState.Leads;
        // the highest bidder can raise their own bid, but only has to wait
        (view.BidButton.Active, view.RaiseButton.Active, view.AutoBidButton.Active) = (!Sells && !leads, !Sells && leads, !Sells && Helper.IsOffered);
        foreach (var button in new[] { view.BidButton, view.RaiseButton })
        {
            button.Cost = (Currency.Money, Format.Number(Transfer.MinAllowedBidAmount));
            button.Offer(WhyNot == "", WhyNot);
        }
        Helper.Offer(view.AutoBidButton, state, WhyNot);
        view.CanBeReported = Profile.ShowReportCheatingButton && Transfer.CurrentBid.Id > 0 && state is BidState.Outbid or BidState.Waits;
    }

    /// <summary>Returns advice for a new manager not to buy an old or unfit player. Empty if there is none.</summary>
    string Advise()
    {
        if (Game.Manager.IsExperienced || Sells) return "";
        bool isOld = Player.IsOldToBuy(), isUnfit = Player.IsUnfitToBuy();
        const string Age = "Boss, this player is quite old already and his skills will keep decreasing.";
        const string Rating = "so his Star Rating during the match will be greatly reduced. I don't recommend that we buy him.";
        return isOld && isUnfit ? $"{Age} His Fitness level is too low, {Rating}"
            : isUnfit ? $"Boss, this player's Fitness level is too low, {Rating}"
            : isOld ? $"{Age} I don't recommend that we buy him."
            : "";
    }

    public async Task Report()
    {
        const string Question = "Does this transfer seem to be suspicious? Report the transfer and we'll investigate further.\nAsking your friends or creating "
            + "another team or using Glintcoins to make an inflated bid will lead to locking of both accounts involved.";
        if (!await Game.Dialogs.Confirms("Report cheating", Question, "Submit", "Cancel")) return;
        if (await page.Request(ApiHelper.ReportCheating(Player.Id)) is not { } answer) return;
        view.CanBeReported = Profile.ShowReportCheatingButton = false;
        Game.Dialogs.ShowToast(answer);
    }

    public async Task Look()
    {
        if (!IsOn || await page.Request(ApiHelper.RefreshActiveTransfer(Player.Id), quiet: true) is not { } now || !IsOn) return;
        bool led = Transfer.CurrentUserIsWinning;
        if (now.Transferred)
        {
            End(now.ActiveTransfer);
            return;
        }
        bool isNew = now.ActiveTransfer.TotalBids != Transfer.TotalBids;
        // a sale can be reported from its first bid on, and nobody can have done so before
        if (isNew && Transfer.TotalBids == 0) Profile.ShowReportCheatingButton = !Sells;
        (Profile.ActiveTransfer, Profile.ActiveAutoBid) = (now.ActiveTransfer, now.ActiveAutoBid);
        Tell();
        if (isNew && led && !Transfer.CurrentUserIsWinning) view.Alarm();
    }

    /// <param name="last">The auction as it ended. There may have been further bids since the last refresh.</param>
    void End(Transfer last)
    {
        bool isOurs = !Sells && last.CurrentUserIsWinning;
        // a manager who has won is told by ArrivalNews
        if (!isOurs)
            Game.Dialogs.ShowToast(
                last.CurrentBid.Team.Id == 0 ? $"Nobody has bid for {Player.Name}." : $"{Player.Name} has gone to {last.CurrentBid.Team.Name}.");
        Profile.ActiveTransfer = new();
        asking?.Stop();
        Helper.Leave();
        ended(isOurs);
    }

    /// <summary>Places the next bid. The manager has to confirm it, because a bid can't be taken back.</summary>
    async Task Ask()
    {
        Game.Events.Log("auction raise_bid_clicked");
        long amount = Transfer.MinAllowedBidAmount;
        if (IsTooDear)
        {
            Game.Events.Log("auction insufficient_funds");
            await Game.OfferMatches();
            return;
        }
        string raised = Transfer.CurrentUserIsWinning ? "\nYou lead already, and can wait until somebody bids more."
            : Transfer.CurrentBid.Id > 0 ? "\nYour bids are adjusted to +3% of the current highest bid" : "";
        if (!await Game.Dialogs.Confirms("Bid", $"Place a Bid of {Format.Number(amount)}. Confirm?{raised}{Warn(amount)}", no: "Cancel")) return;
        Game.Events.Log("auction confirm_bid_clicked");
        await Bid(amount);
    }

    /// <summary>Returns a warning if a bid leaves too little money for the next salaries. Empty if it doesn't.</summary>
    public string Warn(long amount)
    {
        long most = Transfer.MostBesideSalaries;
        return amount <= most ? ""
            : "\nThat leaves too little for the next salaries!" + (most < Transfer.MinAllowedBidAmount ? "" : $" You can spare {Format.Number(most)}.");
    }

    async Task Bid(long amount)
    {
        bool isTaken = await page.Request(ApiHelper.SubmitBid(Player.Id, $"{amount}")) != null;
        await Look();
        if (isTaken) Game.Events.LogNewUser("REAL_BID_SUBMITTED");
        if (!IsOn || !isTaken) return;
        float seconds = view.Strike();
        if (!Transfer.CurrentUserIsWinning) Game.Dialogs.ShowToast("Your Bid has been placed, but somebody has bid more at once.");
        else if (Transfer.TimeLeft < NearTheEnd || Game.Told.Has(MarketLessons.AfterBid.Told))
        {
            // shortly before the end there is no time to explain what happens next
            Game.Told.Add(MarketLessons.AfterBid.Told);
            Game.Dialogs.ShowToast("Your Bid has been placed!");
        }
        else
        {
            await page.Page.Screen!.Time.Seconds(seconds);
            page.Teach(MarketLessons.AfterBid, view, () =>
            {
                // a manager who has been outbid meanwhile stays, because only this page has told them so
                if (Transfer.CurrentUserIsWinning) Game.Go(new ToHome());
            });
        }
    }
}
