namespace Vantrel.Game;

/// <summary>Follows a player's auction to its end on whatever page it is seen, and bids there for the manager.</summary>
/// <param name="ended">Told when it is over: true, if the manager has him now.</param>
sealed class AuctionDesk(BaseController page, IAuctionView view, Action<bool> ended)
{
    /// <summary>Seconds before the hammer falls in which the manager hears of nothing else.</summary>
    public const int LastMoments = 60;

    /// <summary>Those in which he isn't sent to other tasks.</summary>
    const int NearTheEnd = 300;

    PlayerProfileData profile = new();
    bool isFollowed;

    // what the manager is about to decide, which is no use any more when the hammer has fallen
    Routine? asking;
    AutoBidView? auto;

    GameManager Game => page.Game;
    Player Player => profile.Player;
    Transfer Transfer => profile.ActiveTransfer;

    /// <summary>It isn't over yet.</summary>
    public bool IsOn => Transfer.Id > 0;

    /// <summary>Members have an assistant who bids, and others try it once.</summary>
    bool HasAutoBid => Game.Manager.IsMember || profile.CanUseTrialCorvyFeatureAutoBid;

    bool Sells => Transfer.SellerTeam.Id == Game.Manager.ClubId;

    /// <summary>Why the manager can't bid; empty: he can. Who only lacks money is led to more when he tries.</summary>
    string WhyNot =>
        Transfer.CanUserBid || !Transfer.LockPlayer && Game.Manager.CurrentBalance < Transfer.MinAllowedBidAmount ? "" : Transfer.CannotBidMsg;

    public Attention Attention =>
        Transfer is { Id: > 0, ShowTimer: true } && Transfer.EndsAt - Game.Screen!.Time.Real < LastMoments ? Attention.All : Attention.Some;

    /// <summary>Shows the auction of a player, and how it goes on from now on.</summary>
    public void Open(PlayerProfileData data)
    {
        profile = data;
        if (!IsOn) return;
        view.BidButton.Pressed = view.RaiseButton.Pressed = () => asking = page.Run(Ask);
        view.AutoBidButton.Pressed = BidByItself;
        view.RefreshButton.Pressed = () => page.Run(Look);
        view.Advice = Advise();
        Tell();
        if (!isFollowed) page.Follow(Rooms.OfAuction(Player.Id), Look);
        isFollowed = true;
        if (view.BidButton.Active && WhyNot == "") Game.Assistant.Point(MarketLessons.FirstBid, view);
    }

    void Tell()
    {
        Transfer.EndsAt = Game.Screen!.Time.Real + Transfer.TimeLeft;
        // when the next bid is more than she may give, she is through
        bool isHelped = profile.ActiveAutoBid is { Id: > 0, Amount: var most } && most >= Transfer.MinAllowedBidAmount;
        var state = Transfer.CurrentUserIsWinning ? BidState.Leads
            : isHelped && profile.ActiveAutoBid.DelayedStart && Transfer.CanUserBid ? BidState.Waits
            : Transfer.CurrentBid.Id == 0 ? BidState.Open
            : Sells ? BidState.Sells : BidState.Outbid;
        view.Show(Transfer, state, Player.RecommendedPrice, Format.Moment(Game.Clock.UnixSeconds + Transfer.TimeLeft));
        view.BidButton.Cost = view.RaiseButton.Cost = (Currency.Money, Format.Number(Transfer.MinAllowedBidAmount));
        // who leads has nothing to do but wait
        (view.BidButton.Active, view.RaiseButton.Active) = (!Sells && state != BidState.Leads, !Sells && state == BidState.Leads);
        view.BidButton.Offer(WhyNot == "", WhyNot);
        view.RaiseButton.Offer(WhyNot == "", WhyNot);
        // he can always change what she does for him already, and others are told who has her help
        view.AutoBidButton.Offer(WhyNot == "" || !HasAutoBid || profile.ActiveAutoBid.Id > 0 || state == BidState.Leads, WhyNot);
        view.AutoBidButton.Active = !Sells && (HasAutoBid || Game.Manager.IsExperienced);
        view.AutoBidButton.Icon = HasAutoBid ? Icon.RobotHappy : Icon.Lock;
        view.AutoBidButton.Text = isHelped && state != BidState.Outbid ? "Vessi bids" : "Auto-bid";
        view.CanBeReported = profile.ShowReportCheatingButton && Transfer.CurrentBid.Id > 0 && state is BidState.Outbid or BidState.Waits;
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
        view.CanBeReported = profile.ShowReportCheatingButton = false;
        Game.Dialogs.ShowToast(answer);
    }

