namespace Vantrel.Game;

/// <summary>
/// The largest panel on the home page, with a button that starts a five-over match. Also shows how many more wins the
/// manager needs for the daily reward.
/// </summary>
public sealed class FiveOverPanel : PressableArea
{
    const float FullHeight = 238;
    const float LowHeight = 154;
    const float FullButtonWidth = 290;
    const float LowButtonWidth = 214;

    readonly Label goal = new("", TextStyles.Note.WithColor(Palette.Text));
    readonly StepProgress winSteps = new() { Height = 42 };
    readonly DrawnNode reward;
    readonly Row wins;
    readonly CountdownTimer timer = new(TextStyles.SmallFigure.WithSize(21).FixedDigits) { ShowsDays = false };
    readonly Row resetCountdown;
    readonly GroundPanel panel;
    readonly Column texts;
    readonly Row footer;
    bool paysCoachCard;
    PlayerAppearance batsman = Shirts.All[0].CreateAppearance();

    public FiveOverPanel()
    {
        Corner = Space.Corner;
        reward = new(DrawReward) { Width = 48, Height = 48 };
        wins = new Row { Gap = Space.Small, Children = [winSteps, reward] };
        footer = new Row { Gap = Space.Medium, Children = [PlayButton] };
        texts = new Column
        {
            Width = 400,
            Gap = Space.Tiny,
            Children = [new Label("Five-over match", TextStyles.BigTitle) { Shadow = true }, goal, wins, footer],
        };
        panel = new GroundPanel
        {
            Shade = .75f,
            Height = FullHeight,
            Padding = new Inset(Space.Medium + 4, 12),
            Background = DrawBatsman,
            Children = [texts],
        };
        resetCountdown = new Row
        {
            Gap = Space.Tiny,
            Children = [new IconView(Icon.ClockOutline, Palette.Muted, 24), timer],
        };
        Children = [panel, resetCountdown];
        PlaceTimer();
    }

    public Button PlayButton { get; } =
        new("Play now")
        {
            Name = nameof(PlayButton),
            Icon = Icon.Play,
            Width = FullButtonWidth,
            Height = 78,
        };

    /// <summary>
    /// Whether to use the flatter layout, with the day's wins beside the button. It leaves more room for the rest of
    /// the home page.
    /// </summary>
    public bool IsLow
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            goal.Active = !value;
            panel.Height = value ? LowHeight : FullHeight;
            PlayButton.Width = value ? LowButtonWidth : FullButtonWidth;
            PlaceTimer();
            if (value)
                footer.Add(wins);
            else
                texts.Add(wins, at: texts.Children.Count - 1);
            panel.Invalidate();
        }
    }

    /// <summary>
    /// Places the timer above the batsman or, in the flatter layout, between the title and the batsman.
    /// </summary>
    void PlaceTimer()
    {
        if (IsLow)
        {
            resetCountdown.Anchor = new(0, 0);
            resetCountdown.Shift = new(364, 24);
        }
        else
        {
            resetCountdown.Anchor = new(1, 0);
            resetCountdown.Shift = new(-Space.Medium, Space.Medium);
        }
    }

    public void Show(DashboardData data)
    {
        int winCount = Math.Min(data.LadderGoalWins, data.LadderGoalTarget);
        ShowWins(winCount, data.LadderGoalTarget);
        paysCoachCard = data.HasCoachCardGoal;
        reward.Invalidate();
        goal.Text = DescribeGoal(winCount, data);
        timer.Show(data.IsLadderGoalDaily ? data.SecondsUntilTomorrow : 0);
        resetCountdown.Active = timer.Active;
        UpdateKit(data);
    }

    void ShowWins(int winCount, int target)
    {
        // new wins are ticked off with an animation, but those from before the panel was first shown are not
        if (winSteps.Total == 0)
            winSteps.DoneCount = winCount;
        else if (winSteps.DoneCount != winCount)
            winSteps.AnimateTo(winCount);
        winSteps.Total = target;
        winSteps.Width = Math.Min(170, 40 * target);
        wins.Active = target > 0;
    }

    string DescribeGoal(int winCount, DashboardData data)
    {
        int missingWins = data.LadderGoalTarget - winCount;
        if (data.LadderGoalTarget == 0)
            return "Five overs a side, with you as captain";
        if (missingWins == 0)
            return "Today's goal reached. Well played!";
        if (paysCoachCard)
            return "Each win earns a coach card";
        string wins = winCount == 0 ? $"{missingWins}" : $"{missingWins} more";
        string bonus = data.IsLadderGoalDaily ? "today's bonus" : "a bonus";
        return $"Win {wins} on the ladder for {bonus}";
    }

    /// <summary>Draws the batsman in the club's shirt.</summary>
    void UpdateKit(DashboardData data)
    {
        var ownSide = data.CurrentOrNextMatch.SidesOf(data.Team.Id).Own;
        var appearance = Shirts.Of(ownSide.ShirtType).CreateAppearance();
        if (appearance == batsman)
            return;
        batsman = appearance;
        panel.Invalidate();
    }

    /// <summary>
    /// Draws a batsman who has just hit the ball, in front of the stumps. In the flatter layout, both are smaller.
    /// </summary>
    void DrawBatsman(SKCanvas canvas, SKRect area)
    {
        float scale = area.Height / FullHeight;
        float stumpsX = area.Right - 274 * scale;
        float batsmanX = area.Right - 184 * scale;
        Equipment.DrawStumps(canvas, stumpsX, area.Bottom - 26 * scale, 98 * scale);
        Athlete.Draw(canvas, batsmanX, area.Bottom - 22 * scale, 222 * scale, batsman, Pose.CoverDrive);
    }

    void DrawReward(SKCanvas canvas, SKRect area)
    {
        if (paysCoachCard)
            CoachCard.Draw(canvas, area.MidX, area.MidY, area.Height, 4, "");
        else
            Coins.DrawMoney(canvas, area.MidX, area.MidY, area.Height);
    }
}
