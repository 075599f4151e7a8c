/*
 * Builds the addresses for a single player's profile, training, traits, transfers and gym slots,
 * and for the /timeMachine skill bump. The player's number is usually sent as id, even where the
 * argument is called player_id, but the /timeMachine paths expect player_id. Nothing is checked or
 * stored here; the values reach the Address as the caller gave them.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    /// <summary>
    /// Shares its name with the team's changeRegion, and the type of the second argument picks the
    /// overload: changeRegion(12, 3) moves player 12 to region 3, while a string there selects the
    /// team path.
    /// </summary>
    public static Address changeRegion(int player_id, int region_id) => new("/player/changeRegion", ("id", player_id), ("region_id", region_id));
    /// <summary>
    /// The characteristic type comes first and the player second. Both are ints, so
    /// checkAndEnterEliteAcademy(2, 85) must mean type 2 for player 85; the reverse order also
    /// compiles.
    /// </summary>
    public static Address checkAndEnterEliteAcademy(int player_Characteristic_type_id, int id) =>
        new("/player/checkAndEnterEliteAcademy", ("player_characteristic_type_id", player_Characteristic_type_id), ("id", id));
    /// <summary>
    /// The method speaks of refreshing a transfer, but the path requests the default bid for the
    /// player.
    /// </summary>
    public static Address refreshActiveTransfer(int player_id) => new("/player/computeDefaultBid", ("id", player_id));
    public static Address CreateRenameRequest(int player_id, string first_name, string last_name) =>
        new("/player/createRenameRequest", ("id", player_id), ("first_name", first_name), ("last_name", last_name));
    public static Address finishEliteAcademyTraining(int player_Characteristic_type_id, int id) =>
        new("/player/enablePlayerCharacteristic", ("player_characteristic_type_id", player_Characteristic_type_id), ("id", id));
    public static Address submitFire() => new("/player/fire");
    public static Address getIndividualSkillTreeData(int id, string tree_type) =>
        new("/player/getIndividualSkillTreeData", ("id", id), ("tree_type", tree_type));
    public static Address getPlayerRegionChangeData(int player_id) => new("/player/getPlayerChangeRegionData", ("id", player_id));
    public static Address getPlayerSkillTree(int id) => new("/player/getSkillTreeData", ("id", id));
    public static Address markEliteAcademyUrgentTaskClicked(int id) => new("/player/markEliteAcademyUrgentTaskClicked", ("id", id));
    public static Address getPerformanceHistory(int id, int season_id) => new("/player/performanceHistory", ("id", id), ("season_id", season_id));
    /// <summary>
    /// Sends the trait under player_characteristic_type_id, the same key the academy calls use, so
    /// the path alone separates removing from enabling.
    /// </summary>
    public static Address removeTraitData(int removal_charcateristic_type_id, int id) =>
        new("/player/removePlayerCharacteristic", ("player_characteristic_type_id", removal_charcateristic_type_id), ("id", id));
    public static Address reportCheating(int player_id) => new("/player/reportTransferForCheating", ("id", player_id));
    /// <summary>
    /// from_auction is passed as a bool under coming_from_auction and is sent in both cases, so
    /// false is stated rather than left out.
    /// </summary>
    public static Address playerProfileUrl(int player_id, bool from_auction) => new("/player/show", ("id", player_id), ("coming_from_auction", from_auction));
    public static Address getPlayerStatistics(int id, string action_item_type, int action_id) =>
        new("/player/statistics", ("id", id), ("action_item_type", action_item_type), ("action_id", action_id));
    public static Address getPlayerTrainingHistoryData(int id) => new("/player/training", ("id", id));
    public static Address getPlayerTransferHistoryData(int id) => new("/player/transferHistory", ("id", id));
    public static Address updateJerseyNumber(int id) => new("/player/updateJerseyNumber", ("id", id));
    /// <summary>
    /// Without arguments this goes to the accumulated slots path and names no player. The overload
    /// below uses a different path and needs both a player and a slot count, so the argument list
    /// changes the action, not just its detail.
    /// </summary>
    public static Address useGymSlots() => new("/player/useAccumulatedGymSlots");
    public static Address useGymSlots(int id, int gym_slots) => new("/player/useGymSlots", ("id", id), ("gym_slots", gym_slots));

    public static Address getTimeMachineSkillBumpData(int player_id, string skill) =>
        new("/timeMachine/getTimeMachinePopUpData", ("player_id", player_id), ("skill", skill));
    /// <summary>
    /// The last argument is the level to reach, not the number of levels to add: passing 15 sends
    /// level_to_be_bumped_to=15. Player and skill use the same keys as the popup request above.
    /// </summary>
    public static Address bumpskillThroughTimeMachine(int player_id, string skill, int selected_level_to_be_bumped_to) =>
        new("/timeMachine/timeMachineCreate",
            ("player_id", player_id), ("skill", skill), ("level_to_be_bumped_to", selected_level_to_be_bumped_to));
}
