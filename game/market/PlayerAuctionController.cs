namespace Vantrel.Game;

/// <summary>The page of a player's auction.</summary>
/// <param name="IsFirst">Whether this is one of the players with whom a new manager learns the market. The first bid wins him at once.</param>
[Page(PageNames.PlayerAuction, "On sale", Icon.Gavel, Tab = Tab.Shop)]
public sealed record ToPlayerAuction(int Id, bool IsFirst = false) : Route
{
    /// <summary>In the classic layout, the auction is part of the player's own page.</summary>
    protected internal override Route For(GameManager game) => game.Display.IsClassic && !IsFirst
        ? new ToPlayer(Id, ComingFromAuctionListPage: true) { DontAddLastPageToStack = DontAddLastPageToStack } : this;
}

public sealed class PlayerAuctionController : PlayerPageController<PlayerAuctionView, ToPlayerAuction>
{
    bool hasBought;

    AuctionDesk Desk => field ??= new(this, View.Auction, Leave);

    /// <summary>False once the manager has bought the player, so that going back skips this page.</summary>
    public override bool IsKept => !hasBought;

    public override Attention Attention => Desk.Attention;

    protected override void Start()
    {
        View.Prices.MemberButton.Pressed = () => IsOpen("CORVY_MARKET_PRICE_CLICKED", 3, "market-price");
        View.Auction.Stage.More.Pressed = () => ChooseAction(View.Auction.CanBeReported ? Desk.Report : null);
        if (Args.IsFirst)
        {
            View.OnlyBids();
            LookAtFirst();
        }
        else
        {
            Game.Events.LogNewUser("AUCTION_PLAYER_DETAILS_VISITED");
            Load(View, ApiHelper.PlayerProfileUrl(Args.Id, fromAuction: true), Show);
        }
    }

    void Show(PlayerProfileData data)
    {
        Profile = data;
        if (data.ActiveTransfer.Id == 0)
        {
            Game.Dialogs.ShowToast(Refusals.AuctionIsOver);
            Leave(isOurs: false);
            return;
        }
        View.Show(Player);
        View.Note = data.Team.Id > 0 ? $"From {data.Team.Name}" : "He has no club yet";
        Desk.Open(data);
        View.Career.AllFigures.Pressed = () => Game.Go(new ToPlayerFigures(Args.Id));
        Run(() => ShowCareer(View.Career));
        Run(ShowPrices);
    }

    /// <summary>Leaves the page when the auction has ended. The manager can't come back to it.</summary>
    void Leave(bool isOurs)
    {
        if (isOurs) Game.Go(new ToPlayer(Args.Id) { DontAddLastPageToStack = true });
        else if (Game.Frame?.GoBack() != true) Game.Go(new ToAuctions());
    }

    /// <summary>Refreshes the page, because the manager may have become a member meanwhile, or have made room for the player.</summary>
    protected override void ShownAgain()
    {
        if (Args.IsFirst) return;
        Run(Desk.Look);
        Run(ShowPrices);
    }

    async Task ShowPrices()
    {
        View.Prices.Locked = !IsMember;
        if (IsMember && await Request(ApiHelper.GetPlayerMarketPriceData(Args.Id), quiet: true) is { } prices) View.Prices.Show(prices);
    }

    void LookAtFirst() => Load(View, ApiHelper.FakePlayerProfileUrl(Args.Id), ShowFirst);

    /// <summary>Shows the first auction of a new manager, in which the assistant explains how to bid.</summary>
    void ShowFirst(PlayerProfileData data)
    {
        Profile = data;
        View.Show(Player);
        View.Note = "He waits for your bid";
        View.Auction.Show(data.ActiveTransfer, BidState.Open, Player.RecommendedPrice, "");
        View.Auction.BidButton.Cost = (Currency.Money, Format.Number(data.ActiveTransfer.MinAllowedBidAmount));
        View.Auction.AutoBidButton.Active = View.Auction.RaiseButton.Active = View.Auction.Stage.More.Active = false;
        View.Auction.BidButton.Pressed = () => Run(BuyFirst);
        Game.Events.Log("TUTORIAL_AUCTION_PLAYER_VISITED");
        Game.Events.LogNewUser("VISITED_TUT_AUCTIONS_PAGE");
        Teach(MarketLessons.HowToBuy(Player.GetClassification() == PlayerRole.AllRounder), View.Auction, () => ReportTaught("player_page_tutorial_seen"));
        Teach(MarketLessons.PlayerToBidFor, View.Auction);
    }

    async Task BuyFirst()
    {
        if (await Request(ApiHelper.BuyFakeAuctionPlayer(Args.Id, $"{Profile.ActiveTransfer.MinAllowedBidAmount}")) == null)
        {
            LookAtFirst();
            return;
        }
        hasBought = true;
        Game.Events.Log("FAKE_AUCTION_SUBMIT");
        if (IsFirstTime("BOUGHT_ATLEAST_1_FROM_FAKE_AUCTION")) Game.Events.Log("BOUGHT_ATLEAST_1_FROM_FAKE_AUCTION");
        View.Auction.BidButton.Enabled = false;
        // the page stays visible until the purchase has been celebrated
        var bought = Profile.ActiveTransfer;
        (bought.CurrentBid, bought.TotalBids) = (new() { Id = 1, Amount = bought.MinAllowedBidAmount, Team = Game.Home.Data?.Team ?? new() }, 1);
        View.Note = "";
        View.Auction.Show(bought, BidState.Leads, Player.RecommendedPrice, "");
        View.Auction.Stage.Strike();
        // the purchase is celebrated as news, which may take a moment to arrive
        do await RealSeconds(1.5);
        while (Game.HasNews || Game.IsCelebrating);
        await Page.UntilShown();
        // nothing is on sale here any more
        Game.Frame?.GoBack();
        if (Game.Home.Asks(Feature.Gym)) Game.Assistant.Advise(MarketLessons.GymAfterBuying, () => Game.Assistant.PointAt(
            Game.Frame!.ShowPlace<ToGym>(), Direction.Up, () => Game.Events.LogNewUser("TUTORIAL_MYTEAM_GYM_CLICKED")));
    }
}
