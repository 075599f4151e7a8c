using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// Tracks how well managers have prepared their clubs for the next league match. Each match has three tasks. Each
/// completed task makes the team play a little better, and completing all three earns a reward.
/// </summary>
sealed class Preparations(World world)
{
    const int Reward = 1;
    const int FiveOversNeeded = 2;

    /// <summary>From this manager level, going to the gym takes the place of playing five-over matches.</summary>
    const int GymLevel = 6;

    /// <summary>The strength that a team gains from full preparation, and from each of the three tasks, in percent.</summary>
    const int Boost = 4;
    const float BoostPerTask = Boost / 3f;

    const string SetLineup = "SET_LINE-UP";

    /// <param name="Type">The key by which the game recognises the task.</param>
    /// <param name="Page">The page on which the task can be done.</param>
    sealed record PreparationTask(string Type, string Name, string Page, bool IsDone);

    /// <summary>What pages call the preparation, by the number of tasks that are done.</summary>
    static readonly (string Name, string Color)[] grades =
    [
        ("Poor", "#E9551EFF"),
        ("Decent", "#FFC93CFF"),
        ("Good", "#9AED00FF"),
        ("Superb", "#47ED00FF"),
    ];

    /// <summary>The league match for which the manager can prepare, or null if there is none.</summary>
    public ClubMatch? NextMatchOf(Manager manager) =>
        world.MatchesAheadOf(manager.ClubId).FirstOrDefault(match => match.IsInLeague);

    /// <summary>Whether a new manager's club hasn't played its first league match yet.</summary>
    public bool IsBeforeFirstMatch(Manager manager) =>
        Reputations.LevelOf(manager) <= Trainings.LastLevelWithAdvice
        && world.Qualifiers.IsNewcomer(world.Clubs[manager.ClubId])
        && !world.MatchesOf(manager.ClubId).Exists(match => match.IsInLeague && match.Status != MatchStatus.Future);

    List<PreparationTask> TasksFor(Manager manager, ClubMatch match)
    {
        var progress = ProgressFor(match, manager);
        var club = world.Clubs[manager.ClubId];
        bool hasTraining =
            world.Trainings.TrainingFor(club.Id, match.Id) is { Trained.Count: > 0 }
            || world.Trainings.FindWaitingPlayers(club.Id, match.Id).Count > 0;
        bool hasLineup = progress.HasLineup || world.Lineups.FindForMatch(club, match.Id) != null;
        return
        [
            new("TRAIN_PLAYERS", "TRAIN PLAYERS", PageNames.Training, hasTraining),
            new(SetLineup, "SET LINE-UP", PageNames.Lineup, hasLineup),
            Reputations.LevelOf(manager) < GymLevel
                ? FiveOverTaskFor(manager, progress)
                : new("USE_GYM", "USE GYM", PageNames.Gym, progress.HasWorkedOut),
        ];
    }

    PreparationTask FiveOverTaskFor(Manager manager, PreparationBook progress)
    {
        string name = progress.FiveOvers == 1 ? "PLAY ONE MORE 5-OVER MATCH" : "PLAY TWO 5-OVER MATCHES";
        return new("PLAY_2_F5", name, ChooseFiveOverPage(manager), progress.FiveOvers >= FiveOversNeeded);
    }

    /// <summary>
    /// The page on which five-over matches earn the manager most: the ladder until it has paid all of the day's
    /// rewards, then the world tour.
    /// </summary>
    string ChooseFiveOverPage(Manager manager) =>
        world.Ladder.GoalOf(manager).Left > 0 ? PageNames.FiveOverLadder : PageNames.WorldTour;

    /// <summary>
    /// What a manager has done to prepare for a league match. One of the tasks is to play two five-over matches. If the
    /// manager played an odd number before the previous league match, the odd one counts for this match: managers who
    /// watch all their league matches have no time to play two in between.
    /// </summary>
    static PreparationBook ProgressFor(ClubMatch match, Manager manager) =>
        manager.Preparation.MatchId == match.Id
            ? manager.Preparation
            : new() { MatchId = match.Id, FiveOvers = manager.Preparation.FiveOvers % FiveOversNeeded };

