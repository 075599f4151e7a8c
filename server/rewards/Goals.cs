namespace Vantrel.Server;

/// <summary>A goal that can be reached every day. Its points fill a kit.</summary>
/// <param name="Type">The client's name for the goal.</param>
sealed record DailyGoal(string Type, string Action, int Target, int Points, Feature Feature = Feature.None);

/// <summary>A goal for five-over matches. It earns points for the kit, and also money or glintcoins.</summary>
sealed record MatchGoal(string Name, string Title, string Action, int Target, int Money = 0, int Glintcoins = 0);

/// <summary>
/// Manages the daily goals. Managers earn points for a goal in five-over matches, and for using the gym, training
/// players and setting a line-up. The points fill a kit. Playing for a quarter of an hour is enough to open one every
/// day.
/// </summary>
sealed class Goals(World world) : IDaily
{
    /// <summary>The states of a goal, as in <see cref="DailyQuestData"/>.</summary>
    public const int NotReached = 1;
    public const int Reached = 2;
    public const int Collected = 3;

    /// <summary>The client's name for the goal in five-over matches.</summary>
    public const string FiveOvers = "f5";

    /// <summary>
    /// The first <see cref="Wins"/> wins of each day are rewarded. The last of them also earns
    /// <see cref="RewardForWins"/>.
    /// </summary>
    public const int Wins = 3;
    public const int RewardForWins = 50_000;

    public const int FullKit = 60;
    public const int PointsOfMatchGoal = 40;

    /// <summary>A partnership counts if it has at least this many runs.</summary>
    public const int LongPartnership = 20;

    /// <summary>How long managers wait for the next match goal after collecting one, in real seconds.</summary>
    public const int Renewal = 8 * 60 * 60;

    public static readonly DailyGoal Gym = new("gym", Actions.GymSession, 10, 20, Feature.Gym);
    public static readonly DailyGoal Training = new("training", Actions.Training, 1, 20, Feature.Training);
    public static readonly DailyGoal Lineup = new("setlineup", Actions.SetLineup, 1, 20);

    static readonly DailyGoal[] dailyGoals = [Gym, Training, Lineup];

    /// <summary>
    /// The index of a new manager's first match goal. The goal at index 0 comes later, because it asks for a win, which
    /// the first steps already reward.
    /// </summary>
    public const int FirstMatchGoal = 1;

    // every manager gets these in turn. The first ones suit a new manager's first matches, in which few wickets fall
    static readonly MatchGoal[] matchGoals =
    [
        new("Match winner", "Win a five-over match", Actions.FiveOverWin, 1, Glintcoins: 2),
        new("Run machine", "Score 60 runs in five-over matches", Actions.Run, 60, Money: 20_000),
        new("Along the ground", "Hit 10 fours in five-over matches", Actions.Four, 10, Money: 25_000),
        new("Hungry for more", "Win 2 five-over matches", Actions.FiveOverWin, 2, Money: 40_000),
        new("Over the ropes", "Hit 5 sixes in five-over matches", Actions.Six, 5, Glintcoins: 2),
        new("Strike force", "Take 8 wickets in five-over matches", Actions.Wicket, 8, Money: 30_000),
        new(
            "Consistency",
            $"Make 4 partnerships of {LongPartnership} runs in five-over matches",
            Actions.Partnership,
            4,
            Money: 30_000
        ),
        new(
            "The disruptor",
            "Face 40 balls in five-over matches with a left-right pair",
            Actions.MixedPair,
            40,
            Glintcoins: 2
        ),
    ];

    /// <summary>
    /// Returns the current goal for five-over matches, or null while the manager waits for the next one.
    /// </summary>
    public MatchGoal? MatchGoalOf(Manager manager) =>
        SecondsToMatchGoal(manager) > 0 ? null : GoalAt(manager.Goals.Number, manager);

    /// <summary>Returns the current match goal, or the next one while the manager waits for it.</summary>
    public MatchGoal NextMatchGoalOf(Manager manager) => GoalAt(manager.Goals.Number, manager);

    public MatchGoal MatchGoalAfter(Manager manager) => GoalAt(NumberAfter(manager), manager);

    /// <summary>The number of the next match goal that the manager's club can reach.</summary>
    int NumberAfter(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        int number = manager.Goals.Number + 1;
        while (!CanBeReached(GoalAt(number, manager), club))
            number++;
        return number;
    }

    /// <summary>
    /// Returns a match goal by its number. In higher divisions, managers earn more money for the same goal.
    /// </summary>
    MatchGoal GoalAt(int number, Manager manager)
    {
        var goal = matchGoals[number % matchGoals.Length];
        return goal with { Money = goal.Money * world.Pyramid.PrizeFactorOf(world.Clubs[manager.ClubId]) };
    }

