namespace Vantrel.Game;

[Page(PageNames.DailyQuest, "Daily goals", Icon.BullseyeArrow, Placement = PagePlacement.Popup)]
public sealed record ToDailyQuest(bool IsFromFtue = false) : Route;

/// <summary>Shows the daily goals. Completed goals are collected here, and the others lead to the pages on which they can be completed.</summary>
public sealed class DailyQuestController : BaseController<DailyQuestView, ToDailyQuest>
{
    /// <summary>
    /// The preference that stores the next hint for a new manager: 1 explains how a goal is collected, 2 how the kit is opened, and 3 where the next goal
    /// begins.
    /// </summary>
    const string NextHintKey = "quest_step";

    /// <summary>For this many seconds after points are collected, another press counts as a double click and is ignored.</summary>
    const double DoubleClickSeconds = .5;

    DailyQuestData goals = new();
    double collectedAt = double.MinValue;

    protected override void OnStart()
    {
        View.PlayerKit = Game.Kit;
        View.Kit.Pressed = ShowKit;
        View.WeekButton.Pressed = () => Game.Go(new ToDailyReward());
        WireGoal(View.Gym, "Gym", () => goals.CanCollectGymPoints, () => new ToGym());
        WireGoal(View.Training, "Training", () => goals.CanCollectTrainingPoints, () => new ToTraining());
        WireGoal(View.SetLineup, "SetLineup", () => goals.CanCollectSetlineupPoints, () => LineupRoute);
        View.Match.GoButton.Pressed = () =>
        {
            Track("go_button_clicked");
            CloseAndOpen(new ToHome(ShowHandPointerViaDailyQuest: true));
        };
        View.Match.CollectButton.Pressed = () => Run(() => CollectPoints("F5"));
        View.Match.CollectButton.DisabledPressed = () =>
        {
            Game.Events.Log(goals.CanCollectKit ? "CLAIM_F5_WITHOUT_KIT" : "ALREADY_CLAIMED_F5_POINTS");
            if (goals.CanCollectKit) Track("claim_button_clicked_points_with_kit");
        };
        View.Match.CountdownCompleted = View.Event.CountdownCompleted = Refresh;
        View.Event.Pressed = () => Game.Dialogs.ShowMessage(goals.LiveOps.TooltipHeader, goals.LiveOps.TooltipText);
        View.Tabs.Changed += tab =>
        {
            if (tab == 1 && Game.Manager.ManagerLevel < AchievementsPage.UnlockLevel) Game.Events.Log("ACHIEVEMENTS_LOCK_MSG_SEEN");
        };
        AutoRefresh(RefreshAll);
    }

    void RefreshAll()
    {
        Refresh();
        Load(View.Tabs[1], ApiHelper.GetActiveAchievements(), page =>
        {
            View.Achievements.Show(page.UserAchievements, AchievementUse.Look);
            foreach (var row in View.Achievements.Rows) row.Pressed = () => Game.Go(new ToReputation());
        });
    }

    /// <summary>
    /// The page on which the manager sets a line-up: the five-over team's if they have no league yet, otherwise the next match's. While a match is live,
    /// its line-up can't be changed, so the page is the list of matches.
    /// </summary>
    Route LineupRoute => Game.Home.Data?.CurrentlyPlayingMatch switch
    {
        { Id: < 1 } => new ToF5Lineup(),
        { IsLive: false, Id: var next } => new ToLineup(next),
        _ => new ToTeamMatches(),
    };

    void Refresh() => Load(View.Tabs[0], ApiHelper.DailyQuest(), data =>
    {
        goals = data;
        View.Show(goals, Game.Manager.ManagerLevel, Features.LevelOf(Feature.Training, Game.Manager.SubTutorialType));
        if (Args.IsFromFtue) ShowHint();
    });

    void Track(string action) => Game.Events.Log($"quests {action}");

