using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <param name="Collects">Whether to collect all rewards immediately, because the manager has already asked for
/// them on another page. Ignored in the tutorial.</param>
[Page(PageNames.DailyGoals, "Daily goals", Icon.BullseyeArrow, Placement = PagePlacement.Popup)]
public sealed record ToDailyGoals(
    [property: JsonPropertyName("is_from_ftue")] bool IsFromTutorial = false,
    bool Collects = false
) : Route;

/// <summary>
/// Shows the daily goals. Completed goals are collected here, and the others lead to the pages on which they can be
/// completed.
/// </summary>
public sealed class DailyGoalsController : BaseController<DailyGoalsView, ToDailyGoals>
{
    /// <summary>
    /// The preference that stores which hint a new manager gets next. It is one of the three hints below.
    /// </summary>
    const string NextHintKey = "quest_step";

    /// <summary>Explains how to collect a goal's points.</summary>
    const int CollectHint = 1;

    /// <summary>Explains how to open the kit.</summary>
    const int KitHint = 2;

    /// <summary>Explains where to find the next goal.</summary>
    const int NextGoalHint = 3;

    /// <summary>The name of the match goal in requests and logged events.</summary>
    const string MatchGoalName = "F5";

    /// <summary>
    /// For this many seconds after points are collected, another press counts as a double click and is ignored.
    /// </summary>
    const double DoubleClickSeconds = .5;

    /// <summary>For this many seconds, a kit that the points have just filled is shown before it opens.</summary>
    const double FullKitSeconds = 1;

    DailyQuestData goals = new();
    double collectedAt = double.MinValue;

    /// <summary>The routine that was last started to collect rewards. It may have ended.</summary>
    Routine? collection;

    /// <summary>When the manager comes back, rewards wait for another press.</summary>
    public override Route ReturnRoute => Args with { Collects = false };

    protected override void OnStart()
    {
        View.PlayerKit = Game.Shirt;
        View.Kit.Pressed = ShowKit;
        View.Kit.OpenButton.Pressed = () => Run(OpenKit);
        View.WeekButton.Pressed = () => Game.Go(new ToDailyReward());
        WireGoal(View.Gym, "Gym", () => goals.GymGoalState, () => new ToGym());
        WireGoal(View.Training, "Training", () => goals.TrainingGoalState, () => new ToTraining());
        WireGoal(View.SetLineup, "SetLineup", () => goals.LineupGoalState, CreateLineupRoute);
        WireMatchGoal();
        View.Match.CountdownCompleted = Refresh;
        View.Event.CountdownCompleted = Refresh;
        View.Event.Pressed = () => Game.Dialogs.ShowMessage(goals.Event.Name, goals.Event.Description);
        View.Tabs.Changed += tab =>
        {
            if (tab == DailyGoalsView.AchievementsTab && Game.Manager.ManagerLevel < AchievementsPage.UnlockLevel)
                Game.Events.Log("ACHIEVEMENTS_LOCK_MSG_SEEN");
        };
        AutoRefresh(RefreshAll);
        if (Args.Collects && !Args.IsFromTutorial)
            BeginToCollect(CollectAll);
    }

    void WireMatchGoal()
    {
        View.Match.GoButton.Pressed = () =>
        {
            Track("go_button_clicked");
            CloseAndOpen(new ToHome(ShowHandPointerViaDailyQuest: true));
        };
        View.Match.CollectButton.Pressed = () => BeginToCollect(() => CollectGoals(MatchGoalName));
        View.Match.CollectButton.DisabledPressed = () =>
        {
            if (goals.CanCollectKit)
            {
                Game.Events.Log("CLAIM_F5_WITHOUT_KIT");
                Track("claim_button_clicked_points_with_kit");
            }
            else
                Game.Events.Log("ALREADY_CLAIMED_F5_POINTS");
        };
    }

    void RefreshAll()
    {
        Refresh();
        Load(View.Tabs[DailyGoalsView.AchievementsTab], ApiHelper.GetActiveAchievements(), page =>
        {
            View.Achievements.Show(page.ActiveAchievements, AchievementUse.Look);
            foreach (var row in View.Achievements.Rows)
                row.Pressed = () => Game.Go(new ToReputation());
        });
    }

