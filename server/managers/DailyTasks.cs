namespace Vantrel.Server;

/// <summary>What a manager has done on one day of the real calendar.</summary>
sealed class DayBook
{
    public int Day;
    public int FiveOverWins, FiveOverRuns, FiveOverWickets;

    /// <summary>The types of the tasks that he has been paid for.</summary>
    public List<string> Collected = [];
}

/// <summary>Something to do on a day. It pays when the manager collects.</summary>
/// <param name="Type">The game's name for its kind.</param>
/// <param name="Done">How far it is.</param>
sealed record DailyTask(string Type, string Title, int Of, Func<DayBook, int> Done, int Money = 0, int Glintcoins = 0);

/// <summary>What every day asks of a manager: some tasks, and a number of five-over matches to win.</summary>
sealed class DailyTasks(World world)
{
    /// <summary>The game's name for the tasks that are done in five-over matches.</summary>
    public const string FiveOvers = "F5";

    public const int Wins = 3;
    public const int RewardForWins = 50_000;

    // the days take turns with them
    static readonly DailyTask[] of_five_overs =
    [
        new(FiveOvers, "Win a five-over match", 1, day => day.FiveOverWins, Money: 20_000),
        new(FiveOvers, "Score 60 runs in five-over matches", 60, day => day.FiveOverRuns, Glintcoins: 2),
        new(FiveOvers, "Take 8 wickets in five-over matches", 8, day => day.FiveOverWickets, Money: 30_000),
    ];

    public DayBook Today(Manager manager) => manager.Today.Day == world.Clock.Today ? manager.Today : new() { Day = world.Clock.Today };

    /// <summary>The tasks that haven't been paid yet.</summary>
    public IEnumerable<DailyTask> Of(Manager manager) =>
        new[] { of_five_overs[world.Clock.Today % of_five_overs.Length] }.Where(task => !Today(manager).Collected.Contains(task.Type));

    public void Collect(Manager manager, string type)
    {
        if (Of(manager).FirstOrDefault(task => task.Type.Equals(type, StringComparison.OrdinalIgnoreCase)) is not { } task)
            throw new Refusal("This task has been paid already.");
        if (task.Done(Today(manager)) < task.Of) throw new Refusal("This task isn't done yet.");
        Open(manager).Collected.Add(task.Type);
        manager.Glintcoins += task.Glintcoins;
        world.Bank.Pay(world.Clubs[manager.ClubId], task.Money, Bank.Others, task.Title);
    }

    /// <summary>A five-over match of the manager is over.</summary>
    public void AddFiveOver(Manager manager, bool won, int runs, int wickets)
    {
        var today = Open(manager);
        today.FiveOverRuns += runs;
        today.FiveOverWickets += wickets;
        if (won) today.FiveOverWins++;
    }

    DayBook Open(Manager manager) => world.Managers.Change(manager).Today = Today(manager);
}
