namespace Vantrel.Game;

/// <summary>Shows the daily goals and the kit that they fill, and on a second tab the active achievements.</summary>
public sealed class DailyGoalsView : PopupView
{
    public const int GoalsTab = 0;
    public const int AchievementsTab = 1;

    /// <summary>The manager level that unlocks the gym goal.</summary>
    const int GymLevel = 3;

    public readonly Tabs Tabs = new(("Goals", Icon.BullseyeArrow), ("Achievements", Icon.Medal));
    public readonly KitGoal Kit = new();
    public readonly GoalTile Gym;
    public readonly GoalTile Training;
    public readonly GoalTile SetLineup;
    public readonly MatchGoal Match = new();
    public readonly EventGoal Event = new();
    public readonly AchievementList Achievements = new();

    /// <summary>Leads to the rewards for playing every day.</summary>
    public readonly IconButton WeekButton = new(Icon.CalendarStar);

    readonly EmptyList lockedNote = new(
        $"Achievements unlock at manager level {AchievementsPage.UnlockLevel}. Every win brings you closer!",
        sign: Icon.Medal,
        large: true
    )
    {
        Anchor = new(.5f, .42f),
    };

    public DailyGoalsView()
    {
        Gym = new("Gym", (canvas, area) => GoalScene.DrawGym(canvas, area, PlayerKit.CreateAppearance()));
        Training = new("Training", (canvas, area) =>
            GoalScene.DrawTraining(canvas, area, PlayerKit.CreateAppearance(1))
        );
        SetLineup = new("Line-up", (canvas, area) => GoalScene.DrawLineup(canvas, area, PlayerKit));
    }

    /// <summary>The shirt that the players in the pictures wear.</summary>
    public Shirt PlayerKit { get; set; } = Shirts.All[0];

    /// <summary>
    /// Whether nothing in the popup can be pressed. The popup itself still keeps presses from the page below it.
    /// </summary>
    public bool IsLocked
    {
        set => Content.IgnoresInput = value;
    }

    public override bool ReturnsWithPage => true;

    /// <summary>
    /// Keyboard navigation starts at the first reward that can be collected, or else at the match goal.
    /// </summary>
    protected override Node? TabStartsAfter
    {
        get
        {
            if (Kit.OpenButton.Active)
                return Tabs;
            if (Gym.CanCollect)
                return Kit;
            if (Training.CanCollect)
                return Gym;
            if (SetLineup.CanCollect)
                return Training;
            return Match.HasAction ? SetLineup : base.TabStartsAfter;
        }
    }

    protected override Node Build()
    {
        var tiles = new Row
        {
            Gap = Space.Small,
            Align = Align.Stretch,
            Children = [Gym, Training, SetLineup],
        };
        var goals = new Column
        {
            Grow = 1,
            Gap = Space.Medium,
            Children = [Kit, tiles, Match, Event],
        };
        var achievements = new Node { Children = [Achievements, lockedNote] };
        var heading = new Row
        {
            Grow = 1,
            Gap = Space.Medium,
            Children = [new Label("Daily goals", TextStyles.Title) { Grow = 1 }, WeekButton],
        };
        return new Sheet(heading, CloseButton, Tabs, Tabs.CreateContents(goals, achievements));
    }

    public void Show(DailyQuestData goals, int managerLevel, int trainingLevel)
    {
        var focusedGoal = Screen?.Focus.Node as GoalTile;
        bool couldCollectFocusedGoal = focusedGoal is { CanCollect: true };
        Kit.Show(goals);
        ShowAchievementsLock(managerLevel < AchievementsPage.UnlockLevel);
        Gym.Show(
            (GoalState)goals.GymGoalState,
            goals.GymPoints,
            goals.CanCollectKit,
            goals.RequiredGymSessions == 0 ? "All fit" : $"{goals.GymSessionCount}/{goals.RequiredGymSessions}",
            lockedUntilLevel: managerLevel < GymLevel ? GymLevel : null
        );
        Training.Show(
            (GoalState)goals.TrainingGoalState,
            goals.TrainingPoints,
            goals.CanCollectKit,
            lockedUntilLevel: managerLevel < trainingLevel ? trainingLevel : null
        );
        SetLineup.Show((GoalState)goals.LineupGoalState, goals.SetLineupPoints, goals.CanCollectKit);
        Match.Show(goals, managerLevel);
        Event.Show(goals.Event);
        // if the focused goal has just been collected, clear the focus, so that the next key press selects a goal that
        // can still be collected
        if (couldCollectFocusedGoal && focusedGoal is { CanCollect: false })
            Screen!.Focus.Set(null);
    }

    void ShowAchievementsLock(bool isLocked)
    {
        Achievements.Active = !isLocked;
        lockedNote.Active = isLocked;
        Tabs.ShowLock(AchievementsTab, isLocked);
    }
}
