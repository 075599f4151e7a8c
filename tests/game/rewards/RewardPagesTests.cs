using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class RewardPagesTests
{
    [Fact]
    public void An_achievement_that_waits_tells_what_it_pays_and_one_that_is_complete_that_nothing_is_left()
    {
        var play = new Play(new RealPage(new ToAchievements(), (ApiHelper.AchievementsPageUrl(), new AchievementsPage
        {
            AchievementsToBeUnlocked =
            [
                new() { Title = "Timber!", Description = "75 wickets", Level = 2, CurrentValue = 30, MaxValue = 75, PointsAward = 50, MoneyAward = 500_000 },
                new() { Title = "Full house", Description = "Sell all tickets", Level = 5, CurrentValue = 9, MaxValue = 9, PointsAward = 700, IsDone = true },
            ],
        })));
        play.Tap("Timber!");
        play.See("Level 2, 30 of 75 so far");
        play.See("50 reputation points, 500K of club money");
        play.Press(Key.Escape);
        play.Tap("Full house");
        play.See("All levels are complete.");
        play.DontSee("700");
    }

    [Fact]
    public void Each_day_of_the_week_tells_all_that_it_brings()
    {
        var week = Enumerable.Range(1, 7).Select(day => new DailyLoginRewardData { GlintcoinsReward = day, FinanceReward = 1000 * day }).ToList();
        var play = new Play(new RealPage(new ToDailyReward(), (ApiHelper.GetDailyLoginData(), new DailyLoginRewardData { CurrentDay = 2, UpdateRewards = 0 }),
            (ApiHelper.GetWeeklyDailyLoginRewards(), new() { Message = new WeeklyDailyLoginData { WeeklyDailyLoginCalendar = week }.EncodeToJson() })));
        play.Tap("Day 7");
        play.See("+7 Glintcoins");
        play.See("+7K Club money");
    }
}
