namespace Vantrel.Server;

/// <summary>
/// A long-term goal with several levels. Each level requires more than the one before, and earns a bigger reward.
/// </summary>
/// <param name="Picture">The name of the medal's picture.</param>
/// <param name="Description">The description, with {0} for the required number, and {1} for
/// <see cref="MaxPerDay"/>.</param>
/// <param name="First">The number that the first level requires. The others require 3, 8, 20 and 50 times as
/// many.</param>
sealed record Achievement(int Id, string Title, string Picture, string Description, string Action, int First)
{
    public const int Levels = 5;

    static readonly int[] growth = [1, 3, 8, 20, 50];
    static readonly int[] growthOfAStreak = [1, 2, 3, 4, 6];
    static readonly int[] money = [50_000, 150_000, 400_000, 1_000_000, 2_500_000];
    static readonly int[] glintcoins = [2, 5, 10, 20, 40];
    static readonly int[] reputation = [20, 50, 120, 300, 700];

    /// <summary>The coach cards that managers earn at each level, in addition to the money.</summary>
    static readonly CardBundle[] cards = [default, default, new(3, 1), new(4, 1), new(5, 2)];

    /// <summary>The total money that a manager can earn from all levels of all achievements.</summary>
    public static int MaxTotalMoney => Achievements.All.Length * money.Sum();

    /// <summary>
    /// Whether the action must be done several times in a row. Progress is lost when the streak ends, or when the
    /// manager swaps the achievement for another. The targets of the higher levels are 2, 3, 4 and 6 times that of the
    /// first.
    /// </summary>
    public bool IsStreak { get; init; }

    /// <summary>
    /// How many actions count on a real day. Managers can buy cheap players or win blitzes by the dozen. Without a
    /// limit, a few hours of that would earn more than several seasons.
    /// </summary>
    public int MaxPerDay { get; init; } = int.MaxValue;

    public int TargetOf(int level) => First * (IsStreak ? growthOfAStreak : growth)[level - 1];

    public static int GetMoney(int level) => money[level - 1];

    public static int GetGlintcoins(int level) => glintcoins[level - 1];

    public static int GetReputation(int level) => reputation[level - 1];

    public static CardBundle GetCards(int level) => cards[level - 1];
}

/// <summary>
/// Manages the achievements: long-term goals for several seasons. Three are active at a time, and only these make
/// progress. The reward of a level must be collected before the next one begins.
/// </summary>
sealed class Achievements(World world)
{
    public const int MaxActive = 3;

    /// <summary>How many achievements members can swap in a week of the real calendar.</summary>
    public const int SwapsPerWeek = 3;

    const int DaysPerWeek = 7;

    public static readonly Achievement[] All =
    [
        new(1, "Six machine", "six", "Hit {0} sixes in five-over matches and tournaments", Actions.Six, 20),
        new(2, "Timber!", "wicket", "Take {0} wickets in five-over matches and tournaments", Actions.Wicket, 25),
        new(3, "Serial winner", "win", "Win {0} five-over matches", Actions.FiveOverWin, 10),
        new(4, "League hero", "league", "Win {0} league matches", Actions.LeagueWin, 6),
        new(
            5,
            "Half-century maker",
            "fifty",
            "Score {0} fifties in five-over matches and tournaments",
            Actions.Fifty,
            3
        ),
        new(6, "Full house", "tickets", "Sell {0} tickets", Actions.Ticket, 20_000),
        new(7, "Iron squad", "training", "Hold {0} gym sessions", Actions.GymSession, 100),
        new(8, "Bargain hunter", "auction", "Win {0} auctions (up to {1} a day count)", Actions.AuctionWon, 2)
        {
            MaxPerDay = 3,
        },
        new(9, "Along the ground", "four", "Hit {0} fours in five-over matches and tournaments", Actions.Four, 50),
        new(
            10,
            "Challenger",
            "challenge",
            "Win {0} challenges against worthy rivals (up to {1} a day count)",
            Actions.ChallengeWin,
            5
        )
        {
            MaxPerDay = 5,
        },
        new(11, AchievementProgress.Juggernaut, "streak", "Win {0} league matches in a row", Actions.LeagueWin, 3)
        {
            IsStreak = true,
        },
    ];

    /// <summary>
    /// Returns the manager's achievements, ordered by ID. When an active one is complete, the next one becomes active
    /// in its place.
    /// </summary>
    public List<AchievementState> StatesOf(Manager manager)
    {
        AddMissing(manager);
        ReplaceCompleted(manager);
        return manager.Achievements.States;
    }

    /// <summary>Adds the achievements in which the manager hasn't made any progress yet.</summary>
    void AddMissing(Manager manager)
    {
        var states = manager.Achievements.States;
        foreach (var achievement in All)
            if (!states.Exists(state => state.Id == achievement.Id))
                world.Managers.Edit(manager).Achievements.States.Add(new() { Id = achievement.Id });
    }

