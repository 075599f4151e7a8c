/*
 * Plays through a manager's rewards by sending requests as the game client would and checking the
 * replies: level-up popups, daily login rewards, the kit for a win and the task of the day.
 * Progress comes either from changing World directly and committing before the next request, or
 * from moving the ground's clock or playing on it. Balances are read from the user data in the
 * reply to skipLevelUpFeedback, so tests compare that reply before and after a claim.
 */
namespace Vantrel.Server.Tests;

public sealed class RewardsTests : ManagerTests
{
    [Fact]
    public void A_new_level_is_celebrated_once()
    {
        // 150 points cross two level thresholds at once, so levels 2 and 3 each get their own
        // popup.
        World.Reputations.Earn(Manager, 150);
        World.Commit();

        Assert.Equal(2, game.Ask(ApiHelper.skipLevelUpFeedback()).current_user_data.universal_popups_counter);
        var popups = game.Ask<UniversalPopupData>(ApiHelper.getUniversalPopupDetails()).popup_list;
        Assert.Equal([2, 3], popups.Select(popup => popup.level_up_data.manager_level));
        Assert.Contains(popups[1].level_up_data.items_unlocked, item => item.key == "Gym");
        // Fetching the list has already used up both popups, so a second request finds none.
        Assert.Empty(game.Ask<UniversalPopupData>(ApiHelper.getUniversalPopupDetails()).popup_list);
    }

    [Fact]
    public void Every_day_after_the_first_brings_a_reward_and_a_missed_one_begins_anew()
    {
        var days = new List<int>();
        // Days between visits. The two zeros are both the first day and bring nothing, the next
        // two visits give days 1 and 2, the pause of 2 skips a day and restarts at 1, and the last
        // gives 2.
        foreach (int pause in new[] { 0, 0, 1, 1, 2, 1 })
        {
            ground.Clock.Turn(TimeSpan.FromDays(pause));
            game.Dashboard();
            var popups = game.Ask<UniversalPopupData>(ApiHelper.getUniversalPopupDetails()).popup_list;
            days.AddRange(from popup in popups
                          where popup.type == "DAILY_LOGIN_REWARD"
                          select popup.current_day_week_based_login_reward.current_day);
            // Marks the popups seen before the clock moves on, so that a later round doesn't
            // collect the same reward again.
            foreach (var popup in popups) game.Ask(ApiHelper.markUniversalPopupIDSeen(popup.id));
        }
        Assert.Equal([1, 2, 1, 2], days);
        Assert.Equal(2, game.Ask(ApiHelper.skipLevelUpFeedback()).current_user_data.credits);
        string week = game.Ask(ApiHelper.getWeeklyDailyLoginRewards()).message!;
        Assert.Equal(7, Json.createFromJSON<WeeklyDailyLoginData>(week).weekly_daily_login_calendar.Count);
    }

    [Fact]
    public void A_win_brings_a_kit_that_opens_once()
    {
        VictoryKitData kit;
        do
        {
            ground.Play(TimeSpan.FromMinutes(15));
            kit = game.Ask<VictoryKitData>(ApiHelper.getDashboardChestData());
        }
        while (!kit.can_redeem_chest);

        // Read after the last match, so that the kit's money is the only difference expected
        // below.
        long balance = game.Ask(ApiHelper.skipLevelUpFeedback()).current_user_data.current_balance;
        var rewards = game.Ask<ChestRewardsData>(ApiHelper.redeemChestCards(kit.match_id));
        Assert.Equal(balance + rewards.finance, rewards.current_user_data.current_balance);
        Assert.Equal("ERROR", game.Ask(ApiHelper.redeemChestCards(kit.match_id)).status);
        Assert.False(game.Ask<VictoryKitData>(ApiHelper.getDashboardChestData()).can_redeem_chest);
    }

    [Fact]
    public void A_task_of_the_day_pays_once_and_the_next_day_brings_another()
    {
        Assert.Equal("This task isn't done yet.", game.Ask(ApiHelper.dailyQuestClaimPoints("f5")).message);

        World.DailyTasks.AddFiveOver(Manager, won: true, runs: 61, wickets: 8);
        World.Commit();
        var dashboard = game.Dashboard();
        // Kept from before the claim, because the paid task vanishes from the dashboard and its
        // cash, credits and title are still needed for comparison.
        var task = dashboard.dashboard_counters[0];
        Assert.Equal(("F5", 1, true), (task.type, task.fill_percentage, dashboard.show_quest_indicator));

        var before = game.Ask(ApiHelper.skipLevelUpFeedback()).current_user_data;
        var after = game.Ask(ApiHelper.dailyQuestClaimPoints("f5")).current_user_data;
        Assert.Equal((before.current_balance + task.cash, before.credits + task.credits), (after.current_balance, after.credits));
        Assert.Equal("This task has been paid already.", game.Ask(ApiHelper.dailyQuestClaimPoints("f5")).message);
        Assert.DoesNotContain(game.Dashboard().dashboard_counters, task => task.type == "F5");

        // Half a day has to carry the clock past the change of day, as the count of wins and the
        // progress are then expected back at 0.
        ground.Clock.Turn(TimeSpan.FromHours(12));
        dashboard = game.Dashboard();
        Assert.Equal((0, 0), (dashboard.total_f5_matches_won_today, dashboard.dashboard_counters[0].fill_percentage));
        Assert.NotEqual(task.title, dashboard.dashboard_counters[0].title);
    }
}
