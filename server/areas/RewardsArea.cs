/*
 * Hands managers their popups, kits, task rewards and first steps. Popups wait in a queue: Deliver
 * sends them, and they leave it either on delivery or through MarkSeen. The other requests mostly
 * pass the manager on to the part of the world that keeps the reward, and wrap what comes back.
 * Level-up data is written by one method, whether it comes with a popup or is asked for by itself.
 */
namespace Vantrel.Server;

/// <summary>Popups that wait for a manager, and what he is given.</summary>
sealed class RewardsArea : Area
{
    public RewardsArea(World world) : base(world)
    {
        On(ApiHelper.getUniversalPopupDetails, Deliver);
        On<int>(ApiHelper.markUniversalPopupIDSeen, MarkSeen);
        On(ApiHelper.getLevelUpPopupData, manager => LevelUp(Reputations.LevelOf(manager)));
        On(ApiHelper.skipLevelUpFeedback, manager => new());
        // The week's rewards travel as JSON text inside the message field, not as fields of their
        // own.
        On(ApiHelper.getWeeklyDailyLoginRewards, manager => new() { message = LoginRewards.Week().encodeToJSON() });
        // Counts from day 1, so a manager with 0 days in a row gets the reward of the first day.
        On(ApiHelper.getDailyLoginData, manager => LoginRewards.Of(Math.Max(1, manager.DaysInARow)));
        On(ApiHelper.getDashboardChestData, KitOf);
        On<int>(ApiHelper.redeemChestCards, OpenKit);
        On<string>(ApiHelper.dailyQuestClaimPoints, Collect);
        On<int>(ApiHelper.gachaRewardsUrl, (manager, number) => new GachaRewardsData { rewards_values = world.PowerUps.Open(manager, number) });
        On(ApiHelper.getCheckListItems, FirstSteps);
    }

    UniversalPopupData Deliver(Manager manager)
    {
        var waiting = world.Popups.Of(manager);

        // the game never reports these as seen
        foreach (var popup in waiting.Where(popup => popup.Type == Popups.LevelUp)) world.PopupQueue.Remove(popup);
        // Written from the list fetched at the start, so level-ups just taken off the queue are
        // still delivered this once.
        return new() { popup_list = waiting.ConvertAll(Write) };
    }

    /// <summary>
    /// What Value means depends on the type: the level reached for a level-up, the day in a row for
    /// a login reward. Other types carry only their id and type.
    /// </summary>
    static UniversalPopup Write(Popup popup)
    {
        var written = new UniversalPopup { id = popup.id, type = popup.Type };
        if (popup.Type == Popups.LevelUp) written.level_up_data = LevelUp(popup.Value);
        if (popup.Type == Popups.LoginReward) written.current_day_week_based_login_reward = LoginRewards.Of(popup.Value);
        return written;
    }

    static LevelUpPopupData LevelUp(int level) => new()
    {
        manager_level = level, mrp_points = Reputations.PointsOf(level), items_unlocked = LevelFeatures.Of(level),
    };

    _ResponseDataModel MarkSeen(Manager manager, int popup_id)
    {
        // Looks only among the manager's own popups; an id that has left the queue already is
        // ignored, so reporting it twice does no harm.
        if (world.Popups.Of(manager).Find(popup => popup.id == popup_id) is { } popup) world.PopupQueue.Remove(popup);
        return new();
    }

    _ResponseDataModel Collect(Manager manager, string type)
    {
        world.DailyTasks.Collect(manager, type);
        return new();
    }

    CheckListData FirstSteps(Manager manager)
    {
        // Pays first, so that the list sent back already shows what has been paid.
        world.Checklist.Pay(manager);
        return new() { checklist_data = world.Checklist.Of(manager) };
    }

    VictoryKitData KitOf(Manager manager) =>
        world.VictoryKits.Waiting(manager) is { } match ? new() { can_redeem_chest = true, match_id = match.id } : new();

    /// <summary>
    /// The id must be that of the kit waiting now: if match 7 waits, a request for match 6 is
    /// refused, and so is any request when none waits.
    /// </summary>
    ChestRewardsData OpenKit(Manager manager, int match_id) =>
        world.VictoryKits.Waiting(manager) is { } match && match.id == match_id
            ? world.VictoryKits.Open(manager, match)
            : throw new Refusal("This kit has been opened already, or its time is over.");
}
