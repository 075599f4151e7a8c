namespace Vantrel.Server;

/// <summary>A special goal for five-over matches.</summary>
/// <param name="DescriptionFormat">The description, with {0} for the required number.</param>
/// <param name="Reward">The number of Glintcoins.</param>
sealed record GoalEvent(string Name, string DescriptionFormat, string Action, int Target, int Reward)
{
    public string Task => string.Format(DescriptionFormat, Target);
}

/// <summary>
/// Runs an additional goal for all managers, which changes every few real days. Managers are rewarded as soon as they
/// reach it.
/// </summary>
sealed class GoalEvents(World world)
{
    const int DaysPerEvent = 3;

    static readonly GoalEvent[] events =
    [
        new("Festival of sixes", "Hit {0} sixes in five-over matches", Actions.Six, 15, 5),
        new("Flurry of wickets", "Take {0} wickets in five-over matches", Actions.Wicket, 20, 5),
        new("Winning ways", "Win {0} five-over matches", Actions.FiveOverWin, 6, 8),
        new("Feast of runs", "Score {0} runs in five-over matches", Actions.Run, 300, 5),
    ];

    /// <summary>The number of the current event. Each event begins when the one before it ends.</summary>
    int Number => world.Clock.Today / DaysPerEvent;

    GoalEvent CurrentEvent => events[Number % events.Length];

    /// <summary>The manager's progress in the current event, which is 0 if they have only taken part in others.</summary>
    EventBook ProgressOf(Manager manager) => manager.Event.Number == Number ? manager.Event : new() { Number = Number };

    /// <summary>Counts an action if it is the goal of the current event, and pays the reward once that is reached.</summary>
    public void OnAction(Manager manager, string action, int times)
    {
        var goal = CurrentEvent;
        var progress = ProgressOf(manager);
        if (action != goal.Action || progress.Done >= goal.Target)
            return;
        world.Managers.Edit(manager).Event = progress;
        progress.Done = Math.Min(goal.Target, progress.Done + times);
        if (progress.Done == goal.Target)
        {
            world.Bank.PayGlintcoins(manager, goal.Reward, goal.Name);
            world.Popups.Add(manager, PopupKind.FiveOverQuestDone, goal.Reward, $"{goal.Name}: {goal.Task}");
        }
    }

    public GoalEventProgress CreateCard(Manager manager)
    {
        var goal = CurrentEvent;
        string reward = Quantity.Of(goal.Reward, "Glintcoin");
        return new()
        {
            IsRunning = true,
            TimeLeft = world.Clock.SecondsToDay((Number + 1) * DaysPerEvent),
            CurrentProgress = ProgressOf(manager).Done,
            RequiredProgress = goal.Target,
            Name = goal.Name,
            Description = $"{goal.Task}, and {reward} are yours at once. The next event begins when this one ends.",
            CompleteText = "Done! Another event starts soon.",
        };
    }
}

/// <summary>A manager's progress in the latest goal event in which they made any.</summary>
sealed class EventBook : IManagerData
{
    public int Number,
        Done;

    public IManagerData Import(ImportContext context) =>
        new EventBook { Number = Number, Done = ImportContext.LimitCount(Done) };
}

sealed partial class Manager
{
    public EventBook Event = new();
}

sealed partial class World
{
    public GoalEvents GoalEvents => field ??= Component<GoalEvents>();
}
