namespace Vantrel.Game;

/// <summary>Sample auctions that react to the manager's bids: a rival outbids the manager after a few refreshes.</summary>
static class SampleAuctions
{
    const int RefreshesUntilBid = 3;

    public static GamePage AuctionsPage(List<Transfer> sales, params string[] presses) => SampleProfile.Page(new ToAuctions(),
    [
        new(ApiHelper.GetAuctions(null, 0, 0, "", "", 0).Path, request =>
        {
            string? role = request.Parameters.First(parameter => parameter.Key == "classification").Value;
            Craft? byRole = role switch { "BATTING" => Craft.Batting, "BOWLING" => Craft.Bowling, "WICKET_KEEPING" => Craft.Keeping, _ => null };
            return new AuctionListPage
            {
                Transfers = sales.FindAll(transfer => byRole == null || transfer.Player.MainCraft() == byRole),
                IsRecommendedTransferAvailable = byRole == null && sales.Count > 0,
                Helping = byRole == Craft.Keeping ? "He wouldn't get into your eleven" : "",
                TransferFilterCriteria = new() { AgeMax = 24, AgeDaysMax = 20, ActivePriceMax = 20_000_000, FormMin = 3, BowlingMainMin = 14 },
                Regions = [new() { Id = 101, Name = "Coast" }, new() { Id = 102, Name = "Highlands" }],
            };
        }),
        (ApiHelper.GetSquadToCompare(), new AuctionMySquadList { PlayersData = [.. SampleSquad.Players] }),
        new(ApiHelper.GetAuctionTracker().Path, _ => SampleMarket.TrackerData()),
    ], presses);

    public static GamePage GuruPage(params string[] presses) => SampleProfile.Page(new ToTransferGuru(),
    [
        new(ApiHelper.GetTransferGuruInitialData(0, 0).Path, request => request.Parameters.First(parameter => parameter.Key == "criteria").Value switch
        {
            "0" => new TransferGuruData
            {
                FavoriteTransfers = [.. SampleMarket.Sales],
                FavoriteTransferCriteria =
                    new() { CriteriaId = 1, BowlingStyle = 2, AgeMax = 24, ActivePriceMax = 15_000_000, FormMin = 4, BowlingMainMin = 14 },
            },
            "1" => new() { FavoriteTransferCriteria = new() { CriteriaId = 2, WicketKeeperMin = 12 } },
            _ => new() { FavoriteTransferCriteria = new() { CriteriaId = 3 }, FavoriteTransfers = [.. SampleMarket.Sales] },
        }),
    ], presses);

    public static GamePage ResearchPage(params string[] presses) => SampleProfile.Page(new ToMarketResearch(),
    [
        (ApiHelper.GetPlayerList(0), new PlayerListPage { Players = [.. SampleSquad.Players] }),
        new(ApiHelper.GetPlayerMarketPriceData(0).Path, request =>
        {
            var player = Array.Find(SampleSquad.Players, player => $"{player.Id}" == request.Parameters[0].Value)!.Copy();
            player.RecommendedPrice = 620_000 + player.Id * 410_000;
            return SampleMarket.Research(player);
        }),
    ], presses);

    public static GamePage Auction(Transfer transfer, params string[] presses) => Auction(new ToPlayerAuction(transfer.Player.Id), transfer, presses);

    /// <summary>The auction page as a new manager sees it, with a warning not to buy the player.</summary>
    public static GamePage AdvicePage(Transfer transfer)
    {
        var page = Auction(transfer);
        page.Manager = SampleGame.Newcomer;
        return page;
    }

    public static GamePage Auction(Route route, Transfer transfer, params string[] presses)
    {
        int refreshCount = 0;
        transfer.Player.TeamId = transfer.SellerTeam.Id;
        var auto = new AutoBid { Id = 1, Amount = 750_000, DelayedStart = true };
        return SampleProfile.Page(route,
        [
            (ApiHelper.GetPlayerProfile(0, false), new PlayerProfileData
            {
                Player = transfer.Player, Team = transfer.SellerTeam, ActiveTransfer = transfer, ActiveAutoBid = auto, BookmarkId = -1,
                ShowReportCheatingButton = true,
            }),
            .. SampleProfile.Career,
            (ApiHelper.GetPlayerMarketPriceData(0), SampleMarket.Research(transfer.Player)),
            new(ApiHelper.SubmitBid(0, "").Path, _ =>
            {
                PlaceBid(SampleMarket.OwnTeam, leads: true);
                refreshCount = 0;
                return new();
            }),
            new(ApiHelper.RefreshActiveTransfer(0).Path, _ =>
            {
                if (transfer.CurrentUserIsWinning && ++refreshCount > RefreshesUntilBid) PlaceBid(SampleMarket.RivalTeam, leads: false);
                return new ActiveTransferData { ActiveTransfer = transfer, ActiveAutoBid = auto };
            }),
        ], presses);

        // creates a new object, as every response from a server does
        void PlaceBid(Team team, bool leads) => transfer = new()
        {
            Id = transfer.Id, Player = transfer.Player, SellerTeam = transfer.SellerTeam, AskingPrice = transfer.AskingPrice, TimeLeft = 40,
            ViewCount = transfer.ViewCount,
            PreviousBid = transfer.CurrentBid, CurrentBid = new() { Id = transfer.CurrentBid.Id + 1, Amount = transfer.MinAllowedBidAmount, Team = team },
            MinAllowedBidAmount = transfer.MinAllowedBidAmount * 103 / 100, TotalBids = transfer.TotalBids + 1, CurrentUserIsWinning = leads,
        };
    }
}
