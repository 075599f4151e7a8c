/*
 * Draws two panels of the pool page, one for a daily goal and one for the large reward. The
 * constructors lay out the nodes once, and Show then changes their texts, fill and visibility, so
 * a panel can be shown again with new data. Neither panel loads anything: when a countdown ends,
 * it calls back whoever set Renewed or Restarted.
 */
namespace Vantrel.Game;

/// <summary>Shows today's goal with its progress and its reward, or the time until the next one.</summary>
public sealed class MissionPanel : Panel
{
    readonly Label kind = new("", Letter.Label.In(Palette.Gold)), upcoming = new("", Letter.Note) { Grow = 1 },
        title = new("", Letter.Name), task = new("", Letter.Note.In(Palette.Text)), counter = new("", Letter.SmallFigure.In(Palette.Gold));
    readonly CountdownTimer timer = new(Letter.SmallFigure.In(Palette.Quiet));
    readonly Medal sign = new(Icon.BullseyeArrow, Palette.Orange, 72);
    readonly Bar bar = new(0, Palette.Gold) { Grow = 1 };
    readonly Amount reward = new(Currency.Money, "", Letter.Figure), coins = new(Currency.Glintcoins, "", Letter.Figure);

    /// <summary>
    /// Collect is declared further down but can be placed here, because property initialisers run
    /// before the constructor's body.
    /// </summary>
    public MissionPanel()
    {
        Add(new Row
        {
            Gap = Space.Medium,
            Children =
            [
                sign,
                new Column
                {
                    Grow = 1, Gap = Space.Tiny,
                    Children =
                    [
                        new Row { Gap = Space.Medium, Children = [kind, timer, upcoming] }, title, task,
                        new Row { Gap = Space.Medium, Children = [bar, counter] },
                    ],
                },
                reward, coins, Collect,
            ],
        });
    }

    /// <summary>Called when the next goal is available.</summary>
    public Action? Renewed { set => timer.TimerCompleteCallback = value; }

    /// <summary>Opens the popup in which the reward is collected.</summary>
    public Button Collect { get; } = new("Collect", ButtonKind.Gold) { Name = nameof(Collect), Small = true };

    public void Show(F5QuestData quest)
    {
        // Progress beyond the target counts as complete: 5 of 5 and 6 of 5 can be collected, 4 of
        // 5 can't. The total must be above zero, as 0 of 0 would otherwise pass the comparison.
        Collect.Active = quest is { HasALiveQuest: true, TotalQuestValue: > 0 } && quest.CurrentQuestCounterValue >= quest.TotalQuestValue;
        // The sign and the button take turns, so one of the two is visible at a time.
        sign.Active = !Collect.Active;
        // A total of -1 hides the panel even if the quest is meant to be shown to the user.
        Active = quest.ShowQuestForUser && quest.TotalQuestValue != -1;
        // Stands directly before the timer, so that "Next goal in" and the remaining time read as
        // one phrase.
        kind.Text = quest.HasALiveQuest ? "Daily goal" : "Next goal in";
        (title.Text, task.Text) = (quest.MiniDescription, quest.Description);
        // The pattern also requires a description that isn't null. Otherwise the text is cleared,
        // so that nothing remains from an earlier call.
        upcoming.Text = quest is { HasALiveQuest: true, UpcomingMiniDescription: { } next } ? $"Next: {next}" : "";
        timer.Show(quest.TimeLeft);
        (bar.Active, counter.Active) = (quest.ShowBar, quest.ShowCounter);
        bar.FillTo(quest.FillPercent);
        // Filled in even while the counter is hidden, as is the bar. Three steps out of five read
        // "3/5".
        counter.Text = $"{quest.CurrentQuestCounterValue}/{quest.TotalQuestValue}";
        (reward.Text, reward.Active) = (Format.Money(quest.QuestRewards), quest.QuestRewards > 0);
        (coins.Text, coins.Active) = ($"{quest.QuestGlintcoins}", quest.QuestGlintcoins > 0);
    }
}

/// <summary>Shows the next large reward for wins in the pool, and the time until the count starts anew.</summary>
public sealed class MegaReward : Panel
{
    readonly Picture picture = new("", 120);
    readonly Paragraph text = new("", Letter.SmallName) { Lines = 2 };
    readonly CountdownTimer timer = new(Letter.SmallFigure);

    public MegaReward()
    {
        (Tone, Grow, Along) = (Tone.Gold, 1, .5f);
        Add(new Row
        {
            Gap = Space.Medium,
            Children =
            [
                picture,
                new Column
                {
                    Grow = 1, Gap = Space.Tiny,
                    Children =
                    [
                        new Label("Mega reward", Letter.Label.In(Palette.Text)), text,
                        new Row { Gap = Space.Tiny, Children = [new Symbol(Icon.ClockOutline, Palette.Text, 24), timer] },
                    ],
                },
            ],
        });
    }

    /// <summary>Called when the count of wins has started anew.</summary>
    public Action? Restarted { set => timer.TimerCompleteCallback = value; }

    public void Show(F5PoolPageData page)
    {
        // A level of -1 hides the panel, while 0 still counts as a reward. The picture, text and
        // timer are set in either case.
        Active = page.RewardLevel != -1;
        (picture.Source, text.Text) = (page.RewardImageUrl, page.RewardText);
        timer.Show(page.TimeLeftToReset);
    }
}
