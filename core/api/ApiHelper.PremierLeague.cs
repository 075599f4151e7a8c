/*
 * Builds the addresses for the premier league mode: its dashboard and news, joining and leaving
 * leagues, auction bids, fixtures and player sales. Method names say VPL in many places while the
 * paths say ipl, so search by path when matching a call to the server. Two methods leave out an
 * optional pair instead of sending a default.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address collectDailyReward() => new("/ipl/collectDailyReward");
    public static Address getAllRegionsInIPL() => new("/ipl/getAllRegionsInLeague");
    public static Address getAvailableRegionsForUniqueIdentityCode(string unique_identity_code) =>
        new("/ipl/getAvailableRegionsForUniqueIdentityCode", ("unique_identity_code", unique_identity_code));
    public static Address getVPLInviteLeaderboardData() => new("/ipl/invitiationLeaderboardData");
    public static Address getIplDashboardData() => new("/ipl/iplDashboardData");
    public static Address getIplNews() => new("/ipl/iplNews");

    public static Address createVPLAuctionBid(int player_id, int bid_amount) => new("/iplBid/create", ("player_id", player_id), ("bid_amount", bid_amount));

    public static Address exitVPLLeague() => new("/iplLeague/exitIplLeague");
    /// <summary>
    /// Differs from the public variant by its league_id, which picks the league to join; region and
    /// team name use the same keys in both.
    /// </summary>
    public static Address joinPrivateLeague(int region_id, string team_name, int league_id) =>
        new("/iplLeague/joinPrivateLeague", ("region_id", region_id), ("team_name", team_name), ("league_id", league_id));
    public static Address joinPublicLeague(int region_id, string team_name) =>
        new("/iplLeague/joinPublicLeague", ("region_id", region_id), ("team_name", team_name));
    public static Address renameVPLTeam(string team_name) => new("/iplLeague/renameIplTeam", ("team_name", team_name));

    public static Address createIplF5Match() => new("/iplTeam/createIplF5Match");
    public static Address getIplChallengePopupDetails() => new("/iplTeam/iplF5Index");
    /// <summary>
    /// When show_all is false the pair is left out altogether, and when true it goes out as the
    /// number 1, not as a bool. So getVPLFixtures(false) has no pairs at all.
    /// </summary>
    public static Address getVPLFixtures(bool show_all) => new("/iplTeam/matches", show_all ? [("show_all", 1)] : []);
    public static Address getVPLPlayersLeaderboardData() => new("/iplTeam/playerRewards");
    /// <summary>
    /// Zero or a negative number means no particular team, and the pair is dropped: 12 gives
    /// ipl_team_id=12, while 0 gives the bare path.
    /// </summary>
    public static Address getVPLMyTeamPlayerList(int ipl_team_id) => new("/iplTeam/players", ipl_team_id > 0 ? [("ipl_team_id", ipl_team_id)] : []);

    public static Address getVPLAuctionPlayerList() => new("/iplTransfer/index");
    public static Address sellVPLPlayer(int player_id) => new("/iplTransfer/sellPlayerToSystem", ("player_id", player_id));
}
