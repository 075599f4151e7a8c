namespace Vantrel.Server;

/// <summary>What a manager should do next, the most pressing first. Whether there is a task, and what it says, is up to its feature.</summary>
sealed class HomeTasks(World world)
{
    /// <param name="match">The one that the club plays now or next in its league.</param>
    public List<DashboardUrgentTask> Of(Manager manager, Match match, PreparationBarData preparation)
    {
        var requests = world.Challenges.TaskOf(manager);
        // people wait for the answer
        bool areAwaited = world.AskedOf(manager.ClubId).Exists(challenge => world.IsManaged(challenge.ChallengerId));
        List<DashboardUrgentTask?> tasks =
        [
            // what he is paid for, what saves the club, and who waits for him
            world.Achievements.TaskOf(manager),
            world.Goals.MatchTaskOf(manager),
            world.Budgets.TaskOf(manager),
            world.ChatNews.TaskOf(manager),
            world.Friendships.TaskOf(manager),
            world.Goals.DailyTaskOf(manager),
            areAwaited ? requests : null,
            // matches, and what he plays with others
            .. world.MatchTasks.Of(manager, match, preparation),
            world.AllianceDoors.TaskOf(manager),
            world.SeriesSquads.TaskOf(manager),
            world.MatchDays.TaskOf(manager),
            world.FantasyLeague.TaskOf(manager),
            world.Checklist.TaskOf(manager),
            world.MatchKinds.Find<WarmUpMatches>().TaskOf(manager),
            areAwaited ? null : requests,
            world.ContactQuestions.TaskOf(manager),
            // what the club needs, and what would make it better
            world.VictoryKits.TaskOf(manager),
            world.MarketTips.TaskOf(manager),
            world.NetworkAccounts.TaskOf(manager),
            world.DailyKits.TaskOf(manager),
            world.Contacts.TaskOf(manager),
            world.Gym.TaskOf(manager),
            world.Sixes.TaskOf(manager),
            world.Scouts.TaskOf(manager),
            world.Academy.TaskOf(manager),
            YouthCup.In(world).TaskOf(manager),
            world.Coach.TaskOf(manager),
            world.TimeMachine.TaskOf(manager),
        ];
        return [.. tasks.OfType<DashboardUrgentTask>().OrderBy(task => task.IsLater)];
    }
}
