using System.Text.Json.Serialization;

namespace Vantrel.Game;

[Page(PageNames.DailyGoals, "Daily goals", Icon.BullseyeArrow, Placement = PagePlacement.Popup)]
public sealed record ToDailyGoals([property: JsonPropertyName("is_from_ftue")] bool IsFromTutorial = false) : Route;

/// <summary>
/// Shows the daily goals. Completed goals are collected here, and the others lead to the pages on which they can be
/// completed.
/// </summary>
public sealed class DailyGoalsController : BaseController<DailyGoalsView, ToDailyGoals>
{
    /// <summary>
    /// The preference that stores which hint a new manager gets next: 1 explains how to collect a goal's points, 2 how
    /// to open the kit, and 3 where to find the next goal.
    /// </summary>
    const string NextHintKey = "quest_step";

    /// <summary>
    /// For this many seconds after points are collected, another press counts as a double click and is ignored.
    /// </summary>
    const double DoubleClickSeconds = .5;

    DailyQuestData goals = new();
    double collectedAt = double.MinValue;

    protected override void OnStart()
    {
        View.PlayerKit = Game.Shirt;
        View.Kit.Pressed = ShowKit;
        View.WeekButton.Pressed = () => Game.Go(new ToDailyReward());
        WireGoal(View.Gym, "Gym", () => goals.GymGoalState, () => new ToGym());
        WireGoal(View.Training, "Training", () => goals.TrainingGoalState, () => new ToTraining());
        WireGoal(View.SetLineup, "SetLineup", () => goals.LineupGoalState, () => LineupRoute);
        View.Match.GoButton.Pressed = () =>
        {
            Track("go_button_clicked");
            CloseAndOpen(new ToHome(ShowHandPointerViaDailyQuest: true));
        };
        View.Match.CollectButton.Pressed = () => Run(() => CollectPoints("F5"));
        View.Match.CollectButton.DisabledPressed = () =>
        {
            Game.Events.Log(goals.CanCollectKit ? "CLAIM_F5_WITHOUT_KIT" : "ALREADY_CLAIMED_F5_POINTS");
            if (goals.CanCollectKit)
                Track("claim_button_clicked_points_with_kit");
        };
        View.Match.CountdownCompleted = View.Event.CountdownCompleted = Refresh;
        View.Event.Pressed = () => Game.Dialogs.ShowMessage(goals.Event.Name, goals.Event.Description);
        View.Tabs.Changed += tab =>
        {
            if (tab == 1 && Game.Manager.ManagerLevel < AchievementsPage.UnlockLevel)
                Game.Events.Log("ACHIEVEMENTS_LOCK_MSG_SEEN");
        };
        AutoRefresh(RefreshAll);
    }

    void RefreshAll()
    {
        Refresh();
        Load(View.Tabs[1], ApiHelper.GetActiveAchievements(), page =>
        {
            View.Achievements.Show(page.ActiveAchievements, AchievementUse.Look);
            foreach (var row in View.Achievements.Rows)
                row.Pressed = () => Game.Go(new ToReputation());
        });
    }

    /// <summary>
    /// The page on which the manager sets a line-up: the five-over team's if they have no league yet, otherwise the
    /// next match's. While a match is live, its line-up can't be changed, so the page is the list of matches.
    /// </summary>
    Route LineupRoute =>
        Game.Home.Data?.CurrentOrNextMatch switch
        {
            { Id: < 1 } => new ToFiveOverLineup(),
            { IsLive: false, Id: var next } => new ToLineup(next),
            _ => new ToTeamMatches(),
        };

    void Refresh() => Load(View.Tabs[0], ApiHelper.GetDailyGoals(), data =>
        {
            goals = data;
            View.Show(
                goals,
                Game.Manager.ManagerLevel,
                Features.LevelOf(Feature.Training, Game.Manager.TutorialVariant)
            );
            if (Args.IsFromTutorial)
                ShowHint();
        });

    void Track(string action) => Game.Events.Log($"quests {action}");

