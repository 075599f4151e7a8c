/*
 * Builds the addresses for the transfer market, bids and automatic bids. Most of the work is in
 * auctionCenter, which joins fixed parameters with those of an optional filter; the other builders
 * pair a path with their arguments, if they have any.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address auctionTracker() => new("/transfer/activeTransfers");
    public static Address getPlayerMarketPriceData(int player_id) => new("/transfer/compare", ("player_id", player_id));
    public static Address auctionMySquad() => new("/transfer/mySquad");
    /// <summary>
    /// The filter's parameters follow the five fixed ones. It receives an empty list, and what it
    /// returns is spread here. When filters is null the call is skipped and the fallback [] adds
    /// nothing, so the address ends with sort_by_desc.
    /// </summary>
    public static Address auctionCenter(
        FavoriteTransferCriteria? filters, int offset, int show_filter_options, string classification,
        string sort_skill, int sort_by_desc) =>
        new("/transfer/newIndex",
        [
            ("offset", offset), ("show_filter_options", show_filter_options), ("classification", classification),
            ("sort_skill", sort_skill), ("sort_by_desc", sort_by_desc), .. filters?.appendToQueryParams([]) ?? [],
        ]);
    public static Address submitSell() => new("/transfer/start");
    public static Address getTransferGuruInitialData(int criteria, int show_filter_options) =>
        new("/transfer/transferGuru", ("criteria", criteria), ("show_filter_options", show_filter_options));
    public static Address updateTransferGuruFilters(int criteria_id) =>
        new("/transfer/updateTransferGuruFilters", ("criteria_id", criteria_id));

    /// <summary>
    /// The amount is a text and is passed on unparsed, so it reaches the query with whatever digits
    /// or signs the caller put in.
    /// </summary>
    public static Address submitBid(int player_id, string bid_amount) =>
        new("/bid/create", ("player_id", player_id), ("bid_amount", bid_amount));

    public static Address cancelAutoBid(int id) => new("/autoBid/cancel", ("id", id));
    public static Address submitAutoBid() => new("/autoBid/create");
}
