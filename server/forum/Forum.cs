namespace Vantrel.Server;

/// <summary>
/// The forum, where managers write posts for everybody. Decides what can be posted, who can read it, and who is
/// notified.
/// </summary>
sealed partial class Forum(World world)
{
    public const int MaxTags = 5;

    /// <summary>
    /// The maximum number of threads in which human managers have written. Those in which nobody has written for longest
    /// are deleted first. All other threads are deleted after two seasons.
    /// </summary>
    const int MaxThreadsOfPeople = 500;

    /// <summary>How long managers can edit what they have written, in real seconds.</summary>
    const int EditingTime = WorldClock.Hour;

    /// <summary>How many posts and replies a manager can write within a period, in real seconds.</summary>
    static readonly (int Texts, int Seconds) postLimit = (3, WorldClock.Hour);
    static readonly (int Texts, int Seconds) answerLimit = (10, WorldClock.Hour / 6);

    /// <summary>The threads that a manager can read, most recently active first.</summary>
    /// <param name="asOf">When the first page of the list was loaded, in real Unix time. Later posts and replies are
    /// ignored, so that the order doesn't change between pages.</param>
    public List<ForumThread> ThreadsFor(Manager reader, long asOf)
    {
        var blockedIds = BlockedIdsOf(reader);
        var threads = world
            .ForumThreads.Where(thread => thread.At <= asOf && !blockedIds.Contains(thread.ManagerId))
            .Where(thread => !world.PublicTexts.IsHidden(thread));
        return [.. threads.OrderByDescending(thread => ActivityOf(thread, asOf)).ThenByDescending(thread => thread.Id)];
    }

    /// <summary>When somebody last wrote in a thread, in real Unix time.</summary>
    public long ActivityOf(ForumThread thread, long asOf = long.MaxValue) =>
        world.ForumAnswersIn[thread.Id].FindLast(answer => answer.At <= asOf)?.At ?? thread.At;

    /// <summary>The replies that a manager can read, oldest first.</summary>
    public List<ForumAnswer> AnswersFor(Manager reader, ForumThread thread)
    {
        var blockedIds = BlockedIdsOf(reader);
        return world
            .ForumAnswersIn[thread.Id]
            .FindAll(answer => !blockedIds.Contains(answer.ManagerId) && !world.PublicTexts.IsHidden(answer));
    }

    /// <summary>Returns the IDs of the managers whom the reader has blocked.</summary>
    HashSet<int> BlockedIdsOf(Manager reader) => [.. world.BlocksOf[reader.Id].Select(block => block.OtherId)];

    public bool CanRead(Manager reader, PublicText text) =>
        !world.Blocks.HasBlocked(reader.Id, text.ManagerId) && !world.PublicTexts.IsHidden(text);

    public ForumThread Find(Manager reader, int id)
    {
        var thread = world.ForumThreads.Find(id);
        if (thread == null || world.PublicTexts.IsHidden(thread))
            throw new Refusal("This post has been taken down.");
        if (!CanRead(reader, thread))
            throw new Refusal($"You have blocked {world.Managers[thread.ManagerId].Name}, who wrote this.");
        return thread;
    }

    public ForumAnswer FindAnswer(Manager reader, int id)
    {
        var answer = world.ForumAnswers.Find(id);
        if (answer == null || !CanRead(reader, answer) || !CanRead(reader, ThreadOf(answer)))
            throw new Refusal("This answer has been taken down.");
        return answer;
    }

    ForumThread ThreadOf(ForumAnswer answer) => world.ForumThreads[answer.ThreadId];

    /// <summary>A manager can't reply if they have blocked the author, or the author has blocked them.</summary>
    public bool CanAnswer(Manager manager, ForumThread thread) =>
        world.Managers.Find(thread.ManagerId) is not { } author || !world.Blocks.AnyBetween(manager, author);

    /// <summary>
    /// Whether a manager can still change the title and the topic of a thread. They are fixed once somebody else has
    /// replied, because the reply refers to them.
    /// </summary>
    public bool CanRename(Manager manager, ForumThread thread) =>
        CanChange(manager, thread)
        && world.ForumAnswersIn[thread.Id].TrueForAll(answer => answer.IsFromServer || answer.ManagerId == manager.Id);

    public bool CanChange(Manager manager, ForumText text) =>
        text.ManagerId == manager.Id && text.At > world.Clock.Unix - EditingTime;

    public static bool CanLike(Manager manager, ForumText text) =>
        text.ManagerId != manager.Id && !text.LikedBy.Contains(manager.Id);