    void ShowHint()
    {
        int next = Game.Preferences.GetInt(NextHintKey, 1);
        var match = (GoalState)goals.FiveOverGoalState;
        if (next <= 2 && goals.CanCollectKit)
            TeachStep(RewardLessons.FirstKit, step: 9, nextHint: 3);
        else if (next == 1 && match == GoalState.Done)
            TeachStep(RewardLessons.FirstReward, step: 8, nextHint: 2);
        else if (next == 3 && match == GoalState.ToDo)
            TeachStep(RewardLessons.NextReward, step: 8, nextHint: 2);
    }

    void TeachStep(Lesson<DailyGoalsView> lesson, int step, int nextHint)
    {
        Game.SeenHints.Add(NextHintKey);
        Game.Preferences.SetInt(NextHintKey, nextHint);
        Teach(lesson, View, () => Game.Events.LogTutorialStep(step));
    }

    void WireGoal(GoalTile tile, string name, Func<int> state, Func<Route> createRoute) =>
        tile.Pressed = () =>
        {
            string log = name.ToUpperInvariant();
            var route = createRoute();
            if (Game.LockedUntilLevel(Routes.PageOf(route).Feature) is { } level)
            {
                Game.Events.Log($"{log}_LOCK_MSG_SEEN");
                Game.Dialogs.ShowAssistantToast($"{Routes.PageOf(route).Title} unlocks at manager level {level}!");
                return;
            }
            switch ((GoalState)state())
            {
                case GoalState.ToDo:
                    string redirection =
                        $"REDIRECT_TO_{(route is ToLineup or ToTeamMatches or ToFiveOverLineup ? "SETORDER" : log)}_FROM_QUEST";
                    Game.Events.Log(redirection);
                    Track(redirection.ToLowerInvariant());
                    Game.Go(route);
                    break;
                case GoalState.Done:
                    Run(() => CollectPoints(name));
                    break;
                // ignore a second press right after the one that collected the points
                case GoalState.Collected when RootView.Screen!.Time.Real - collectedAt < DoubleClickSeconds:
                    break;
                case GoalState.Collected:
                    Game.Events.Log($"ALREADY_CLAIMED_{log}_POINTS");
                    Game.Dialogs.ShowAssistantToast(Refusals.GoalIsCollected);
                    break;
            }
        };

    async Task CollectPoints(string name)
    {
        string log = name.ToUpperInvariant();
        Game.Events.Log(goals.CanCollectKit ? $"CLAIM_{log}_WITHOUT_KIT" : $"CLAIM_{log}_POINTS");
        if (goals.CanCollectKit)
        {
            Track(name + "_points");
            Game.Dialogs.ShowAssistantToast(Refusals.KitIsFull);
            return;
        }
        Track(name == "F5" ? "claim_button_clicked_points" : name + "_points_with_kit");
        if (await Request(ApiHelper.CollectGoalPoints(name.ToLowerInvariant())) != null)
        {
            Game.Audio.PlayOneShot(Sounds.Coins);
            Game.Dialogs.ShowAssistantToast("Claimed!");
            collectedAt = RootView.Screen!.Time.Real;
        }
        // refresh even after a refusal, because a new day with new goals may have started
        Refresh();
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
            Game.Events.Log("COLLECT_KIT_CLICKED");
            popup.ClosePopup();
            Run(OpenKit);
        };
    }

    async Task OpenKit()
    {
        var kit = await Request(
            ApiHelper.CollectGoalKit(goals.Kit.Id),
            loading: KitOpening.OpeningMessage,
            refused: answer =>
            {
                Game.Dialogs.ShowToast(answer);
                if (answer.Status == ResponseStatus.TooManyCoachCards)
                    CloseAndOpen(new ToPersonalCoach());
                else
                    Refresh();
            }
        );
        if (kit == null)
            return;
        // stay open if other goals can be collected now that the kit is empty again, except in the tutorial, which
        // continues on the home page
        if (CanCollectOthers && !Args.IsFromTutorial)
            Refresh();
        else
            Close();
        Game.Run(() => Game.OpenKit(kit, KitTiers.Of(goals.Kit.Id)));
    }

    bool CanCollectOthers =>
        Array.Exists(
            [goals.FiveOverGoalState, goals.GymGoalState, goals.TrainingGoalState, goals.LineupGoalState],
            state => state == (int)GoalState.Done
        );

    void CloseAndOpen(Route route)
    {
        Close();
        Game.Go(route);
    }
}
