/*
 * Lays out one row whose fields Show switches between three states: a reward to collect, a wait
 * for the next task, or a task in progress. A collectable reward wins over a wait, and a wait over
 * progress, so at most one of button, timer and figures is visible.
 */
namespace Vantrel.Game;

/// <summary>A task that is fulfilled in five-over matches; between two of them, the time until the next one.</summary>
public sealed class QuestLine : Panel
{
    readonly Label text = new("", Letter.Note.In(Palette.Text)) { Grow = 1 };
    readonly Label progress = new("", Letter.SmallFigure.In(Palette.Gold));
    readonly CountDownTimer timer = new(Letter.SmallFigure);

    public QuestLine()
    {
        Padding = new Inset(Space.Medium + 4, Space.Small);
        Add(new Row { Height = 44, Gap = Space.Small, Children = [new Symbol(Icon.ClipboardCheck, Palette.Gold, 30), text, progress, timer, Collect] });
    }

    public Button Collect { get; } = new("Collect", ButtonKind.Gold) { Name = nameof(Collect), Small = true, Height = 52, TouchReach = Space.Small };

    public void Show(QuestsF5Data quest)
    {
        // A timer of 1 or less counts as no wait; with no reward and an empty description too, the
        // whole line is hidden.
        bool waits = quest.f5_next_quest_timer > 1;
        Collect.Active = quest.f5_show_collect_button;
        timer.Active = waits && !Collect.Active;
        progress.Active = !waits && !Collect.Active;
        Active = waits || Collect.Active || quest.f5_quest_description != "";
        text.Text = Collect.Active ? "Task fulfilled" : waits ? "The next task comes in" : quest.f5_quest_description;
        progress.Text = $"{quest.f5_current_progress}/{quest.f5_required_progress}";
        if (timer.Active) timer.time_left = quest.f5_next_quest_timer;
    }
}
