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
        var challengeTask = FindTask(world.Challenges.TaskOf);
        // the list shows challenges near the top if a human manager has sent one, and further down if only computer
        // managers have
        bool hasHumanChallenger = world
            .ReceivedChallengesOf(manager.ClubId)
            .Exists(challenge => world.IsHumanClub(challenge.ChallengerId));
        List<DashboardTask?> tasks =
        [
            // rewards to collect, money troubles, and other managers who are waiting for an answer
            FindTask(world.Achievements.TaskOf),
            FindTask(world.Goals.MatchTaskOf),
            FindTask(world.Budgets.TaskOf),
            FindTask(world.ChatNews.TaskOf),
            FindTask(world.Friendships.TaskOf),
            hasHumanChallenger ? challengeTask : null,
            // matches, and competitions with other managers
            .. world.MatchTasks.CreateTasks(manager, match, preparation),
            // below the next match, because whoever prepares for it reaches these goals, too
            FindTask(world.Goals.DailyTaskOf),
            FindTask(world.AllianceAdmissions.TaskOf),
            FindTask(world.SeriesSquads.TaskOf),
            FindTask(world.AllianceMatchDays.TaskOf),
            FindTask(world.FantasyLeague.TaskOf),
            FindTask(world.Checklist.TaskOf),
            FindTask(world.MatchKinds.Find<WarmUpMatches>().TaskOf),
            hasHumanChallenger ? null : challengeTask,
            FindTask(world.ContactQuestions.TaskOf),
            // needs of the club, and ways to improve it
            FindTask(world.VictoryKits.TaskOf),
            FindTask(world.MarketTips.TaskOf),
            FindTask(world.NetworkAccounts.TaskOf),
            FindTask(world.DailyKits.TaskOf),
            FindTask(world.Contacts.TaskOf),
            FindTask(world.Gym.TaskOf),
            FindTask(world.FiveOverSides.TaskOf),
            FindTask(world.Scouts.TaskOf),
            FindTask(world.Academy.TaskOf),
            FindTask(YouthCup.In(world).TaskOf),
            FindTask(world.Coach.TaskOf),
            FindTask(world.TimeMachine.TaskOf),
        ];
        return [.. tasks.OfType<DashboardTask>().OrderBy(task => task.CanWait)];

        // a feature that fails has no task, so that the others can still be seen
        DashboardTask? FindTask(Func<Manager, DashboardTask?> taskOf)
        {
            DashboardTask? task = null;
            world.AddOrSkip(() => task = taskOf(manager));
            return task;
        }
    }
}
