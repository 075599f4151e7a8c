namespace Vantrel.Server;

/// <summary>Something special to do in five-over matches.</summary>
/// <param name="Words">With {0} for how many.</param>
/// <param name="Reward">Glintcoins.</param>
sealed record GoalEvent(string Name, string Words, string Deed, int Of, int Reward)
{
    public string Task => string.Format(Words, Of);
}

/// <summary>Beside the daily goals there is always an event, which lasts some real days. Whoever gets there is paid at once.</summary>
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

/// <summary>How far a manager is in an event, and in which.</summary>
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
