namespace Vantrel.Game;

/// <summary>What is to do. Each line leads to it.</summary>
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

/// <summary>The latest news. Each line leads to what it is about, the rest to the inbox.</summary>
public sealed class DeskNews : DeskPart
{
    const int Few = 3, Most = 8;

    int known;

    public DeskNews() : this([.. Enumerable.Range(0, Most).Select(_ => new DeskNewsLine())]) { }

    DeskNews(DeskNewsLine[] lines) : base("News", lines) => Lines = lines;

    public DeskNewsLine[] Lines { get; }

    /// <summary>There is room for all of them, not only for the first few.</summary>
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

    /// <summary>What stood here when the manager pressed: until he lets go, newer news may take its place.</summary>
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

/// <summary>What is said in the chat in which the manager was last, the latest at the foot.</summary>
public sealed class DeskChat : DeskPart
{
    const int Most = 12;

    readonly Talk talk;

    /// <summary>The newest first.</summary>
    List<LeagueMessage> shown = [];

    public DeskChat() : this(new Talk { Grow = 1, Clips = true }) { }

    DeskChat(Talk talk) : base("Chat", talk) => this.talk = talk;

    /// <summary>Told whether the manager sees it from now on.</summary>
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
        // earlier servers don't say
        if (chat.Room != "") Title = chat.Room;
        Show(chat.Messages);
    }

    /// <param name="messages">The newest first.</param>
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

    /// <summary>Somebody has said something, or whoever runs the server has taken it away.</summary>
    public void Hear(NewMessage news) => Show([
        .. shown.Append(news.Message).Where(message => message.Id > 0 && !(news.IsGone && message.Id == news.MessageId)).DistinctBy(message => message.Id)
            .OrderByDescending(message => message.Id),
    ]);

    /// <summary>The first message stands below all others that have room.</summary>
    sealed class Talk : Node
    {
        protected override SKSize Measure(float available) =>
            new(available, Math.Max(0, Children.Sum(message => message.Want(available).Height + Space.Tiny) - Space.Tiny));

        protected override void Arrange()
        {
            // what was rounded isn't a lack of room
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
