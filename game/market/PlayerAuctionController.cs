namespace Vantrel.Game;

/// <summary>A player on sale, with what is bid for him.</summary>
/// <param name="IsFirst">He is one of those with whom a new manager learns the market: whoever bids has him at once.</param>
[Page(PageNames.PlayerAuction, "On sale", Icon.Gavel, Tab = Tab.Shop)]
public sealed record ToPlayerAuction(int Id, bool IsFirst = false) : Way;

public sealed class PlayerAuctionController : PlayerPageController<PlayerAuctionView, ToPlayerAuction>
{
    /// <summary>Seconds before the hammer falls in which the manager hears of nothing else, and those in which he isn't sent to other tasks.</summary>
    const int LastMoments = 60, NearTheEnd = 300;

    const int Old = 29 * Player.DaysAYear, Unfit = 4;

    /// <summary>He has been told how it has ended.</summary>
    bool isOver;

    Transfer Transfer => Profile.ActiveTransfer;

    /// <summary>Members have an assistant who bids, and others try it once.</summary>
    bool HasAutoBid => IsMember || Profile.CanUseTrialCorvyFeatureAutoBid;

    public override Attention Attention => Transfer is { Id: > 0, ShowTimer: true, TimeLeft: < LastMoments } ? Attention.All : Attention.Some;

    protected override void Start()
    {
        View.BidButton.Pressed = View.RaiseButton.Pressed = () => Run(Ask);
        View.AutoBidButton.Pressed = BidByItself;
        View.Bids.RefreshButton.Pressed = () => Run(Refresh);
        View.Prices.MemberButton.Pressed = () => IsOpen("CORVY_MARKET_PRICE_CLICKED", 3, "market-price");
        View.Stage.More.Pressed = ChooseAction;
        if (Given.IsFirst)
        {
            View.OnlyBids();
            Load(View, ApiHelper.FakePlayerProfileUrl(Given.Id), ShowFirst);
            return;
        }
        // others bid too
        Follow(Rooms.OfAuction(Given.Id), async () =>
        {
            if (Transfer.Id > 0) await Look();
            else Load(View, ApiHelper.PlayerProfileUrl(Given.Id, fromAuction: true), Show);
        });
    }

    void Show(PlayerProfileData data)
    {
        Profile = data;
        if (Transfer.Id == 0)
        {
            Game.Dialogs.ShowToast("This auction is over.");
            BackToAuctions();
            return;
        }
        View.Show(Player);
        View.Note = data.Team.Id > 0 ? $"From {data.Team.Name}" : "He has no club yet";
        View.Bids.Advice = Advise(Player);
        Tell();
        View.Career.AllFigures.Pressed = () => Game.Go(new ToPlayerFigures(Given.Id));
        Run(async () =>
        {
            var done = await Request(ApiHelper.GetPlayerStatistics(Given.Id, "Career", 0), quiet: true);
            var moves = await Request(ApiHelper.GetPlayerTransferHistoryData(Given.Id), quiet: true);
            if (done != null && moves != null) View.Career.Show(Player, CareerPath.FiguresOf(Player, done.Statistics), moves.Transfers, []);
        });
        Run(ShowPrices);
        if (View.BidButton.Active) Game.Dialogs.Point(MarketLessons.FirstBid, View);
    }

    /// <summary>He may have become a member meanwhile; the bids are watched in any case.</summary>
    protected override void ShownAgain()
    {
        if (!Given.IsFirst) Run(ShowPrices);
    }

    async Task ShowPrices()
    {
        View.Prices.Locked = !IsMember;
        if (IsMember && await Request(ApiHelper.GetPlayerMarketPriceData(Given.Id), quiet: true) is { } prices) View.Prices.Show(prices);
    }

    void Tell()
    {
        View.Show(Transfer, Player.RecommendedPrice, AppHelper.FormatMoment(Game.Clock.GetUnixTimestamp() + Transfer.TimeLeft), own: Transfer.SellerTeam.Id == Game.Manager.ClubId);
        View.BidsByItself = Profile.ActiveAutoBid is { Id: > 0, DelayedStart: false };
        View.AutoBidButton.Active &= HasAutoBid || Game.Manager.IsExperienced;
        View.AutoBidButton.Icon = HasAutoBid ? Icon.RobotHappy : Icon.Lock;
    }

