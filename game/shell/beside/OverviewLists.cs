namespace Vantrel.Game;

/// <summary>Lists the manager's tasks. Each line opens the page where the task is done.</summary>
public sealed class OverviewTasks : Glass
{
    const int MaxLines = 4;

    readonly Label title = new("", TextStyles.Label) { Height = 28 };

    public OverviewTasks() => Children = [title, .. Lines];

    public OverviewTaskLine[] Lines { get; } = [.. Enumerable.Range(0, MaxLines).Select(_ => new OverviewTaskLine())];

    public void Show(List<DashboardTask> tasks)
    {
        title.Text = tasks.Count > 0 ? "To do" : "All done";
        foreach (var (i, line) in Lines.Index())
        {
            line.Active = i < tasks.Count;
            if (line.Active)
                line.Show(tasks[i]);
        }
    }
}

public sealed class OverviewTaskLine : PressableArea
{
    readonly Picture icon = new("", 34);
    readonly Paragraph title = new("", TextStyles.SmallNote.WithColor(Palette.Text)) { Grow = 1, MaxLines = 3 };
    readonly IconView done = new(Icon.CheckBold, Palette.Gold, 24);

    public OverviewTaskLine() =>
        Add(
            new Row
            {
                Gap = Space.Small,
                Padding = new Inset(0, Space.Tiny),
                Children = [icon, title, done],
            }
        );

    public DashboardTask Task { get; private set; } = new();

    public void Show(DashboardTask task)
    {
        Task = task;
        title.Text = task.Title;
        done.Active = task.IsDone();
        icon.Source = UrgentTasks.IconOf(task.Type, task.IconPath);
    }
}

/// <summary>
/// Lists the latest notifications. Each line opens what the notification is about. The rest of the panel opens the
/// inbox.
/// </summary>
public sealed class OverviewNews : OverviewSection
{
    const int ShortLineCount = 3;
    const int MaxLines = 8;

    int newsCount;

    public OverviewNews()
        : this([.. Enumerable.Range(0, MaxLines).Select(_ => new OverviewNewsLine())]) { }

    OverviewNews(OverviewNewsLine[] lines)
        : base("News", lines) => Lines = lines;

    public OverviewNewsLine[] Lines { get; }

    /// <summary>Whether there is room to show more than the first few notifications.</summary>
    public bool IsLong
    {
        get;
        set
        {
            field = value;
            ShowLines();
        }
    }

    public void Show(List<Notification> news)
    {
        foreach (var (line, item) in Lines.Zip(news))
            line.Show(item);
        newsCount = news.Count;
        ShowLines();
    }

    void ShowLines()
    {
        Active = newsCount > 0;
        int lineCount = Math.Min(newsCount, IsLong ? MaxLines : ShortLineCount);
        foreach (var (i, line) in Lines.Index())
            line.Active = i < lineCount;
    }
}

public sealed class OverviewNewsLine : PressableArea
{
    readonly Paragraph text = new("", TextStyles.SmallNote) { MaxLines = 3 };

    public OverviewNewsLine() => Add(text);

    public Notification News { get; private set; } = new();

    /// <summary>
    /// The notification that the line showed when the manager pressed it. A newer one may take its place before they
    /// let go.
    /// </summary>
    public Notification PressedNews { get; private set; } = new();

    public void Show(Notification news)
    {
        News = news;
        text.Text = news.Message;
        text.Style = TextStyles.SmallNote.WithColor(news.IsRead ? Palette.Muted : Palette.Text);
        if (!IsPressed)
            PressedNews = news;
    }

    protected override void OnPress(SKPoint at)
    {
        base.OnPress(at);
        PressedNews = News;
    }
}

/// <summary>
/// Shows the latest messages of the chat that the manager was in last, with the newest at the bottom.
/// </summary>
public sealed class OverviewChat : OverviewSection
{
    const int MaxMessages = 12;

    readonly MessageList messageList;

    /// <summary>The messages, newest first.</summary>
    List<ChatEntry> shownMessages = [];

    public OverviewChat()
        : this(new MessageList { Grow = 1, Clips = true }) { }

    OverviewChat(MessageList messageList)
        : base("Chat", messageList) => this.messageList = messageList;

    /// <summary>Called with true when the chat becomes visible, and with false when it is hidden.</summary>
    public Action<bool>? VisibilityChanged { get; set; }

    protected override void OnShown()
    {
        base.OnShown();
        VisibilityChanged?.Invoke(true);
    }

    protected override void OnHidden()
    {
        base.OnHidden();
        VisibilityChanged?.Invoke(false);
    }

    public void Show(ChatPage chat)
    {
        // older servers don't send the room's name
        if (chat.RoomName != "")
            Title = chat.RoomName;
        Show(chat.Messages);
    }

    /// <param name="messages">The messages, newest first.</param>
    void Show(List<ChatEntry> messages)
    {
        shownMessages = [.. messages.Take(MaxMessages)];
        messageList.DestroyChildren();
        foreach (var message in shownMessages)
            messageList.Add(CreateMessage(message));
    }

    static Column CreateMessage(ChatEntry message)
    {
        var sender = new Label(message.Sender.UserName, TextStyles.TinyNote);
        string singleLine = message.Message.ReplaceLineEndings(" ");
        var text = new Paragraph(singleLine, TextStyles.SmallNote.WithColor(Palette.Text)) { MaxLines = 3 };
        return new() { Gap = Space.Tiny, Children = [sender, text] };
    }

    /// <summary>Adds a new message, or removes one that the server's operator has deleted.</summary>
    public void Receive(ChatMessageNews news)
    {
        List<ChatEntry> messages = [.. shownMessages, news.Message];
        messages.RemoveAll(message => message.Id <= 0);
        if (news.IsGone)
            messages.RemoveAll(message => message.Id == news.MessageId);
        Show([.. messages.DistinctBy(message => message.Id).OrderByDescending(message => message.Id)]);
    }

    /// <summary>
    /// Stacks the messages, with the newest at the bottom. Old messages that don't fit are moved out of sight.
    /// </summary>
    sealed class MessageList : Node
    {
        protected override SKSize Measure(float available)
        {
            float height = Children.Sum(message => message.GetDesiredSize(available).Height + Space.Tiny);
            return new(available, Math.Max(0, height - Space.Tiny));
        }

        protected override void Arrange()
        {
            int visibleCount = CountFittingMessages();
            float y = 0;
            for (int i = Children.Count - 1; i >= 0; i--)
            {
                var message = Children[i];
                float height = message.GetDesiredSize(W).Height;
                if (i >= visibleCount)
                {
                    message.Place(0, -height, W, height);
                    continue;
                }
                message.Place(0, y, W, height);
                y += height + Space.Tiny;
            }
        }

        /// <summary>Returns how many messages there is room for, beginning with the newest.</summary>
        int CountFittingMessages()
        {
            // one unit of tolerance for rounding errors
            float room = H + 1;
            int count = 0;
            foreach (var message in Children)
            {
                room -= message.GetDesiredSize(W).Height;
                if (room < 0)
                    break;
                count++;
                room -= Space.Tiny;
            }
            return count;
        }
    }
}
