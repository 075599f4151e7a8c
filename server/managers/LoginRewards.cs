namespace Vantrel.Server;

/// <summary>
/// What managers get for coming by day after day, from the day after they have founded their club. These are real days:
/// who misses one begins a new week.
/// </summary>
sealed class LoginRewards(World world)
{
    static readonly (int Money, int Glintcoins)[] week = [(10_000, 0), (0, 1), (25_000, 0), (0, 2), (50_000, 0), (0, 3), (0, 10)];

    /// <summary>Gives today's reward, if it hasn't been given yet.</summary>
    public void Give(Manager manager)
    {
        int today = world.Clock.Today, last = manager.LastDay;
        if (last == today) return;
        world.Managers.Change(manager).LastDay = today;
        world.PowerUps.Give(manager);
        if (last == 0) return;

        manager.DaysInARow = last == today - 1 ? manager.DaysInARow % week.Length + 1 : 1;
        var (money, glintcoins) = week[manager.DaysInARow - 1];
        manager.Glintcoins += glintcoins;
        world.Bank.Pay(world.Clubs[manager.ClubId], money, Bank.Others, $"Daily reward, day {manager.DaysInARow}");
        world.Popups.Add(manager, Popups.LoginReward, manager.DaysInARow);
    }

    public static DailyLoginRewardData Of(int day) => new()
    {
        current_day = day,
        update_rewards = day == 1 ? 0 : 1,
        FINANCE_REWARD = week[day - 1].Money,
        GLINTCOINS_REWARD = week[day - 1].Glintcoins,
        week_progress = string.Concat(Enumerable.Range(1, day)),
        claimed = true,
        already_claimed = true,
    };

    public static WeeklyDailyLoginData Week() => new() { weekly_daily_login_calendar = [.. Enumerable.Range(1, week.Length).Select(Of)] };
}
