namespace Vantrel.Game;

/// <summary>What the manager looks up again and again, whatever page he is on: his match, what is to do, the news and the chat.</summary>
public sealed class DeskView : View
{
    public readonly DeskMatch Match = new();
    public readonly DeskTasks Tasks = new();
    public readonly DeskNews News = new();
    public readonly DeskChat Chat = new();

    protected override Node Build() => new Column { Gap = Space.Small, Children = [Match, Tasks, News, new Rest { Grow = 1, Children = [Chat] }] };

    protected override bool StandsBeside => true;

    /// <summary>The tasks are on the page then, and the news gets their room.</summary>
    public bool IsAtHome { set => (Tasks.Active, News.IsLong) = (!value, value); }

    public void Show(DashboardData data)
    {
        Match.Show(data);
        Tasks.Show(data.DashboardCounters);
        News.Show(data.NotificationsData.Notifications);
    }

    /// <summary>The room that is left: its part has as much of it as it needs.</summary>
    sealed class Rest : Node
    {
        protected override void Arrange() => Children[0].Place(0, 0, W, Math.Min(H, Children[0].Want(W).Height));
    }
}

/// <summary>A part of the desk: a heading, and short lines.</summary>
public abstract class DeskPart : Touchable
{
    readonly Label title;

    protected DeskPart(string title, params Node[] lines)
    {
        (Corner, this.title) = (Space.Corner, new(title, Letter.Label) { Height = 28 });
        Add(new Glass { Children = [this.title, .. lines] });
    }

    protected string Title { set => title.Text = value; }
}