    /// <summary>Records something that the manager has done, if it counts as preparation for the next match.</summary>
    public void OnAction(Manager manager, string action)
    {
        bool isPreparation =
            action is Actions.Training or Actions.SetLineup or Actions.GymSession or Actions.FiveOverMatch;
        if (!isPreparation || NextMatchOf(manager) is not { } match)
            return;
        var progress = EditProgress(manager, match);
        if (action == Actions.GymSession)
            progress.HasWorkedOut = true;
        if (action == Actions.FiveOverMatch)
            progress.FiveOvers++;
        PayIfDone(manager, match, progress);
    }

    void PayIfDone(Manager manager, ClubMatch match, PreparationBook progress)
    {
        if (progress.IsPaid || !TasksFor(manager, match).TrueForAll(task => task.IsDone))
            return;
        progress.IsPaid = true;
        world.Bank.PayGlintcoins(manager, Reward, "Your club is fully prepared");
        world.Popups.Add(manager, PopupKind.PreparationDone, Reward, "Fully prepared for a league match!");
    }

    /// <summary>
    /// Records that the manager has saved a default line-up, which counts as preparation for the next league match.
    /// Line-ups for cups or friendlies don't count.
    /// </summary>
    public void OnDefaultLineupSaved(Manager manager)
    {
        if (NextMatchOf(manager) is { } match)
            EditProgress(manager, match).HasLineup = true;
    }

    /// <summary>
    /// Records that the manager has looked at the line-up for a match. If a default line-up is used, looking at it counts
    /// as preparation, and the manager needn't save it again.
    /// </summary>
    public void OnLineupViewed(Manager manager, ClubMatch match)
    {
        if (match != NextMatchOf(manager) || ProgressFor(match, manager).HasLineup)
            return;
        if (world.Lineups.FindFor(world.Clubs[manager.ClubId], match) == null)
            return;
        var progress = EditProgress(manager, match);
        progress.HasLineup = true;
        PayIfDone(manager, match, progress);
    }

    /// <summary>
    /// Called when the manager's club has moved to another league. What they have prepared for the next match of the
    /// old league then counts for the next match of the new one.
    /// </summary>
    public void OnLeagueChanged(Manager manager, ClubMatch? oldMatch)
    {
        if (oldMatch == null || NextMatchOf(manager) is not { } match)
            return;
        if (manager.Preparation.MatchId == oldMatch.Id)
            world.Managers.Edit(manager).Preparation.MatchId = match.Id;
        if (world.Trainings.TrainingFor(manager.ClubId, oldMatch.Id) is { } training)
            world.MatchTrainings.Edit(training).MatchId = match.Id;
    }

    PreparationBook EditProgress(Manager manager, ClubMatch match)
    {
        var progress = ProgressFor(match, manager);
        world.Managers.Edit(manager).Preparation = progress;
        return progress;
    }

    /// <summary>The strength that a club's players gain from preparation in a match, in percent.</summary>
    public int BoostOf(Club club, ClubMatch match)
    {
        if (!match.IsInLeague || !world.IsHumanClub(club.Id))
            return 0;
        var tasks = TasksFor(world.Managers[club.ManagerId], match);
        return Boost * tasks.Count(task => task.IsDone) / tasks.Count;
    }

    /// <summary>Tells the manager how much their preparation helped in a match that is over.</summary>
    /// <param name="boost">The strength that the players gained, in percent.</param>
    public static string DescribeBoost(int boost) =>
        boost switch
        {
            0 =>
                $"You didn't prepare for this match. Prepare for the next one, and your players will be up to {Boost}% stronger.",
            < Boost =>
                $"You prepared for this match: your players were {boost}% stronger. With all three tasks done, it's {Boost}%.",
            _ => $"You were fully prepared for this match: your players were {Boost}% stronger.",
        };

    /// <summary>Creates the bar that shows how well the manager has prepared for the next match.</summary>
    public MatchPreparation CreateBar(Manager manager)
    {
        if (NextMatchOf(manager) is not { } match)
            return new();
        var tasks = TasksFor(manager, match);
        int doneCount = tasks.Count(task => task.IsDone);
        int donePercentage = 100 * doneCount / tasks.Count;
        var (gradeName, gradeColor) = grades[doneCount];
        return new()
        {
            // once the reward has been paid, further tasks only increase the boost
            IsRewardPaid = ProgressFor(match, manager).IsPaid,
            ShowMatchBoost = true,
            Progress = donePercentage / 100f,
            PreparationText = gradeName,
            ColorCode = gradeColor,
            PreparationTextColor = gradeColor,
            MatchId = match.Id,
            GlintcoinReward = Reward,
            SecondsUntilMatch = world.Clock.SecondsTo(match.StartsAt),
            MatchNumber = match.Round + 1,
            IsTrainingDone = tasks.Exists(task => task is { Page: PageNames.Training, IsDone: true }),
            Tasks = tasks.ConvertAll(task => CreateCard(task, manager, match)),
        };
    }