    /// <summary>Checks and publishes a manager's post.</summary>
    public ForumThread Post(Manager writer, int topic, string title, string text)
    {
        title = CleanTitle(writer, title);
        text = CleanText(writer, text, TextLimits.Post);
        if (!ForumTopics.Exists(topic))
            throw new Refusal("Choose a topic for your post.");
        EnsureWithinLimit(world.ForumThreadsBy[writer.Id], postLimit);
        var thread = Add(
            new()
            {
                ManagerId = writer.Id,
                Topic = topic,
                Title = title,
                Text = text,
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
        text = CleanText(writer, text, TextLimits.Post);
        if (CanRename(writer, thread))
        {
            title = title == "" ? thread.Title : CleanTitle(writer, title);
            if (!ForumTopics.Exists(topic))
                throw new Refusal("Choose a topic for your post.");
            world.ForumThreads.Edit(thread);
            thread.Title = title;
            thread.Topic = topic;
        }
        world.ForumThreads.Edit(thread).Text = text;
        NotifyReaders(thread);
    }

    /// <summary>Checks and publishes a manager's reply.</summary>
    /// <param name="tagged">The managers whom the reply mentions. They are notified.</param>
    public void Answer(Manager writer, ForumThread thread, string text, List<int> tagged)
    {
        if (!CanAnswer(writer, thread))
            throw new Refusal($"You can't answer posts by {world.Managers[thread.ManagerId].Name}.");
        text = CleanText(writer, text, TextLimits.ForumComment);
        EnsureWithinLimit(world.ForumAnswersBy[writer.Id], answerLimit);
        Add(
            thread,
            new()
            {
                ManagerId = writer.Id,
                Text = text,
                TaggedIds = SelectTaggable(writer, tagged),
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
        text = CleanText(writer, text, TextLimits.ForumComment);
        var newTaggedIds = SelectTaggable(writer, tagged);
        var thread = ThreadOf(answer);
        foreach (int id in newTaggedIds.Except(answer.TaggedIds))
            NotifyTagged(thread, writer, id);
        world.ForumAnswers.Edit(answer);
        answer.Text = text;
        answer.TaggedIds = newTaggedIds;
        NotifyReaders(thread);
    }

    /// <summary>
    /// Returns the IDs of the tagged managers, except those who have blocked the writer or are blocked by them.
    /// </summary>
    List<int> SelectTaggable(Manager writer, List<int> tagged)
    {
        var ids = tagged.Distinct().Where(id => CanTag(writer, id)).ToList();
        if (ids.Count > MaxTags)
            throw new Refusal($"You can mention up to {MaxTags} managers.");
        return ids;
    }

    bool CanTag(Manager writer, int managerId) =>
        managerId != writer.Id
        && world.Managers.Find(managerId) is { } other
        && !world.Blocks.AnyBetween(writer, other);

    string CleanTitle(Manager writer, string title) =>
        CleanText(writer, PublicTexts.ToSingleLine(title), TextLimits.PostTitle);

    /// <summary>Cleans a text that a manager has written, and checks that it is allowed.</summary>
    string CleanText(Manager writer, string text, int maxLength)
    {
        text = text.Trim().ReplaceLineEndings("\n");
        if (text == "")
            throw new Refusal(Refusals.TextMissing);
        PublicTexts.CheckLength(text, maxLength);
        world.PublicTexts.Check(writer, text);
        return text;
    }

    void EnsureWithinLimit<T>(List<T> written, (int Texts, int Seconds) limit)
        where T : ForumText
    {
        long wait = world.PublicTexts.WaitAfter(written, limit);
        if (wait > 0)
            throw new Refusal($"You're writing faster than others can read. Please wait {Quantity.OfWait(wait)}!");
    }

    public void Like(Manager manager, ForumThread thread)
    {
        EnsureCanLike(manager, thread);
        world.ForumThreads.Edit(thread).LikedBy.Add(manager.Id);
        NotifyReaders(thread);
    }

    public void Like(Manager manager, ForumAnswer answer)
    {
        EnsureCanLike(manager, answer);
        world.ForumAnswers.Edit(answer).LikedBy.Add(manager.Id);
        NotifyReaders(ThreadOf(answer));
    }

    static void EnsureCanLike(Manager manager, ForumText text)
    {
        if (text.ManagerId == manager.Id)
            throw new Refusal("You can't like your own posts or answers.");
        if (!CanLike(manager, text))
            throw new Refusal("You already like this.");
    }

    /// <summary>The managers who like a post or a reply, except those whom the reader has blocked.</summary>
    public List<Manager> LikersOf(Manager reader, ForumText text) =>
        [.. text.LikedBy.Except(BlockedIdsOf(reader)).Select(id => world.Managers[id])];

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
    /// Notifies the managers whom a new reply mentions, and the thread's other followers, except those who can't read the
    /// thread any more, or still have an unread notice about it.
    /// </summary>
    void NotifyFollowers(ForumThread thread, ForumAnswer answer)
    {
        var writer = world.Managers.Find(answer.ManagerId);
        foreach (int id in answer.TaggedIds)
            NotifyTagged(thread, writer!, id);
        string news = $"{writer?.Name ?? "Vantrel"} replied in \"{thread.Title}\".";
        foreach (int id in thread.Followers.Except(answer.TaggedIds))
        {
            var follower = world.Managers[id];
            bool isBlocked = writer != null && world.Blocks.AnyBetween(follower, writer);
            bool hasUnreadNotice = world.Notices.UnreadOf(follower, PageNames.ForumPost, thread.Id).Count > 0;
            if (follower != writer && !isBlocked && !hasUnreadNotice && CanRead(follower, thread))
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
        var threads = world.ForumThreads.Where(thread => !thread.IsHelp).ToLookup(HasHumanWriter);
        var threadsOfPeople = threads[true];
        var threadsOfComputers = threads[false];
        var surplusThreads = threadsOfPeople.OrderBy(thread => ActivityOf(thread)).SkipLast(MaxThreadsOfPeople);
        var outdatedThreads = threadsOfComputers.Where(thread => thread.Season < world.Calendar.Season - 1);
        foreach (var thread in surplusThreads.Concat(outdatedThreads).ToList())
            Remove(thread);
    }

    /// <summary>Whether a human manager has written the post or a reply to it.</summary>
    bool HasHumanWriter(ForumThread thread) =>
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