    /// <summary>Who is new gets advice about players whom he shouldn't buy.</summary>
    string Advise(Player player)
    {
        if (Game.Manager.IsExperienced) return "";
        bool isOld = player.Age > Old, isUnfit = player.GetFitnessValue() < Unfit;
        const string Age = "Boss, this player is quite old already and his skills will keep decreasing.";
        const string Rating = "so his Star Rating during the match will be greatly reduced.";
        return isOld && isUnfit ? $"{Age} His Fitness level is too low, {Rating} I don't recommend that we buy him."
            : isUnfit ? $"Boss, this player's Fitness level is too low, {Rating}"
            : isOld ? $"{Age} I don't recommend that we buy him."
            : "";
    }

    void ChooseAction()
    {
        List<(string Text, Action Do)> actions =
        [
            ("His page", () => Game.Go(new ToPlayer(Given.Id))), ("Compare", () => Run(Compare)), ("Add to compare", KeepForComparing),
            (IsMarked ? "Remove bookmark" : "Bookmark", () => Run(Mark)), ("Share", Share),
        ];
        if (Profile.ShowReportCheatingButton) actions.Add(("Report cheating", () => Run(Report)));
        Game.Dialogs.ShowDropdownPopover($"Player Id: {Given.Id}", actions.Select(action => action.Text), dismissAllowed: true, chosen => actions[chosen].Do());
    }

    async Task Report()
    {
        const string Question = "Does this transfer seem to be suspicious? Report the transfer and we'll investigate further.\nAsking your friends or creating "
            + "another team or using Glintcoins to make an inflated bid will lead to locking of both accounts involved.";
        if (!await Game.Dialogs.Confirms("Report cheating", Question, "Submit", "Cancel")) return;
        if (await Request(ApiHelper.ReportCheating(Given.Id)) is not { } answer) return;
        Profile.ShowReportCheatingButton = false;
        Game.Dialogs.ShowToast(answer.Message ?? "");
    }

    Task Refresh() => Look();

    /// <returns>Whether the auction goes on.</returns>
    async Task<bool> Look()
    {
        if (await Request(ApiHelper.RefreshActiveTransfer(Given.Id), quiet: true) is not { } now) return true;
        if (isOver) return false;
        bool led = Transfer.CurrentUserIsWinning;
        if (now.Transferred)
        {
            isOver = true;
            // somebody may have bid more since the last look
            bool sells = Transfer.SellerTeam.Id == Game.Manager.ClubId, isSold = sells && Transfer.CurrentBid.Id > 0;
            led = !sells && now.ActiveTransfer.CurrentUserIsWinning;
            Game.Dialogs.ShowToast(led ? $"{Player.Name} is yours!" : isSold ? $"{Player.Name} has gone to {Transfer.CurrentBid.Team.Name}." : "This auction is over.");
            // nobody comes back to an auction that is over
            if (led) Game.Go(new ToPlayer(Given.Id) { DontAddLastPageToStack = true });
            else BackToAuctions();
            return false;
        }
        bool isNew = now.ActiveTransfer.TotalBids != Transfer.TotalBids;
        // nobody can have reported him before somebody has bid
        if (isNew && Transfer.TotalBids == 0) Profile.ShowReportCheatingButton = Transfer.SellerTeam.Id != Game.Manager.ClubId;
        (Profile.ActiveTransfer, Profile.ActiveAutoBid) = (now.ActiveTransfer, now.ActiveAutoBid);
        Tell();
        if (isNew && led && !Transfer.CurrentUserIsWinning) View.Stage.Alarm();
        return true;
    }

    void BackToAuctions()
    {
        if (Game.Frame?.GoBack() != true) Game.Go(new ToAuctions());
    }

