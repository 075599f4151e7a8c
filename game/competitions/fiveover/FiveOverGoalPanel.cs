/*
 * Shows a single row that Show turns into a collectable goal, a countdown or a running goal, in
 * that order of precedence. The owner supplies what happens when the button is pressed or the
 * countdown ends; the panel itself loads nothing and only displays the progress it is given.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows a goal for five-over matches and its progress or, between two goals, the time until the next one.
/// </summary>
public sealed class FiveOverGoalPanel : Panel
{
    readonly Label text = new("", TextStyles.Note.WithColor(Palette.Text)) { Grow = 1 };
    readonly Label progress = new("", TextStyles.SmallFigure.WithColor(Palette.Gold));
    readonly CountdownTimer timer = new(TextStyles.SmallFigure);

    public FiveOverGoalPanel()
    {
        Padding = new Inset(Space.Medium + 4, Space.Small);
        Add(
            new Row
            {
                Height = 44,
                Gap = Space.Small,
                Children = [new IconView(Icon.ClipboardCheck, Palette.Gold, 30), text, progress, timer, CollectButton],
            }
        );
    }

    public Button CollectButton { get; } =
        new("Collect", ButtonKind.Gold)
        {
            Name = nameof(CollectButton),
            Small = true,
            Height = 52,
            TouchMargin = Space.Small,
        };

    /// <summary>Called when the next goal is available.</summary>
    public Action? CountdownCompleted
    {
        // Hands the callback straight to the timer, so a later assignment replaces the earlier
        // one.
        set => timer.TimerCompleteCallback = value;
    }

    public void Show(MatchGoalProgress quest)
    {
        // One second or less counts as no wait, so a goal with 1 second left shows its description
        // and progress instead of a countdown.
        bool isBetweenGoals = quest.SecondsUntilNextGoal > 1;
        Active = isBetweenGoals || quest.CanCollect || quest.Description != "";
        CollectButton.Active = quest.CanCollect;
        timer.Active = isBetweenGoals && !quest.CanCollect;
        progress.Active = !isBetweenGoals && !quest.CanCollect;
        if (quest.CanCollect)
            text.Text = "Goal reached";
        else
            text.Text = isBetweenGoals ? "Next goal in" : quest.Description;
        progress.Text = $"{quest.CurrentProgress}/{quest.RequiredProgress}";
        // A hidden timer is left alone and keeps its previous time.
        if (timer.Active)
            timer.TimeLeft = quest.SecondsUntilNextGoal;
    }
}