    MatchPreparationTask CreateCard(PreparationTask task, Manager manager, ClubMatch match)
    {
        var card = new MatchPreparationTask
        {
            Type = task.Type,
            Name = task.Name,
            PageName = task.Page,
            Value = task.IsDone ? 1 : 0,
            PageArguments = PageArguments.OfId(match.Id),
        };
        // if the default line-up can be used unchanged, the manager only has to check it
        bool isLineupMissing = task is { Type: SetLineup, IsDone: false };
        if (isLineupMissing && world.Lineups.IsUpToDate(world.Clubs[manager.ClubId], match))
        {
            card.Type = "CHECK_LINE-UP";
            card.Name = "CHECK LINE-UP";
        }
        return card;
    }

    /// <summary>
    /// Creates the preparation bar to show after a five-over match. While the club is playing a league match, the bar
    /// is empty; otherwise, it is that of the next match.
    /// </summary>
    public MatchPreparation CreateBarAfterFiveOvers(Manager manager)
    {
        var liveMatch = world
            .MatchesOf(manager.ClubId)
            .Find(match => match.IsInLeague && match.Status == MatchStatus.Live);
        return liveMatch != null ? new() { Progress = 0, MatchId = liveMatch.Id } : CreateBar(manager);
    }

    /// <summary>Adds the preparation bar to the response of an operation that may have changed it.</summary>
    public T AddBarTo<T>(T answer, Manager manager)
        where T : PreparationResponse
    {
        answer.Preparation = CreateBar(manager);
        (answer.OpponentTeamName, answer.OddsOfWinningBeforeTheAction, answer.OddsOfWinning) = OddsOfNextMatch(manager);
        return answer;
    }

    /// <summary>
    /// The next opponent, and the chance of beating them in percent: before the latest preparation task, and now.
    /// </summary>
    public (string Opponent, int Before, int Now) OddsOfNextMatch(Manager manager)
    {
        if (NextMatchOf(manager) is not { } match)
            return ("", 0, 0);
        var club = world.Clubs[manager.ClubId];
        return (
            world.Clubs[match.OpponentOf(club.Id)].Name,
            Strength.PercentOf(WinChanceOf(club, match, undone: BoostPerTask)),
            Strength.PercentOf(WinChanceOf(club, match))
        );
    }

    /// <summary>
    /// Estimates a club's chance of winning a future match, from 0 to 1, based on the players' form, fitness and
    /// preparation.
    /// </summary>
    /// <param name="undone">The percentage points to deduct from the club's preparation boost.</param>
    public double WinChanceOf(Club club, ClubMatch match, float undone = 0)
    {
        var opponent = world.Clubs[match.OpponentOf(club.Id)];
        return Core.WinChance.Of(SideOf(club, undone), SideOf(opponent, undone: 0));

        (float Batting, float Bowling) SideOf(Club side, float undone)
        {
            var stars = Strength.Of(side, world, match, inMatch: true);
            float boost = 1 + Math.Max(0, BoostOf(side, match) - undone) / 100;
            return (stars.Batting * boost, stars.Bowling * boost);
        }
    }
}

/// <summary>A manager's preparation for the next league match.</summary>
[StoredAs("Prepared")]
sealed class PreparationBook : IManagerData
{
    public int MatchId,
        FiveOvers;
    public bool HasLineup,
        HasWorkedOut,
        IsPaid;

    /// <summary>Starts afresh, because the match stays on the old server.</summary>
    public IManagerData Import(ImportContext context) => new PreparationBook();
}

sealed partial class Manager
{
    [JsonPropertyName("Prepared")]
    public PreparationBook Preparation = new();
}

sealed partial class World
{
    public Preparations Preparations => field ??= Component<Preparations>();
}
