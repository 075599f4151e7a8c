namespace Vantrel.Game;

/// <summary>Follows a player's auction to its end on whatever page it is seen, and bids there for the manager.</summary>
/// <param name="ended">Told when it is over: true, if the manager has him now.</param>
sealed class AuctionDesk(BaseController page, IAuctionView view, Action<bool> ended)
{
    /// <summary>Seconds before the hammer falls in which the manager hears of nothing else.</summary>
    public const int LastMoments = 60;

    /// <summary>Those in which he isn't sent to other tasks.</summary>
    const int NearTheEnd = 300;

    bool isFollowed;

    /// <summary>He is asked whether he bids, which is no use any more when the hammer has fallen.</summary>
    Routine? asking;

    AutoBidDesk Helper => field ??= new(page, this);

    public PlayerProfileData Profile { get; private set; } = new();

    GameManager Game => page.Game;
    Player Player => Profile.Player;
    Transfer Transfer => Profile.ActiveTransfer;

    /// <summary>It isn't over yet.</summary>
    public bool IsOn => Transfer.Id > 0;

    bool Sells => Transfer.SellerTeam.Id == Game.Manager.ClubId;

    /// <summary>Why the manager can't bid; empty: he can. Who only lacks money is led to more when he tries.</summary>
    string WhyNot => Transfer.CanUserBid || Transfer.CannotBidMsg == Refusals.TooLittleMoney ? "" : Transfer.CannotBidMsg;

    /// <summary>The manager can't pay the next bid.</summary>
    public bool IsTooDear => Game.Manager.CurrentBalance < Transfer.MinAllowedBidAmount;

    public Attention Attention =>
        Transfer is { Id: > 0, ShowTimer: true } && Transfer.EndsAt - Game.Screen!.Time.Real < LastMoments ? Attention.All : Attention.Some;

    /// <summary>Shows the auction of a player, and how it goes on from now on.</summary>
    public void Open(PlayerProfileData data)
    {
        if (IsOn && data.ActiveTransfer.Id == 0)
        {
            // he hears how it has ended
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
        // who leads has nothing to do but wait
        (view.BidButton.Active, view.RaiseButton.Active, view.AutoBidButton.Active) = (!Sells && !leads, !Sells && leads, !Sells && Helper.IsOffered);
        foreach (var button in new[] { view.BidButton, view.RaiseButton })
        {
            button.Cost = (Currency.Money, Format.Number(Transfer.MinAllowedBidAmount));
            button.Offer(WhyNot == "", WhyNot);
        }
        Helper.Offer(view.AutoBidButton, state, WhyNot);
        view.CanBeReported = Profile.ShowReportCheatingButton && Transfer.CurrentBid.Id > 0 && state is BidState.Outbid or BidState.Waits;
    }

    /// <summary>Who is new gets advice about players whom he shouldn't buy.</summary>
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
        // nobody can have reported him before somebody has bid
        if (isNew && Transfer.TotalBids == 0) Profile.ShowReportCheatingButton = !Sells;
        (Profile.ActiveTransfer, Profile.ActiveAutoBid) = (now.ActiveTransfer, now.ActiveAutoBid);
        Tell();
        if (isNew && led && !Transfer.CurrentUserIsWinning) view.Alarm();
    }

    /// <param name="last">Somebody may have bid more since the last look.</param>
    void End(Transfer last)
    {
        bool isOurs = !Sells && last.CurrentUserIsWinning;
        // whoever has won is celebrated
        if (!isOurs)
            Game.Dialogs.ShowToast(
                last.CurrentBid.Team.Id == 0 ? $"Nobody has bid for {Player.Name}." : $"{Player.Name} has gone to {last.CurrentBid.Team.Name}.");
        Profile.ActiveTransfer = new();
        asking?.Stop();
        Helper.Leave();
        ended(isOurs);
    }

    /// <summary>A bid can't be taken back.</summary>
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

    /// <summary>What is said before so much is bid; empty: he can spare it.</summary>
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
            // whoever has bid in a hurry finds out by himself how it goes on
            Game.Told.Add(MarketLessons.AfterBid.Told);
            Game.Dialogs.ShowToast("Your Bid has been placed!");
        }
        else
        {
            await page.Page.Screen!.Time.Seconds(seconds);
            page.Teach(MarketLessons.AfterBid, view, () =>
            {
                // whoever has been outbid meanwhile stays: he has only been told here
                if (Transfer.CurrentUserIsWinning) Game.Go(new ToHome());
            });
        }
    }
}
