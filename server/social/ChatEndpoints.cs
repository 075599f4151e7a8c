using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>The operations for reading, writing and leaving chats.</summary>
sealed partial class ChatEndpoints : Endpoints
{
    const int MessagesPerPage = 30;

    /// <summary>Stands for the latest message in requests for a part of a chat.</summary>
    const int LatestMessage = -1;

    /// <summary>Stands for no chat in the arguments and the response of <see cref="OpenList"/>.</summary>
    const int NoChat = -1;

    public ChatEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetChat).To(OpenChat);
        Map(ApiHelper.GetMoreChatMessages).To(ReadOlderMessages);
        Map(
                (int box, string text, int lastKnownId, string tags, string mark, bool isNews, int seen) =>
                    ApiHelper.SendChatMessage(box, text, lastKnownId, tags, mark, isNews, seen)
            )
            .To(Write);
        Map(ApiHelper.ReportChatMessage).To(Report);
        Map(ApiHelper.ToggleChatSubscription).To(Leave);
        Map(ApiHelper.GetConversationList).To(OpenList);
        Map(ApiHelper.GetPrivateChatId).To(OpenPrivateChat);
    }

    ChatPage OpenChat(Manager manager, int box, int offset)
    {
        var page = CreatePage(manager, box, offset);
        World.ChatNews.MarkRead(manager, box);
        return page;
    }

    ChatPage CreatePage(Manager manager, int box, int offset)
    {
        var (messages, hasMore) = ReadMessages(manager, box, offset, LatestMessage);
        return new()
        {
            ChatBoxId = box,
            RoomName = RoomNameOf(manager, box),
            Messages = messages,
            HasMoreMessages = hasMore,
            WhyClosed = World.Chats.ConversationOf(box) is { } conversation
                ? World.Blocks.WhyNotAsk(manager, World.Managers[conversation.OtherIdOf(manager)])
                : "",
        };
    }

    /// <summary>Returns the name of a permanent group chat, or an empty string for other chats.</summary>
    string RoomNameOf(Manager manager, int box)
    {
        if (box == ChatPage.GlobalChatBoxId)
            return "Global chat";
        if (box == World.Alliances.AllianceOf(manager)?.ChatBox)
            return "Alliance chat";
        if (box == World.LeagueOf(manager)?.ChatBox)
            return "League chat";
        return "";
    }

    OlderMessagesResponse ReadOlderMessages(Manager manager, int box, int offset, int newestId)
    {
        var (messages, hasMore) = ReadMessages(manager, box, offset, newestId);
        return new() { Messages = messages, HasMoreMessages = hasMore };
    }

    /// <param name="newestId">The ID of the message from which the offset counts, or <see cref="LatestMessage"/>.</param>
    (List<ChatEntry> Messages, bool HasMore) ReadMessages(Manager manager, int box, int offset, int newestId)
    {
        World.Chats.EnsureTakesPart(manager, box);
        var messages = World
            .Chats.MessagesFor(manager, box)
            .Where(message => newestId == LatestMessage || message.Id <= newestId)
            .Skip(offset)
            .ToList();
        var cards = messages.Take(MessagesPerPage).Select(message => CreateCard(message, manager, World)).ToList();
        return (cards, messages.Count > MessagesPerPage);
    }

    ChatMessage FindMessage(Manager reader, int id)
    {
        var message = World.ChatMessages.Find(id) ?? throw new Refusal("This message no longer exists.");
        World.Chats.EnsureTakesPart(reader, message.Box);
        if (!World.Chats.CanRead(reader, message))
            throw new Refusal("This message no longer exists.");
        return message;
    }

    /// <param name="lastKnownId">The ID of the latest message that the client has. The response contains all later
    /// ones.</param>
    /// <param name="tags">Names the message to which this one replies, if any.</param>
    NewMessagesResponse Write(
        Manager manager,
        int box,
        string text,
        int lastKnownId,
        string tags,
        string mark,
        bool isNews,
        int seen
    )
    {
        World.Chats.Post(manager, box, text, ParseAnsweredId(tags), mark, isNews, seen);
        var newMessages = World.Chats.MessagesFor(manager, box).TakeWhile(message => message.Id > lastKnownId);
        return new() { Messages = [.. newMessages.Select(message => CreateCard(message, manager, World))] };
    }

    /// <summary>
    /// Returns the ID of the message that a tag names, such as 7 for "@{{{7:ChatBoxMessage}}}", or 0.
    /// </summary>
    static int ParseAnsweredId(string tag)
    {
        var match = AnswerTag().Match(tag);
        return match.Success ? Fields.ParseNumber(match.Groups[1].Value) : 0;
    }

    [GeneratedRegex(@"^@\{\{\{(\d+):")]
    private static partial Regex AnswerTag();

    ApiResponse Report(Manager manager, int id)
    {
        World.Chats.Report(manager, FindMessage(manager, id));
        return new() { Message = PublicTexts.ReportedMessage };
    }

    ApiResponse Leave(Manager manager, int box)
    {
        World.Chats.EnsureTakesPart(manager, box);
        World.ChatNews.Leave(manager, box);
        return new() { Message = "You won't hear about this chat until you open it again." };
    }

    PrivateChatResponse OpenPrivateChat(Manager manager, int clubId)
    {
        var other = World.Managers[FindClub(clubId).ManagerId];
        return new() { ChatBoxId = World.Chats.GetOrCreateConversation(manager, other).ChatBox };
    }

    /// <param name="boxToOpen">The chat that is about to be opened, or <see cref="NoChat"/>. It is listed even if
    /// nobody has written there yet.</param>
    ChatListPage OpenList(Manager manager, int boxToOpen)
    {
        // if a chat is about to be opened, it covers the list, so the manager doesn't see the news there
        if (boxToOpen == NoChat)
            World.ChatNews.OnListOpened(manager);
        return CreateList(manager, boxToOpen);
    }

    ChatListPage CreateList(Manager manager, int boxToOpen)
    {
        var league = World.LeagueOf(manager);
        bool isNewcomer = league is { IsOfNewcomers: true };
        int leagueBox = league?.ChatBox ?? NoChat;
        var alliance = World.Alliances.AllianceOf(manager);
        var chats = FindChatBoxes(manager, boxToOpen)
            .Select(box => (Box: box, Newest: World.Chats.MessagesFor(manager, box).FirstOrDefault()))
            .Where(chat => chat.Newest != null || chat.Box == boxToOpen)
            .OrderByDescending(chat => chat.Newest?.Id ?? int.MaxValue);
        return new()
        {
            GlobalChatBoxId = ChatPage.GlobalChatBoxId,
            LeagueChatBoxId = isNewcomer ? NoChat : leagueBox,
            QualifierLeagueChatBoxId = isNewcomer ? leagueBox : NoChat,
            LeagueName = league?.Name ?? "",
            AllianceChatBoxId = alliance?.ChatBox ?? NoChat,
            HasUnreadAllianceMessages = alliance != null && World.ChatNews.HasUnread(manager, alliance.ChatBox),
            HasUnreadLeagueMessages = league != null && World.ChatNews.HasUnread(manager, league.ChatBox),
            Chats = [.. chats.Select(chat => CreateSummary(manager, chat.Box, chat.Newest))],
        };
    }

    /// <summary>
    /// Finds the chats in a manager's list: private conversations, chats about matches and cups in which they are
    /// interested, and open questions to support. Leaves out those that the manager has left.
    /// </summary>
    List<int> FindChatBoxes(Manager manager, int boxToOpen)
    {
        var boxes = World.Chats.ConversationsOf(manager).ConvertAll(conversation => conversation.ChatBox);
        var visitedBoxes = World.ChatVisitsOf[manager.Id].Select(visit => visit.Box);
        var notifiedBoxes = World.ChatNews.NotifiedChatsOf(manager);
        boxes.AddRange(visitedBoxes.Concat(notifiedBoxes).Where(IsAboutMatchOrCup));
        // everybody can open the chat about a match
        if (World.Chats.MatchOf(boxToOpen) != null)
            boxes.Add(boxToOpen);
        var openQuestions = World.SupportDesk.QuestionsOf(manager).Where(question => !question.IsResolved);
        boxes.AddRange(openQuestions.Select(question => question.ChatBox));
        return [.. boxes.Distinct().Where(box => box == boxToOpen || !World.ChatNews.HasLeft(manager, box))];
    }

    bool IsAboutMatchOrCup(int box) => World.Chats.MatchOf(box) != null || World.Chats.CupOf(box) != null;

    ChatSummary CreateSummary(Manager manager, int box, ChatMessage? newest)
    {
        var card = new ChatSummary { Id = box, HasUnreadMessages = World.ChatNews.HasUnread(manager, box) };
        if (newest != null)
            card.LastMessage = CreateCard(newest, manager, World);
        AddSubject(card, manager);
        return card;
    }

    /// <summary>Adds the kind of a chat, and the manager, match or cup that it is about.</summary>
    void AddSubject(ChatSummary card, Manager manager)
    {
        if (World.Chats.ConversationOf(card.Id) is { } conversation)
        {
            var other = World.Managers[conversation.OtherIdOf(manager)];
            card.ChatType = "UserUserChat";
            card.Title = $"{other.Name} ({World.Clubs[other.ClubId].Name})";
            card.ProfilePictureUrl = TeamCards.FaceOf(other, World);
        }
        else if (World.Chats.MatchOf(card.Id) is { } match)
        {
            card.ChatType = "MATCH";
            card.Title = Format.Capitalized(World.Chats.SubjectOf(match));
            card.LiveMatchId = match.Status == MatchStatus.Live ? match.Id : 0;
        }
        else if (World.Chats.CupOf(card.Id) is { } cup)
        {
            card.ChatType = "REWARDEDTOURNAMENT";
            card.Title = World.CupRounds.KindOf(cup).TitleOf(cup);
        }
        else
        {
            card.ChatType = "SUPPORT";
            card.Title = "Your question";
        }
    }

    /// <param name="reader">Null if the message is sent to all listeners at once.</param>
    public static ChatEntry CreateCard(ChatMessage message, Manager? reader, World world)
    {
        bool isFromOtherManager = reader != null && message.ManagerId != 0 && message.ManagerId != reader.Id;
        var quoted = FindQuotedMessage(message, reader, world);
        int age = (int)(world.Clock.Unix - message.At);
        // the server's operator has checked the message after a report, and decided that it stays
        bool isApproved = message.IsKept;
        return new()
        {
            Id = message.Id,
            Sender = SenderOf(message, world),
            Message = message.Text,
            CreatedAt = (int)message.At,
            CreationTimeText = Quantity.Ago(age),
            SecondsAgo = age,
            SeenEventCount = message.Seen,
            IsOwn = message.ManagerId == reader?.Id,
            CanReportAbuse = isFromOtherManager && !isApproved,
            HasUserReportedAbuse = reader != null && message.ReportedBy.Contains(reader.Id),
            IsNews = message.IsNews,
            QuotedMessage = quoted?.Text ?? "",
            QuotedSender = quoted == null ? "" : SenderOf(quoted, world).UserName,
        };
    }

    /// <summary>
    /// Returns the message to which another one replies. Null if there is none, or if the reader can't read it.
    /// </summary>
    static ChatMessage? FindQuotedMessage(ChatMessage message, Manager? reader, World world)
    {
        var quoted = world.ChatMessages.Find(message.AnsweredId);
        if (quoted == null)
            return null;
        bool canRead = reader == null ? !world.PublicTexts.IsHidden(quoted) : world.Chats.CanRead(reader, quoted);
        return canRead ? quoted : null;
    }

    static User SenderOf(ChatMessage message, World world)
    {
        if (message.ManagerId == 0)
            return new() { UserName = "Vantrel" };
        return ForumCards.Create(world.Managers[message.ManagerId], world);
    }
}
