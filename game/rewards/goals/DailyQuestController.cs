namespace Vantrel.Game;

[Page(PageNames.DailyQuest, "Daily goals", Icon.BullseyeArrow, Place = PagePlace.Above)]
public sealed record ToDailyQuest(bool IsFromFtue = false) : Route;

/// <summary>Shows the daily goals. Completed goals are collected here, and the others lead to the pages on which they can be completed.</summary>
public sealed class DailyQuestController : BaseController<DailyQuestView, ToDailyQuest>
{
    /// <summary>
    /// The preference that stores the next hint for a new manager: 1 explains how a goal is collected, 2 how the kit is opened, and 3 where the next goal
    /// begins.
    /// </summary>
    const string NextHint = "quest_step";

    /// <summary>The seconds after collecting points in which another press counts as a double click, and is ignored.</summary>
    const double Impatience = .5;

    DailyQuestData goals = new();
    double collectedAt = double.MinValue;

    protected override void Start()
    {
        View.Shirt = Game.Shirt;
        View.Kit.Pressed = ShowKit;
        View.WeekButton.Pressed = () => Game.Go(new ToDailyReward());
        WireGoal(View.Gym, "Gym", () => goals.CanCollectGymPoints, () => new ToGym());
        WireGoal(View.Training, "Training", () => goals.CanCollectTrainingPoints, () => new ToTraining());
        WireGoal(View.SetLineup, "SetLineup", () => goals.CanCollectSetlineupPoints, () => WayToLineup);
        View.Match.GoButton.Pressed = () =>
        {
            Track("go_button_clicked");
            Leave(new ToHome(ShowHandPointerViaDailyQuest: true));
        };
        View.Match.CollectButton.Pressed = () => Run(() => Collect("F5"));
        View.Match.CollectButton.Denied = () =>
        {
            Game.Events.Log(goals.CanCollectKit ? "CLAIM_F5_WITHOUT_KIT" : "ALREADY_CLAIMED_F5_POINTS");
            if (goals.CanCollectKit) Track("claim_button_clicked_points_with_kit");
        };
        View.Match.TimeHasCome = View.Event.TimeHasCome = Look;
        View.Event.Pressed = () => Game.Dialogs.Tell(goals.LiveOps.TooltipHeader, goals.LiveOps.TooltipText);
        View.Views.Changed += tab =>
        {
            if (tab == 1 && Game.Manager.ManagerLevel < AchievementsPage.Level) Game.Events.Log("ACHIEVEMENTS_LOCK_MSG_SEEN");
        };
        FollowOwn(LookAtAll);
    }

    void LookAtAll()
    {
        Look();
        Load(View.Views[1], ApiHelper.GetActiveAchievements(), page =>
        {
            View.Achievements.Show(page.UserAchievements, AchievementUse.Look);
            foreach (var row in View.Achievements.Rows) row.Pressed = () => Game.Go(new ToReputation());
        });
    }

    /// <summary>
    /// The page to set a line-up on: of the five-over team for a manager without a league, else of the next match. The line-up of a live match can't be
    /// changed, so the list of matches is opened then.
    /// </summary>
    Route WayToLineup => Game.Home.Data?.CurrentlyPlayingMatch switch
    {
        { Id: < 1 } => new ToF5Lineup(),
        { IsLive: false, Id: var next } => new ToSetOrder(next),
        _ => new ToTeamMatches(),
    };

    void Look() => Load(View.Views[0], ApiHelper.DailyQuest(), data =>
    {
        goals = data;
        View.Show(goals, Game.Manager.ManagerLevel, Features.LevelOf(Feature.Training, Game.Manager.SubTutorialType));
        if (Args.IsFromFtue) ShowHint();
    });

    void Track(string action) => Game.Events.Log($"quests {action}");

    void ShowHint()
    {
        int next = Game.Preferences.GetInt(NextHint, 1);
        var match = (GoalState)goals.CanCollectF5Points;
        if (next <= 2 && goals.CanCollectKit) Lead(RewardLessons.FirstKit, ftueStep: 9, then: 3);
        else if (next == 1 && match == GoalState.Done) Lead(RewardLessons.FirstReward, ftueStep: 8, then: 2);
        else if (next == 3 && match == GoalState.ToDo) Lead(RewardLessons.NextReward, ftueStep: 8, then: 2);
    }

