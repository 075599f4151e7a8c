namespace Vantrel.Game;

/// <summary>Shows today's goal with its progress and its reward, or the time until the next one.</summary>
public sealed class PoolGoalPanel : Panel
{
    /// <summary>The required progress if the server offers no goals at all.</summary>
    const int NoGoals = -1;

    readonly Label kind = new("", TextStyles.Label.WithColor(Palette.Gold));
    readonly Label nextGoal = new("", TextStyles.Note) { Grow = 1 };
    readonly Label title = new("", TextStyles.Name);
    readonly Label task = new("", TextStyles.Note.WithColor(Palette.Text));
    readonly Label counter = new("", TextStyles.SmallFigure.WithColor(Palette.Gold));
    readonly CountdownTimer timer = new(TextStyles.SmallFigure.WithColor(Palette.Muted));
    readonly IconBadge sign = new(Icon.BullseyeArrow, Palette.Orange, 72);
    readonly Bar bar = new(0, Palette.Gold) { Grow = 1 };
    readonly Amount money = new(Currency.Money, "", TextStyles.Figure);
    readonly Amount glintcoins = new(Currency.Glintcoins, "", TextStyles.Figure);

    public PoolGoalPanel()
    {
        var details = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Children =
            [
                new Row { Gap = Space.Medium, Children = [kind, timer, nextGoal] },
                title,
                task,
                new Row { Gap = Space.Medium, Children = [bar, counter] },
            ],
        };
        Add(new Row { Gap = Space.Medium, Children = [sign, details, money, glintcoins, CollectButton] });
    }

    /// <summary>Called when the next goal is available.</summary>
    public Action? CountdownCompleted
    {
        set => timer.TimerCompleteCallback = value;
    }

    /// <summary>Opens the popup in which the reward is collected.</summary>
    public Button CollectButton { get; } =
        new("Collect", ButtonKind.Gold) { Name = nameof(CollectButton), Small = true };

    public void Show(PoolGoalProgress goal)
    {
        bool offersGoals = goal.RequiredProgress != NoGoals;
        Active = goal.ShowGoal && offersGoals;

        // between two goals, the panel only counts down to the next one
        bool isGoalOpen = goal.HasGoal;
        kind.Text = isGoalOpen ? "Daily goal" : "Next goal in";
        timer.Show(goal.SecondsUntilNextGoal);
        nextGoal.Text = isGoalOpen && goal.NextGoalName != null ? $"Next: {goal.NextGoalName}" : "";
        title.Text = goal.Name;
        task.Text = goal.Description;

        ShowProgress(goal, isGoalOpen);
        money.Text = Format.Money(goal.MoneyReward);
        money.Active = goal.MoneyReward > 0;
        glintcoins.Text = $"{goal.GlintcoinsReward}";
        glintcoins.Active = goal.GlintcoinsReward > 0;
    }

    /// <summary>Shows how far the goal has been reached. At the end, a button takes the place of the sign.</summary>
    void ShowProgress(PoolGoalProgress goal, bool isGoalOpen)
    {
        bar.Active = goal.ShowBar;
        bar.FillTo(goal.FillFraction);
        counter.Active = goal.ShowCounter;
        counter.Text = $"{goal.CurrentProgress}/{goal.RequiredProgress}";
        bool isComplete = goal.RequiredProgress > 0 && goal.CurrentProgress >= goal.RequiredProgress;
        bool canCollect = isGoalOpen && isComplete;
        CollectButton.Active = canCollect;
        sign.Active = !canCollect;
    }
}

/// <summary>Shows the next large reward for wins in the pool, and the time until the count of wins is reset.</summary>
public sealed class MegaRewardPanel : Panel
{
    /// <summary>The index of the next reward if there is none.</summary>
    const int NoReward = -1;

    readonly Picture picture = new("", 120);
    readonly Paragraph text = new("", TextStyles.SmallName) { MaxLines = 2 };
    readonly CountdownTimer timer = new(TextStyles.SmallFigure);

    public MegaRewardPanel()
    {
        Tone = Tone.Gold;
        Grow = 1;
        Justify = .5f;
        var title = new Label("Mega reward", TextStyles.Label.WithColor(Palette.Text));
        var countdown = new Row
        {
            Gap = Space.Tiny,
            Children = [new IconView(Icon.ClockOutline, Palette.Text, 24), timer],
        };
        var texts = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Children = [title, text, countdown],
        };
        Add(new Row { Gap = Space.Medium, Children = [picture, texts] });
    }

    /// <summary>Called when the count of wins has been reset.</summary>
    public Action? CountdownCompleted
    {
        set => timer.TimerCompleteCallback = value;
    }

    public void Show(FiveOverPoolPage page)
    {
        Active = page.NextMegaRewardIndex != NoReward;
        picture.Source = page.MegaRewardImageUrl;
        text.Text = page.MegaRewardText;
        timer.Show(page.SecondsUntilReset);
    }
}
