/*
 * Builds the addresses for achievements, card kits and gacha rewards. Collecting an achievement
 * and asking whether that collection has been processed are separate requests, both keyed by id,
 * and linking them is up to the caller.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address recheckIfAchievementPointCollectionProcessedUrl(int id) => new("/achievement/checkIfCollectionProcessed", ("id", id));
    public static Address achievementCollectRewardUrl(int id) => new("/achievement/collectRewards", ("id", id));
    public static Address getActiveAchievements() => new("/achievement/getActiveAchivements");
    public static Address achievementsSwapOptions(int user_achievement_id) =>
        new("/achievement/getSwapableOptions", ("user_achievement_id", user_achievement_id));
    public static Address achievementsPageUrl() => new("/achievement/index");
    /// <summary>
    /// The short argument names map to long keys that set the direction: swapAchievement(5, 9)
    /// sends 5 as the currently active one and 9 as its replacement. Reversing them compiles but
    /// asks for the opposite swap.
    /// </summary>
    public static Address swapAchievement(int swap_from, int swap_to) =>
        new("/achievement/swapAchievement", ("currently_active_user_achievement_id", swap_from), ("to_be_swapped_achievement_id", swap_to));

    /// <summary>
    /// Three ints in a row go to three different keys, so the order of arguments matters: package,
    /// number of kits, then next cycle.
    /// </summary>
    public static Address buyPCCardUsingCreditsURL(int card_package_id, int number_of_kits, int next_cycle_id) =>
        new("/chest/BuyaKitFromStoreInNewVersions",
            ("card_package_id", card_package_id), ("number_of_kits", number_of_kits), ("next_cycle_id", next_cycle_id));
    public static Address dailyQuestClaimChest(int card_package_id) => new("/chest/collectKitFromQuest", ("card_package_id", card_package_id));
    public static Address redeemChestCards(int chest_id) => new("/chest/redeemCard", ("chest_id", chest_id));

    public static Address gachaRewardsUrl(int number_of_times) => new("/gacha/getRewards", ("number_of_times", number_of_times));
    public static Address powerUpOverviewUrl() => new("/gacha/overview");
}
