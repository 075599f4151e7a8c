/*
 * Builds the addresses for training, the time machine and the personal coach's cards. Plain
 * builders pair a path with fixed keys. Those that take dictionaries or lists assemble one flat
 * list of parameters, in which Entries turns dictionary pairs into parameters and Repeated gives
 * the items of a list a common key. Some builders share a path and differ just in their
 * parameters, so the path alone does not tell which builder made an address.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address getPlayerTrainingData() => new("/training/analyzer");
    public static Address fetchWeekMatchesData(int week_index) => new("/training/getNewWeekMatchesTrainingData", ("week_index", week_index));
    /// <summary>
    /// The two maps are spread behind the fixed parameters, the first match's before the second's,
    /// and their keys become query keys as they stand. Match 5, type 3 and the maps {a: 1} and {b:
    /// 2} give "match_id=5&amp;overall_training_type=3&amp;a=1&amp;b=2". Nothing marks which map an
    /// entry came from. An empty map adds nothing; a null one throws in Entries.
    /// </summary>
    public static Address getPlayersEligibleForSchedulerTrainingData(
        int match_id, int overall_training_type, Dictionary<string, string> match_1_player_training_type_data,
        Dictionary<string, string> match_2_player_training_type_data) =>
        new("/training/getPlayersEligibleForSchedulerTrainingData",
        [
            ("match_id", match_id), ("overall_training_type", overall_training_type), .. Entries(match_1_player_training_type_data),
            .. Entries(match_2_player_training_type_data),
        ]);
    public static Address getPlayersEligibleForSchedulerTrainingDataForRevampedTraining(int overall_training_id) =>
        new("/training/getPlayersEligibleForSchedulerTrainingDataForRevampedTraining", ("overall_training_id", overall_training_id));
    public static Address getPlayersEligibleForTrainingData(int match_id, int overall_training_type) =>
        new("/training/getPlayersEligibleForTrainingData", ("match_id", match_id), ("overall_training_type", overall_training_type));
    public static Address getPlayersForFakeTraining() => new("/training/getPlayersForFakeTraining");
    public static Address getSquadUpdateData() => new("/training/getSquadUpdatePageData");
    public static Address giveTrainingWithoutMatch() => new("/training/giveTrainingWithoutMatch");
    public static Address instantTrainingReportForMatch(int match_id) => new("/training/instantTrainingReportForMatch", ("match_id", match_id));
    /// <summary>
    /// The fitness comes last among the arguments but is sent before the entries of both maps, and
    /// under the shorter key fitness_percent. As the maps bring their own keys, those must not
    /// coincide with the five fixed ones, or a key would occur twice in the query.
    /// </summary>
    public static Address submitSchedulerTrainingData(
        int match_1_id, int match_2_id, int match_1_training_type, int match_2_training_type,
        Dictionary<string, string> match_1_selected_player_and_skill_map, Dictionary<string, string> match_2_selected_player_and_skill_map,
        int selected_fitness_percent) =>
        new("/training/newSubmitSchedulerTrainingData",
        [
            ("match_1_id", match_1_id), ("match_2_id", match_2_id), ("match_1_training_type", match_1_training_type),
            ("match_2_training_type", match_2_training_type), ("fitness_percent", selected_fitness_percent),
            .. Entries(match_1_selected_player_and_skill_map), .. Entries(match_2_selected_player_and_skill_map),
        ]);
    /// <summary>
    /// The filter is part of every such address; 0 is sent as "filter_training_type=0" and not left
    /// out.
    /// </summary>
    public static Address getPlayerLevelLogs(int player_id, int filter_training_type) =>
        new("/training/playerTrainingHistory", ("player_id", player_id), ("filter_training_type", filter_training_type));
    /// <summary>
    /// Takes no arguments, unlike submitSchedulerTrainingData, so the address itself holds none of
    /// the training choices.
    /// </summary>
    public static Address submitSchedulerTrainingDataForRevampedTraining() => new("/training/submitSchedulerTrainingDataForRevampedTraining");
    public static Address getTimeMachineData() => new("/training/timeMachine");
    public static Address timeMachineCreate(int player_id) => new("/training/timeMachineCreate", ("player_id", player_id));
    public static Address getTimeMachinePopupData(int player_id) => new("/training/timeMachinePopupData", ("player_id", player_id));
    public static Address trainForMatch(int match_id) => new("/training/trainForMatch", ("match_id", match_id));
    public static Address upgradeTrainingFacilitiesUrl() => new("/training/upgradeTrainingFacilities");

    /// <summary>
    /// Repeated writes one parameter for each card under the same key, and the brackets are escaped
    /// in the address: cards 4 and 9 become "user_card_ids%5B%5D=4&amp;user_card_ids%5B%5D=9". With
    /// an empty list the key is absent altogether.
    /// </summary>
    public static Address sendPccTrainingData(int player_id, string skill_type, List<int> pcc_card_ids) =>
        new("/personalCoach/applyPersonalCoachCards",
        [
            ("player_id", player_id), ("skill_type", skill_type), .. Repeated("user_card_ids[]", pcc_card_ids),
        ]);
    /// <summary>
    /// Builds the cards as sendPccTrainingData does, but on another path and without a skill_type.
    /// </summary>
    public static Address sendPccUpgradeData(int player_id, List<int> pcc_card_ids) =>
        new("/personalCoach/applyPersonalCoachCardsIrrespectiveOfSkillType",
        [
            ("player_id", player_id), .. Repeated("user_card_ids[]", pcc_card_ids),
        ]);
    public static Address personalCoachSkillUrl(int player_id, string skill_type) =>
        new("/personalCoach/getDetailsOfCardsToBeApplied", ("player_id", player_id), ("skill_type", skill_type));
    /// <summary>
    /// Shares its path with personalCoachRevampUrl; the presence of player_id is what sets this
    /// address apart.
    /// </summary>
    public static Address personalCoachRevampIndexUrl(int id) => new("/personalCoach/getDetailsOfCardsToBeAppliedIrrespectiveOfSkillType", ("player_id", id));
    /// <summary>
    /// The flags are written as digits, so true and false give "ftue_flow=1&amp;is_first_time=0". A
    /// false flag is still sent.
    /// </summary>
    public static Address personalCoachRevampUrl(bool ftue_flow, bool is_first_time) =>
        new("/personalCoach/getDetailsOfCardsToBeAppliedIrrespectiveOfSkillType",
            ("ftue_flow", ftue_flow), ("is_first_time", is_first_time));
    public static Address personalCoachEligiblePlayersUrl(int user_card_id) =>
        new("/personalCoach/GetListOfPlayersForAGivenCard", ("user_card_id", user_card_id));
    public static Address inventoryUrl() => new("/personalCoach/getPersonalCoachCardInventory");
    /// <summary>
    /// The same path as personalCoachUrl, narrowed to one player by player_id.
    /// </summary>
    public static Address personalCoachIndexUrl(int id) => new("/personalCoach/index", ("player_id", id));
    public static Address personalCoachUrl() => new("/personalCoach/index");
    public static Address personalCoachPlayersUrl() => new("/personalCoach/players");
}
