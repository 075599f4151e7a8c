namespace Vantrel.Server;

/// <summary>
/// The forum, where managers write posts for everybody. Decides what can be posted, who can read it, and who is
/// notified.
/// </summary>
sealed partial class Forum(World world)
{
    public const int MaxTags = 5;

    /// <summary>
    /// The maximum number of threads in which human managers have written. The oldest are deleted first. All other
    /// threads are deleted after two seasons.
    /// </summary>
    const int MaxThreadsOfPeople = 500;

    /// <summary>How long managers can edit what they have written, in real seconds.</summary>
    const int EditingTime = WorldClock.Hour;

    /// <summary>Rate limits: how many posts and replies a manager can write within a period, in real seconds.</summary>
    static readonly (int Texts, int Seconds) paceOfPosts = (3, WorldClock.Hour);
    static readonly (int Texts, int Seconds) paceOfAnswers = (10, WorldClock.Hour / 6);

    /// <summary>The threads that a manager can read, most recently active first.</summary>
    /// <param name="asOf">When the first page of the list was loaded, in real Unix time. Later posts and replies are
    /// ignored, so that the order doesn't change between pages.</param>
    public List<ForumThread> ThreadsFor(Manager reader, long asOf)
    {
        var blocked = BlockedBy(reader);
        return
        [
            .. world
                .ForumThreads.Where(thread =>
                    thread.At <= asOf && !blocked.Contains(thread.ManagerId) && !world.PublicTexts.IsHidden(thread)
                )
                .OrderByDescending(thread => ActivityOf(thread, asOf))
                .ThenByDescending(thread => thread.Id),
        ];
    }

    /// <summary>When somebody last wrote in a thread, in real Unix time.</summary>
    public long ActivityOf(ForumThread thread, long asOf = long.MaxValue) =>
        world.ForumAnswersIn[thread.Id].FindLast(answer => answer.At <= asOf)?.At ?? thread.At;

    /// <summary>The replies that a manager can read, oldest first.</summary>
    public List<ForumAnswer> AnswersFor(Manager reader, ForumThread thread)
    {
        var blocked = BlockedBy(reader);
        return world
            .ForumAnswersIn[thread.Id]
            .FindAll(answer => !blocked.Contains(answer.ManagerId) && !world.PublicTexts.IsHidden(answer));
    }

    HashSet<int> BlockedBy(Manager reader) => [.. world.BlocksOf[reader.Id].Select(block => block.OtherId)];

    public bool CanRead(Manager reader, PublicText text) =>
        !BlockedBy(reader).Contains(text.ManagerId) && !world.PublicTexts.IsHidden(text);

    public ForumThread Find(Manager reader, int id) =>
        world.ForumThreads.Find(id) is not { } thread || world.PublicTexts.IsHidden(thread)
            ? throw new Refusal("This post has been taken down.")
        : CanRead(reader, thread) ? thread
        : throw new Refusal($"You have blocked {world.Managers[thread.ManagerId].Name}, who wrote this.");

    public ForumAnswer FindAnswer(Manager reader, int id) =>
        world.ForumAnswers.Find(id) is { } answer
        && CanRead(reader, answer)
        && CanRead(reader, world.ForumThreads[answer.ThreadId])
            ? answer
            : throw new Refusal("This answer has been taken down.");

    /// <summary>A manager can't reply if they have blocked the author, or the author has blocked them.</summary>
    public bool CanAnswer(Manager manager, ForumThread thread) =>
        world.Managers.Find(thread.ManagerId) is not { } author || !world.Blocks.AnyBetween(manager, author);

    /// <summary>The title can't be changed once a manager has replied.</summary>
    public bool CanRename(Manager manager, ForumThread thread) =>
        CanChange(manager, thread) && !world.ForumAnswersIn[thread.Id].Exists(answer => answer.ManagerId != 0);

    public bool CanChange(Manager manager, ForumText text) =>
        text.ManagerId == manager.Id && text.At > world.Clock.Unix - EditingTime;

    public static bool CanLike(Manager manager, ForumText text) =>
        text.ManagerId != manager.Id && !text.LikedBy.Contains(manager.Id);

