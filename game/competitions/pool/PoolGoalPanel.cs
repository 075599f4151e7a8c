namespace Vantrel.Game;

/// <summary>Shows today's goal with its progress and its reward, or the time until the next one.</summary>
public sealed class PoolGoalPanel : Panel
{
    readonly Label kind = new("", TextStyles.Label.In(Palette.Gold));
    readonly Label upcoming = new("", TextStyles.Note) { Grow = 1 };
    readonly Label title = new("", TextStyles.Name);
    readonly Label task = new("", TextStyles.Note.In(Palette.Text));
    readonly Label counter = new("", TextStyles.SmallFigure.In(Palette.Gold));
    readonly CountdownTimer timer = new(TextStyles.SmallFigure.In(Palette.Muted));
    readonly IconBadge sign = new(Icon.BullseyeArrow, Palette.Orange, 72);
    readonly Bar bar = new(0, Palette.Gold) { Grow = 1 };
    readonly Amount reward = new(Currency.Money, "", TextStyles.Figure);
    readonly Amount coins = new(Currency.Glintcoins, "", TextStyles.Figure);

    public PoolGoalPanel()
    {
        Add(
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    sign,
                    new Column
                    {
                        Grow = 1,
                        Gap = Space.Tiny,
                        Children =
                        [
                            new Row { Gap = Space.Medium, Children = [kind, timer, upcoming] },
                            title,
                            task,
                            new Row { Gap = Space.Medium, Children = [bar, counter] },
                        ],
                    },
                    reward,
                    coins,
                    CollectButton,
                ],
            }
        );
    }

    /// <summary>Called when the next goal is available.</summary>
    public Action? CountdownCompleted
    {
        set => timer.TimerCompleteCallback = value;
    }

    /// <summary>Opens the popup in which the reward is collected.</summary>
    public Button CollectButton { get; } =
        new("Collect", ButtonKind.Gold) { Name = nameof(CollectButton), Small = true };

    public void Show(PoolGoalProgress quest)
    {
        CollectButton.Active =
            quest is { HasGoal: true, RequiredProgress: > 0 } && quest.CurrentProgress >= quest.RequiredProgress;
        sign.Active = !CollectButton.Active;
        Active = quest.ShowGoal && quest.RequiredProgress != -1;
        kind.Text = quest.HasGoal ? "Daily goal" : "Next goal in";
        title.Text = quest.Name;
        task.Text = quest.Description;
        upcoming.Text = quest is { HasGoal: true, NextGoalName: { } next } ? $"Next: {next}" : "";
        timer.Show(quest.SecondsUntilNextGoal);
        bar.Active = quest.ShowBar;
        counter.Active = quest.ShowCounter;
        bar.FillTo(quest.FillFraction);
        counter.Text = $"{quest.CurrentProgress}/{quest.RequiredProgress}";
        reward.Text = Format.Money(quest.MoneyReward);
        reward.Active = quest.MoneyReward > 0;
        coins.Text = $"{quest.GlintcoinsReward}";
        coins.Active = quest.GlintcoinsReward > 0;
    }
}

/// <summary>Shows the next large reward for wins in the pool, and the time until the count of wins is reset.</summary>
public sealed class MegaRewardPanel : Panel
{
    readonly Picture picture = new("", 120);
    readonly Paragraph text = new("", TextStyles.SmallName) { MaxLines = 2 };
    readonly CountdownTimer timer = new(TextStyles.SmallFigure);

    public MegaRewardPanel()
    {
        Tone = Tone.Gold;
        Grow = 1;
        Justify = .5f;
        Add(
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    picture,
                    new Column
                    {
                        Grow = 1,
                        Gap = Space.Tiny,
                        Children =
                        [
                            new Label("Mega reward", TextStyles.Label.In(Palette.Text)),
                            text,
                            new Row
                            {
                                Gap = Space.Tiny,
                                Children = [new IconView(Icon.ClockOutline, Palette.Text, 24), timer],
                            },
                        ],
                    },
                ],
            }
        );
    }

    /// <summary>Called when the count of wins has been reset.</summary>
    public Action? CountdownCompleted
    {
        set => timer.TimerCompleteCallback = value;
    }

    public void Show(FiveOverPoolPage page)
    {
        Active = page.NextMegaRewardIndex != -1;
        picture.Source = page.MegaRewardImageUrl;
        text.Text = page.MegaRewardText;
        timer.Show(page.SecondsUntilReset);
    }
}
