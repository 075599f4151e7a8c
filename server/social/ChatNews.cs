namespace Vantrel.Server;

/// <summary>Tracks which chat messages managers haven't read yet, and notifies managers of them.</summary>
sealed class ChatNews(World world)
{
    /// <summary>
    /// After this many real seconds of silence, a new message notifies a manager again, even if they haven't opened the
    /// chat since the last notice. Group chats wait longer than private ones, because few of their messages are meant
    /// for the manager.
    /// </summary>
    const int PrivateSilence = 60;
    const int GroupSilence = 600;

    Chats Chats => world.Chats;

    /// <summary>Notifies the other managers in a chat of a message that a human manager has written.</summary>
    public void NotifyReaders(Manager writer, ChatMessage message)
    {
        int box = message.Box;
        if (Chats.ConversationOf(box) is { } conversation)
            Notify(world.Managers[conversation.OtherIdOf(writer)], message, $"{writer.Name} has written to you.");
        else if (Chats.AllianceOf(box) is { } house)
        {
            foreach (var member in world.Alliances.ManagersOf(house))
                if (member != writer)
                    Notify(member, message, $"{writer.Name} has written to all of {house.Name}.");
        }
        else if (Chats.MatchOf(box) is { } match)
            foreach (var reader in FindReadersOf(match, box))
                // managers who have the match's page open see there that somebody has written, so they aren't notified
                if (reader != writer && !world.Connections.IsListening(reader, Rooms.OfChatActivity(box)))
                    Notify(reader, message, $"{writer.Name} has written about {Chats.SubjectOf(match)}.");
    }

    /// <summary>Returns the human managers whose clubs play the match, and those who have opened its chat.</summary>
    IEnumerable<Manager> FindReadersOf(ClubMatch match, int box) =>
        new[] { world.ManagerOf(match.HomeId), world.ManagerOf(match.AwayId) }
            .Concat(world.ChatVisitsIn[box].Select(visit => world.Managers[visit.ManagerId]))
            .Where(manager => !manager.IsComputer)
            .Distinct();

    /// <summary>
    /// Notifies a manager of a message from a human manager, because few look at their chats while they play. Managers
    /// who have the chat open aren't notified. If several messages follow quickly, the first notice is updated instead
    /// of sending more.
    /// </summary>
    void Notify(Manager reader, ChatMessage message, string news)
    {
        int box = message.Box;
        if (
            !Chats.CanRead(reader, message)
            || VisitOf(reader, box) is { HasLeft: true }
            || world.Connections.IsListening(reader, Rooms.OfChat(box))
        )
            return;
        bool hasUnreadNotice = world.Notices.UnreadOf(reader, PageNames.Chats, box).Count > 0;
        int silence = Chats.ConversationOf(box) == null ? GroupSilence : PrivateSilence;
        if (
            hasUnreadNotice
            && !message.IsNews
            && UnreadFromPeople(reader, box).Any(other => other != message && other.At > message.At - silence)
        )
        {
            world.Notices.Reword(reader, news, PageNames.Chats, box);
            return;
        }
        world.Notices.Withdraw(reader, PageNames.Chats, box);
        world.Notices.Add(reader, news, PageNames.Chats, box, urgentUntil: world.Now + WorldClock.Day);
    }

    /// <summary>Returns the chats to which notices in the manager's inbox lead.</summary>
    public IEnumerable<int> NotifiedChatsOf(Manager reader) =>
        world.InboxOf[reader.Id].Where(notice => notice.Page == PageNames.Chats).Select(notice => notice.PageId);

    /// <summary>
    /// Marks everything in a chat as read. The manager follows the conversation from now on, even if they had left it.
    /// </summary>
    public void MarkRead(Manager manager, int box)
    {
        int newest = Chats.Of(box) is [var message, ..] ? message.Id : 0;
        if (VisitOf(manager, box) is not { } visit)
            world.ChatVisits.Add(
                new()
                {
                    ManagerId = manager.Id,
                    Box = box,
                    SeenId = newest,
                }
            );
        else if (visit.SeenId < newest || visit.HasLeft)
        {
            world.ChatVisits.Edit(visit).SeenId = newest;
            visit.HasLeft = false;
        }
        world.Notices.MarkRead(manager, PageNames.Chats, box);
    }

    /// <summary>Stops notifying the manager of a conversation, until they open it again.</summary>
    public void Leave(Manager manager, int box)
    {
        MarkRead(manager, box);
        world.ChatVisits.Edit(VisitOf(manager, box)!).HasLeft = true;
    }