    void Refresh() => Load(View.Tabs[DailyGoalsView.GoalsTab], ApiHelper.GetDailyGoals(), data =>
        {
            ShowGoals(data);
            if (Args.IsFromTutorial)
                ShowHint();
        });

    void ShowGoals(DailyQuestData data)
    {
        goals = data;
        int trainingLevel = Features.LevelOf(Feature.Training, Game.Manager.TutorialVariant);
        View.Show(goals, Game.Manager.ManagerLevel, trainingLevel);
    }

    /// <summary>
    /// Creates the route to the page on which the manager sets a line-up: the five-over team's if they have no league
    /// yet, otherwise the next match's. While a match is live, its line-up can't be changed, so the page is the list of
    /// matches.
    /// </summary>
    Route CreateLineupRoute()
    {
        var match = Game.Home.Data?.CurrentOrNextMatch;
        if (match == null)
            return new ToTeamMatches();
        if (match.Id < 1)
            return new ToFiveOverLineup();
        return match.IsLive ? new ToTeamMatches() : new ToLineup(match.Id);
    }

    void Track(string action) => Game.Events.Log($"quests {action}");

    /// <summary>
    /// Explains the next thing that a new manager can do here: collect a goal's points, open the full kit, or find the
    /// next goal.
    /// </summary>
    void ShowHint()
    {
        int nextHint = Game.Preferences.GetInt(NextHintKey, CollectHint);
        var matchState = (GoalState)goals.FiveOverGoalState;
        if (nextHint <= KitHint && goals.CanCollectKit)
            TeachStep(RewardLessons.FirstKit, step: 9, NextGoalHint);
        else if (nextHint == CollectHint && matchState == GoalState.Done)
            TeachStep(RewardLessons.FirstReward, step: 8, KitHint);
        else if (nextHint == NextGoalHint && matchState == GoalState.ToDo)
            TeachStep(RewardLessons.NextReward, step: 8, KitHint);
    }

    void TeachStep(Lesson<DailyGoalsView> lesson, int step, int nextHint)
    {
        Game.SeenHints.Add(NextHintKey);
        Game.Preferences.SetInt(NextHintKey, nextHint);
        Teach(lesson, View, () => Game.Events.LogTutorialStep(step));
    }

    /// <param name="name">The name of the goal in requests and logged events.</param>
    /// <param name="createRoute">Creates the route to the page on which the goal can be completed.</param>
    void WireGoal(GoalTile tile, string name, Func<int> getState, Func<Route> createRoute) =>
        tile.Pressed = () =>
        {
            var route = createRoute();
            var page = Routes.PageOf(route);
            if (Game.LockedUntilLevel(page.Feature) is { } level)
            {
                Game.Events.Log($"{name.ToUpperInvariant()}_LOCK_MSG_SEEN");
                Game.Dialogs.ShowAssistantToast($"{page.Title} unlocks at manager level {level}!");
                return;
            }
            switch ((GoalState)getState())
            {
                case GoalState.ToDo:
                    OpenTask(name, route);
                    break;
                case GoalState.Done:
                    BeginToCollect(() => CollectGoals(name));
                    break;
                case GoalState.Collected:
                    ShowAlreadyCollected(name);
                    break;
            }
        };

    void OpenTask(string goalName, Route route)
    {
        bool isLineup = route is ToLineup or ToTeamMatches or ToFiveOverLineup;
        string pageName = isLineup ? "SETORDER" : goalName.ToUpperInvariant();
        string eventName = $"REDIRECT_TO_{pageName}_FROM_QUEST";
        Game.Events.Log(eventName);
        Track(eventName.ToLowerInvariant());
        Game.Go(route);
    }

    void ShowAlreadyCollected(string goalName)
    {
        // ignore a second press right after the one that collected the points
        bool isDoubleClick = RootView.Screen!.Time.Real - collectedAt < DoubleClickSeconds;
        if (isDoubleClick)
            return;
        Game.Events.Log($"ALREADY_CLAIMED_{goalName.ToUpperInvariant()}_POINTS");
        Game.Dialogs.ShowAssistantToast(Refusals.GoalIsCollected);
    }

    /// <summary>
    /// Starts a routine that collects rewards. Does nothing while another one is running: the manager may have pressed a
    /// second goal, although the first press collects both.
    /// </summary>
    void BeginToCollect(Func<Task> collect)
    {
        if (collection is not { IsRunning: true })
            collection = Run(collect);
    }

