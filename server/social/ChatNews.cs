namespace Vantrel.Server;

/// <summary>What managers still have to read in their chats, and how they are called there.</summary>
sealed class ChatNews(World world)
{
    /// <summary>
    /// Seconds of silence after which somebody who hasn't opened a chat is told of more: what is short he has read as it was told to him. Where many talk,
    /// few words are meant for him.
    /// </summary>
    const int CalledAgain = 60, CalledAgainByMany = 600;

    Chats Chats => world.Chats;

    /// <summary>A person has written something: all whom it concerns are called to it.</summary>
    public void Tell(Manager writer, ChatMessage message)
    {
        int box = message.Box;
        if (Chats.ConversationOf(box) is { } conversation) Call(world.Managers[conversation.With(writer)], message, $"{writer.Name} has written to you.");
        else if (Chats.AllianceOf(box) is { } house)
        {
            foreach (var member in world.Alliances.ManagersOf(house))
                if (member != writer) Call(member, message, $"{writer.Name} has written to all in {house.Name}.");
        }
        else if (Chats.MatchOf(box) is { } match)
            foreach (var reader in CompanyAt(match, box))
                // whoever watches it sees there that somebody has written. Other pages only follow the score
                if (reader != writer && !world.Lines.Listens(reader, Rooms.OfTalk(box)))
                    Call(reader, message, $"{writer.Name} has written about {Chats.SubjectOf(match)}.");
    }

    /// <summary>The people who play each other, and those who have looked into what is said about it.</summary>
    IEnumerable<Manager> CompanyAt(LeagueMatch match, int box) =>
        new[] { world.ManagerOf(match.HomeId), world.ManagerOf(match.AwayId) }.Concat(world.ChatVisitsIn[box].Select(visit => world.Managers[visit.ManagerId]))
            .Where(manager => !manager.IsComputer).Distinct();

    /// <summary>
    /// Few look into their chats while they play: they are told that a person has written to them. Not while they read it, and not again for each
    /// message that follows.
    /// </summary>
    void Call(Manager reader, ChatMessage message, string news)
    {
        int box = message.Box;
        if (!Chats.CanRead(reader, message) || VisitOf(reader, box) is { HasLeft: true } || world.Lines.Listens(reader, Rooms.OfChat(box))) return;
        bool isCalled = world.Notices.UnreadOf(reader, PageNames.Chats, box).Count > 0;
        int silence = Chats.ConversationOf(box) == null ? CalledAgainByMany : CalledAgain;
        if (isCalled && !message.IsNews && WordsOfPeople(reader, box).Any(other => other != message && other.At > message.At - silence))
        {
            world.Notices.Reword(reader, news, PageNames.Chats, box);
            return;
        }
        world.Notices.TakeBack(reader, PageNames.Chats, box);
        world.Notices.Tell(reader, news, PageNames.Chats, box, urgentUntil: world.Now + WorldClock.Day);
    }

    /// <summary>Where somebody has written to him, as his inbox still tells.</summary>
    public IEnumerable<int> CallsOf(Manager reader) =>
        world.InboxOf[reader.Id].Where(notice => notice.Page == PageNames.Chats).Select(notice => notice.PageId);

    /// <summary>The manager has read all that is there, and follows the conversation from now on.</summary>
    public void See(Manager manager, int box)
    {
        int newest = Chats.Of(box) is [var message, ..] ? message.Id : 0;
        if (VisitOf(manager, box) is not { } visit) world.ChatVisits.Add(new() { ManagerId = manager.Id, Box = box, SeenId = newest });
        else if (visit.SeenId < newest || visit.HasLeft) (world.ChatVisits.Change(visit).SeenId, visit.HasLeft) = (newest, false);
        world.Notices.See(manager, PageNames.Chats, box);
    }

    /// <summary>The manager doesn't want to hear of it until he comes back.</summary>
    public void Leave(Manager manager, int box)
    {
        See(manager, box);
        world.ChatVisits.Change(VisitOf(manager, box)!).HasLeft = true;
    }

