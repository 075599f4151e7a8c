/*
 * Turns the dashboard's tasks into at most three rows, with praise in their place when there are
 * no tasks. Show picks the tasks, may give the last place to the result of the previous match, and
 * then sets the heading and the link to the rest. The rows live as long as the panel, so the
 * controller wires their presses once, and its handlers read the row's current Task when pressed.
 * Each Show of a row replaces that task and resets the collect button, which MarkCollected leaves
 * disabled with a tick.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows the first few of the manager's tasks. Also shows the result of the last match, until the manager has seen it.
/// </summary>
public sealed class MyTasksPanel : PressableArea
{
    const int MaxRows = 3;

    readonly Heading heading = new("To do") { Grow = 1 };
    readonly Row praise;

    public MyTasksPanel()
    {
        Corner = Space.Corner;
        praise = CreatePraise();
        var header = new Row { Gap = Space.Medium, Children = [heading, AllTasks] };
        var contents = new Column
        {
            Grow = 1,
            Justify = .5f,
            Children = [.. Rows, praise],
        };
        Add(
            new Panel
            {
                Gap = 0,
                Padding = new Inset(Space.Medium, Space.Small),
                Height = 270,
                Children = [header, contents],
            }
        );
    }

    /// <summary>Creates what is shown when there is nothing to do: the assistant, and a few kind words.</summary>
    static Row CreatePraise()
    {
        const float PictureSize = 180;
        var assistant = new DrawnNode(
            (canvas, area) => AssistantPicture.DrawBust(canvas, area.Left, area.Top, area.Width, Mood.Happy)
        )
        {
            Width = PictureSize,
            Height = PictureSize,
            IsCached = true,
        };
        return new()
        {
            Height = MaxRows * Space.Touch,
            Gap = Space.Large,
            Justify = .5f,
            Children = [assistant, new Paragraph("All done.\nWell played!", TextStyles.Body.WithColor(Palette.Muted))],
        };
    }

    public Link AllTasks { get; } = new("All");

    /// <summary>
    /// Filled by an initializer, which runs before the constructor body that places the rows in the
    /// panel.
    /// </summary>
    public TaskRow[] Rows { get; } =
    [.. Enumerable.Range(0, MaxRows).Select(i => new TaskRow { Name = $"Task{i + 1}" })];

    public void Show(DashboardData data)
    {
        // False as well if there is no previous result at all, since the pattern doesn't match
        // null. An id of 0 counts as no match.
        bool hasNewResult = data.PreviousMatchResult is { PreviousMatchId: not 0, IsKnown: false };
        // A new result takes one of the three places, which leaves two for tasks.
        int maxTasks = hasNewResult ? MaxRows - 1 : MaxRows;
        List<DashboardTask> shownTasks = [.. data.Tasks.Take(maxTasks)];
        // The result only joins other tasks. This is the same condition by which the praise is
        // hidden, so rows and praise are never shown together.
        if (hasNewResult && data.Tasks.Count > 0)
            shownTasks.Add(CreateResultTask(data.PreviousMatchResult));
        ShowRows(shownTasks);
        praise.Active = data.Tasks.Count == 0;

        // Counts only tasks, not the result. With four tasks and a new result, two tasks and the
        // result are shown, and the link says "2 more". With one task and a new result the count
        // is -1, and the link says "All".
        int hiddenCount = data.Tasks.Count - maxTasks;
        if (hiddenCount > 0)
        {
            AllTasks.Text = $"{hiddenCount} more";
            heading.Note = "";
        }
        else
        {
            AllTasks.Text = "All";
            int secondsUntilGoal = data.SecondsUntilNextMatchGoal;
            heading.Note = secondsUntilGoal > 0 ? $"New goal in {FormatTime(secondsUntilGoal)}" : "";
        }
    }

    void ShowRows(List<DashboardTask> tasks)
    {
        foreach (var (i, row) in Rows.Index())
        {
            row.Active = i < tasks.Count;
            if (row.Active)
                row.Show(tasks[i]);
        }
    }

    /// <summary>
    /// Hours are rounded to the nearest, with halves going to the even number: 5400 seconds give "2
    /// h", and so do 9000. Below an hour, the minutes are rounded down and one is added, so 59
    /// seconds give "1 min" and 3599 give "60 min".
    /// </summary>
    static string FormatTime(int seconds) =>
        seconds >= 3600 ? $"{Math.Round(seconds / 3600.0)} h" : $"{seconds / 60 + 1} min";

    /// <summary>
    /// Wraps the result as a task, so that a row can show it like the others. The page name and id
    /// tell where it leads. The result must not be null, which the caller has checked.
    /// </summary>
    static DashboardTask CreateResultTask(PreviousMatchResult result) =>
        new()
        {
            Type = "LAST_MATCH",
            Title = "Last result: " + result.PreviousMatchResultMessage,
            IconPath = "LevelUp/matches",
            PageName = PageNames.MatchSummary,
            PageArguments = PageArguments.OfId(result.PreviousMatchId),
        };
}

/// <summary>A row with a task, its progress or the remaining time, and its reward.</summary>
public sealed class TaskRow : PressableArea
{
    const float RewardWidth = 134;

    readonly Picture icon = new("", 54);
    readonly Paragraph title = new("", TextStyles.SmallName) { MaxLines = 2, WrappedSize = 18.5f };
    readonly Bar bar = new(0, Palette.Cyan) { Height = 8 };
    readonly Label progress = new("", TextStyles.SmallFigure) { Align = 1 };
    readonly CountdownTimer timer = new(TextStyles.SmallFigure.WithColor(Palette.Muted).FixedDigits) { Align = 1 };
    readonly TaskRewardRow reward = new()
    {
        Width = RewardWidth,
        Justify = .5f,
        Gap = Space.Small,
    };
    readonly IconView chevron = new(Icon.ChevronRight, Palette.Muted, 36);

    public TaskRow()
    {
        var titleAndBar = new Column
        {
            Grow = 1,
            Gap = 2,
            Children = [title, bar],
        };
        Add(
            new Row
            {
                Height = Space.Touch,
                Gap = Space.Medium,
                Children = [icon, titleAndBar, progress, timer, reward, chevron, CollectButton],
            }
        );
    }

    public Button CollectButton { get; } =
        new("", ButtonKind.Gold)
        {
            Name = nameof(CollectButton),
            Small = true,
            Width = RewardWidth,
            Height = Space.Touch,
        };

    /// <summary>
    /// Starts as an empty task, so it isn't null even before the first Show.
    /// </summary>
    public DashboardTask Task { get; private set; } = new();

    public void Show(DashboardTask task)
    {
        Task = task;
        icon.Source = UrgentTasks.IconOf(task.Type, task.IconPath);
        title.Text = task.Title;
        ShowProgress(task);
        bool hasProgress = task.ProgressText != "";
        // The time is only passed on for a task without progress text whose colour isn't "ORANGE";
        // otherwise the timer gets 0.
        timer.Show(hasProgress || task.UrgencyColor == "ORANGE" ? 0 : task.TimeLeft);
        ShowReward(task);
    }

    /// <summary>Shows the reward or, if the task is done, the button that collects it.</summary>
    void ShowReward(DashboardTask task)
    {
        // Comes first, because the count of currencies read below belongs to the task that the
        // reward row was last given.
        reward.Show(task);
        bool hasReward = reward.CurrencyCount > 0;
        bool isDone = task.IsDone();
        // A single currency keeps the width of the collect button. Several may need more, so the
        // fixed width is dropped.
        reward.Width = reward.CurrencyCount > 1 ? null : RewardWidth;
        reward.Active = !isDone && hasReward;
        chevron.Active = !isDone && !hasReward;
        CollectButton.Active = isDone;
        // Rows are reused, so the tick of a collected task has to be removed before the next one
        // is shown.
        CollectButton.Text = "Collect";
        CollectButton.Icon = null;
        CollectButton.Enabled = true;
    }

    void ShowProgress(DashboardTask task)
    {
        bool hasProgress = task.ProgressText != "";
        bool isDone = task.IsDone();
        bar.Active = hasProgress;
        bar.Value = task.Progress;
        bar.Color = isDone ? Palette.Gold : Palette.Cyan;
        progress.Active = hasProgress;
        progress.Text = task.ProgressText;
        progress.Style = TextStyles.SmallFigure.WithColor(isDone ? Palette.Gold : Palette.Muted);
        // Needs the style set just above, as the text is measured in it. Short texts still get a
        // width of 62.
        progress.Width = Math.Max(62, Texts.MeasureWidth(task.ProgressText, progress.Style));
    }

    /// <summary>Replaces the button's text with a tick.</summary>
    public void MarkCollected()
    {
        CollectButton.Text = "";
        CollectButton.Icon = Icon.CheckBold;
        CollectButton.Enabled = false;
    }
}
