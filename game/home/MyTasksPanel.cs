namespace Vantrel.Game;

/// <summary>
/// Shows the first few of the manager's tasks. Also shows the result of the last match, until the manager has seen it.
/// </summary>
public sealed class MyTasksPanel : PressableArea
{
    const int MaxRows = 3;

    readonly Heading heading = new("To do") { Grow = 1 };
    readonly Row done;

    public MyTasksPanel()
    {
        Corner = Space.Corner;
        done = new Row
        {
            Height = MaxRows * Space.Touch,
            Gap = Space.Large,
            Justify = .5f,
            Children =
            [
                new DrawnNode((canvas, r) => AssistantPicture.DrawBust(canvas, r.Left, r.Top, r.Width, Mood.Happy))
                {
                    Width = 180,
                    Height = 180,
                    IsCached = true,
                },
                new Paragraph("All done.\nWell played!", TextStyles.Body.In(Palette.Muted)),
            ],
        };
        Add(
            new Panel
            {
                Gap = 0,
                Padding = new Inset(Space.Medium, Space.Small),
                Height = 270,
                Children =
                [
                    new Row { Gap = Space.Medium, Children = [heading, AllTasks] },
                    new Column
                    {
                        Grow = 1,
                        Justify = .5f,
                        Children = [.. Rows, done],
                    },
                ],
            }
        );
    }

    public Link AllTasks { get; } = new("All");

    public TaskRow[] Rows { get; } =
    [.. Enumerable.Range(0, MaxRows).Select(i => new TaskRow { Name = $"Task{i + 1}" })];

    public void Show(DashboardData data)
    {
        var tasks = data.Tasks;
        bool hasNews = data.PreviousMatchResult is { PreviousMatchId: not 0, IsKnown: false };
        int room = hasNews ? MaxRows - 1 : MaxRows;
        List<DashboardTask> shown = [.. tasks.Take(room)];
        if (hasNews && tasks.Count > 0)
            shown.Add(CreateResultTask(data.PreviousMatchResult));
        foreach (var (i, row) in Rows.Index())
        {
            row.Active = i < shown.Count;
            if (row.Active)
                row.Show(shown[i]);
        }
        done.Active = tasks.Count == 0;
        int tomorrow = data.SecondsUntilTomorrow;
        int left = data.SecondsUntilNextMatchGoal > 0 ? Math.Min(data.SecondsUntilNextMatchGoal, tomorrow) : tomorrow;
        AllTasks.Text = tasks.Count > room ? $"{tasks.Count - room} more" : "All";
        heading.Note =
            tasks.Count > room ? ""
            : left >= 3600 ? $"New tasks in {Math.Round(left / 3600.0)} h"
            : $"New tasks in {left / 60 + 1} min";
    }

    static DashboardTask CreateResultTask(PreviousMatchResult last) =>
        new()
        {
            Type = "LAST_MATCH",
            Title = "Last result: " + last.PreviousMatchResultMessage,
            IconPath = "LevelUp/matches",
            PageName = PageNames.MatchSummary,
            PageArguments = PageArguments.OfId(last.PreviousMatchId),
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
    readonly CountdownTimer timer = new(TextStyles.SmallFigure.In(Palette.Muted).FixedDigits) { Align = 1 };
    readonly Amount money = new(Currency.Money, "");
    readonly Amount glintcoins = new(Currency.Glintcoins, "");
    readonly Amount reputation = new(Currency.Reputation, "");
    readonly Row rewardRow;
    readonly IconView chevron = new(Icon.ChevronRight, Palette.Muted, 36);

    public TaskRow()
    {
        rewardRow = new Row
        {
            Width = RewardWidth,
            Justify = .5f,
            Gap = Space.Small,
            Children = [money, glintcoins, reputation],
        };
        Add(
            new Row
            {
                Height = Space.Touch,
                Gap = Space.Medium,
                Children =
                [
                    icon,
                    new Column
                    {
                        Grow = 1,
                        Gap = 2,
                        Children = [title, bar],
                    },
                    progress,
                    timer,
                    rewardRow,
                    chevron,
                    CollectButton,
                ],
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

    public DashboardTask Task { get; private set; } = new();

    public void Show(DashboardTask task)
    {
        Task = task;
        icon.Source = UrgentTasks.IconOf(task.Type, task.IconPath);
        title.Text = task.Title;
        bool hasProgress = task.ProgressText != "";
        bool done = task.IsDone();
        bar.Active = hasProgress;
        progress.Active = hasProgress;
        bar.Value = task.Progress;
        bar.Color = done ? Palette.Gold : Palette.Cyan;
        progress.Text = task.ProgressText;
        progress.Style = TextStyles.SmallFigure.In(done ? Palette.Gold : Palette.Muted);
        progress.Width = Math.Max(62, Texts.Width(task.ProgressText, progress.Style));
        timer.Show(hasProgress || task.UrgencyColor == "ORANGE" ? 0 : task.TimeLeft);

        money.Active = task.Money > 0;
        money.Text = Format.Money(task.Money);
        glintcoins.Active = task.Glintcoins > 0;
        glintcoins.Text = $"{task.Glintcoins}";
        reputation.Active = task.Reputation > 0;
        reputation.Text = $"{task.Reputation}";
        int kinds = rewardRow.Children.Count(amount => amount.Active);
        bool pays = kinds > 0;
        rewardRow.Width = kinds > 1 ? null : RewardWidth;
        CollectButton.Active = done;
        rewardRow.Active = !done && pays;
        chevron.Active = !done && !pays;
        CollectButton.Text = "Collect";
        CollectButton.Icon = null;
        CollectButton.Enabled = true;
    }

    /// <summary>Replaces the button's text with a tick.</summary>
    public void MarkCollected()
    {
        CollectButton.Text = "";
        CollectButton.Icon = Icon.CheckBold;
        CollectButton.Enabled = false;
    }
}