    void ReplaceCompleted(Manager manager)
    {
        var states = manager.Achievements.States;
        while (states.Count(state => state is { IsActive: true, IsDone: false }) < MaxActive)
        {
            var next = states.Find(state => state is { IsActive: false, IsDone: false });
            if (next == null)
                return;
            world.Managers.Edit(manager);
            var completed = states.Find(state => state is { IsActive: true, IsDone: true });
            if (completed != null)
                completed.IsActive = false;
            next.IsActive = true;
        }
    }

    public void OnAction(Manager manager, string action, int times)
    {
        int timesToday = world.Actions.Today(manager).CountOf(action);
        foreach (var state in StatesOf(manager))
        {
            var achievement = state.Achievement;
            bool isCounted = achievement.Action == action && timesToday <= achievement.MaxPerDay;
            if (state.IsActive && isCounted && !state.IsDone)
                state.Value = Math.Min(achievement.TargetOf(state.Level), state.Value + times);
        }
    }

    /// <summary>
    /// Resets the streaks that depend on an action, because the manager has failed at it. A level that has been reached
    /// isn't lost.
    /// </summary>
    public void EndStreaks(Manager manager, string action)
    {
        if (manager.IsComputer)
            return;
        foreach (var state in StatesOf(world.Managers.Edit(manager)))
            if (state.IsActive && state.Achievement.Action == action)
                state.EndStreak();
    }

    /// <summary>
    /// Returns a function that lists the progress that the manager's achievements have made since this call.
    /// </summary>
    public Func<List<AchievementProgress>> TrackProgress(Manager manager)
    {
        var valuesBefore = StatesOf(manager).ConvertAll(state => state.Value);
        return () =>
            [
                .. StatesOf(manager)
                    .Zip(valuesBefore, (state, valueBefore) => (State: state, Gain: state.Value - valueBefore))
                    .Where(progress => progress.Gain != 0)
                    .Select(progress => GoalsEndpoints.CreateGainCard(progress.State, progress.Gain)),
            ];
    }

    /// <summary>
    /// Returns a task to collect a reward, since an achievement makes no progress until that is done.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        if (!Reputations.HasUnlocked(manager, Feature.Achievements))
            return null;
        var reached = StatesOf(manager).Find(state => state.IsReached);
        if (reached == null)
            return null;
        return new()
        {
            Type = "ACHIEVEMENT",
            Title = $"Collect your achievement: {reached.Achievement.Title}",
            IconPath = "LevelUp/achievements",
            PageName = PageNames.Achievements,
            PageArguments = PageArguments.Of(("collects", true)),
            Money = Achievement.GetMoney(reached.Level),
            Glintcoins = Achievement.GetGlintcoins(reached.Level),
        };
    }

    /// <summary>Pays the reward for the level that the manager has reached, and begins the next one.</summary>
    public void Collect(Manager manager, int id)
    {
        var state = Find(world.Managers.Edit(manager), id);
        if (!state.IsReached)
            throw new Refusal("You haven't earned this yet.");
        int level = state.Level;
        state.Collected = level;
        state.IsDone = level == Achievement.Levels;
        if (!state.IsDone)
            state.BeginNextLevel();
        Pay(manager, level, $"{state.Achievement.Title}, level {level}");
        // the last level earns world-class cards, so the manager hears about them when it begins. Each feature is only
        // introduced once, so nothing happens when the last level itself is collected
        if (state.Level == Achievement.Levels)
            world.Popups.IntroduceFeature(manager, PopupKind.WorldClassCoaches);
    }

    void Pay(Manager manager, int level, string reason)
    {
        world.Bank.Pay(world.Clubs[manager.ClubId], Achievement.GetMoney(level), MoneyKind.Achievements, reason);
        world.Bank.PayGlintcoins(manager, Achievement.GetGlintcoins(level), reason);
        var cards = Achievement.GetCards(level);
        for (int i = 0; i < cards.Count; i++)
            world.CoachCards.Draw(manager, cards.Level);
        world.Reputations.Earn(manager, Achievement.GetReputation(level), reason);
    }

    /// <summary>The number of swaps that are left this week. 0 for managers who aren't members.</summary>
    public int CountSwapsLeft(Manager manager)
    {
        if (!world.IsMember(manager))
            return 0;
        int swapsThisWeek = manager.Achievements.SwapWeek == Week ? manager.Achievements.Swaps : 0;
        return SwapsPerWeek - swapsThisWeek;
    }

    int Week => world.Clock.Today / DaysPerWeek;

    /// <summary>Real seconds until the next week begins, in which members can swap achievements again.</summary>
    public int SecondsToSwaps => world.Clock.SecondsToDay((Week + 1) * DaysPerWeek);

    /// <summary>Returns the achievements that can take the place of an active one.</summary>
    public List<AchievementState> OptionsFor(Manager manager, int id)
    {
        Find(manager, id);
        var options = StatesOf(manager).FindAll(state => state is { IsActive: false, IsDone: false });
        if (options.Count == 0)
            throw new Refusal("There's nothing left to swap it for.");
        return options;
    }

    /// <summary>Puts another achievement in the place of an active one.</summary>
    public void Swap(Manager manager, int activeId, int nextId)
    {
        var active = Find(world.Managers.Edit(manager), activeId);
        var next = Find(manager, nextId);
        bool canSwap = active is { IsActive: true, IsReached: false } && next is { IsActive: false, IsDone: false };
        if (!canSwap)
            throw new Refusal("These two can't be swapped.");
        int swapsLeft = CountSwapsLeft(manager);
        if (swapsLeft == 0)
            throw new Refusal(world.IsMember(manager) ? Refusals.NoSwaps : "Only members can swap these.");

        int swapsThisWeek = SwapsPerWeek - swapsLeft;
        manager.Achievements.Swaps = swapsThisWeek + 1;
        manager.Achievements.SwapWeek = Week;
        active.IsActive = false;
        next.IsActive = true;
        active.EndStreak();
    }

    AchievementState Find(Manager manager, int id) =>
        StatesOf(manager).Find(state => state.Id == id) ?? throw new Refusal("There is no such achievement.");
}