    /// <summary>A bid can't be taken back.</summary>
    async Task Ask()
    {
        long amount = Transfer.MinAllowedBidAmount;
        string raised = Transfer.CurrentBid.Id > 0 ? "\nYour bids are adjusted to +3% of the current highest bid" : "";
        if (!await Game.Dialogs.Confirms("Bid", $"Place a Bid of {AppHelper.FormatNumber(amount)}. Confirm?{raised}", no: "Cancel")) return;
        if (Game.Manager.CurrentBalance >= amount) await Bid(amount);
        else await TellPoor();
    }

    async Task TellPoor()
    {
        Game.Events.Log("FINANCE_POPUP_SEEN");
        await Game.OfferMatches();
    }

    async Task Bid(long amount)
    {
        bool isTaken = await Request(ApiHelper.SubmitBid(Given.Id, $"{amount}")) != null;
        if (!await Look() || !isTaken) return;
        View.Stage.Strike();
        if (Transfer.TimeLeft < NearTheEnd || Game.Told.Has(MarketLessons.AfterBid.Told)) Game.Dialogs.ShowToast("Your Bid has been placed!");
        else
        {
            await Seconds(AuctionStage.TimeOfAStrike);
            Teach(MarketLessons.AfterBid, View, () => Game.Go(new ToHome()));
        }
    }

    void BidByItself()
    {
        Game.Events.Track("CLICKED_AUTOBID");
        if (!HasAutoBid && !IsOpen("CORVY_AUTOBID_CLICKED", 3, "auto-bid")) return;
        var auto = Show(new AutoBidView { IsTrial = !IsMember });
        auto.Show(Profile.ActiveAutoBid);
        // sellers can't bid for their own players
        auto.SpareSeller.Active = false;
        auto.StartButton.Pressed = () => Run(async () =>
        {
            if (!long.TryParse(auto.Most.Text.Replace(",", ""), out long most) || most <= 0)
            {
                Game.Dialogs.ShowToast("Invalid Amount");
                return;
            }
            if (!await Game.Dialogs.Confirms("AutoBid", $"Are you sure you want to place an AutoBid of {AppHelper.FormatNumber(most)}?")) return;
            if (await Request(ApiHelper.SubmitAutoBid(Given.Id, most, dontOutBidSeller: false, auto.LastMinutes.On)) is not { } answer) return;
            Game.Events.Track("SUBMITTED_AUTOBID");
            await Leave(answer);
        });
        auto.StopButton.Pressed = () => Run(async () =>
        {
            if (await Request(ApiHelper.CancelAutoBid(Profile.ActiveAutoBid.Id)) is { } answer) await Leave(answer);
        });

        async Task Leave(ResponseDataModel answer)
        {
            auto.Leave();
            Game.Dialogs.ShowToast(answer.Message ?? "");
            await Look();
        }
    }

    /// <summary>The assistant has the new manager bid, and goes on with him when the player has been celebrated.</summary>
    void ShowFirst(PlayerProfileData data)
    {
        Profile = data;
        View.Show(Player);
        View.Note = "He waits for your bid";
        View.Show(Transfer, Player.RecommendedPrice, "", own: false);
        (View.AutoBidButton.Active, View.Stage.More.Active) = (false, false);
        View.BidButton.Pressed = () => Run(BuyFirst);
        Game.Events.LogNewUser("VISITED_TUT_AUCTIONS_PAGE");
        Teach(MarketLessons.HowToBuy(Player.GetClassification() == "ALL_ROUNDER"), View);
    }

    async Task BuyFirst()
    {
        if (await Request(ApiHelper.BuyFakeAuctionPlayer(Given.Id, $"{Transfer.MinAllowedBidAmount}")) is not { } answer) return;
        Game.Events.Log("FAKE_AUCTION_SUBMIT");
        View.BidButton.Enabled = false;
        View.Stage.Strike();
        Game.Dialogs.ShowToast(answer.Message ?? "");
        // his celebration comes by itself
        do await RealSeconds(1.5);
        while (Game.HasNews || Game.IsCelebrating);
        // nothing is on sale here any more
        Game.Frame?.GoBack();
        if (Game.Home.Asks(Feature.Gym)) Game.Dialogs.Advise(MarketLessons.GymAfterBuying, () => Game.Go(new ToGym { DontAddLastPageToStack = true }));
    }
}