    void Lead(Lesson<DailyQuestView> lesson, int ftueStep, int then)
    {
        Game.Told.Add(NextHint);
        Game.Preferences.SetInt(NextHint, then);
        Teach(lesson, View, () => Game.Events.MarkFtueStep(ftueStep));
    }

    void WireGoal(GoalTile tile, string name, Func<int> state, Func<Route> way) => tile.Pressed = () =>
    {
        string log = name.ToUpperInvariant();
        var there = way();
        if (Game.OpensAt(Routes.PageOf(there).Feature) is { } level)
        {
            Game.Events.Log($"{log}_LOCK_MSG_SEEN");
            Game.Dialogs.ShowBubbleToast($"{Routes.PageOf(there).Title} unlocks at Manager Level {level}!");
            return;
        }
        switch ((GoalState)state())
        {
            case GoalState.ToDo:
                string redirection = $"REDIRECT_TO_{(there is ToSetOrder or ToTeamMatches or ToF5Lineup ? "SETORDER" : log)}_FROM_QUEST";
                Game.Events.Log(redirection);
                Track(redirection.ToLowerInvariant());
                Game.Go(there);
                break;
            case GoalState.Done: Run(() => Collect(name)); break;
            // a second press, right after the one that has collected the points
            case GoalState.Collected when Page.Screen!.Time.Real - collectedAt < Impatience: break;
            case GoalState.Collected:
                Game.Events.Log($"ALREADY_CLAIMED_{log}_POINTS");
                Game.Dialogs.ShowBubbleToast(Refusals.GoalIsCollected);
                break;
        }
    };

    async Task Collect(string name)
    {
        string log = name.ToUpperInvariant();
        Game.Events.Log(goals.CanCollectKit ? $"CLAIM_{log}_WITHOUT_KIT" : $"CLAIM_{log}_POINTS");
        if (goals.CanCollectKit)
        {
            Track(name + "_points");
            Game.Dialogs.ShowBubbleToast(Refusals.KitIsFull);
            return;
        }
        Track(name == "F5" ? "claim_button_clicked_points" : name + "_points_with_kit");
        if (await Request(ApiHelper.DailyQuestClaimPoints(name.ToLowerInvariant())) != null)
        {
            Game.Audio.PlayOneShot(Sounds.Coins);
            Game.Dialogs.ShowBubbleToast("Claimed!");
            collectedAt = Page.Screen!.Time.Real;
        }
        // also after a refusal, as a new day with new goals may have begun
        Look();
    }

    /// <summary>Shows the contents of the kit, and a button to open it if it is full.</summary>
    void ShowKit()
    {
        Game.Events.Log("CLAIM_KIT_CLICKED");
        Track("claim_kit_clicked");
        var popup = Show(KitPopup.OfGoals(goals.CardData, goals.DivisionName, goals.CanCollectKit));
        if (!goals.CanCollectKit) return;
        if (Args.IsFromFtue) Game.Assistant.PointAt(popup.Buy, Direction.Left);
        popup.Buy.Pressed = () =>
        {
            Game.Events.Log("COLLECT_KIT_CLICKED");
            popup.Leave();
            Run(OpenKit);
        };
    }

    async Task OpenKit()
    {
        var kit = await Request(ApiHelper.DailyQuestClaimChest(goals.CardData.Id), loading: KitOpening.OnItsWay, refused: answer =>
        {
            Game.Dialogs.ShowToast(answer);
            if (answer.Status == AnswerStatus.TooManyCoachCards) Leave(new ToPersonalCoach());
            else Look();
        });
        if (kit == null) return;
        // stays open if other goals can be collected now, which the full kit prevented; newcomers are guided on from the home page
        if (OthersWait && !Args.IsFromFtue) Look();
        else Close();
        Game.Run(() => Game.OpenKit(kit, KitTiers.Of(goals.CardData.Id)));
    }

    bool OthersWait => Array.Exists(
        [goals.CanCollectF5Points, goals.CanCollectGymPoints, goals.CanCollectTrainingPoints, goals.CanCollectSetlineupPoints],
        state => state == (int)GoalState.Done);

    void Leave(Route there)
    {
        Close();
        Game.Go(there);
    }
}