    async Task Look()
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
        if (isNew && Transfer.TotalBids == 0) profile.ShowReportCheatingButton = !Sells;
        (profile.ActiveTransfer, profile.ActiveAutoBid) = (now.ActiveTransfer, now.ActiveAutoBid);
        Tell();
        if (isNew && led && !Transfer.CurrentUserIsWinning) view.Alarm();
    }

    /// <param name="last">Somebody may have bid more since the last look.</param>
    void End(Transfer last)
    {
        bool isOurs = !Sells && last.CurrentUserIsWinning, isSold = Transfer.CurrentBid.Id > 0 && !Transfer.CurrentUserIsWinning;
        // whoever has won is celebrated
        if (!isOurs) Game.Dialogs.ShowToast(isSold ? $"{Player.Name} has gone to {Transfer.CurrentBid.Team.Name}." : Refusals.AuctionIsOver);
        profile.ActiveTransfer = new();
        asking?.Stop();
        auto?.Leave();
        ended(isOurs);
    }

    /// <summary>A bid can't be taken back.</summary>
    async Task Ask()
    {
        Game.Events.Log("auction raise_bid_clicked");
        long amount = Transfer.MinAllowedBidAmount;
        if (Game.Manager.CurrentBalance < amount)
        {
            Game.Events.Log("auction insufficient_funds");
            await Game.OfferMatches();
            return;
        }
        string raised = Transfer.CurrentBid.Id > 0 ? "\nYour bids are adjusted to +3% of the current highest bid" : "";
        if (!await Game.Dialogs.Confirms("Bid", $"Place a Bid of {Format.Number(amount)}. Confirm?{raised}{Warn(amount)}", no: "Cancel")) return;
        Game.Events.Log("auction confirm_bid_clicked");
        await Bid(amount);
    }

    string Warn(long amount)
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

    void BidByItself()
    {
        Game.Events.Log("CLICKED_AUTOBID");
        if (!HasAutoBid && !Game.AdmitsMember("CORVY_AUTOBID_CLICKED", 3, "auto-bid")) return;
        auto = page.Show(new AutoBidView { IsTrial = !Game.Manager.IsMember });
        auto.Show(
            profile.ActiveAutoBid, Math.Min(Player.RecommendedPrice, Transfer.MostBesideSalaries),
            Transfer.CurrentUserIsWinning ? 0 : Transfer.MinAllowedBidAmount);
        auto.StartButton.Pressed = () => asking = page.Run(async () =>
        {
            if (!long.TryParse(auto.Most.Text, out long most) || most <= 0)
            {
                Game.Dialogs.ShowToast("Invalid Amount");
                return;
            }
            if (!await Game.Dialogs.Confirms("Auto-bid", $"Are you sure you want to place an auto-bid of {Format.Number(most)}?{Warn(most)}")) return;
            // sellers can't bid for their own players
            if (await page.Request(ApiHelper.SubmitAutoBid(Player.Id, most, dontOutBidSeller: false, auto.LastMinutes.On)) is not { } answer) return;
            Game.Events.Log("SUBMITTED_AUTOBID");
            await Leave(answer);
        });
        auto.StopButton.Pressed = () => page.Run(async () =>
        {
            if (await page.Request(ApiHelper.CancelAutoBid(profile.ActiveAutoBid.Id)) is { } answer) await Leave(answer);
        });

        async Task Leave(ResponseDataModel answer)
        {
            auto.Leave();
            Game.Dialogs.ShowToast(answer);
            await Look();
        }
    }
}
