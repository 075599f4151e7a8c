namespace Vantrel.Game;

/// <summary>
/// A row of tasks that prepare the club for its next league match, with a progress bar. Pressing a task opens its page.
/// </summary>
public sealed class PreparationBar : Column
{
    const float FillSeconds = 2;

    readonly Row taskButtons = new()
    {
        Grow = 1,
        Gap = 2,
        Align = Align.Stretch,
    };
    readonly Label nextMatchLabel = new(
        "Next league match",
        TextStyles.TinyNote.WithColor(Palette.Cream.WithOpacity(.8f))
    )
    {
        Active = false,
    };
    readonly Bar progressBar = new(0, Palette.Lime) { Height = 6, Grow = 1 };

    public PreparationBar()
    {
        Height = 60;
        Padding = new Inset(0, 2, 0, 6);
        Active = false;
        var progressRow = new Row
        {
            Gap = Space.Small,
            Padding = new Inset(12, 0),
            Children = [nextMatchLabel, progressBar],
        };
        Children = [taskButtons, progressRow];
    }

    public Action<MatchPreparationTask>? TaskPressed { get; set; }

    /// <summary>The first task that isn't done yet. Null if all are done.</summary>
    public Node? NextTask =>
        taskButtons.Children.Cast<TaskButton>().FirstOrDefault(button => button is { Active: true, IsDone: false });

    /// <param name="scoreboardMatchId">The ID of the first match on the scoreboard. If the tasks are for a different
    /// match, a label says which.</param>
    public void Show(MatchPreparation data, int scoreboardMatchId)
    {
        nextMatchLabel.Active = data.MatchId != scoreboardMatchId;
        // the bar is only animated if there has been new progress
        bool isAnimated = Active && data.Progress > progressBar.Value;
        progressBar.FillTo(Math.Max(0, data.Progress), isAnimated ? FillSeconds : 0);
        bool hasProgress = data.Progress != -1;
        Active = hasProgress && data.SecondsUntilMatch > 0;
        ShowTasks(data.Tasks);
    }

    void ShowTasks(List<MatchPreparationTask> tasks)
    {
        while (taskButtons.Children.Count < tasks.Count)
            taskButtons.Add(new TaskButton());
        foreach (var (i, button) in taskButtons.Children.Cast<TaskButton>().Index())
        {
            button.Active = i < tasks.Count;
            if (!button.Active)
                continue;
            var task = tasks[i];
            button.Show(task.Name, isDone: task.Value == 1);
            button.Pressed = () => TaskPressed?.Invoke(task);
        }
    }

    protected override void Draw(SKCanvas canvas) => Panel.Paint(canvas, Bounds, Tone.Classic, Space.Small);

    sealed class TaskButton : PressableArea
    {
        readonly Label name = new("", TextStyles.SmallButton.WithSize(21));
        readonly DrawnNode tick;
        readonly Row contents;

        public TaskButton()
        {
            tick = new((canvas, area) => CheckBox.Paint(canvas, area.MidX, area.MidY, 13, IsDone))
            {
                Width = 28,
                Height = 28,
            };
            contents = Add(
                new Row
                {
                    Justify = .5f,
                    Gap = Space.Small,
                    Children = [tick, name],
                }
            );
        }

        public bool IsDone { get; private set; }

        public void Show(string text, bool isDone)
        {
            Name = text;
            name.Text = text;
            IsDone = isDone;
            name.Style = name.Style.WithColor(isDone ? Palette.Cream.WithOpacity(.65f) : Palette.Cream);
            // the width of each task depends on the length of its name
            Grow = contents.GetDesiredSize(float.PositiveInfinity).Width;
            tick.Invalidate();
        }
    }
}
