namespace Vantrel.Game;

/// <summary>Lists the manager's tasks. Each line leads to the page on which the task is done.</summary>
public sealed class DeskTasks : Glass
{
    const int Most = 4;

    readonly Label title = new("", Letter.Label) { Height = 28 };

    public DeskTasks() => Children = [title, .. Lines];

    public DeskTask[] Lines { get; } = [.. Enumerable.Range(0, Most).Select(_ => new DeskTask())];

    public void Show(List<DashboardUrgentTask> tasks)
    {
        title.Text = tasks.Count > 0 ? "To do" : "All done, manager";
        foreach (var (i, line) in Lines.Index())
        {
            line.Active = i < tasks.Count;
            if (line.Active) line.Show(tasks[i]);
        }
    }
}

public sealed class DeskTask : Touchable
{
    readonly Picture icon = new("", 34);
    readonly Paragraph title = new("", Letter.SmallNote.In(Palette.Text)) { Grow = 1, Lines = 3 };
    readonly Symbol done = new(Icon.CheckBold, Palette.Gold, 24);

    public DeskTask() => Add(new Row { Gap = Space.Small, Padding = new Inset(0, Space.Tiny), Children = [icon, title, done] });

    public DashboardUrgentTask Task { get; private set; } = new();

    public void Show(DashboardUrgentTask task)
    {
        (Task, title.Text, done.Active) = (task, task.Title, task.IsDone());
        icon.Source = UrgentTasks.IconOf(task.Type, task.IconPath);
    }
}

/// <summary>Lists the latest notifications. Each line opens what it is about; the rest of the panel opens the inbox.</summary>
public sealed class DeskNews : DeskPart
{
    const int Few = 3, Most = 8;

    int known;

    public DeskNews() : this([.. Enumerable.Range(0, Most).Select(_ => new DeskNewsLine())]) { }

    DeskNews(DeskNewsLine[] lines) : base("News", lines) => Lines = lines;

    public DeskNewsLine[] Lines { get; }

    /// <summary>Whether there is room for all lines, not only for the first few.</summary>
    public bool IsLong { get; set { field = value; Fill(); } }

    public void Show(List<VantrelNotification> news)
    {
        foreach (var (line, item) in Lines.Zip(news)) line.Show(item);
        known = news.Count;
        Fill();
    }

    void Fill()
    {
        Active = known > 0;
        foreach (var (i, line) in Lines.Index()) line.Active = i < Math.Min(known, IsLong ? Most : Few);
    }
}

public sealed class DeskNewsLine : Touchable
{
    readonly Paragraph words = new("", Letter.SmallNote) { Lines = 3 };

    public DeskNewsLine() => Add(words);

    public VantrelNotification News { get; private set; } = new();

    /// <summary>The notification that the line showed when the manager pressed it. A newer one may take its place before they let go.</summary>
    public VantrelNotification Meant { get; private set; } = new();

    public void Show(VantrelNotification news)
    {
        (News, words.Text, words.Style) = (news, news.Message, Letter.SmallNote.In(news.Read ? Palette.Quiet : Palette.Text));
        if (!Held) Meant = news;
    }

    protected override void OnPress(SKPoint at)
    {
        base.OnPress(at);
        Meant = News;
    }
}

/// <summary>Shows the latest messages of the chat that the manager was in last, with the newest at the bottom.</summary>
public sealed class DeskChat : DeskPart
{
    const int Most = 12;

    readonly Talk talk;

    /// <summary>The messages, newest first.</summary>
    List<LeagueMessage> shown = [];

    public DeskChat() : this(new Talk { Grow = 1, Clips = true }) { }

    DeskChat(Talk talk) : base("Chat", talk) => this.talk = talk;

    /// <summary>Called with true when the chat becomes visible, and with false when it is hidden.</summary>
    public Action<bool>? SightChanged { get; set; }

    protected override void OnShown()
    {
        base.OnShown();
        SightChanged?.Invoke(true);
    }

    protected override void OnHidden()
    {
        base.OnHidden();
        SightChanged?.Invoke(false);
    }

    public void Show(GlobalChatResponse chat)
    {
        // older servers don't send the name
        if (chat.Room != "") Title = chat.Room;
        Show(chat.Messages);
    }

    /// <param name="messages">The messages, newest first.</param>
    void Show(List<LeagueMessage> messages)
    {
        shown = [.. messages.Take(Most)];
        talk.DestroyChildren();
        foreach (var message in shown)
            talk.Add(new Column
            {
                Gap = Space.Tiny,
                Children =
                [
                    new Label(message.Sender.UserName, Letter.SmallNote.Sized(16)),
                    new Paragraph(message.Message.ReplaceLineEndings(" "), Letter.SmallNote.In(Palette.Text)) { Lines = 3 },
                ],
            });
    }

    /// <summary>Adds a new message, or removes one that the server's operator has deleted.</summary>
    public void Hear(NewMessage news) => Show([
        .. shown.Append(news.Message).Where(message => message.Id > 0 && !(news.IsGone && message.Id == news.MessageId)).DistinctBy(message => message.Id)
            .OrderByDescending(message => message.Id),
    ]);

    /// <summary>Places the messages with the newest at the bottom. Older ones that don't fit are moved out of sight.</summary>
    sealed class Talk : Node
    {
        protected override SKSize Measure(float available) =>
            new(available, Math.Max(0, Children.Sum(message => message.Want(available).Height + Space.Tiny) - Space.Tiny));

        protected override void Arrange()
        {
            // one unit of tolerance for rounding errors
            float room = H + 1, y = 0;
            var seen = Children.TakeWhile(message => (room -= message.Want(W).Height + Space.Tiny) >= -Space.Tiny).ToList();
            foreach (var message in Children.Reverse())
            {
                float height = message.Want(W).Height;
                bool fits = seen.Contains(message);
                message.Place(0, fits ? y : -height, W, height);
                if (fits) y += height + Space.Tiny;
            }
        }
    }
}