    public bool HasNews(Manager manager, int box) =>
        Chats.For(manager, box).FirstOrDefault() is { } newest && newest.ManagerId != manager.Id && newest.Id > SeenBy(manager, box);

    /// <summary>What others have written there since he last looked.</summary>
    public int CountUnread(Manager manager, int box)
    {
        int seen = SeenBy(manager, box);
        return Chats.For(manager, box).TakeWhile(message => message.Id > seen).Count(message => message.ManagerId != manager.Id);
    }

    /// <summary>The latest message that he has seen. Whoever listens sees all that is said: in a wide window, a chat goes on beside his pages.</summary>
    int SeenBy(Manager manager, int box) => world.Lines.Listens(manager, Rooms.OfChat(box)) ? int.MaxValue : VisitOf(manager, box)?.SeenId ?? 0;

    public ChatVisit? VisitOf(Manager manager, int box) => world.ChatVisitsOf[manager.Id].Find(visit => visit.Box == box);

    /// <summary>He has seen who has written to him. What stands there from before isn't counted any more.</summary>
    public void NoteLook(Manager manager)
    {
        var boxes = Chats.ConversationsOf(manager).Select(conversation => conversation.ChatBox);
        if (world.Alliances.Of(manager) is { } alliance) boxes = boxes.Append(alliance.ChatBox);
        int latest = boxes.Select(LatestIn).DefaultIfEmpty().Max();
        if (latest > manager.News.LastMessage) world.Managers.Change(manager).News.LastMessage = latest;
    }

    int LatestIn(int box) => world.ChatMessagesIn[box] is [.., var message] ? message.Id : 0;

    /// <summary>
    /// Conversations with one other manager in which something has come since he last looked, and waits to be read. That of his alliance counts too
    /// when people have written there.
    /// </summary>
    public int CountNews(Manager manager) =>
        Chats.ConversationsOf(manager).Count(conversation => IsNew(manager, conversation.ChatBox) && HasNews(manager, conversation.ChatBox))
            + (world.Alliances.Of(manager) is { } alliance && IsNew(manager, alliance.ChatBox) && WordsOfPeople(manager, alliance.ChatBox).Any() ? 1 : 0);

    /// <summary>The latest that a person has written there since he last looked; null: nothing.</summary>
    public ChatMessage? LatestFor(Manager manager, int box) => WordsOfPeople(manager, box).FirstOrDefault();

    bool IsNew(Manager manager, int box) => LatestIn(box) > manager.News.LastMessage && VisitOf(manager, box) is not { HasLeft: true };

    /// <summary>What others have written since he last looked, and computer managers haven't.</summary>
    IEnumerable<ChatMessage> WordsOfPeople(Manager manager, int box)
    {
        int seen = Math.Max(manager.News.LastMessage, SeenBy(manager, box));
        return Chats.For(manager, box).TakeWhile(message => message.Id > seen)
            .Where(message => message.ManagerId != manager.Id && world.Managers.Find(message.ManagerId) is { IsComputer: false });
    }

    /// <summary>Until the chats open to him, nothing else leads a newcomer to what a friend has written.</summary>
    public DashboardUrgentTask? TaskOf(Manager manager) =>
        Reputations.Opens(manager, Feature.Chat) || world.Notices.UnreadOf(manager, PageNames.Chats) is not [var news, ..] ? null : new()
        {
            Type = "LETTER", Title = news.Message.TrimEnd('.'), IconPath = "LevelUp/forum", PrefabPath = PageNames.Chats,
            BundleData = BundleData.Of(("req_chat_box_id", news.PageId)),
        };
}

/// <summary>How far a manager has read a conversation.</summary>
sealed class ChatVisit : Entity
{
    public int ManagerId, Box, SeenId;
    public bool HasLeft;
}

sealed partial class World
{
    public Table<ChatVisit> ChatVisits => field ??= Table<ChatVisit>();
    public Index<int, ChatVisit> ChatVisitsOf => field ??= ChatVisits.By(visit => visit.ManagerId);
    public Index<int, ChatVisit> ChatVisitsIn => field ??= ChatVisits.By(visit => visit.Box);
    public ChatNews ChatNews => field ??= Part<ChatNews>();
}
