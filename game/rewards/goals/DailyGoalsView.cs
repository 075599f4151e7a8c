namespace Vantrel.Game;

/// <summary>Shows the daily goals and the kit that they fill, and on a second tab the active achievements.</summary>
public sealed class DailyGoalsView : PopupView
{
    public readonly Tabs Tabs = new(("Goals", Icon.BullseyeArrow), ("Achievements", Icon.Medal));
    public readonly KitGoal Kit = new();
    public readonly GoalTile Gym,
        Training,
        SetLineup;
    public readonly MatchGoal Match = new();
    public readonly EventGoal Event = new();
    public readonly AchievementList Achievements = new();

    /// <summary>Leads to the rewards for playing every day.</summary>
    public readonly IconButton WeekButton = new(Icon.CalendarStar);

    readonly EmptyList locked = new(
        $"Achievements unlock at manager level {AchievementsPage.UnlockLevel}. Every win brings you closer!",
        sign: Icon.Medal,
        large: true
    )
    {
        Anchor = new(.5f, .42f),
    };

    public DailyGoalsView()
    {
        Gym = new("Gym", (canvas, r) => GoalScene.DrawGym(canvas, r, PlayerKit.Appearance()));
        Training = new("Training", (canvas, r) => GoalScene.DrawTraining(canvas, r, PlayerKit.Appearance(1)));
        SetLineup = new("Line-up", (canvas, r) => GoalScene.DrawLineup(canvas, r, PlayerKit));
    }

    /// <summary>The shirt that the players in the pictures wear.</summary>
    public Shirt PlayerKit { get; set; } = Shirts.All[0];

    public override bool ReturnsWithPage => true;

    /// <summary>
    /// Keyboard navigation starts at the first reward that can be collected, or else at the match goal.
    /// </summary>
    protected override Node? TabStartsAfter =>
        Kit.OpenButton.Active ? Tabs
        : Gym.CanCollect ? Kit
        : Training.CanCollect ? Gym
        : SetLineup.CanCollect ? Training
        : Match.HasAction ? SetLineup
        : base.TabStartsAfter;

    protected override Node Build()
    {
        var switcher = Tabs.CreateContents(
            new Column
            {
                Grow = 1,
                Gap = Space.Medium,
                Children =
                [
                    Kit,
                    new Row
                    {
                        Gap = Space.Small,
                        Align = Align.Stretch,
                        Children = [Gym, Training, SetLineup],
                    },
                    Match,
                    Event,
                ],
            },
            new Node { Children = [Achievements, locked] }
        );
        return new Sheet(
            new Row
            {
                Grow = 1,
                Gap = Space.Medium,
                Children = [new Label("Daily goals", TextStyles.Title) { Grow = 1 }, WeekButton],
            },
            CloseButton,
            Tabs,
            switcher
        );
    }

    public void Show(DailyQuestData goals, int managerLevel, int trainingLevel)
    {
        var focusedGoal = Screen?.Focus.Node as GoalTile is { CanCollect: true } tile ? tile : null;
        Kit.Show(goals);
        bool hasAchievements = managerLevel >= AchievementsPage.UnlockLevel;
        Achievements.Active = hasAchievements;
        locked.Active = !hasAchievements;
        Tabs.ShowLock(1, !hasAchievements);
        Gym.Show(
            (GoalState)goals.GymGoalState,
            goals.GymPoints,
            goals.CanCollectKit,
            goals.RequiredGymSessions == 0 ? "All fit" : $"{goals.GymSessionCount}/{goals.RequiredGymSessions}",
            managerLevel > 2 ? null : 3
        );
        Training.Show(
            (GoalState)goals.TrainingGoalState,
            goals.TrainingPoints,
            goals.CanCollectKit,
            opensAt: managerLevel >= trainingLevel ? null : trainingLevel
        );
        SetLineup.Show((GoalState)goals.LineupGoalState, goals.SetLineupPoints, goals.CanCollectKit);
        Match.Show(goals, managerLevel);
        Event.Show(goals.Event);
        // if the focused goal has just been collected, clear the focus, so that the next key press selects a goal that
        // can still be collected
        if (focusedGoal is { CanCollect: false })
            Screen!.Focus.Set(null);
    }
}
