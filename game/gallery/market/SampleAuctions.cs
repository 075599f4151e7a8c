/*
 * Opens gallery pages for the market, each fed by canned answers instead of a server. The public
 * methods hand a route, the answers and the simulated presses to SampleProfile.OpenPage. Some
 * answers are fixed objects made on opening, while others are functions that run for each request
 * and can read its parameters. The auction page alone changes over time: its answers share local
 * variables of OpenAuction, so a submitted bid shows up in the refreshes that follow.
 */
namespace Vantrel.Game;

/// <summary>
/// Sample auctions that react to the manager's bids: a rival outbids the manager after a few refreshes.
/// </summary>
static class SampleAuctions
{
    /// <summary>
    /// The counter is raised first and must then exceed this number, so refreshes 1, 2 and 3 after
    /// the manager's bid change nothing and the fourth brings the rival's bid.
    /// </summary>
    const int RefreshesUntilBid = 3;

    /// <summary>
    /// The list is filtered anew for each request, so changes that the caller makes to sales later
    /// appear in the next response.
    /// </summary>
    public static GamePage OpenAuctionsPage(List<PlayerAuction> sales, params string[] presses) =>
        SampleProfile.OpenPage(
            new ToAuctions(),
            [
                new(ApiHelper.GetAuctions(null, 0, 0, "", "", 0).Path, request => CreateList(sales, request)),
                (ApiHelper.GetSquadToCompare(), new SquadToCompareData { Players = [.. SampleSquad.Players] }),
                new(ApiHelper.GetAuctionTracker().Path, _ => SampleMarket.CreateTracker()),
            ],
            presses
        );

    /// <summary>Returns the auctions of players with the requested role, or all of them.</summary>
    static AuctionListPage CreateList(List<PlayerAuction> sales, ApiRequest request)
    {
        // Any other value, null included, leads to null, which CreateList takes as "no filter".
        Discipline? discipline = request.GetParameter("classification") switch
        {
            "BATTING" => Discipline.Batting,
            "BOWLING" => Discipline.Bowling,
            "WICKET_KEEPING" => Discipline.Keeping,
            _ => null,
        };
        // FindAll builds a new list, so sales itself stays whole. The criteria are fixed and take
        // no part in the filtering; only the discipline does.
        return new()
        {
            Auctions = sales.FindAll(sale => discipline == null || sale.Player.GetMainDiscipline() == discipline),
            IsFirstRecommended = discipline == null && sales.Count > 0,
            HelpfulPlayersText =
                discipline == Discipline.Keeping ? "Nobody else you can buy here would get into your eleven" : "",
            Criteria = new()
            {
                AgeMax = 24,
                AgeDaysMax = 20,
                ActivePriceMax = 20_000_000,
                FormMin = 3,
                BowlingMainMin = 14,
            },
            Regions = [new() { Id = 101, Name = "Coast" }, new() { Id = 102, Name = "Highlands" }],
        };
    }

    /// <summary>
    /// The criteria parameter counts from 0 but CriteriaId from 1: "0" gives list 1, "1" gives list
    /// 2, and any other value list 3. List 2 sets no auctions, so it keeps the default of
    /// TransferGuruData.
    /// </summary>
    public static GamePage OpenGuruPage(params string[] presses) =>
        SampleProfile.OpenPage(
            new ToTransferGuru(),
            [new(ApiHelper.GetTransferGuru(0, 0).Path, CreateGuruData)],
            presses
        );

    /// <summary>Returns the players who match one of the manager's three lists of criteria.</summary>
    static TransferGuruData CreateGuruData(ApiRequest request) =>
        request.GetParameter("criteria") switch
        {
            "0" => new()
            {
                Auctions = [.. SampleMarket.Sales],
                Criteria = new()
                {
                    CriteriaId = 1,
                    BowlingStyle = 2,
                    AgeMax = 24,
                    ActivePriceMax = 15_000_000,
                    FormMin = 4,
                    BowlingMainMin = 14,
                },
            },
            "1" => new()
            {
                Criteria = new() { CriteriaId = 2, WicketKeeperMin = 12 },
            },
            _ => new()
            {
                Criteria = new() { CriteriaId = 3 },
                Auctions = [.. SampleMarket.Sales],
            },
        };

