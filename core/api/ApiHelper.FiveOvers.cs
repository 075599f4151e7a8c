/*
 * Builds the requests of five-over cricket together with the type of their answer, which is the
 * type argument of ApiRequest. A pool search runs through four of them: StartPoolSearch opens it
 * without an id, and continuing, ending or cancelling it needs the id of that search. These four
 * answer with a PoolSearchState, so a caller can treat each step alike. Matches, ladder and world
 * tour are single requests.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static ApiRequest<PoolSearchState> CancelPoolSearch(int id) =>
        new("/f5Pool/Cancel", ("f5_pool_request_id", id));

    /// <param name="isAimed">Whether the manager wants to aim every ball.</param>
    public static ApiRequest<MatchViewPage> GetFiveOverMatch(int id, bool isAimed = false) =>
        new("/f5Pool/captainModeF5PoolMatchData", ("match_id", id), ("is_aimed", isAimed));

    /// <summary>
    /// Asks about a search that is already running, by its own number; the number of a match or
    /// team doesn't fit here.
    /// </summary>
    public static ApiRequest<PoolSearchState> ContinuePoolSearch(int id) =>
        new("/f5Pool/checkStatus", ("f5_pool_request_id", id));

    /// <summary>
    /// Carries no parameters, since there is no search to name yet.
    /// </summary>
    public static ApiRequest<PoolSearchState> StartPoolSearch() => new("/f5Pool/create");

    /// <summary>
    /// Ends the wait by asking for a match against a bot, whereas CancelPoolSearch gives up the
    /// search.
    /// </summary>
    public static ApiRequest<PoolSearchState> EndPoolSearch(int id) =>
        new("/f5Pool/createBotMatch", ("f5_pool_request_id", id));

    /// <summary>
    /// The id is that of a team, as the key shows, although GetFiveOverMatch takes a match under
    /// the same argument name.
    /// </summary>
    public static ApiRequest<MatchesPage> GetFiveOverPoolMatches(int id) => new("/f5Pool/getMatches", ("team_id", id));

    /// <inheritdoc cref="GetFiveOverMatch"/>
    public static ApiRequest<FiveOverPoolPage> GetFiveOverPoolPage(bool isAimed = false) =>
        new("/f5Pool/index", ("is_aimed", isAimed));

    public static ApiRequest<LeaderboardData> GetFiveOverPoolLeaderboard(bool showLeaderboardAnimation) =>
        new("/f5Pool/leaderboard", ("show_leaderboard_animation", showLeaderboardAnimation));

    /// <summary>
    /// The path speaks of a watched video: reporting that is how the rest ends. The answer is a
    /// plain ApiResponse without a page of its own.
    /// </summary>
    public static ApiRequest<ApiResponse> EndPoolRest() => new("/f5Pool/markRewardedVideoWatched");

    /// <inheritdoc cref="GetFiveOverMatch"/>
    public static ApiRequest<PoolOpponentData> GetFiveOverOpponent(int id, bool isAimed = false) =>
        new("/f5Pool/opponentTeamDetails", ("match_id", id), ("is_aimed", isAimed));

    public static ApiRequest<MatchCreationResponse> CreateLadderMatch(int teamId) =>
        new("/ladderTier/createLadderMatch", ("opponent_team_id", teamId));

    public static ApiRequest<LadderMatchesData> GetLadderMatches() => new("/ladderTier/getLadderMatches");

    public static ApiRequest<LadderTiersData> GetLadderRewards() =>
        new("/ladderTier/getTierRankingPointsRangeAndRewards");

    /// <summary>
    /// The three teams are told apart by position alone, as team1_id to team3_id.
    /// </summary>
    public static ApiRequest<LadderPage> GetLadderPage(int team1Id, int team2Id, int team3Id) =>
        new("/ladderSubTierTeam/getTeamsToPlay", ("team1_id", team1Id), ("team2_id", team2Id), ("team3_id", team3Id));

    public static ApiRequest<ApiResponse> JoinLadder() => new("/ladderSubTierTeam/rejoin");

    public static ApiRequest<LadderLeaderboardData> GetLadderLeaderboard(int matchId) =>
        new("/ladderSubTier/getAllTeamsInSubTier", ("match_id", matchId));

    public static ApiRequest<MatchCreationResponse> CreateWorldTourMatch(int teamId) =>
        new("/worldTour/createWorldTourMatch", ("team_id", teamId));

    public static ApiRequest<WorldTourData> GetWorldTour() => new("/worldTour/getCountriesList");

    /// <inheritdoc cref="GetFiveOverMatch"/>
    public static ApiRequest<WorldTourRouteData> GetWorldTourCountry(int countryId, bool isAimed = false) =>
        new("/worldTour/getCountryTeams", ("country_id", countryId), ("is_aimed", isAimed));
}
