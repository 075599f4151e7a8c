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
        {
            var reader = world.Managers[conversation.OtherIdOf(writer)];
            Notify(reader, message, $"{writer.Name} has written to you.");
        }
        else if (Chats.AllianceOf(box) is { } alliance)
        {
            foreach (var member in world.Alliances.ManagersOf(alliance))
                if (member != writer)
                    Notify(member, message, $"{writer.Name} has written to all of {alliance.Name}.");
        }
        else if (Chats.MatchOf(box) is { } match)
        {
            foreach (var reader in FindReadersOf(match, box))
                // managers who have the match's page open see there that somebody has written, so they aren't notified
                if (reader != writer && !world.Connections.IsListening(reader, Rooms.OfChatActivity(box)))
                    Notify(reader, message, $"{writer.Name} has written about {Chats.SubjectOf(match)}.");
        }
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
        bool hasOpenedChat = world.Connections.IsListening(reader, Rooms.OfChat(box));
        if (hasOpenedChat || HasLeft(reader, box) || !Chats.CanRead(reader, message))
            return;
        bool hasUnreadNotice = world.Notices.UnreadOf(reader, PageNames.Chats, box).Count > 0;
        if (hasUnreadNotice && FollowsQuickly(message, reader) && !message.IsNews)
        {
            world.Notices.Reword(reader, news, PageNames.Chats, box);
            return;
        }
        world.Notices.Withdraw(reader, PageNames.Chats, box);
        world.Notices.Add(reader, news, PageNames.Chats, box, urgentUntil: world.Now + WorldClock.Day);
    }

    /// <summary>Whether the reader hasn't read another message in the same chat that came just before this one.</summary>
    bool FollowsQuickly(ChatMessage message, Manager reader)
    {
        int silence = Chats.ConversationOf(message.Box) == null ? GroupSilence : PrivateSilence;
        return UnreadFromPeople(reader, message.Box).Any(other => other != message && other.At > message.At - silence);
    }

    /// <summary>Returns the chats to which notices in the manager's inbox lead.</summary>
    public IEnumerable<int> NotifiedChatsOf(Manager reader) =>
        world.InboxOf[reader.Id].Where(notice => notice.Page == PageNames.Chats).Select(notice => notice.PageId);

    /// <summary>
    /// Marks everything in a chat as read. The manager follows the conversation from now on, even if they had left it.
    /// </summary>
    public void MarkRead(Manager manager, int box)
    {
        int latestId = LatestIdIn(box);
        var visit = VisitOf(manager, box);
        if (visit == null)
            world.ChatVisits.Add(
                new()
                {
                    ManagerId = manager.Id,
                    Box = box,
                    SeenId = latestId,
                }
            );
        else if (visit.SeenId < latestId || visit.HasLeft)
        {
            world.ChatVisits.Edit(visit);
            visit.SeenId = latestId;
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

    /// <summary>Whether the latest message is from somebody else, and the manager hasn't seen it.</summary>
    public bool HasUnread(Manager manager, int box)
    {
        var latest = Chats.MessagesFor(manager, box).FirstOrDefault();
        return latest != null && latest.ManagerId != manager.Id && latest.Id > LastSeenIdOf(manager, box);
    }

    public int CountUnread(Manager manager, int box)
    {
        int lastSeenId = LastSeenIdOf(manager, box);
        return Chats
            .MessagesFor(manager, box)
            .TakeWhile(message => message.Id > lastSeenId)
            .Count(message => message.ManagerId != manager.Id);
    }

    /// <summary>
    /// Returns the ID of the latest message that a manager has seen. Managers who have the chat open see every message,
    /// even on another page: in a wide window, the chat stays open beside it.
    /// </summary>
    int LastSeenIdOf(Manager manager, int box)
    {
        bool hasOpenedChat = world.Connections.IsListening(manager, Rooms.OfChat(box));
        if (hasOpenedChat)
            return int.MaxValue;
        return VisitOf(manager, box)?.SeenId ?? 0;
    }

    ChatVisit? VisitOf(Manager manager, int box) => world.ChatVisitsOf[manager.Id].Find(visit => visit.Box == box);

    public bool HasLeft(Manager manager, int box) => VisitOf(manager, box) is { HasLeft: true };

    /// <summary>
    /// Called when the manager has seen the list of conversations. Messages up to this moment no longer count as news.
    /// </summary>
    public void OnListOpened(Manager manager)
    {
        var boxes = Chats.ConversationsOf(manager).ConvertAll(conversation => conversation.ChatBox);
        if (world.Alliances.AllianceOf(manager) is { } alliance)
            boxes.Add(alliance.ChatBox);
        int latestId = boxes.Select(LatestIdIn).DefaultIfEmpty().Max();
        if (latestId > manager.News.LastMessageId)
            world.Managers.Edit(manager).News.LastMessageId = latestId;
    }

    /// <summary>Returns the ID of the latest message in a chat, or 0 if there is none.</summary>
    int LatestIdIn(int box) => world.ChatMessagesIn[box].LastOrDefault()?.Id ?? 0;

    /// <summary>
    /// Returns the number of private conversations with unread messages that have arrived since the manager last saw
    /// the list. The alliance's chat counts too, if human managers have written there.
    /// </summary>
    public int CountNews(Manager manager)
    {
        int count = Chats
            .ConversationsOf(manager)
            .Select(conversation => conversation.ChatBox)
            .Count(box => HasNews(manager, box) && HasUnread(manager, box));
        var alliance = world.Alliances.AllianceOf(manager);
        if (alliance != null && HasNewsFromPeople(manager, alliance.ChatBox))
            count++;
        return count;
    }

    bool HasNewsFromPeople(Manager manager, int box) => HasNews(manager, box) && UnreadFromPeople(manager, box).Any();

    /// <summary>Returns the latest unread message from a human manager, or null if there is none.</summary>
    public ChatMessage? LatestUnreadMessage(Manager manager, int box) =>
        UnreadFromPeople(manager, box).FirstOrDefault();

    /// <summary>Whether there is a message since the manager last saw the list, unless they have left the chat.</summary>
    bool HasNews(Manager manager, int box) => LatestIdIn(box) > manager.News.LastMessageId && !HasLeft(manager, box);

    /// <summary>Returns the unread messages of other human managers, latest first.</summary>
    IEnumerable<ChatMessage> UnreadFromPeople(Manager manager, int box)
    {
        int lastSeenId = Math.Max(manager.News.LastMessageId, LastSeenIdOf(manager, box));
        return Chats
            .MessagesFor(manager, box)
            .TakeWhile(message => message.Id > lastSeenId)
            .Where(message => message.ManagerId != manager.Id)
            .Where(message => world.Managers.Find(message.ManagerId) is { IsComputer: false });
    }

    /// <summary>
    /// Returns a task that leads to an unread message, for new managers who haven't unlocked the chats yet.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        if (Reputations.HasUnlocked(manager, Feature.Chat))
            return null;
        var notice = world.Notices.UnreadOf(manager, PageNames.Chats).FirstOrDefault();
        if (notice == null)
            return null;
        return new()
        {
            Type = "LETTER",
            Title = notice.Message.TrimEnd('.'),
            IconPath = "LevelUp/forum",
            PageName = PageNames.Chats,
            PageArguments = PageArguments.Of(("req_chat_box_id", notice.PageId)),
        };
    }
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
