/*
 * Describes the operations of five-over cricket, the pool, the ladder and the world tour, as bare
 * addresses that don't say what kind of answer comes back. The same paths are also built as typed
 * requests by methods such as StartPoolSearch and GetLadderPage, so a changed path or key has to
 * be changed there too. The typed ones for a match, the pool page, an opponent and a tour country
 * also send "is_aimed", which these leave out.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address cancelF5PoolMatch(int id) => new("/f5Pool/Cancel", ("f5_pool_request_id", id));
    public static Address getF5CaptainModeSimulationData(int id) => new("/f5Pool/captainModeF5PoolMatchData", ("match_id", id));
    public static Address f5PoolMatchStatus(int id) => new("/f5Pool/checkStatus", ("f5_pool_request_id", id));
    public static Address createF5poolMatch() => new("/f5Pool/create");
    /// <summary>
    /// Takes the number of the search, as cancelF5PoolMatch and f5PoolMatchStatus do, whereas
    /// F5PoolMatches takes a team's.
    /// </summary>
    public static Address F5PoolBotMatch(int id) => new("/f5Pool/createBotMatch", ("f5_pool_request_id", id));
    public static Address F5PoolMatches(int id) => new("/f5Pool/getMatches", ("team_id", id));
    public static Address f5PoolIndex() => new("/f5Pool/index");
    /// <summary>
    /// The flag goes out as "1" or "0" through the conversion of Parameter.
    /// </summary>
    public static Address f5PoolLeaderBoard(bool show_leaderboard_animation) =>
        new("/f5Pool/leaderboard", ("show_leaderboard_animation", show_leaderboard_animation));
    public static Address F5PoolPageRewardedVideo() => new("/f5Pool/markRewardedVideoWatched");
    public static Address opponentTeam(int id) => new("/f5Pool/opponentTeamDetails", ("match_id", id));

    /// <summary>
    /// The team is sent as "opponent_team_id", but createWorldTourMatch sends it as "team_id".
    /// </summary>
    public static Address createF5LadderMatch(int team_id) => new("/ladderTier/createLadderMatch", ("opponent_team_id", team_id));
    public static Address getCompletedLadderMatchesList() => new("/ladderTier/getLadderMatches");
    public static Address getLadderTierRewardsData() => new("/ladderTier/getTierRankingPointsRangeAndRewards");

    public static Address getF5LadderOpponentTeams(int team1_id, int team2_id, int team3_id) =>
        new("/ladderSubTierTeam/getTeamsToPlay", ("team1_id", team1_id), ("team2_id", team2_id), ("team3_id", team3_id));
    public static Address joinF5LadderSystem() => new("/ladderSubTierTeam/rejoin");

    public static Address getF5LadderLeaderBoardData(int match_id) => new("/ladderSubTier/getAllTeamsInSubTier", ("match_id", match_id));

    public static Address createWorldTourMatch(int team_id) => new("/worldTour/createWorldTourMatch", ("team_id", team_id));
    public static Address worldTourCountriesList() => new("/worldTour/getCountriesList");
    public static Address worldTourCountryTeamsList(int country_id) => new("/worldTour/getCountryTeams", ("country_id", country_id));
}