    /// <summary>
    /// Collects a goal's points, and then all other rewards. In the tutorial, the assistant leads from one reward to the
    /// next instead.
    /// </summary>
    async Task CollectGoals(string firstGoal)
    {
        // a full kit has to be opened before it can take more points
        if (goals.CanCollectKit)
        {
            Game.Events.Log($"CLAIM_{firstGoal.ToUpperInvariant()}_WITHOUT_KIT");
            Track(firstGoal + "_points");
            Game.Dialogs.ShowAssistantToast(Refusals.KitIsFull);
            return;
        }
        await CollectPoints(firstGoal);
        if (Args.IsFromTutorial)
            Refresh();
        else
            await CollectAll();
    }

    /// <summary>Collects the points of one goal after another, until they have filled the kit. Then opens it.</summary>
    async Task CollectAll()
    {
        await UpdateGoals();
        foreach (string goalName in CompletedGoals)
        {
            if (goals.CanCollectKit)
                break;
            await CollectPoints(goalName);
            await UpdateGoals();
        }
        if (!goals.CanCollectKit)
            return;
        // let the manager see for a moment that the kit is full, but not open it themselves
        View.IsLocked = true;
        await RealSeconds(FullKitSeconds);
        View.IsLocked = false;
        await OpenKit();
    }

    async Task UpdateGoals()
    {
        if (await Request(ApiHelper.GetDailyGoals(), quiet: true) is { } data)
            ShowGoals(data);
    }

    async Task CollectPoints(string goalName)
    {
        Game.Events.Log($"CLAIM_{goalName.ToUpperInvariant()}_POINTS");
        Track(goalName == MatchGoalName ? "claim_button_clicked_points" : goalName + "_points_with_kit");
        if (await Request(ApiHelper.CollectGoalPoints(goalName.ToLowerInvariant())) == null)
            return;
        Game.Audio.PlayOneShot(Sounds.Coins);
        Game.Dialogs.ShowAssistantToast("Claimed!");
        collectedAt = RootView.Screen!.Time.Real;
    }

    /// <summary>Shows the contents of the kit, and a button to open it if it is full.</summary>
    void ShowKit()
    {
        Game.Events.Log("CLAIM_KIT_CLICKED");
        Track("claim_kit_clicked");
        var popup = Show(KitPopup.OfGoals(goals.Kit, goals.DivisionName, goals.CanCollectKit));
        if (!goals.CanCollectKit)
            return;
        if (Args.IsFromTutorial)
            Game.Assistant.PointAt(popup.BuyButton, Direction.Left);
        popup.BuyButton.Pressed = () =>
        {
            popup.ClosePopup();
            Run(OpenKit);
        };
    }

    async Task OpenKit()
    {
        Game.Events.Log("COLLECT_KIT_CLICKED");
        var request = ApiHelper.CollectGoalKit(goals.Kit.Id);
        var kit = await Request(request, loading: KitOpening.OpeningMessage, refused: OnKitRefused);
        if (kit == null)
            return;
        // stay open if other goals can be collected now that the kit is empty again, except in the tutorial, which
        // continues on the home page
        if (CompletedGoals.Any() && !Args.IsFromTutorial)
            Refresh();
        else
            Close();
        Game.Run(() => Game.OpenKit(kit, KitTiers.Of(goals.Kit.Id)));
    }

    void OnKitRefused(ApiResponse refusal)
    {
        Game.Dialogs.ShowToast(refusal);
        if (refusal.Status == ResponseStatus.TooManyCoachCards)
            CloseAndOpen(new ToPersonalCoach());
        else
            Refresh();
    }

    /// <summary>The names of the goals whose points can be collected, as in requests and logged events.</summary>
    IEnumerable<string> CompletedGoals
    {
        get
        {
            (string Name, int State)[] allGoals =
            [
                (MatchGoalName, goals.FiveOverGoalState),
                ("Gym", goals.GymGoalState),
                ("Training", goals.TrainingGoalState),
                ("SetLineup", goals.LineupGoalState),
            ];
            return allGoals.Where(goal => goal.State == (int)GoalState.Done).Select(goal => goal.Name);
        }
    }

    void CloseAndOpen(Route route)
    {
        Close();
        Game.Go(route);
    }
}
