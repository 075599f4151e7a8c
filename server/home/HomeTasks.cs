namespace Vantrel.Server;

/// <summary>
/// Lists what a manager should do next, the most urgent first. Each feature decides whether it has a task, and what the
/// task says.
/// </summary>
sealed class HomeTasks(World world)
{
    /// <param name="match">The club's live or next match in its league.</param>
    public List<DashboardTask> CreateTasks(Manager manager, Match match, MatchPreparation preparation)
    {
        var challengeTask = world.Challenges.TaskOf(manager);
        // the list shows challenges near the top if a human manager has sent one, and further down if only computer
        // managers have
        bool hasHumanChallenger = world
            .ReceivedChallengesOf(manager.ClubId)
            .Exists(challenge => world.IsHumanClub(challenge.ChallengerId));
        List<DashboardTask?> tasks =
        [
            // rewards to collect, money troubles, and other managers who are waiting for an answer
            world.Achievements.TaskOf(manager),
            world.Goals.MatchTaskOf(manager),
            world.Budgets.TaskOf(manager),
            world.ChatNews.TaskOf(manager),
            world.Friendships.TaskOf(manager),
            hasHumanChallenger ? challengeTask : null,
            // matches, and competitions with other managers
            .. world.MatchTasks.CreateTasks(manager, match, preparation),
            // below the next match, because whoever prepares for it reaches these goals, too
            world.Goals.DailyTaskOf(manager),
            world.AllianceAdmissions.TaskOf(manager),
            world.SeriesSquads.TaskOf(manager),
            world.AllianceMatchDays.TaskOf(manager),
            world.FantasyLeague.TaskOf(manager),
            world.Checklist.TaskOf(manager),
            world.MatchKinds.Find<WarmUpMatches>().TaskOf(manager),
            hasHumanChallenger ? null : challengeTask,
            world.ContactQuestions.TaskOf(manager),
            // needs of the club, and ways to improve it
            world.VictoryKits.TaskOf(manager),
            world.MarketTips.TaskOf(manager),
            world.NetworkAccounts.TaskOf(manager),
            world.DailyKits.TaskOf(manager),
            world.Contacts.TaskOf(manager),
            world.Gym.TaskOf(manager),
            world.FiveOverSides.TaskOf(manager),
            world.Scouts.TaskOf(manager),
            world.Academy.TaskOf(manager),
            YouthCup.In(world).TaskOf(manager),
            world.Coach.TaskOf(manager),
            world.TimeMachine.TaskOf(manager),
        ];
        return [.. tasks.OfType<DashboardTask>().OrderBy(task => task.CanWait)];
    }
}