    /// <summary>Checks and publishes a manager's post.</summary>
    public ForumThread Post(Manager writer, int topic, string title, string text)
    {
        string newTitle = CheckTitle(writer, title);
        string newText = Check(writer, text, TextLimits.Post);
        if (!ForumTopics.Exists(topic))
            throw new Refusal("Choose a topic for your post.");
        EnsurePace(world.ForumThreadsBy[writer.Id], paceOfPosts);
        var thread = Add(
            new()
            {
                ManagerId = writer.Id,
                Topic = topic,
                Title = newTitle,
                Text = newText,
            }
        );
        world.ForumSimulation.OnPostWritten(thread);
        return thread;
    }

    /// <summary>Adds a thread. Its author follows it automatically.</summary>
    public ForumThread Add(ForumThread thread)
    {
        thread.At = world.Clock.Unix;
        thread.Season = world.Calendar.Season;
        if (thread.ManagerId != 0)
            thread.Followers.Add(thread.ManagerId);
        world.Connections.Publish(Rooms.OfForum(), () => new());
        return world.ForumThreads.Add(thread);
    }

    public void Change(Manager writer, ForumThread thread, int topic, string title, string text)
    {
        if (!CanChange(writer, thread))
            throw new Refusal("This post can't be changed any more.");
        string newText = Check(writer, text, TextLimits.Post);
        if (CanRename(writer, thread))
        {
            string newTitle = title == "" ? thread.Title : CheckTitle(writer, title);
            if (!ForumTopics.Exists(topic))
                throw new Refusal("Choose a topic for your post.");
            world.ForumThreads.Edit(thread).Title = newTitle;
            thread.Topic = topic;
        }
        world.ForumThreads.Edit(thread).Text = newText;
        NotifyReaders(thread);
    }

    /// <summary>Checks and publishes a manager's reply.</summary>
    /// <param name="tagged">The managers whom the reply mentions. They are notified.</param>
    public void Answer(Manager writer, ForumThread thread, string text, List<int> tagged)
    {
        if (!CanAnswer(writer, thread))
            throw new Refusal($"You can't answer posts by {world.Managers[thread.ManagerId].Name}.");
        text = Check(writer, text, TextLimits.ForumComment);
        EnsurePace(world.ForumAnswersBy[writer.Id], paceOfAnswers);
        Add(
            thread,
            new()
            {
                ManagerId = writer.Id,
                Text = text,
                TaggedIds = Check(writer, tagged),
            }
        );
    }

    public void Add(ForumThread thread, ForumAnswer answer)
    {
        answer.ThreadId = thread.Id;
        answer.At = world.Clock.Unix;
        world.ForumAnswers.Add(answer);
        NotifyFollowers(thread, answer);
        if (answer.ManagerId != 0)
            Follow(answer.ManagerId, thread);
        NotifyReaders(thread);
    }

    public void Change(Manager writer, ForumAnswer answer, string text, List<int> tagged)
    {
        if (!CanChange(writer, answer))
            throw new Refusal("This answer can't be changed any more.");
        string newText = Check(writer, text, TextLimits.ForumComment);
        var ids = Check(writer, tagged);
        var thread = world.ForumThreads[answer.ThreadId];
        foreach (int id in ids.Except(answer.TaggedIds))
            NotifyTagged(thread, writer, id);
        world.ForumAnswers.Edit(answer).Text = newText;
        answer.TaggedIds = ids;
        NotifyReaders(thread);
    }

    /// <summary>Returns the tagged managers, except those who have blocked the writer or are blocked by them.</summary>
    List<int> Check(Manager writer, List<int> tagged)
    {
        var ids = tagged
            .Distinct()
            .Where(id =>
                id != writer.Id && world.Managers.Find(id) is { } other && !world.Blocks.AnyBetween(writer, other)
            )
            .ToList();
        return ids.Count > MaxTags ? throw new Refusal($"You can mention up to {MaxTags} managers.") : ids;
    }

    string CheckTitle(Manager writer, string title) => Check(writer, PublicTexts.OneLine(title), TextLimits.PostTitle);

    string Check(Manager writer, string text, int longest)
    {
        text = text.Trim().ReplaceLineEndings("\n");
        if (text == "")
            throw new Refusal(Refusals.TextMissing);
        PublicTexts.CheckLength(text, longest);
        world.PublicTexts.Check(writer, text);
        return text;
    }

    void EnsurePace<T>(List<T> written, (int Texts, int Seconds) pace)
        where T : ForumText
    {
        if (world.PublicTexts.WaitAfter(written, pace) is > 0 and var wait)
            throw new Refusal($"You're writing faster than others can read. Please wait {Quantity.OfWait(wait)}!");
    }

    public void Like(Manager manager, ForumThread thread) => Like(manager, thread, thread, world.ForumThreads.Edit);