/// <summary>A manager's progress in one achievement.</summary>
sealed class AchievementState
{
    public int Id;
    public int Level = 1;
    public int Value;

    /// <summary>The highest level whose reward has been collected, or 0.</summary>
    public int Collected;
    public bool IsActive;

    /// <summary>Whether the reward for the last level has been collected.</summary>
    public bool IsDone;

    /// <summary>
    /// Whether the streak has ended since it reached its level. The level can still be collected, but the next one then
    /// begins with a new streak.
    /// </summary>
    public bool HasStreakEnded;

    public Achievement Achievement => Array.Find(Achievements.All, achievement => achievement.Id == Id)!;
    public bool IsReached => !IsDone && Value >= Achievement.TargetOf(Level);

    public void EndStreak()
    {
        if (!Achievement.IsStreak || IsDone)
            return;
        if (IsReached)
            HasStreakEnded = true;
        else
            Value = 0;
    }

    /// <summary>Begins the next level. Its target includes what has been done for the earlier ones.</summary>
    public void BeginNextLevel()
    {
        Level++;
        if (HasStreakEnded)
            Value = 0;
        HasStreakEnded = false;
    }
}

/// <summary>A manager's progress in all achievements.</summary>
sealed class AchievementBook : IManagerData
{
    /// <summary>
    /// The highest level that managers can bring from another server, unless Glintcoins are free on this one. It can be
    /// reached within a few days.
    /// </summary>
    const int MaxImportedLevel = 2;

    public List<AchievementState> States = [];

    /// <summary>The achievements whose names the manager can use as a title.</summary>
    public IEnumerable<Achievement> Titles =>
        States.Where(state => state.Collected > 0).Select(state => state.Achievement);

    /// <summary>
    /// <see cref="Swaps"/> counts the achievements swapped in the week <see cref="SwapWeek"/> of the real calendar.
    /// </summary>
    public int Swaps,
        SwapWeek;

    public IManagerData Import(ImportContext context)
    {
        int maxLevel = context.TrustsPurchases ? Achievement.Levels : MaxImportedLevel;
        var states = States
            .Where(state => Array.Exists(Achievements.All, achievement => achievement.Id == state.Id))
            .DistinctBy(state => state.Id)
            .OrderBy(state => state.Id)
            .Select(state => ImportState(state, maxLevel))
            .ToList();
        // the data may be forged: if the wrong number of achievements is active, start with the first ones
        if (states.Count(state => state.IsActive) != Achievements.MaxActive)
            for (int i = 0; i < states.Count; i++)
                states[i].IsActive = i < Achievements.MaxActive;
        return new AchievementBook
        {
            States = states,
            Swaps = ImportContext.LimitCount(Swaps),
            SwapWeek = SwapWeek,
        };
    }

    static AchievementState ImportState(AchievementState imported, int maxLevel)
    {
        var state = new AchievementState
        {
            Id = imported.Id,
            Level = Math.Clamp(imported.Level, 1, maxLevel),
            IsActive = imported.IsActive,
            HasStreakEnded = imported.HasStreakEnded,
        };
        state.Value = Math.Clamp(imported.Value, 0, state.Achievement.TargetOf(state.Level));
        state.IsDone = imported.IsDone && state.Level == Achievement.Levels;
        state.Collected = state.IsDone ? state.Level : state.Level - 1;
        return state;
    }
}

sealed partial class Manager
{
    public AchievementBook Achievements = new();

    /// <summary>The title that the manager has chosen from the achievements, or an empty string.</summary>
    public string Title =>
        Profile.TitleId == 0
            ? ""
            : Achievements.Titles.FirstOrDefault(title => title.Id == Profile.TitleId)?.Title ?? "";
}

sealed partial class World
{
    public Achievements Achievements => field ??= Component<Achievements>();
}
