/*
 * Builds the addresses for a team's pages, finances, training, records and tutorial auction, and
 * for its stadium under /stadium. Several pages come in two forms that share a path: a short one
 * and one with more pairs that narrow the result. Overloads without an id name no team, so the
 * address alone doesn't say whose page is wanted. Values are passed on as given and nothing is
 * kept between calls.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address teamRivalsUrl(int id) => new("/team/allRivals", ("id", id));
    /// <summary>
    /// Takes a string second, which keeps it apart from the player's changeRegion with two ints.
    /// The first argument goes out as region_id, and no team number is sent.
    /// </summary>
    public static Address changeRegion(int selected_region_id, string fake_region_name) =>
        new("/team/changeRegion", ("region_id", selected_region_id), ("fake_region_name", fake_region_name));
    public static Address teamClubHistory(int id) => new("/team/clubHistory", ("id", id));
    public static Address financeLogsUrl(int offset) => new("/team/financeLogs", ("offset", offset));
    public static Address financesPageUrl() => new("/team/finances");
    /// <summary>
    /// Asks for the chat with include_messages fixed at 0, since the method is about the chat's id;
    /// a caller wanting messages can't switch them on here.
    /// </summary>
    public static Address checkAndReturnUserUserChatId(int team_id) => new("/team/getChat", ("id", team_id), ("include_messages", 0));
    public static Address getNetworthComponentsData() => new("/team/getNetworthComponentsData");
    public static Address getPlayerLeagueRank() => new("/team/getPlayerLeagueRank");
    public static Address getChangeRegionPopupData() => new("/team/getRegionChangePopupData");
    public static Address getResetFormPopupData(int id) => new("/team/getResetFormPopupData", ("id", id));
    /// <summary>
    /// has_selected_all_time is sent as a bool next to limit, and neither replaces the other: both
    /// go out in every call.
    /// </summary>
    public static Address getTeamRecord(int id, string record_type, int limit, bool has_selected_all_time) =>
        new("/team/getTeamRecords",
            ("id", id), ("record_type", record_type), ("limit", limit), ("has_selected_all_time", has_selected_all_time));
    /// <summary>
    /// The id is sent under the key type, not id, and buyFakeAuctionPlayer does the same, so both
    /// tutorial auction calls must be given the same number to concern the same player.
    /// </summary>
    public static Address fakePlayerProfileUrl(int id) => new("/team/getUnityTutorialAuctionPlayer", ("type", id));
    public static Address fakeAuctionCenter() => new("/team/getUnityTutorialAuctionPlayers");
    public static Address teamIgnore(int id) => new("/team/ignore", ("id", id));
    public static Address teamMatchesUrl(int id) => new("/team/matches", ("id", id));
    /// <summary>
    /// Uses the same path as the overload above but adds a season and an int flag. The flag is
    /// always sent, so passing 0 isn't the same request as calling the short overload.
    /// </summary>
    public static Address teamMatchesUrl(int id, int season_id, int show_all_future_matches) =>
        new("/team/matches", ("id", id), ("season_id", season_id), ("show_all_future_matches", show_all_future_matches));
    /// <summary>
    /// Shares its path with getTrainingPageData below, and match_id is the only difference. A match
    /// id of 0 is still sent, so use the other method when no match is meant.
    /// </summary>
    public static Address getTrainingData(int match_id) => new("/team/newRevampedTraining", ("match_id", match_id));
    public static Address getTrainingPageData() => new("/team/newRevampedTraining");
    public static Address onboardingTodoPageData(int id) => new("/team/onboardingTodoPageData", ("id", id));
    public static Address getPressReleaseData(int press_release_id) => new("/team/otherPressRelease", ("press_release_id", press_release_id));
    public static Address pendingRequestsPageUrl() => new("/team/pendingRequests");
    /// <summary>
    /// Requests the same path as playerListPageUrl with a skill added; the sorting isn't done here,
    /// so the caller gets its order from the response.
    /// </summary>
    public static Address getPlayerListAfterSorting(int id, string skill) => new("/team/players", ("id", id), ("skill", skill));
    public static Address playerListPageUrl(int id) => new("/team/players", ("id", id));
    public static Address getPlayersEligilbleForEliteAcademyAndCurrentlyInAcademy() =>
        new("/team/playersEligibleForEliteAcademyAndPlayerCurrentlyInEliteAcademy");
    /// <summary>
    /// The type sits between two ints, so the compiler catches a misplaced type but not a swap of
    /// team and season.
    /// </summary>
    public static Address getPlayerStats(int id, string type, int season_id) => new("/team/playerStats", ("id", id), ("type", type), ("season_id", season_id));
    public static Address getPlayerStatsForSetOrder() => new("/team/playerStatsForSetLineup");
    public static Address pressReleaseActivity(int id) => new("/team/pressRelease", ("id", id));
    public static Address getTeamRecords(int id) => new("/team/records", ("id", id));
    public static Address refreshDashboard() => new("/team/refreshDashboard");
    public static Address teamRemoveIgnore(int id) => new("/team/removeIgnore", ("id", id));
    public static Address resetPlayersForm(int id) => new("/team/resetPlayersForm", ("id", id));
    /// <summary>
    /// A different path from the newRevampedTraining one used by the two training data methods
    /// above, despite the similar name.
    /// </summary>
    public static Address teamTrainingUrl() => new("/team/revampedTraining");
    public static Address shouldShowFakeAuction() => new("/team/shouldShowFakeAuction");
    /// <summary>
    /// Names no team, while the overload below adds id to the same path; teamPageUrl(31) gives
    /// id=31.
    /// </summary>
    public static Address teamPageUrl() => new("/team/show");
    public static Address teamPageUrl(int id) => new("/team/show", ("id", id));
    public static Address StadiumpageUrl() => new("/team/stadium");
    public static Address dashboardUrl() => new("/team/unityNewDashboard");
    /// <summary>
    /// The bid is a string here, unlike the int in createVPLAuctionBid, so any number formatting is
    /// done by the caller and reaches the Address unchanged.
    /// </summary>
    public static Address buyFakeAuctionPlayer(int id, string bid_amount) =>
        new("/team/unityTutorialAuctionBuyPlayer", ("type", id), ("bid_amount", bid_amount));
    public static Address ScoutPlayerPageUrl() => new("/team/youth");

    /// <summary>
    /// Takes the number of seats to add, not the new total: getAddSeats(500) sends
    /// seats_to_add=500. As getRemoveSeats uses the same key, the path alone tells adding from
    /// removing.
    /// </summary>
    public static Address getAddSeats(int seats_to_add) => new("/stadium/addSeats", ("seats_to_add", seats_to_add));
    public static Address tourBuildStadium(string stadium_name) => new("/stadium/buildStadium", ("stadium_name", stadium_name));
    public static Address createCustomPitch() => new("/stadium/createCustomPitch");
    public static Address relayPitch() => new("/stadium/relayPitch");
    // the server takes the number of removed seats under this name too
    public static Address getRemoveSeats(int seats_to_remove) => new("/stadium/removeSeats", ("seats_to_add", seats_to_remove));
    /// <summary>
    /// Carries no name, unlike tourBuildStadium, which puts stadium_name in the address.
    /// </summary>
    public static Address getRenameStadium() => new("/stadium/rename");
}
