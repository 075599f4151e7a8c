/*
 * Describes the operations by which one club challenges another, finds opponents in the pool,
 * arranges a bilateral series or answers a request for points. Each method returns an Address and
 * leaves the sending to its caller. The submit methods for matches carry no parameters of their
 * own, whereas the bilateral one puts its whole form into the address.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address acceptChallengeRequestUrl(int id) => new("/challenge/accept", ("id", id));
    /// <summary>
    /// The names don't follow the paths: a friendly goes to "create", while submitChallenge goes to
    /// "createExhibition".
    /// </summary>
    public static Address submitFriendlyMatchChallenge() => new("/challenge/create");
    public static Address submitInstanceChallenge() => new("/challenge/createAllStarInstantMatchRequest");
    public static Address submitChallenge() => new("/challenge/createExhibition");
    public static Address teamChallengeActivity() => new("/challenge/new");
    public static Address teamExhibitionChallengeActivity() => new("/challenge/newExhibition");
    public static Address recentMatchLeagueASTInstantChallenge(int challenged_team_id) =>
        new("/challenge/newRecentMatchLeagueAST", ("challenged_team_id", challenged_team_id));
    public static Address recentMatchPlayNowInstantChallenge(int challenged_team_id) =>
        new("/challenge/newRecentMatchPlayNow", ("challenged_team_id", challenged_team_id));
    public static Address getPlayNowPool() => new("/challenge/playNowPool");
    /// <summary>
    /// Uses the path of getPlayNowPool and adds the filters, which go out even when they are 0.
    /// credits_required is sent as "managers_with_credits", and force_get_page_data is an int,
    /// written as given and not turned into 1 or 0 as a bool would be.
    /// </summary>
    public static Address getPlayNowPoolWithFilters(
        int credits_required, int bat_min, int bat_max, int ball_min, int ball_max, int force_get_page_data) =>
        new("/challenge/playNowPool",
            ("managers_with_credits", credits_required), ("min_bat_stars", bat_min), ("max_bat_stars", bat_max),
            ("min_ball_stars", ball_min), ("max_ball_stars", ball_max), ("force_get_page_data", force_get_page_data));
    public static Address rejectChallengeRequestUrl(int id) => new("/challenge/reject", ("id", id));
    public static Address submitRevengeMatchChallenge() => new("/challenge/revengeMatchRequest");
    public static Address getOpponentSearchResults(string term, string city) => new("/challenge/searchPlayNowOpponentsNew", ("term", term), ("city", city));
    public static Address withdrawChallengeRequestUrl(int id) => new("/challenge/withdraw", ("id", id));

    /// <summary>
    /// weekly is an int and is sent unchanged, so the caller chooses the number that the server
    /// expects.
    /// </summary>
    public static Address getPoolLeaderboard(int weekly) => new("/userPool/leaderboard", ("weekly", weekly));
    public static Address toggleUserPoolStatus() => new("/userPool/toggleUserPoolStatus");
    public static Address updatePoolMessage(string content) => new("/userPool/updateMessage", ("content", content));

    public static Address acceptBilateralRequestUrl(int id) => new("/bilateralSeries/accept", ("id", id));
    public static Address getBilateralRequestPageData(int team_id) => new("/bilateralSeries/new", ("team_id", team_id));
    public static Address rejectBilateralRequestUrl(int id) => new("/bilateralSeries/reject", ("id", id));
    /// <summary>
    /// The brackets in "BilateralSeries[name]" belong to the key and group the fields of one form.
    /// The two lists follow the single values, each numbered under its own key, so pitches and
    /// slots stay apart.
    /// </summary>
    public static Address submitBilateralRequestPageData(
        int team_id, string name, int bounty, List<int> pitch_type_ids, List<int> match_slots) =>
        new("/bilateralSeries/tempCreate",
        [
            ("team_id", team_id), ("BilateralSeries[name]", name), ("BilateralSeries[bounty]", bounty),
            .. Numbered("pitch_type_ids", pitch_type_ids), .. Numbered("match_slots", match_slots),
        ]);

    /// <summary>
    /// Accepting means giving the points, hence "donate" in the path, while the refusal goes to
    /// "reject" with the same id.
    /// </summary>
    public static Address acceptDonationRequestUrl(int id) => new("/pointsDonationRequest/donate", ("id", id));
    public static Address rejectDonationRequestUrl(int id) => new("/pointsDonationRequest/reject", ("id", id));
}
