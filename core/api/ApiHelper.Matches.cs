/*
 * Builds the addresses for following, simulating and finishing matches, for setting line-ups, and
 * for the F5 line-up pages under /f5PlayingEleven. Methods turn their arguments straight into
 * query pairs and keep nothing between calls, so a caller polling a match asks for a new Address
 * or reuses one it holds. Most match addresses carry the match number under the key id, whatever
 * the C# argument is called.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address getLocalSimulationData() => new("/match/captainModeTesting");
    /// <summary>
    /// Sends match_id as id, as the two status checks below do; they differ only in path, so the
    /// path decides which stage of the match is asked about.
    /// </summary>
    public static Address endMatchStatus(int match_id) => new("/match/checkIfMatchEnded", ("id", match_id));
    public static Address matchSimulationStatus(int match_id) => new("/match/checkIfMatchSimulated", ("id", match_id));
    public static Address checkIfMatchStarted(int match_id) => new("/match/checkIfMatchStarted", ("id", match_id));
    /// <summary>
    /// The match goes out as id and the team as team_id. Both are ints, so sendCheer(4, 90) means
    /// team 4 in match 90, and swapped arguments would still compile.
    /// </summary>
    public static Address sendCheer(int team_id, int match_id) => new("/match/cheerForARegionalTeamInWorldCupMatch", ("team_id", team_id), ("id", match_id));
    public static Address collectTutorialTournamentMatchRewards(string tournament_match_type) =>
        new("/match/collectTutorialTournamentMatchRewards", ("tournament_match_type", tournament_match_type));
    public static Address matchCommentaries(int id, int match_innings_number) =>
        new("/match/commentaries", ("id", id), ("match_innings_number", match_innings_number));
    /// <param name="encrypted_data">An enciphered <see cref="CaptainModeResult"/>.</param>
    public static Address endCaptainModeF5PoolMatch(int id, string encrypted_data) =>
        new("/match/endCaptainModeF5PoolMatchForEncryptedData", ("id", id), ("encrypted_data", encrypted_data));
    public static Address endMatch(int match_id) => new("/match/endNow", ("id", match_id));
    /// <summary>
    /// Both time values are ints handed over unchanged, so the caller has to keep track of how far
    /// events were loaded and pass that in on the next call.
    /// </summary>
    public static Address getMatchEvents(int id, int loaded_till_timestamp, int current_time) =>
        new("/match/events", ("id", id), ("loaded_till_timestamp", loaded_till_timestamp), ("current_time", current_time));
    public static Address f5CollectRewards(int match_id, int multiplying_factor) =>
        new("/match/f5CollectReward", ("id", match_id), ("multiplying_factor", multiplying_factor));
    public static Address forfeitCaptainModeF5Match(int id) => new("/match/forfeitCaptainModeF5Match", ("id", id));
    /// <summary>
    /// Here the key is match_id, not the id used by most match addresses; matchRevengeData does the
    /// same. Making the keys uniform on this side alone would change the request.
    /// </summary>
    public static Address getDefaultMatchOrderAttributes(int match_id, string default_order_type) =>
        new("/match/getDefaultMatchOrderAttributes", ("match_id", match_id), ("default_order_type", default_order_type));
    public static Address getSimulationRejoinMatchData(int id) => new("/match/getLiveCaptainModeF5PoolMatchData", ("id", id));
    public static Address matchInnings(int id) => new("/match/loadInnings", ("id", id));
    public static Address revengeMatchData(int match_id) => new("/match/matchRevengeData", ("match_id", match_id));
    public static Address matchSummaryData(int match_id) => new("/match/matchSummaryPageData", ("id", match_id));
    public static Address getNewLocalMatchSimulationData() => new("/match/newF5TypeMatchData");
    public static Address matchSetOrder(int id) => new("/match/newNewSetOrder", ("id", id));
    public static Address saveDefaultOrder() => new("/match/saveDefaultLineUp");
    public static Address saveOrder(int id) => new("/match/saveOrder", ("id", id));
    /// <summary>
    /// All six pairs are sent even when no custom pitch is chosen: with is_custom_pitch_selected 0,
    /// the three pitch values still go out beside is_custom_pitch=0. The flag is an int, so callers
    /// must convert a bool themselves.
    /// </summary>
    public static Address recentMatchPlayNowBlitzChallenge(
        int challenged_team_id, int is_custom_pitch_selected, int custom_pitch_batting, int custom_pitch_seam, int custom_pitch_spin,
        int number_of_matches_to_be_simulated) =>
        new("/match/setupAndSimulateBlitzModeMatch",
            ("challenged_team_id", challenged_team_id), ("is_custom_pitch", is_custom_pitch_selected),
            ("custom_pitch_batting", custom_pitch_batting), ("custom_pitch_seam", custom_pitch_seam),
            ("custom_pitch_spin", custom_pitch_spin), ("number_of_matches_to_be_simulated", number_of_matches_to_be_simulated));
    public static Address getMatchTrackerPageUrl() => new("/match/unityMatchTrackersData");
    public static Address matchView(int id) => new("/match/view", ("id", id));

    public static Address f5SetOrder() => new("/f5PlayingEleven/f5SetOrder");
    /// <summary>
    /// The ipl pair uses separate paths from f5SetOrder and saveF5Order, so a caller must load and
    /// save through the same pair.
    /// </summary>
    public static Address iplf5SetOrder() => new("/f5PlayingEleven/iplF5SetOrder");
    public static Address iplsaveF5Order() => new("/f5PlayingEleven/iplSaveF5Order");
    public static Address saveF5Order() => new("/f5PlayingEleven/saveF5Order");
}