    void ShowHint()
    {
        int next = Game.Preferences.GetInt(NextHintKey, 1);
        var match = (GoalState)goals.CanCollectF5Points;
        if (next <= 2 && goals.CanCollectKit) TeachStep(RewardLessons.FirstKit, ftueStep: 9, nextHint: 3);
        else if (next == 1 && match == GoalState.Done) TeachStep(RewardLessons.FirstReward, ftueStep: 8, nextHint: 2);
        else if (next == 3 && match == GoalState.ToDo) TeachStep(RewardLessons.NextReward, ftueStep: 8, nextHint: 2);
    }

    void TeachStep(Lesson<DailyQuestView> lesson, int ftueStep, int nextHint)
    {
        Game.SeenHints.Add(NextHintKey);
        Game.Preferences.SetInt(NextHintKey, nextHint);
        Teach(lesson, View, () => Game.Events.MarkFtueStep(ftueStep));
    }

    void WireGoal(GoalTile tile, string name, Func<int> state, Func<Route> createRoute) => tile.Pressed = () =>
    {
        string log = name.ToUpperInvariant();
        var route = createRoute();
        if (Game.LockedUntilLevel(Routes.PageOf(route).Feature) is { } level)
        {
            Game.Events.Log($"{log}_LOCK_MSG_SEEN");
            Game.Dialogs.ShowAssistantToast($"{Routes.PageOf(route).Title} unlocks at Manager Level {level}!");
            return;
        }
        switch ((GoalState)state())
        {
            case GoalState.ToDo:
                string redirection = $"REDIRECT_TO_{(route is ToLineup or ToTeamMatches or ToF5Lineup ? "SETORDER" : log)}_FROM_QUEST";
                Game.Events.Log(redirection);
                Track(redirection.ToLowerInvariant());
                Game.Go(route);
                break;
            case GoalState.Done: Run(() => CollectPoints(name)); break;
            // ignores a second press right after the one that collected the points
            case GoalState.Collected when RootView.Screen!.Time.Real - collectedAt < DoubleClickSeconds: break;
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
        if (await Request(ApiHelper.CollectQuestPoints(name.ToLowerInvariant())) != null)
        {
            Game.Audio.PlayOneShot(Sounds.Coins);
            Game.Dialogs.ShowAssistantToast("Claimed!");
            collectedAt = RootView.Screen!.Time.Real;
        }
        // also after a refusal, as a new day with new goals may have begun
        Refresh();
    }

    /// <summary>Shows the contents of the kit, and a button to open it if it is full.</summary>
    void ShowKit()
    {
        Game.Events.Log("CLAIM_KIT_CLICKED");
        Track("claim_kit_clicked");
        var popup = Show(KitPopup.OfGoals(goals.CardData, goals.DivisionName, goals.CanCollectKit));
        if (!goals.CanCollectKit) return;
        if (Args.IsFromFtue) Game.Assistant.PointAt(popup.BuyButton, Direction.Left);
        popup.BuyButton.Pressed = () =>
        {
            Game.Events.Log("COLLECT_KIT_CLICKED");
            popup.ClosePopup();
            Run(OpenKit);
        };
    }

    async Task OpenKit()
    {
        var kit = await Request(ApiHelper.CollectQuestKit(goals.CardData.Id), loading: KitOpening.OpeningMessage, refused: answer =>
        {
            Game.Dialogs.ShowToast(answer);
            if (answer.Status == ResponseStatus.TooManyCoachCards) CloseAndOpen(new ToPersonalCoach());
            else Refresh();
        });
        if (kit == null) return;
        // stays open if the manager can collect other goals now that the kit isn't full; newcomers are guided from the home page
        if (CanCollectOthers && !Args.IsFromFtue) Refresh();
        else Close();
        Game.Run(() => Game.OpenKit(kit, KitTiers.Of(goals.CardData.Id)));
    }

    bool CanCollectOthers => Array.Exists(
        [goals.CanCollectF5Points, goals.CanCollectGymPoints, goals.CanCollectTrainingPoints, goals.CanCollectSetlineupPoints],
        state => state == (int)GoalState.Done);

    void CloseAndOpen(Route route)
    {
        Close();
        Game.Go(route);
    }
}
