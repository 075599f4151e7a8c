/*
 * Provides a list of chats and the messages of two of them, the league's and the global one. Small
 * factory methods fill in the summaries and most of the league's messages, while entries that need
 * other properties are written out. The chat list and the quoted message are created once and
 * shared, whereas League and GlobalChat build a new page at each read. Both pages list their
 * messages from the highest id down to the lowest, so a new message belongs at the top with the
 * next id.
 */
namespace Vantrel.Game;

/// <summary>Sample data for the chats.</summary>
static class SampleChats
{
    /// <summary>
    /// Without the optional arguments, a chat has nothing unread and uses portrait_0. The last
    /// message is always an object, even when its text and time are empty, as for the league's
    /// chat.
    /// </summary>
    static ChatSummary CreateSummary(
        int id,
        string title,
        string kind,
        string last,
        string time,
        bool news = false,
        int face = 0
    ) =>
        new()
        {
            Id = id,
            Title = title,
            ChatType = kind,
            ProfilePictureUrl = $"portrait_{face}",
            HasUnreadMessages = news,
            LastMessage = new() { Message = last, CreationTimeText = time },
        };

    /// <summary>
    /// The league's chat is known in two ways that have to agree: LeagueChatBoxId is the id of the
    /// first summary, and LeagueName is its title. The ids 1 and 2, for the alliance and the global
    /// chat, have no summary in the list.
    /// </summary>
    public static readonly ChatListPage Chats = new()
    {
        AllianceChatBoxId = 1,
        GlobalChatBoxId = 2,
        LeagueChatBoxId = 3,
        LeagueName = "III.42",
        HasUnreadAllianceMessages = true,
        Chats =
        [
            CreateSummary(3, "III.42", "LEAGUE", "", ""),
            CreateSummary(
                10,
                "Dev Kapoor (Millbrook Flames)",
                "UserUserChat",
                "Your keeper saved us. Dinner is on me!",
                "2 min",
                news: true,
                face: 4
            ),
            CreateSummary(11, "Hawks v Flames", "MATCH", "That last over. Unbelievable.", "1 h", news: true),
            CreateSummary(
                12,
                "Hanna Lindqvist (Port Ellery Tides)",
                "UserUserChat",
                "Is the left-arm spinner for sale?",
                "3 h",
                face: 9
            ),
            CreateSummary(
                13,
                "Series against Night Watch",
                "ALLIANCEPARTICIPANTSERIES",
                "Aoife: We need somebody for the green pitch",
                "5 h"
            ),
            CreateSummary(14, "Monsoon cup", "REWARDEDTOURNAMENT", "The draw is out", "Yesterday"),
            CreateSummary(15, "রাফি হাসান (Kestrel Park)", "UserUserChat", "ধন্যবাদ!", "Yesterday", face: 8),
            CreateSummary(
                16,
                "Tomás Herrera-Villanueva (Lakeside Lanterns)",
                "UserUserChat",
                "A friendly on Sunday? Your ground, my tea.",
                "2 days",
                face: 11
            ),
        ],
    };

    /// <summary>
    /// Whether a message is the manager's own follows from its sender, by comparing team ids, so it
    /// can't be passed in wrongly. A quotation is copied as text and user name only, without a link
    /// to the quoted entry's id; without one, both are empty strings.
    /// </summary>
    static ChatEntry CreateMessage(int id, int manager, string words, string time, ChatEntry? quoted = null) =>
        new()
        {
            Id = id,
            Sender = SampleAlliances.CreateManager(manager),
            Message = words,
            CreationTimeText = time,
            CanReportAbuse = true,
            IsOwn = SampleAlliances.CreateManager(manager).TeamId == SampleAlliances.OwnTeam,
            QuotedMessage = quoted?.Message ?? "",
            QuotedSender = quoted?.Sender.UserName ?? "",
        };

    /// <summary>
    /// League uses this entry twice, as its oldest message and as the one quoted by message 3, so
    /// the quotation always matches the message it came from.
    /// </summary>
    static readonly ChatEntry wonder = CreateMessage(
        1,
        1,
        "Did anybody see this? Twelve to win off the last over, and he hits the second ball into the car park",
        "Yesterday, 21:14"
    );

    /// <summary>The messages of a league's chat.</summary>
    public static ChatPage League =>
        new()
        {
            HasMoreMessages = true,
            Messages =
            [
                CreateMessage(5, 3, "Deal", "08:32"),
                CreateMessage(4, 4, "I can spare him until Friday. He catches everything:", "08:31"),
                CreateMessage(3, 3, "We practised that all week", "08:12", wonder),
                new()
                {
                    Id = 2,
                    ChatType = "LeagueActivity",
                    Message = "Harbour Hawks are through to the semi-final!",
                    CreationTimeText = "today, 08:00",
                },
                wonder,
            ],
        };

    /// <summary>The messages of the global chat, which the home page shows.</summary>
    public static ChatPage GlobalChat =>
        new()
        {
            RoomName = "Global chat",
            Messages =
            [
                new()
                {
                    // These entries are written out without CreateMessage, so they set no time, no
                    // quotation, and neither IsOwn nor CanReportAbuse.
                    Id = 3,
                    Sender = SampleAlliances.CreateManager(4),
                    Message = "Anybody for a friendly on a green wicket? I'll bring tea.",
                },
                new()
                {
                    Id = 2,
                    Sender = SampleAlliances.CreateManager(1),
                    Message = "We beat Kestrel Park. There will be an inquiry.",
                },
                new()
                {
                    Id = 1,
                    Sender = SampleAlliances.CreateManager(3),
                    Message = "Good evening everybody!",
                },
            ],
        };
}
