/*
 * Builds the addresses for rewarded tournaments, the independence and youth cups, the predictor
 * poll and cup groups. Every builder returns a new Address made of a fixed path and its arguments;
 * it sends nothing, checks no value and keeps no state. The tuples become Parameter values through
 * that type's implicit conversions, which write numbers as digits and a null text as an empty one.
 * getUrl later turns an address into the full text, with the shared parameters in front and keys
 * and values escaped.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address awardCreditsToInvitor(int id, int invitor_user_id) =>
        new("/rewardedTournament/awardCreditsToInvitor", ("id", id), ("invitor_user_id", invitor_user_id));
    public static Address challengerCupOverview() => new("/rewardedTournament/challengerCup");
    public static Address rewardedTournamentFinals(int id) => new("/rewardedTournament/finals", ("id", id));
    public static Address rewardedTournamentMatches(int id) => new("/rewardedTournament/fixtures", ("id", id));
    /// <summary>
    /// A null leaderboard_type does not remove the key: the conversion to Parameter makes it empty,
    /// and the query holds "leaderboard_type=".
    /// </summary>
    public static Address getSpecialTournamentLeaderboardData(string leaderboard_type) =>
        new("/rewardedTournament/getLeaderBoardData", ("leaderboard_type", leaderboard_type));
    /// <summary>
    /// The offset is sent even when it is 0, so id 7 and offset 0 give "id=7&amp;offset=0".
    /// </summary>
    public static Address getRewardedTournamentInvitePeopleData(int id, int offset) =>
        new("/rewardedTournament/getListOfInviteesForTournamentInvitation", ("id", id), ("offset", offset));
    public static Address getRewardedTournamentInvitersData(int id) =>
        new("/rewardedTournament/getListOfInvitorsToChooseTheCreditRewardForInvitation", ("id", id));
    /// <summary>
    /// The tournament travels under rewarded_tournament_id here, while the neighbouring builders
    /// send it as id. The two keys are not interchangeable.
    /// </summary>
    public static Address getMyTeamRewardedTourney(int rewarded_tournament_id) =>
        new("/rewardedTournament/getPlayersData", ("rewarded_tournament_id", rewarded_tournament_id));
    public static Address rewardedTournamentHallofFame() => new("/rewardedTournament/getPreviousCorporateTournamentsWinners");
    public static Address getTournamentListData() => new("/rewardedTournament/getTournamentsListForNewKnockoutSystem");
    public static Address getGroupFixturesData(int id) => new("/rewardedTournament/groupFixtures", ("id", id));
    public static Address rewardedTournamentOverview(int id) => new("/rewardedTournament/index", ("id", id));
    public static Address registerForChallengerCupLiveOps() => new("/rewardedTournament/registerForChallengerCupLiveOps");
    public static Address registerInRewardedTournament(int id) => new("/rewardedTournament/registerForTournament", ("id", id));
    public static Address challengerCupBoostType(int type) => new("/rewardedTournament/selectBoostPerformanceType", ("boost_type", type));
    /// <summary>
    /// The referral is free text and needs no escaping by the caller, since getParamString does
    /// that: "a b&amp;c" is sent as "a%20b%26c". Text that is already escaped would be escaped
    /// twice.
    /// </summary>
    public static Address inviteFriendToRewardedTournament(int id, int invitee_user_id, string referral) =>
        new("/rewardedTournament/sendRewardedTournamentInvitation",
            ("id", id), ("invitee_user_id", invitee_user_id), ("referral", referral));

    public static Address getindependanceCupData(int ticket_id) => new("/independenceDayCup/index", ("ticket_id", ticket_id));
    /// <summary>
    /// Both arguments travel under longer keys than their own names: type 2 and participant 15 give
    /// "boost_type=2&amp;rewarded_tournament_participant_id=15".
    /// </summary>
    public static Address independenceCupBoostType(int type, int participant_id) =>
        new("/independenceDayCup/selectBoostPerformanceType", ("boost_type", type), ("rewarded_tournament_participant_id", participant_id));

    public static Address getYouthCupAllStarTeam(int id, int stage) => new("/youthCup/allStarTeam", ("id", id), ("stage", stage));
    public static Address submitYouthCupRegistration() => new("/youthCup/create");
    /// <summary>
    /// start and end are passed on as given; they are not compared, and zero is sent like any other
    /// number.
    /// </summary>
    public static Address getYouthCupGroups(int id, int start, int end) => new("/youthCup/groups", ("id", id), ("start", start), ("end", end));
    public static Address getYouthCupKnockoutStage(int id, int stage_id) => new("/youthCup/knockoutStage", ("id", id), ("stage_id", stage_id));
    public static Address getYouthCupRegistration() => new("/youthCup/register");
    /// <summary>
    /// The cup's number is sent as id, not as cup_id, so renaming the argument leaves the request
    /// unchanged.
    /// </summary>
    public static Address unRegisterYouthCup(int cup_id) => new("/youthCup/unregister", ("id", cup_id));
    public static Address updateYouthCupSquad() => new("/youthCup/update");
    public static Address getYouthCupActivity() => new("/youthCup/view");

    public static Address getPredictorLeaderboard() => new("/poll/leaderboard");
    public static Address submitYouthCupPredictor(int poll_id) => new("/poll/submit", ("poll_id", poll_id));
    public static Address getYouthCupPredictor() => new("/poll/view");

    /// <summary>
    /// The key is the plain id; the path is what makes it the number of a cup group.
    /// </summary>
    public static Address getCupGroupData(int cup_group_id) => new("/cupGroup/view", ("id", cup_group_id));
}
