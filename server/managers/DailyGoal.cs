namespace Vantrel.Server;

/// <summary>Five-over matches that a manager should win on each day of the world, and what he gets when he has.</summary>
sealed class DailyGoal(World world)
{
    public const int Wins = 3;
    public const int Reward = 50_000;

    public int WinsToday(Manager manager) => manager.GoalDay == world.Calendar.Days ? manager.GoalWins : 0;

    public void AddWin(Manager manager)
    {
        (world.Managers.Change(manager).GoalDay, manager.GoalWins) = (world.Calendar.Days, WinsToday(manager) + 1);
        if (manager.GoalWins == Wins) world.Bank.Pay(world.Clubs[manager.ClubId], Reward, Bank.FiveOvers, "Daily goal of five-over wins");
    }
}
