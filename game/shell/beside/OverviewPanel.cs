namespace Vantrel.Game;

/// <summary>
/// The panel beside the page in a wide window, with what the manager looks up most often: their match, tasks, news and
/// chat.
/// </summary>
public sealed class OverviewPanel : View
{
    public readonly OverviewMatch Match = new();
    public readonly OverviewTasks Tasks = new();
    public readonly OverviewNews News = new();
    public readonly OverviewChat Chat = new();

    protected override Node Build() =>
        new Column
        {
            Gap = Space.Small,
            Children = [Match, Tasks, News, new RemainingHeight { Grow = 1, Children = [Chat] }],
        };

    protected override bool IsSidePanel => true;

    /// <summary>
    /// Whether the home page is open. That page already shows the manager's tasks, so this panel leaves them out and
    /// shows more news instead.
    /// </summary>
    public bool IsAtHome
    {
        set
        {
            Tasks.Active = !value;
            News.IsLong = value;
        }
    }

    public void Show(DashboardData data)
    {
        Match.Show(data);
        Tasks.Show(data.Tasks);
        News.Show(data.NotificationsData.Notifications);
    }

    /// <summary>Fills the remaining height without stretching its child.</summary>
    sealed class RemainingHeight : Node
    {
        protected override void Arrange() =>
            Children[0].Place(0, 0, W, Math.Min(H, Children[0].GetDesiredSize(W).Height));
    }
}

/// <summary>A section of the overview: a heading, and short lines.</summary>
public abstract class OverviewSection : PressableArea
{
    readonly Label title;

    protected OverviewSection(string title, params Node[] lines)
    {
        Corner = Space.Corner;
        this.title = new(title, TextStyles.Label) { Height = 28 };
        Add(new Glass { Children = [this.title, .. lines] });
    }

    protected string Title
    {
        set => title.Text = value;
    }
}
