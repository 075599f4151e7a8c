namespace Vantrel.Game;

/// <summary>
/// Shows how many more wins will be rewarded, and the reward for the next one. Pressing it shows the limits on rewards.
/// </summary>
public sealed class GoalPanel : PressableArea
{
    const string LimitReached = "Limit reached";
    const float NarrowWidth = 172;
    const float FullWidth = 350;

    readonly Column words = new() { Gap = 2 };
    readonly Label goal = new("", TextStyles.Name);
    readonly Paragraph toGo = new("", TextStyles.Note) { MaxLines = 3 };
    readonly StepProgress steps = new() { Grow = 1, Height = 60 };
    readonly Amount money = new(Currency.Money, "");
    readonly Amount reputation = new(Currency.Reputation, "");
    readonly DrawnNode card;
    CoachCardDetails next = new();
    int won;

    public GoalPanel()
    {
        Corner = Space.Corner;
        words.Add(goal);
        words.Add(toGo);
        card = new((canvas, r) => CoachCardTile.Paint(canvas, r.MidX, r.MidY, r.Height, next))
        {
            Width = 54,
            Height = 72,
            IsCached = true,
        };
        Add(
            new Panel
            {
                Padding = new Inset(Space.Medium + 4, Space.Medium),
                Children =
                [
                    new Row
                    {
                        Gap = Space.Large,
                        Children =
                        [
                            words,
                            steps,
                            new Column
                            {
                                Align = Align.Start,
                                Gap = Space.Tiny,
                                Children = [money, reputation],
                            },
                            card,
                        ],
                    },
                ],
            }
        );
    }

    /// <summary>Shows the progress without the last win, which <see cref="AnimateLastWin"/> adds later.</summary>
    public void HideLastWin() => steps.DoneCount = Math.Max(0, won - 1);

    public void AnimateLastWin() => steps.AnimateTo(won);

    public void Show(LadderPage page)
    {
        int total = page.MaxRewardedWins;
        int left = page.RewardedWinsLeft;
        won = Math.Clamp(page.HasQuest ? page.QuestWinCount : total - left, 0, total);
        steps.Total = total;
        steps.DoneCount = won;
        if (left > 0)
        {
            words.Width = NarrowWidth;
            goal.Active = true;
        }
        else
        {
            words.Width = FullWidth;
            goal.Active = false;
        }
        goal.Text = page.HasQuest ? $"Win {total} matches" : $"Win {total} today";
        toGo.Text =
            left == 0 ? $"Your daily win limit has been reached ({total}/{total}). Wins still raise your rating."
            : page.HasCoachCardRewards ? "a coach card for each"
            : page is { HasQuest: true, QuestCompletionMoney: > 0 and var bonus }
                ? $"{Format.Money(bonus)} for the last win"
            : $"{won} won, {total - won} to go";

        money.Text = page.Money < 1 ? LimitReached : Format.Money(page.Money);
        money.Active = left > 0 && !page.HasCoachCardRewards;
        reputation.Text = page.Reputation < 1 ? LimitReached : Format.Number(page.Reputation);
        reputation.Active = left > 0;
        card.Active = page.HasCoachCardRewards && left > 0;
        next = page.QuestCoachCards.ElementAtOrDefault(won) ?? new();
        card.Invalidate();
    }
}
