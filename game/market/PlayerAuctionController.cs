namespace Vantrel.Game;

/// <param name="IsFirst">Whether this is one of the tutorial auctions that only a new manager sees. The first bid wins
/// the player immediately.</param>
[Page(PageNames.PlayerAuction, "For sale", Icon.Gavel, Tab = Tab.Shop)]
public sealed record ToPlayerAuction(int Id, bool IsFirst = false) : Route
{
    /// <summary>In the classic layout, the auction is part of the player's own page.</summary>
    protected internal override Route Resolve(GameManager game) =>
        game.Display.IsClassic && !IsFirst
            ? new ToPlayer(Id, ComingFromAuctionListPage: true) { DontAddLastPageToStack = DontAddLastPageToStack }
            : this;
}

public sealed class PlayerAuctionController : PlayerPageControllerBase<PlayerAuctionView, ToPlayerAuction>
{
    const double CheckInterval = .1;

    bool hasBought;

    AuctionHandler Handler => field ??= new(this, View.Auction, LeavePage);

    /// <summary>False once the manager has bought the player, so that going back skips this page.</summary>
    public override bool StaysInHistory => !hasBought;

    public override Attention Attention => Handler.Attention;

    protected override void OnStart()
    {
        View.Prices.MemberButton.Pressed = () =>
            CheckMembership("CORVY_MARKET_PRICE_CLICKED", groupId: 3, "market-price");
        View.Auction.Stage.MoreButton.Pressed = () =>
            ShowActions(View.Auction.CanBeReported ? Handler.ReportCheating : null);
        if (Args.IsFirst)
        {
            View.HideTabs();
            LoadFirstAuction();
        }
        else
        {
            Game.Events.LogForNewManager("AUCTION_PLAYER_DETAILS_VISITED");
            Load(View, ApiHelper.GetPlayerProfile(Args.Id, fromAuction: true), ShowAuction);
        }
    }

    void ShowAuction(PlayerProfileData data)
    {
        Profile = data;
        if (data.Auction.Id == 0)
        {
            Game.Dialogs.ShowToast(Refusals.AuctionIsOver);
            LeavePage(hasWon: false);
            return;
        }
        View.Show(Player);
        View.Subtitle = data.Team.Id > 0 ? $"From {data.Team.Name}" : "He has no club yet";
        Handler.ShowAuction(data);
        View.Career.AllFigures.Pressed = () => Game.Go(new ToPlayerFigures(Args.Id));
        Run(() => ShowCareer(View.Career));
        Run(LoadPrices);
    }

    /// <summary>Leaves the page when the auction has ended, and keeps it out of the history.</summary>
    /// <param name="hasWon">Whether the manager has won the player.</param>
    void LeavePage(bool hasWon)
    {
        if (hasWon)
        {
            Game.Go(new ToPlayer(Args.Id) { DontAddLastPageToStack = true });
            return;
        }
        bool hasGoneBack = Game.Frame?.OnBack() == true;
        if (!hasGoneBack)
            Game.Go(new ToAuctions());
    }

    /// <summary>
    /// Refreshes the page, because the manager may have become a member or made room in the squad while another page
    /// was open.
    /// </summary>
    protected override void OnResumed()
    {
        if (Args.IsFirst)
            return;
        Run(Handler.Refresh);
        Run(LoadPrices);
    }

    async Task LoadPrices()
    {
        View.Prices.Locked = !IsMember;
        if (!IsMember)
            return;
        if (await Request(ApiHelper.GetMarketPrices(Args.Id), quiet: true) is { } prices)
            View.Prices.Show(prices);
    }

    void LoadFirstAuction() => Load(View, ApiHelper.GetFirstAuctionPlayer(Args.Id), ShowFirstAuction);

