/*
 * Fills a panel of fixed height with up to three task rows, or with a picture and some praise when
 * the list is empty. The rows are created once and reused: the panel's Show hands the tasks to
 * them in the order of the data and hides the rows that are left over. A row derives all that it
 * displays from its task, so showing a task again also undoes what Tick did to its button.
 */
namespace Vantrel.Game;

/// <summary>What the manager should do next, the first of it. Its heading leads to all tasks of the day.</summary>
public sealed class MyTasks : Touchable
{
    const int Most = 3;

    readonly Heading heading = new("Daily tasks");
    readonly Row done;

    public MyTasks()
    {
        Corner = Space.Corner;
        // As tall as all the rows together, because it takes their place when there are no tasks.
        done = new Row
        {
            Height = Most * Space.Touch,
            Gap = Space.Large,
            Along = .5f,
            Children =
            [
                new Drawn((canvas, r) => Vessi.Bust(canvas, r.Left, r.Top, r.Width, Mood.Happy)) { Width = 180, Height = 180, Kept = true },
                new Paragraph("All done, manager.\nWell played!", Letter.Body.In(Palette.Quiet)),
            ],
        };
        Add(new Panel { Gap = 0, Padding = new Inset(Space.Medium, Space.Small), Height = 270, Children = [heading, .. Rows, done] });
    }

    public TaskRow[] Rows { get; } = [.. Enumerable.Range(0, Most).Select(i => new TaskRow { Name = $"Task{i + 1}" })];

    public void Show(DashboardData data)
    {
        var tasks = data.dashboard_counters;
        foreach (var (i, row) in Rows.Index())
        {
            row.Active = i < tasks.Count;
            if (row.Active) row.Show(tasks[i]);
        }
        done.Active = tasks.Count == 0;
        int left = data.f5_daily_win_timer_reset_in;
        // Tasks that have no row take precedence over the time: five tasks give "2 more".
        // Otherwise whole hours are rounded down, so 7199 seconds give "1 h". Below an hour, one
        // minute is added, so 59 seconds give "1 min" rather than 0.
        heading.Note = tasks.Count > Most ? $"{tasks.Count - Most} more" : left >= 3600 ? $"New ones in {left / 3600} h" : $"New ones in {left / 60 + 1} min";
    }
}

/// <summary>A task: how far it is, or how much time is left for it, and what it brings.</summary>
public sealed class TaskRow : Touchable
{
    const float Reward = 134;

    readonly Picture icon = new("", 54);
    readonly Label title = new("", Letter.SmallName);
    readonly Paragraph words = new("", Letter.SmallName) { Lines = 2 };
    readonly Bar bar = new(0, Palette.Cyan);
    readonly Label progress = new("", Letter.SmallFigure) { Align = 1 };
    readonly CountDownTimer timer = new(Letter.SmallFigure.In(Palette.Quiet).Counting) { Align = 1 };
    readonly Amount money = new(Currency.Money, ""), glintcoins = new(Currency.Glintcoins, ""), reputation = new(Currency.Reputation, "");
    readonly Row reward, way;

    public TaskRow()
    {
        reward = new Row { Width = Reward, Along = .5f, Gap = Space.Small, Children = [money, glintcoins, reputation] };
        way = new Row { Width = Reward, Along = 1, Children = [new Symbol(Icon.ChevronRight, Palette.Quiet, 36)] };
        Add(new Row
        {
            Height = Space.Touch,
            Gap = Space.Medium,
            Children = [icon, new Column { Grow = 1, Gap = Space.Small, Children = [title, bar, words] }, progress, timer, reward, way, Collect],
        });
    }

    public Button Collect { get; } = new("", ButtonKind.Gold) { Name = nameof(Collect), Small = true, Width = Reward, Height = Space.Touch };

    public DashboardUrgentTask Task { get; private set; } = new();

    public void Show(DashboardUrgentTask task)
    {
        Task = task;
        icon.Source = UrgentTasks.getUrgentTaskIcon(task.type, task.icon_path);
        title.Text = words.Text = task.title;
        // The description decides the layout. With one, the title stands above a bar; without one,
        // the same text may take two lines and there is no bar. A full bar alone doesn't make a
        // task done: it needs a description too.
        bool counts = task.description != "", done = counts && task.fill_percentage >= 1;
        (title.Active, bar.Active, progress.Active, words.Active) = (counts, counts, counts, !counts);
        (bar.Value, bar.Color) = (task.fill_percentage, done ? Palette.Gold : Palette.Cyan);
        (progress.Text, progress.Style) = (task.description, Letter.SmallFigure.In(done ? Palette.Gold : Palette.Quiet));
        // Measured after the style has been set, because the width depends on it.
        progress.Width = Math.Max(62, Texts.Width(task.description, progress.Style));
        timer.Show(counts || task.fill_type == "ORANGE" ? 0 : task.time_left);

        (money.Active, money.Text) = (task.cash > 0, AppHelper.formatMoney(task.cash));
        (glintcoins.Active, glintcoins.Text) = (task.credits > 0, $"{task.credits}");
        (reputation.Active, reputation.Text) = (task.mrp > 0, $"{task.mrp}");
        // Exactly one of the button, the reward and the arrow is active. They have the same width,
        // so a switch between them doesn't move the rest of the row.
        bool pays = money.Active || glintcoins.Active || reputation.Active;
        (Collect.Active, reward.Active, way.Active) = (done, !done && pays, !done && !pays);
        (Collect.Text, Collect.Icon, Collect.Enabled) = ("Collect", null, true);
    }

    /// <summary>The reward is on its way.</summary>
    public void Tick() => (Collect.Text, Collect.Icon, Collect.Enabled) = ("", Icon.CheckBold, false);
}