    public bool HasUnread(Manager manager, int box) =>
        Chats.MessagesFor(manager, box).FirstOrDefault() is { } newest
        && newest.ManagerId != manager.Id
        && newest.Id > LastSeenIdOf(manager, box);

    public int CountUnread(Manager manager, int box)
    {
        int seen = LastSeenIdOf(manager, box);
        return Chats
            .MessagesFor(manager, box)
            .TakeWhile(message => message.Id > seen)
            .Count(message => message.ManagerId != manager.Id);
    }

    /// <summary>
    /// Returns the ID of the latest message that a manager has seen. Managers who have the chat open see every message,
    /// even on another page: in a wide window, the chat stays open beside it.
    /// </summary>
    int LastSeenIdOf(Manager manager, int box) =>
        world.Connections.IsListening(manager, Rooms.OfChat(box)) ? int.MaxValue : VisitOf(manager, box)?.SeenId ?? 0;

    public ChatVisit? VisitOf(Manager manager, int box) =>
        world.ChatVisitsOf[manager.Id].Find(visit => visit.Box == box);

    /// <summary>
    /// Called when the manager has seen the list of conversations. Messages up to this moment no longer count as news.
    /// </summary>
    public void OnListOpened(Manager manager)
    {
        var boxes = Chats.ConversationsOf(manager).Select(conversation => conversation.ChatBox);
        if (world.Alliances.Of(manager) is { } alliance)
            boxes = boxes.Append(alliance.ChatBox);
        int latest = boxes.Select(LatestIn).DefaultIfEmpty().Max();
        if (latest > manager.News.LastMessageId)
            world.Managers.Edit(manager).News.LastMessageId = latest;
    }

    int LatestIn(int box) => world.ChatMessagesIn[box] is [.., var message] ? message.Id : 0;

    /// <summary>
    /// Returns the number of private conversations with unread messages that have arrived since the manager last saw
    /// the list. The alliance's chat counts too, if human managers have written there.
    /// </summary>
    public int CountNews(Manager manager) =>
        Chats
            .ConversationsOf(manager)
            .Count(conversation => IsNew(manager, conversation.ChatBox) && HasUnread(manager, conversation.ChatBox))
        + (
            world.Alliances.Of(manager) is { } alliance
            && IsNew(manager, alliance.ChatBox)
            && UnreadFromPeople(manager, alliance.ChatBox).Any()
                ? 1
                : 0
        );

    /// <summary>Returns the latest unread message from a human manager, or null if there is none.</summary>
    public ChatMessage? LatestFor(Manager manager, int box) => UnreadFromPeople(manager, box).FirstOrDefault();

    bool IsNew(Manager manager, int box) =>
        LatestIn(box) > manager.News.LastMessageId && VisitOf(manager, box) is not { HasLeft: true };

    /// <summary>Returns the unread messages of other human managers, latest first.</summary>
    IEnumerable<ChatMessage> UnreadFromPeople(Manager manager, int box)
    {
        int seen = Math.Max(manager.News.LastMessageId, LastSeenIdOf(manager, box));
        return Chats
            .MessagesFor(manager, box)
            .TakeWhile(message => message.Id > seen)
            .Where(message =>
                message.ManagerId != manager.Id && world.Managers.Find(message.ManagerId) is { IsComputer: false }
            );
    }

    /// <summary>
    /// Returns a task that leads to an unread message, for new managers who haven't unlocked the chats yet.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager) =>
        Reputations.HasUnlocked(manager, Feature.Chat)
        || world.Notices.UnreadOf(manager, PageNames.Chats) is not [var news, ..]
            ? null
            : new()
            {
                Type = "LETTER",
                Title = news.Message.TrimEnd('.'),
                IconPath = "LevelUp/forum",
                PageName = PageNames.Chats,
                PageArguments = PageArguments.Of(("req_chat_box_id", news.PageId)),
            };
}

/// <summary>The last message that a manager has seen in a chat, and whether they have left the chat.</summary>
sealed class ChatVisit : Entity
{
    public int ManagerId,
        Box,
        SeenId;
    public bool HasLeft;
}

sealed partial class World
{
    public Table<ChatVisit> ChatVisits => field ??= Table<ChatVisit>();
    public Index<int, ChatVisit> ChatVisitsOf => field ??= ChatVisits.IndexBy(visit => visit.ManagerId);
    public Index<int, ChatVisit> ChatVisitsIn => field ??= ChatVisits.IndexBy(visit => visit.Box);
    public ChatNews ChatNews => field ??= Component<ChatNews>();
}
