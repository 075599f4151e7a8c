using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>The operations for reading, writing and leaving chats.</summary>
sealed partial class ChatEndpoints : Endpoints
{
    const int MessagesPerPage = 30;

    public ChatEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetChat).To(Open);
        Map(ApiHelper.GetMoreChatMessages).To(ReadMore);
        Map(
                (int box, string text, int known, string tags, string mark, bool isNews, int seen) =>
                    ApiHelper.SendChatMessage(box, text, known, tags, mark, isNews, seen)
            )
            .To(Write);
        Map(ApiHelper.ReportChatMessage).To(Report);
        Map(ApiHelper.ToggleChatSubscription).To(Leave);
        Map(ApiHelper.GetConversationList).To(List);
        Map(ApiHelper.GetPrivateChatId).To(OpenWith);
    }

    ChatPage Open(Manager manager, int box, int offset)
    {
        var (messages, hasMore) = Read(manager, box, offset, int.MaxValue);
        World.ChatNews.MarkRead(manager, box);
        return new()
        {
            ChatBoxId = box,
            RoomName = RoomOf(manager, box),
            Messages = messages,
            HasMoreMessages = hasMore,
            WhyClosed = World.Chats.ConversationOf(box) is { } talk
                ? World.Blocks.WhyNotAsk(manager, World.Managers[talk.OtherIdOf(manager)])
                : "",
        };
    }

    string RoomOf(Manager manager, int box) =>
        box == ChatPage.GlobalChatBoxId ? "Global chat"
        : World.Alliances.Of(manager)?.ChatBox == box ? "Alliance chat"
        : World.LeagueOf(manager)?.ChatBox == box ? "League chat"
        : "";

    /// <param name="newest">The ID of the message from which the offset counts, or -1 for the latest message.</param>
    OlderMessagesResponse ReadMore(Manager manager, int box, int offset, int newest)
    {
        var (messages, hasMore) = Read(manager, box, offset, newest == -1 ? int.MaxValue : newest);
        return new() { Messages = messages, HasMoreMessages = hasMore };
    }

    (List<ChatEntry> Messages, bool HasMore) Read(Manager manager, int box, int offset, int newest)
    {
        World.Chats.Enter(manager, box);
        var messages = World
            .Chats.MessagesFor(manager, box)
            .Where(message => message.Id <= newest)
            .Skip(offset)
            .ToList();
        return (
            messages.Take(MessagesPerPage).Select(message => CreateCard(message, manager, World)).ToList(),
            messages.Count > MessagesPerPage
        );
    }

    ChatMessage Find(Manager manager, int id)
    {
        var message = World.ChatMessages.Find(id) ?? throw new Refusal("This message no longer exists.");
        World.Chats.Enter(manager, message.Box);
        return World.Chats.CanRead(manager, message) ? message : throw new Refusal("This message no longer exists.");
    }

    NewMessagesResponse Write(
        Manager manager,
        int box,
        string text,
        int known,
        string tags,
        string mark,
        bool isNews,
        int seen
    )
    {
        World.Chats.Post(manager, box, text, AnsweredBy(tags), mark, isNews, seen);
        return new()
        {
            Messages =
            [
                .. World
                    .Chats.MessagesFor(manager, box)
                    .TakeWhile(message => message.Id > known)
                    .Select(message => CreateCard(message, manager, World)),
            ],
        };
    }

    /// <summary>
    /// Returns the ID of the message that a tag names, such as 7 for "@{{{7:ChatBoxMessage}}}", or 0.
    /// </summary>
    static int AnsweredBy(string tag) =>
        Answer().Match(tag) is { Success: true } found ? Fields.ParseNumber(found.Groups[1].Value) : 0;

    [GeneratedRegex(@"^@\{\{\{(\d+):")]
    private static partial Regex Answer();

    ApiResponse Report(Manager manager, int id)
    {
        World.Chats.Report(manager, Find(manager, id));
        return new() { Message = "Thank you. Whoever runs this server has been told." };
    }

    ApiResponse Leave(Manager manager, int box)
    {
        World.Chats.Enter(manager, box);
        World.ChatNews.Leave(manager, box);
        return new() { Message = "You won't hear about this chat until you open it again." };
    }

    PrivateChatResponse OpenWith(Manager manager, int clubId) =>
        new() { ChatBoxId = World.Chats.Between(manager, World.Managers[FindClub(clubId).ManagerId]).ChatBox };

    /// <param name="boxToOpen">The chat that is about to be opened, or -1. It is listed even if nobody has written
    /// there yet.</param>
    ChatListPage List(Manager manager, int boxToOpen)
    {
        // if a chat is about to be opened, it covers the list, so the manager doesn't see the news there
        if (boxToOpen == -1)
            World.ChatNews.OnListOpened(manager);
        var league = World.Leagues.Find(ClubOf(manager).LeagueId);
        bool isNewcomer = league is { IsOfNewcomers: true };
        var alliance = World.Alliances.Of(manager);
        var boxes = World
            .Chats.ConversationsOf(manager)
            .Select(conversation => conversation.ChatBox)
            .Concat(
                World
                    .ChatVisitsOf[manager.Id]
                    .Select(visit => visit.Box)
                    .Concat(World.ChatNews.NotifiedChatsOf(manager))
                    .Where(box => World.Chats.MatchOf(box) != null || World.Chats.CupOf(box) != null)
            )
            // everybody can open the chat about a match
            .Concat(World.Chats.MatchOf(boxToOpen) == null ? [] : [boxToOpen])
            .Distinct()
            .Concat(
                World
                    .SupportDesk.Of(manager)
                    .Where(question => !question.IsResolved)
                    .Select(question => question.ChatBox)
            )
            .Where(box => box == boxToOpen || World.ChatNews.VisitOf(manager, box) is not { HasLeft: true });
        return new()
        {
            GlobalChatBoxId = ChatPage.GlobalChatBoxId,
            LeagueChatBoxId = league == null || isNewcomer ? -1 : league.ChatBox,
            QualifierLeagueChatBoxId = isNewcomer ? league!.ChatBox : -1,
            LeagueName = league?.Name ?? "",
            AllianceChatBoxId = alliance?.ChatBox ?? -1,
            HasUnreadAllianceMessages = alliance != null && World.ChatNews.HasUnread(manager, alliance.ChatBox),
            HasUnreadLeagueMessages = league != null && World.ChatNews.HasUnread(manager, league.ChatBox),
            Chats =
            [
                .. boxes
                    .Select(box => (Box: box, Newest: World.Chats.MessagesFor(manager, box).FirstOrDefault()))
                    .Where(chat => chat.Newest != null || chat.Box == boxToOpen)
                    .OrderByDescending(chat => chat.Newest?.Id ?? int.MaxValue)
                    .Select(chat => Card(manager, chat.Box, chat.Newest)),
            ],
        };
    }

    ChatSummary Card(Manager manager, int box, ChatMessage? newest)
    {
        var card = new ChatSummary { Id = box, HasUnreadMessages = World.ChatNews.HasUnread(manager, box) };
        if (newest != null)
            card.LastMessage = CreateCard(newest, manager, World);
        if (World.Chats.ConversationOf(box) is { } conversation)
        {
            var other = World.Managers[conversation.OtherIdOf(manager)];
            card.ChatType = "UserUserChat";
            card.Title = $"{other.Name} ({World.Clubs[other.ClubId].Name})";
            card.ProfilePictureUrl = TeamCards.FaceOf(other);
        }
        else if (World.Chats.MatchOf(box) is { } match)
        {
            card.ChatType = "MATCH";
            card.Title = Format.Capitalized(World.Chats.SubjectOf(match));
            card.LiveMatchId = match.Status == MatchStatus.Live ? match.Id : 0;
        }
        else if (World.Chats.CupOf(box) is { } cup)
        {
            card.ChatType = "REWARDEDTOURNAMENT";
            card.Title = World.CupRounds.KindOf(cup).TitleOf(cup);
        }
        else
        {
            card.ChatType = "SUPPORT";
            card.Title = "Your question";
        }
        return card;
    }

    /// <param name="reader">Null if the message is sent to all listeners at once.</param>
    public static ChatEntry CreateCard(ChatMessage message, Manager? reader, World world)
    {
        bool isOthers = reader != null && message.ManagerId != 0 && message.ManagerId != reader.Id;
        var answered = world.ChatMessages.Find(message.AnsweredId);
        if (
            answered != null
            && (reader == null ? world.PublicTexts.IsHidden(answered) : !world.Chats.CanRead(reader, answered))
        )
            answered = null;
        int age = (int)(world.Clock.Unix - message.At);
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
            CanReportAbuse = isOthers && !message.IsKept,
            HasUserReportedAbuse = reader != null && message.ReportedBy.Contains(reader.Id),
            IsNews = message.IsNews,
            QuotedMessage = answered?.Text ?? "",
            QuotedSender = answered == null ? "" : SenderOf(answered, world).UserName,
        };
    }

    static User SenderOf(ChatMessage message, World world) =>
        message.ManagerId == 0
            ? new() { UserName = "Vantrel" }
            : TeamCards.Create(world.Clubs[world.Managers[message.ManagerId].ClubId], world).User;
}