    /// <summary>Shows a new manager's first auction, in which the assistant explains how to bid.</summary>
    void ShowFirstAuction(PlayerProfileData data)
    {
        Profile = data;
        View.Show(Player);
        View.Subtitle = "Waiting for your bid";
        View.Auction.Show(data.Auction, BidState.NoBids, Player.RecommendedPrice, "");
        View.Auction.BidButton.Cost = (Currency.Money, Format.Number(data.Auction.MinAllowedBidAmount));
        View.Auction.AutoBidButton.Active = false;
        View.Auction.RaiseButton.Active = false;
        View.Auction.Stage.MoreButton.Active = false;
        View.Auction.BidButton.Pressed = () => Run(BuyFirstPlayer);
        Game.Events.Log("TUTORIAL_AUCTION_PLAYER_VISITED");
        Game.Events.LogForNewManager("VISITED_TUT_AUCTIONS_PAGE");
        TeachBidding();
    }

    void TeachBidding()
    {
        var lesson = MarketLessons.HowToBuy(Player.GetRole() == PlayerRole.AllRounder);
        Teach(lesson, View.Auction, () => ReportLessonSeen("player_page_tutorial_seen"));
        Teach(MarketLessons.PlayerToBidFor, View.Auction);
    }

    async Task BuyFirstPlayer()
    {
        const string BoughtEvent = "BOUGHT_ATLEAST_1_FROM_FAKE_AUCTION";
        string price = $"{Profile.Auction.MinAllowedBidAmount}";
        var response = await Request(ApiHelper.BuyFirstAuctionPlayer(Args.Id, price));
        if (response == null)
        {
            LoadFirstAuction();
            return;
        }
        hasBought = true;
        Game.Events.Log("FAKE_AUCTION_SUBMIT");
        if (TryMarkAsSeen(BoughtEvent))
            Game.Events.Log(BoughtEvent);
        View.Auction.BidButton.Enabled = false;
        ShowWinningBid();
        await UntilCelebrated();

        // the auction is over, so the page is no longer needed. It closes together with the celebration: any later, the
        // manager might be about to press the back button, and would go back twice
        Game.Frame?.OnBack();
        // uses Game.Run, because this page has closed
        Game.Run(AdviseGym);
    }

    /// <summary>
    /// Waits until the manager has closed the news popup that celebrates the purchase, and has answered its question.
    /// </summary>
    async Task UntilCelebrated()
    {
        // the popup may take a moment to appear
        const double MaxNewsDelay = 1.5;
        var time = RootView.Screen!.Time;
        double deadline = time.Real + MaxNewsDelay;
        await time.Until(() => Game.IsCelebrating || time.Real > deadline && !Game.HasNews, CheckInterval);
        await time.Until(() => !Game.IsOccupied, CheckInterval);
        await RootView.UntilShown();
    }

    /// <summary>Recommends the gym after all news, unless the manager has opened another page by then.</summary>
    async Task AdviseGym()
    {
        var page = Game.Page;
        await Game.Screen!.Time.Until(() => !Game.HasNews && !Game.IsOccupied, CheckInterval);
        if (Game.Page == page && Game.Home.HasTaskFor(Feature.Gym))
            Game.Assistant.Advise(MarketLessons.GymAfterBuying, PointAtGym);
    }

    /// <summary>Shows the manager's bid as the highest until the purchase has been celebrated.</summary>
    void ShowWinningBid()
    {
        var auction = Profile.Auction;
        auction.CurrentBid = new()
        {
            Id = 1,
            Amount = auction.MinAllowedBidAmount,
            Team = Game.Home.Data?.Team ?? new(),
        };
        auction.TotalBids = 1;
        View.Subtitle = "";
        View.Auction.Show(auction, BidState.Leading, Player.RecommendedPrice, "");
        View.Auction.Stage.AnimateBid();
    }

    void PointAtGym() =>
        Game.Assistant.PointAt(Game.Frame!.ShowMenuTile<ToGym>(), Direction.Up, () =>
            Game.Events.LogForNewManager("TUTORIAL_MYTEAM_GYM_CLICKED")
        );
}