    /// <summary>Whether a club has the players for a goal: some need both left- and right-handers.</summary>
    bool CanBeReached(MatchGoal goal, Club club)
    {
        if (goal.Action != Actions.MixedPair)
            return true;
        var players = world.PlayersOf(club);
        return players.Exists(player => player.IsLeftHanded) && players.Exists(player => !player.IsLeftHanded);
    }

    /// <summary>
    /// Replaces match goals that can no longer be reached, because the club has lost the players for them.
    /// </summary>
    public void PassDay()
    {
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer && manager.ClubId != 0).ToList())
        {
            var goal = NextMatchGoalOf(manager);
            if (manager.Goals.Done >= goal.Target || CanBeReached(goal, world.Clubs[manager.ClubId]))
                continue;
            var book = world.Managers.Edit(manager).Goals;
            book.Number = NumberAfter(manager);
            book.Done = 0;
        }
    }

    /// <summary>
    /// Returns the real seconds until the next match goal, or 0 if there is one now. A time too far in the future is
    /// ignored, because the clock was wrong when it was set.
    /// </summary>
    public int SecondsToMatchGoal(Manager manager)
    {
        long seconds = manager.Goals.NextAt - world.Clock.Unix;
        return seconds is > 0 and <= Renewal ? (int)seconds : 0;
    }

    public void OnAction(Manager manager, string action, int times)
    {
        if (MatchGoalOf(manager) is { } goal && goal.Action == action)
            manager.Goals.Done = Math.Min(goal.Target, manager.Goals.Done + times);
    }

    /// <returns><see cref="NotReached"/>, <see cref="Reached"/> or <see cref="Collected"/>.</returns>
    public int StateOf(Manager manager, DailyGoal goal)
    {
        var today = world.Actions.Today(manager);
        if (today.Collected.Contains(goal.Type))
            return Collected;
        if (!IsOpen(manager, goal))
            return NotReached;
        bool isReached = IsDone(goal, today) || HasNothingToDoFor(goal, manager);
        return isReached ? Reached : NotReached;
    }

    static bool IsDone(DailyGoal goal, DayBook today) => today.CountOf(goal.Action) >= goal.Target;

    /// <summary>
    /// Whether the manager can do nothing for a goal, because nobody needs the gym, or nobody else can train before the
    /// next match. The goal then counts as reached.
    /// </summary>
    bool HasNothingToDoFor(DailyGoal goal, Manager manager)
    {
        if (goal == Gym)
            return IsSquadFit(manager);
        return goal == Training && !world.Trainings.CanTrainAnybody(manager);
    }

    /// <summary>Whether nobody in the manager's squad is tired.</summary>
    public bool IsSquadFit(Manager manager) => world.Gym.TiredPlayersOf(world.Clubs[manager.ClubId]).Count == 0;

    /// <inheritdoc cref="StateOf"/>
    public int StateOfMatchGoal(Manager manager)
    {
        if (MatchGoalOf(manager) is not { } goal)
            return Collected;
        return manager.Goals.Done >= goal.Target ? Reached : NotReached;
    }

    public static bool HasFullKit(Manager manager) => manager.Goals.Points >= FullKit;

    public bool HasRewardToCollect(Manager manager) =>
        HasFullKit(manager) || StateOfMatchGoal(manager) == Reached || CountUncollected(manager) > 0;

    /// <summary>The number of daily goals that are reached, but not collected yet.</summary>
    int CountUncollected(Manager manager) => dailyGoals.Count(goal => StateOf(manager, goal) == Reached);

    public static bool IsOpen(Manager manager, DailyGoal goal) => Reputations.HasUnlocked(manager, goal.Feature);

    /// <summary>
    /// Returns a task for the current match goal. Null while the manager waits for the next goal, or if a full kit must
    /// be opened before the points can be collected.
    /// </summary>
    public DashboardTask? MatchTaskOf(Manager manager)
    {
        if (MatchGoalOf(manager) is not { } goal)
            return null;
        if (HasFullKit(manager) && StateOfMatchGoal(manager) == Reached)
            return null;
        return new()
        {
            Type = TaskKind.FiveOver,
            Title = goal.Title,
            Progress = (float)manager.Goals.Done / goal.Target,
            ProgressText = $"{manager.Goals.Done}/{goal.Target}",
            Money = goal.Money,
            Glintcoins = goal.Glintcoins,
        };
    }

    /// <summary>
    /// Returns a task to open a full kit, or to collect the points for completed goals before they expire.
    /// </summary>
    public DashboardTask? DailyTaskOf(Manager manager)
    {
        bool hasFullKit = HasFullKit(manager);
        int uncollectedCount = CountUncollected(manager);
        if (!hasFullKit && uncollectedCount == 0)
            return null;
        return new()
        {
            Type = "DAILY_GOALS",
            Title = hasFullKit
                ? $"Your {world.Kits.OfGoals(manager).Name.ToLowerInvariant()} is full: open it"
                : $"Collect {Quantity.Of(uncollectedCount, "daily goal")}",
            IconPath = "LevelUp/achievements",
            PageName = PageNames.DailyGoals,
            PageArguments = PageArguments.Of(("collects", true)),
            TimeLeft = hasFullKit ? 0 : SecondsToCollect(manager),
        };
    }

    /// <summary>
    /// The real seconds for which all reached goals can be collected: until midnight or, if there was nothing to do for
    /// one of them, until the next match. After that, there may be something to do again.
    /// </summary>
    int SecondsToCollect(Manager manager)
    {
        var today = world.Actions.Today(manager);
        bool wasNothingToDo = dailyGoals.Any(goal => StateOf(manager, goal) == Reached && !IsDone(goal, today));
        int secondsToTomorrow = world.Clock.SecondsToTomorrow;
        if (!wasNothingToDo || world.Preparations.NextMatchOf(manager) is not { } match)
            return secondsToTomorrow;
        return Math.Min(secondsToTomorrow, world.Clock.SecondsTo(match.StartsAt));
    }

    public void Collect(Manager manager, string type)
    {
        if (HasFullKit(manager))
            throw new Refusal(Refusals.KitIsFull);
        if (type.Equals(FiveOvers, StringComparison.OrdinalIgnoreCase))
        {
            CollectMatchGoal(manager);
            return;
        }
        var dailyGoal = Array.Find(dailyGoals, goal => goal.Type.Equals(type, StringComparison.OrdinalIgnoreCase));
        if (dailyGoal == null)
            throw new Refusal("There is no such goal.");
        CollectDailyGoal(manager, dailyGoal);
    }

    void CollectDailyGoal(Manager manager, DailyGoal goal)
    {
        if (!IsOpen(manager, goal))
            throw new Refusal(FeatureDescriptions.UnlockedAt(Reputations.LevelOf(goal.Feature)));
        EnsureReached(StateOf(manager, goal));
        world.Actions.EditToday(manager).Collected.Add(goal.Type);
        manager.Goals.Points += goal.Points;
    }

    void CollectMatchGoal(Manager manager)
    {
        EnsureReached(StateOfMatchGoal(manager));
        var goal = MatchGoalOf(manager)!;
        var book = world.Managers.Edit(manager).Goals;
        var club = world.Clubs[manager.ClubId];
        book.Points += PointsOfMatchGoal;
        book.Number = NumberAfter(manager);
        book.Done = 0;
        book.NextAt = world.Clock.Unix + Renewal;
        world.Bank.PayGlintcoins(manager, goal.Glintcoins, goal.Title);
        world.Bank.Pay(club, goal.Money, MoneyKind.FiveOvers, goal.Title);
    }

    static void EnsureReached(int state)
    {
        if (state == Collected)
            throw new Refusal(Refusals.GoalIsCollected);
        if (state == NotReached)
            throw new Refusal("You haven't reached this goal yet.");
    }

    public KitRewards OpenKit(Manager manager)
    {
        if (!HasFullKit(manager))
            throw new Refusal("The kit isn't full yet.");
        world.CoachCards.EnsureNotFull(manager);
        world.Managers.Edit(manager).Goals.Points -= FullKit;
        var kit = world.Kits.OfGoals(manager);
        return world.Kits.Open(manager, kit, kit.Name);
    }
}

/// <summary>A manager's progress towards the current match goal and the next kit.</summary>
sealed class GoalBook : IManagerData
{
    /// <summary>The number of points in the kit.</summary>
    public int Points;

    /// <summary>
    /// <see cref="Number"/> identifies the current match goal, <see cref="Done"/> is the progress towards it.
    /// </summary>
    public int Number,
        Done;

    /// <summary>When the current match goal becomes available, in real Unix time.</summary>
    public long NextAt;

    public IManagerData Import(ImportContext context) =>
        new GoalBook
        {
            Points = Math.Clamp(Points, 0, Goals.FullKit + Goals.PointsOfMatchGoal),
            Number = Math.Clamp(Number, 0, ImportContext.MaxMatches),
            Done = ImportContext.LimitCount(Done),
            NextAt = Math.Clamp(NextAt, 0, context.Unix + Goals.Renewal),
        };
}

sealed partial class Manager
{
    public GoalBook Goals = new();
}

sealed partial class World
{
    public Goals Goals => field ??= Component<Goals>();
}
