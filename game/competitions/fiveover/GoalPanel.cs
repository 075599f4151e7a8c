namespace Vantrel.Game;

/// <summary>
/// Shows how many more wins will be rewarded, and the reward for the next one. Pressing it shows the limits on rewards.
/// </summary>
public sealed class GoalPanel : PressableArea
{
    const string LimitReached = "Limit reached";
    const float NarrowWidth = 172;
    const float FullWidth = 350;

    readonly Column texts = new() { Gap = 2 };
    readonly Label goal = new("", TextStyles.Name);
    readonly Paragraph note = new("", TextStyles.Note) { MaxLines = 3 };
    readonly StepProgress steps = new() { Grow = 1, Height = 60 };
    readonly Amount money = new(Currency.Money, "");
    readonly Amount reputation = new(Currency.Reputation, "");
    readonly DrawnNode card;
    CoachCardDetails nextCard = new();
    int winCount;

    public GoalPanel()
    {
        Corner = Space.Corner;
        texts.Add(goal);
        texts.Add(note);
        card = new((canvas, r) => CoachCardTile.Paint(canvas, r.MidX, r.MidY, r.Height, nextCard))
        {
            Width = 54,
            Height = 72,
            IsCached = true,
        };
        var rewards = new Column
        {
            Align = Align.Start,
            Gap = Space.Tiny,
            Children = [money, reputation],
        };
        var contents = new Row { Gap = Space.Large, Children = [texts, steps, rewards, card] };
        Add(new Panel { Padding = new Inset(Space.Medium + 4, Space.Medium), Children = [contents] });
    }

    /// <summary>Shows the progress without the last win, which <see cref="AnimateLastWin"/> adds later.</summary>
    public void HideLastWin() => steps.DoneCount = Math.Max(0, winCount - 1);

    public void AnimateLastWin() => steps.AnimateTo(winCount);

    public void Show(LadderPage page)
    {
        // new managers have a quest, which may take several days; for all others, the wins of each day count
        int total = page.MaxRewardedWins;
        int earlierWins = page.HasQuest ? page.QuestWinCount : total - page.RewardedWinsLeft;
        winCount = Math.Clamp(earlierWins, 0, total);
        steps.Total = total;
        steps.DoneCount = winCount;

        bool isNextWinRewarded = page.RewardedWinsLeft > 0;
        texts.Width = isNextWinRewarded ? NarrowWidth : FullWidth;
        goal.Text = page.HasQuest ? $"Win {total} matches" : $"Win {total} today";
        goal.Active = isNextWinRewarded;
        note.Text = GetNote(page);
        ShowReward(page, isNextWinRewarded);
    }

    /// <summary>Shows the reward for the next win: reputation, and either money or a coach card.</summary>
    void ShowReward(LadderPage page, bool isNextWinRewarded)
    {
        reputation.Text = page.Reputation < 1 ? LimitReached : Format.Number(page.Reputation);
        reputation.Active = isNextWinRewarded;
        money.Text = page.Money < 1 ? LimitReached : Format.Money(page.Money);
        money.Active = isNextWinRewarded && !page.HasCoachCardRewards;
        nextCard = page.QuestCoachCards.ElementAtOrDefault(winCount) ?? new();
        card.Active = isNextWinRewarded && page.HasCoachCardRewards;
        card.Invalidate();
    }

    string GetNote(LadderPage page)
    {
        int total = page.MaxRewardedWins;
        if (page.RewardedWinsLeft == 0)
            return $"Your daily win limit has been reached ({total}/{total}). Wins still raise your rating.";
        if (page.HasCoachCardRewards)
            return "A coach card for each";
        if (page.HasQuest && page.QuestCompletionMoney > 0)
            return $"{Format.Money(page.QuestCompletionMoney)} for the last win";
        return $"{winCount} won, {total - winCount} to go";
    }
}
