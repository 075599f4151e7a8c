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

    readonly Label goal = new("", TextStyles.Note.In(Palette.Text));
    readonly StepProgress winSteps = new() { Height = 42 };
    readonly DrawnNode reward;
    readonly Row wins;
    readonly CountdownTimer timer = new(TextStyles.SmallFigure.Sized(21).FixedDigits) { ShowDaysFormat = false };
    readonly Row resetCountdown;
    readonly GroundPanel panel;
    readonly Column texts;
    readonly Row footer;
    bool rewardsCard;
    PlayerAppearance player = Shirts.All[0].Appearance();

    public FiveOverPanel()
    {
        Corner = Space.Corner;
        reward = new(DrawReward) { Width = 48, Height = 48 };
        wins = new Row { Gap = Space.Small, Children = [winSteps, reward] };
        resetCountdown = new Row
        {
            Gap = Space.Tiny,
            Children = [new IconView(Icon.ClockOutline, Palette.Muted, 24), timer],
        };
        PlaceTimer();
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
            Background = (canvas, r) =>
            {
                float size = r.Height / FullHeight;
                Equipment.DrawStumps(canvas, r.Right - 274 * size, r.Bottom - 26 * size, 98 * size);
                Athlete.Draw(canvas, r.Right - 184 * size, r.Bottom - 22 * size, 222 * size, player, Pose.CoverDrive);
            },
            Children = [texts],
        };
        Add(panel);
        Add(resetCountdown);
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
        int dailyLimit = data.LadderGoalTarget;
        int won = Math.Min(data.LadderGoalWins, dailyLimit);
        // new wins are ticked off with an animation, but those from before the panel was first shown are not
        if (winSteps.Total == 0)
            winSteps.DoneCount = won;
        else if (winSteps.DoneCount != won)
            winSteps.AnimateTo(won);
        winSteps.Total = dailyLimit;
        winSteps.Width = Math.Min(170, 40 * dailyLimit);
        wins.Active = dailyLimit > 0;
        rewardsCard = data.LadderGoalRewardType == "pcc";
        goal.Text =
            dailyLimit == 0 ? "Five overs a side, with you as captain"
            : won == dailyLimit ? "Today's goal reached. Well played!"
            : rewardsCard ? "Each win earns a coach card"
            : $"Win {dailyLimit - won} {(won == 0 ? "" : "more ")}on the ladder for {(data.IsLadderGoalDaily ? "today's" : "a")} bonus";
        reward.Invalidate();
        timer.Show(data.IsLadderGoalDaily ? data.SecondsUntilTomorrow : 0);
        resetCountdown.Active = timer.Active;
        UpdateKit(data);
    }

    /// <summary>Draws the batsman in the club's shirt.</summary>
    void UpdateKit(DashboardData data)
    {
        var appearance = Shirts.Of(data.CurrentOrNextMatch.SidesOf(data.Team.Id).Own.ShirtType).Appearance();
        if (appearance == player)
            return;
        player = appearance;
        panel.Invalidate();
    }

    void DrawReward(SKCanvas canvas, SKRect r)
    {
        if (rewardsCard)
            CoachCard.Draw(canvas, r.MidX, r.MidY, r.Height, 4, "");
        else
            Coins.DrawMoney(canvas, r.MidX, r.MidY, r.Height);
    }
}
