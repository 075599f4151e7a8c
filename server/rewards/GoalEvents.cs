namespace Vantrel.Server;

/// <summary>A special goal for five-over matches.</summary>
/// <param name="Words">The description, with {0} for the required number.</param>
/// <param name="Reward">The number of Glintcoins.</param>
sealed record GoalEvent(string Name, string Words, string Deed, int Of, int Reward)
{
    public string Task => string.Format(Words, Of);
}

/// <summary>Runs an additional goal for all managers, which changes every few real days. Managers are paid as soon as they reach it.</summary>
sealed class GoalEvents(World world)
{
    const int Days = 3;

    static readonly GoalEvent[] all =
    [
        new("Festival of sixes", "Hit {0} sixes in five-over matches", Deeds.Six, 15, 5),
        new("Bowlers' days", "Take {0} wickets in five-over matches", Deeds.Wicket, 20, 5),
        new("Winners' days", "Win {0} five-over matches", Deeds.FiveOverWin, 6, 8),
        new("Feast of runs", "Score {0} runs in five-over matches", Deeds.Run, 300, 5),
    ];

    int Number => world.Clock.Today / Days;

    GoalEvent Now => all[Number % all.Length];

    EventBook BookOf(Manager manager) => manager.Event.Number == Number ? manager.Event : new() { Number = Number };

    public void Watch(Manager manager, string deed, int times)
    {
        var (now, book) = (Now, BookOf(manager));
        if (deed != now.Deed || book.Done >= now.Of) return;
        book.Done = Math.Min(now.Of, book.Done + times);
        world.Managers.Change(manager).Event = book;
        if (book.Done < now.Of) return;
        world.Bank.PayGlintcoins(manager, now.Reward, now.Name);
        world.Popups.Add(manager, NewsKind.EventDone, now.Reward, $"{now.Name}: {now.Task}");
    }

    public QuestLiveOpsProgress Show(Manager manager) => new()
    {
        ShowLiveOps = true, TimeLeft = world.Clock.SecondsToDay((Number + 1) * Days),
        CurrentProgress = BookOf(manager).Done, RequiredProgress = Now.Of,
        TooltipHeader = Now.Name,
        TooltipText = $"{Now.Task}, and {Quantity.Of(Now.Reward, "Glintcoin")} are yours at once. The next event begins when this one ends.",
        CompleteText = "Done! Another event comes soon.",
    };
}

/// <summary>The number of the latest event in which a manager made progress, and how much.</summary>
sealed class EventBook : IManagerBook
{
    public int Number, Done;

    public IManagerBook Arrive(Arrival arrival) => new EventBook { Number = Number, Done = Arrival.Count(Done) };
}

sealed partial class Manager
{
    public EventBook Event = new();
}

sealed partial class World
{
    public GoalEvents GoalEvents => field ??= Part<GoalEvents>();
}