    public static GamePage OpenResearchPage(params string[] presses) =>
        SampleProfile.OpenPage(
            new ToMarketResearch(),
            [
                (ApiHelper.GetPlayerList(0), new PlayerListPage { Players = [.. SampleSquad.Players] }),
                new(ApiHelper.GetMarketPrices(0).Path, request =>
                {
                    // The request must carry a whole number that is the Id of a player in
                    // SampleSquad; otherwise Parse or First throws.
                    int playerId = int.Parse(request.GetParameter("player_id"));
                    var player = SampleSquad.Players.First(player => player.Id == playerId).Copy();
                    // Ties the price to the Id, so that players differ but each keeps his price:
                    // Id 3 gives 620,000 + 3 * 410,000 = 1,850,000.
                    player.RecommendedPrice = 620_000 + player.Id * 410_000;
                    return SampleMarket.CreateResearch(player);
                }),
            ],
            presses
        );

    public static GamePage OpenAuction(PlayerAuction transfer, params string[] presses) =>
        OpenAuction(new ToPlayerAuction(transfer.Player.Id), transfer, presses);

    /// <summary>The auction page as a new manager sees it, with a warning not to buy the player.</summary>
    public static GamePage OpenAdvicePage(PlayerAuction transfer)
    {
        var page = OpenAuction(transfer);
        page.Manager = SampleGame.Newcomer;
        return page;
    }

    /// <summary>
    /// PlaceBid assigns new auctions to the transfer parameter, which the answers below capture.
    /// The caller's variable keeps the first auction, and so does the profile answer, which is
    /// built once.
    /// </summary>
    public static GamePage OpenAuction(Route route, PlayerAuction transfer, params string[] presses)
    {
        int refreshCount = 0;
        // Changes the caller's player object, so that he belongs to the club that sells him.
        transfer.Player.TeamId = transfer.SellerTeam.Id;
        var auto = new AutoBid
        {
            Id = 1,
            MaxAmount = 750_000,
            HasDelayedStart = true,
        };
        return SampleProfile.OpenPage(
            route,
            [
                (
                    ApiHelper.GetPlayerProfile(0, false),
                    new PlayerProfileData
                    {
                        Player = transfer.Player,
                        Team = transfer.SellerTeam,
                        Auction = transfer,
                        AutoBid = auto,
                        BookmarkId = -1,
                        CanReportCheating = true,
                    }
                ),
                .. SampleProfile.Career,
                (ApiHelper.GetMarketPrices(0), SampleMarket.CreateResearch(transfer.Player)),
                new(ApiHelper.SubmitBid(0, "").Path, _ =>
                {
                    // The amount in the request is ignored: the bid is the lowest one allowed.
                    // With a minimum of 100,000 the manager bids 100,000, and the next minimum is
                    // 103,000. PlaceBid derives the new bid's Id from CurrentBid, so the auction
                    // passed in needs one.
                    PlaceBid(SampleMarket.OwnTeam, leads: true);
                    // The count stands at 4 once the rival has bid; without this reset, the very
                    // next refresh after a new bid would outbid the manager again.
                    refreshCount = 0;
                    return new();
                }),
                new(ApiHelper.GetAuction(0).Path, _ =>
                {
                    // Refreshes count only while the manager leads. The rival's bid ends that
                    // lead, so the counter rests until the next submitted bid, and the response
                    // below already contains the rival's bid.
                    if (transfer.IsManagerLeading && ++refreshCount > RefreshesUntilBid)
                        PlaceBid(SampleMarket.RivalTeam, leads: false);
                    return new AuctionUpdateData { Auction = transfer, AutoBid = auto };
                }),
            ],
            presses
        );

        // create a new auction instead of changing the old one, because each response from a real server is a new
        // object, too
        void PlaceBid(Team team, bool leads) =>
            transfer = new()
            {
                Id = transfer.Id,
                Player = transfer.Player,
                SellerTeam = transfer.SellerTeam,
                AskingPrice = transfer.AskingPrice,
                TimeLeft = 40,
                ViewCount = transfer.ViewCount,
                PreviousBid = transfer.CurrentBid,
                CurrentBid = new()
                {
                    Id = transfer.CurrentBid.Id + 1,
                    Amount = transfer.MinAllowedBidAmount,
                    Team = team,
                },
                MinAllowedBidAmount = transfer.MinAllowedBidAmount * 103 / 100,
                TotalBids = transfer.TotalBids + 1,
                IsManagerLeading = leads,
            };
    }
}
