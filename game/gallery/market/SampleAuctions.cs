namespace Vantrel.Game;

/// <summary>Sample auctions that react to the manager's bids: a rival outbids the manager after a few refreshes.</summary>
static class SampleAuctions
{
    const int LooksUntilAnswer = 3;

    public static RealPage Market(List<Transfer> sales, params string[] presses) => SampleProfile.Page(new ToAuctions(),
    [
        new(ApiHelper.AuctionCenter(null, 0, 0, "", "", 0).Path, address =>
        {
            string? role = address.Parameters.First(parameter => parameter.Key == "classification").Value;
            Craft? judged = role switch { "BATTING" => Craft.Batting, "BOWLING" => Craft.Bowling, "WICKET_KEEPING" => Craft.Keeping, _ => null };
            return new AuctionListPage
            {
                Transfers = sales.FindAll(transfer => judged == null || transfer.Player.MainCraft() == judged),
                IsRecommendedTransferAvailable = judged == null && sales.Count > 0,
                Helping = judged == Craft.Keeping ? "He wouldn't get into your eleven" : "",
                TransferFilterCriteria = new() { AgeMax = 24, AgeDaysMax = 20, ActivePriceMax = 20_000_000, FormMin = 3, BowlingMainMin = 14 },
                Regions = [new() { Id = 101, Name = "Coast" }, new() { Id = 102, Name = "Highlands" }],
            };
        }),
        (ApiHelper.AuctionMySquad(), new AuctionMySquadList { PlayersData = [.. SampleSquad.Players] }),
        new(ApiHelper.AuctionTracker().Path, _ => SampleMarket.Tracked()),
    ], presses);

    public static RealPage Guru(params string[] presses) => SampleProfile.Page(new ToTransferGuru(),
    [
        new(ApiHelper.GetTransferGuruInitialData(0, 0).Path, address => address.Parameters.First(parameter => parameter.Key == "criteria").Value switch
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

    public static RealPage Research(params string[] presses) => SampleProfile.Page(new ToMarketResearch(),
    [
        (ApiHelper.PlayerListPageUrl(0), new PlayerListPage { Players = [.. SampleSquad.Players] }),
        new(ApiHelper.GetPlayerMarketPriceData(0).Path, address =>
        {
            var player = Array.Find(SampleSquad.Players, player => $"{player.Id}" == address.Parameters[0].Value)!.Copied();
            player.RecommendedPrice = 620_000 + player.Id * 410_000;
            return SampleMarket.Research(player);
        }),
    ], presses);

    /// <summary>The page of one auction.</summary>
    public static RealPage One(Transfer transfer, params string[] presses) => One(new ToPlayerAuction(transfer.Player.Id), transfer, presses);

    /// <summary>The auction page as a new manager sees it, with advice not to buy the player.</summary>
    public static RealPage Advised(Transfer transfer)
    {
        var page = One(transfer);
        page.Manager = SampleGame.Newcomer;
        return page;
    }

    public static RealPage One(Route route, Transfer transfer, params string[] presses)
    {
        int looks = 0;
        transfer.Player.TeamId = transfer.SellerTeam.Id;
        var auto = new AutoBid { Id = 1, Amount = 750_000, DelayedStart = true };
        return SampleProfile.Page(route,
        [
            (ApiHelper.PlayerProfileUrl(0, false), new PlayerProfileData
            {
                Player = transfer.Player, Team = transfer.SellerTeam, ActiveTransfer = transfer, ActiveAutoBid = auto, BookmarkId = -1,
                ShowReportCheatingButton = true,
            }),
            .. SampleProfile.Career,
            (ApiHelper.GetPlayerMarketPriceData(0), SampleMarket.Research(transfer.Player)),
            new(ApiHelper.SubmitBid(0, "").Path, _ =>
            {
                Take(SampleMarket.Own, leads: true);
                looks = 0;
                return new();
            }),
            new(ApiHelper.RefreshActiveTransfer(0).Path, _ =>
            {
                if (transfer.CurrentUserIsWinning && ++looks > LooksUntilAnswer) Take(SampleMarket.Rival, leads: false);
                return new ActiveTransferData { ActiveTransfer = transfer, ActiveAutoBid = auto };
            }),
        ], presses);

        // creates a new object, as every response from a server does
        void Take(Team team, bool leads) => transfer = new()
        {
            Id = transfer.Id, Player = transfer.Player, SellerTeam = transfer.SellerTeam, AskingPrice = transfer.AskingPrice, TimeLeft = 40,
            ViewCount = transfer.ViewCount,
            PreviousBid = transfer.CurrentBid, CurrentBid = new() { Id = transfer.CurrentBid.Id + 1, Amount = transfer.MinAllowedBidAmount, Team = team },
            MinAllowedBidAmount = transfer.MinAllowedBidAmount * 103 / 100, TotalBids = transfer.TotalBids + 1, CurrentUserIsWinning = leads,
        };
    }
}