    public void Like(Manager manager, ForumAnswer answer) =>
        Like(manager, answer, world.ForumThreads[answer.ThreadId], world.ForumAnswers.Edit);

    void Like<T>(Manager manager, T text, ForumThread thread, Func<T, T> change)
        where T : ForumText
    {
        if (!CanLike(manager, text))
            throw new Refusal(
                text.ManagerId == manager.Id ? "You can't like your own posts or answers." : "You already like this."
            );
        change(text).LikedBy.Add(manager.Id);
        NotifyReaders(thread);
    }

    /// <summary>The managers who like a post or a reply, except those whom the reader has blocked.</summary>
    public List<Manager> LikersOf(Manager reader, ForumText text) =>
        [.. text.LikedBy.Except(BlockedBy(reader)).Select(id => world.Managers[id])];

    public void Follow(int managerId, ForumThread thread)
    {
        if (!thread.Followers.Contains(managerId))
            world.ForumThreads.Edit(thread).Followers.Add(managerId);
    }

    public void Unfollow(Manager manager, ForumThread thread) =>
        world.ForumThreads.Edit(thread).Followers.Remove(manager.Id);

    public void MarkRead(Manager manager, ForumThread thread)
    {
        world.Notices.MarkRead(manager, PageNames.ForumPost, thread.Id);
        if (thread.IsHelp && !manager.Forum.HasReadHelp)
            world.Managers.Edit(manager).Forum.HasReadHelp = true;
    }

    /// <summary>The number of threads about which the manager has unread notices.</summary>
    public int CountUnread(Manager manager) =>
        world.Notices.UnreadOf(manager, PageNames.ForumPost).DistinctBy(notice => notice.PageId).Count();

    /// <summary>
    /// Notifies a thread's followers of a new reply, except those who still have an unread notice about the thread.
    /// </summary>
    void NotifyFollowers(ForumThread thread, ForumAnswer answer)
    {
        var writer = world.Managers.Find(answer.ManagerId);
        foreach (int id in answer.TaggedIds)
            NotifyTagged(thread, writer!, id);
        foreach (
            var follower in thread
                .Followers.Except(answer.TaggedIds)
                .Where(id => id != answer.ManagerId)
                .Select(id => world.Managers[id])
        )
        {
            bool hasUnreadNotice = world.Notices.UnreadOf(follower, PageNames.ForumPost, thread.Id).Count > 0;
            if (hasUnreadNotice || writer != null && world.Blocks.AnyBetween(follower, writer))
                continue;
            string news = $"{writer?.Name ?? "Vantrel"} replied in \"{thread.Title}\".";
            world.Notices.Add(follower, news, PageNames.ForumPost, thread.Id);
        }
    }

    void NotifyTagged(ForumThread thread, Manager writer, int id) =>
        world.Notices.Add(
            world.Managers[id],
            $"{writer.Name} mentioned you in \"{thread.Title}\".",
            PageNames.ForumPost,
            thread.Id
        );

    public void RemoveOldThreads()
    {
        var old = world.ForumThreads.Where(thread => !thread.IsHelp).ToLookup(IsOfPeople);
        var seasonsAgo = old[false].Where(thread => thread.Season < world.Calendar.Season - 1);
        foreach (var thread in old[true].SkipLast(MaxThreadsOfPeople).Concat(seasonsAgo).ToList())
            Remove(thread);
    }

    bool IsOfPeople(ForumThread thread) =>
        thread.Source == ""
        || world
            .ForumAnswersIn[thread.Id]
            .Exists(answer => world.Managers.Find(answer.ManagerId) is { IsComputer: false });

    void Remove(ForumThread thread)
    {
        foreach (var answer in world.ForumAnswersIn[thread.Id])
            world.ForumAnswers.Remove(answer);
        world.ForumThreads.Remove(thread);
        NotifyReaders(thread);
    }

    /// <summary>Updates a thread on the screens of those who are reading it.</summary>
    void NotifyReaders(ForumThread thread) => world.Connections.Publish(Rooms.OfPost(thread.Id), () => new());
}

/// <summary>What the forum stores about a manager.</summary>
sealed class ForumBook : IManagerData
{
    public bool HasReadHelp;

    public IManagerData Import(ImportContext context) => new ForumBook { HasReadHelp = HasReadHelp };
}

sealed partial class Manager
{
    public ForumBook Forum = new();
}

sealed partial class World
{
    public Forum Forum => field ??= Component<Forum>();
}
