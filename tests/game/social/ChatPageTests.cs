/*
 * Shows a chat or the list of chats in a GamePage whose requests get canned answers, and operates
 * it through a ScreenDriver. CreateMessage and CreatePage build the content that the chat loads
 * when it opens; ReceiveMessage and ReceiveRemoval then hand the page's server connection what
 * would arrive while it is open. Tests wait with See or Settle before they look for a view or
 * check that something is absent, since the screen catches up only after a step. A canned ChatPage
 * stays in the hands of its test, and some tests change it midway to alter what the next load
 * returns.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page of a chat, and the list of all chats, with canned responses in place of a server.</summary>
public class ChatPageTests
{
    /// <summary>
    /// The canned request and the room of incoming messages both use this ID, and they must agree
    /// for a test to reach the open chat.
    /// </summary>
    const int ChatId = 7;

    /// <summary>
    /// Shared by the tests, so none of them may change her. Blocking goes by her TeamId, not by her
    /// name.
    /// </summary>
    static readonly User ann = new()
    {
        Id = 6,
        TeamId = 6,
        UserName = "Ann",
    };

    /// <summary>Creates a message that Ann, or another manager, has written.</summary>
    static ChatEntry CreateMessage(int id, string text, User? sender = null) =>
        new()
        {
            Id = id,
            Sender = sender ?? ann,
            Message = text,
            CanReportAbuse = true,
        };

    /// <summary>Opens the page of a chat that contains some messages.</summary>
    static GamePage CreatePage(params List<ChatEntry> messages) => CreatePage(new ChatPage { Messages = messages });

    /// <summary>
    /// The first answer is for the request that opens the chat, at offset 0. The others are for
    /// requests that the test sets off later, such as reporting or blocking.
    /// </summary>
    static GamePage CreatePage(ChatPage response, params CannedAnswer[] otherResponses) =>
        new(new ToChat(ChatId), [(ApiHelper.GetChat(ChatId, 0), response), .. otherResponses]);

    /// <summary>
    /// Puts the message straight into the room of the open chat, as if the server had sent it. A
    /// test that needs another chat has to call Receive itself.
    /// </summary>
    static void ReceiveMessage(GamePage page, ChatEntry message) =>
        page.Game.Server.Receive(Rooms.OfChat(ChatId), new() { MessageId = message.Id, Message = message });

    /// <summary>
    /// A removal carries only the ID and the flag, without the message.
    /// </summary>
    static void ReceiveRemoval(GamePage page, int messageId) =>
        page.Game.Server.Receive(Rooms.OfChat(ChatId), new() { MessageId = messageId, IsGone = true });

    /// <summary>IDs follow the order in which the messages were written, but the messages may arrive in any order.</summary>
    [Fact]
    public void Chat_sorts_new_messages_by_ID()
    {
        // Even the loaded messages are out of order. After that, 5 belongs at the end and 3
        // between two existing ones, so both ways of inserting are covered.
        var page = CreatePage(CreateMessage(4, "Four"), CreateMessage(2, "Two"));
        var driver = new ScreenDriver(page);
        driver.See("Four");

        ReceiveMessage(page, CreateMessage(5, "Five"));
        ReceiveMessage(page, CreateMessage(3, "Three"));

        Assert.Equal(["Two", "Three", "Four", "Five"], ReadMessages(driver));
    }

    [Fact]
    public void Chat_shows_a_message_once_even_if_the_server_sends_it_twice()
    {
        var page = CreatePage(CreateMessage(1, "One"), CreateMessage(2, "Two"));
        var driver = new ScreenDriver(page);
        driver.See("Two");

        // Repeats the latest message first and then an older one, so comparing only with the end
        // of the list wouldn't be enough.
        ReceiveMessage(page, CreateMessage(2, "Two"));
        ReceiveMessage(page, CreateMessage(1, "One"));

        Assert.Equal(["One", "Two"], ReadMessages(driver));
    }

    [Fact]
    public void Deleted_message_disappears_from_the_chat()
    {
        var page = CreatePage(CreateMessage(1, "One"), CreateMessage(2, "Two"), CreateMessage(3, "Three"));
        var driver = new ScreenDriver(page);
        driver.See("Two");

        ReceiveRemoval(page, messageId: 2);

        Assert.Equal(["One", "Three"], ReadMessages(driver));
    }

    /// <summary>
    /// Reads the texts in the order of the nodes on the screen, so comparing them checks the
    /// sequence and finds duplicates as well as missing messages.
    /// </summary>
    static IEnumerable<string> ReadMessages(ScreenDriver driver) =>
        driver.Screen.DescendantsAndSelf().OfType<ChatMessage>().Select(message => message.FindDeep<Paragraph>()!.Text);

    [Fact]
    public void Chat_marks_computer_managers()
    {
        // The two names differ, so the test passes only if the chat shows the display name.
        var computerManager = new User { UserName = "Cy", DisplayName = "Cy · computer" };
        var driver = new ScreenDriver(CreatePage(CreateMessage(1, "Hello", computerManager)));

        driver.See("Cy · computer");
    }

    [Fact]
    public void Chat_ignores_messages_from_other_chats()
    {
        const int OtherChatId = 8;
        var page = CreatePage(CreateMessage(1, "Here"));
        var driver = new ScreenDriver(page);
        driver.See("Here");

        var message = CreateMessage(2, "Elsewhere");
        // ReceiveMessage always uses the room of the open chat, so this message is sent to the
        // room of chat 8 by hand.
        page.Game.Server.Receive(Rooms.OfChat(OtherChatId), new() { MessageId = message.Id, Message = message });
        // Gives a wrongly accepted message time to appear before the check that it is absent.
        driver.Settle();

        Assert.False(driver.Shows("Elsewhere"));
    }

    [Fact]
    public void Chat_keeps_an_unsent_reply_as_a_draft()
    {
        var question = CreateMessage(id: 3, "Did we win?");
        var page = CreatePage(question);
        var driver = new ScreenDriver(page);
        BeginReply(driver, "Did we win?", "Well pl");

        CloseChat(driver);
        var chat = OpenChat(page, driver, ChatId);

        // A draft consists of the text and the message it answers, and both must come back.
        Assert.Equal("Well pl", chat.MessageField.Text);
        Assert.Equal(question.Id, chat.RepliedMessage!.Id);
    }

    [Fact]
    public void Draft_can_be_continued_and_is_kept_again()
    {
        var page = CreatePage(CreateMessage(id: 3, "Did we win?"));
        var driver = new ScreenDriver(page);
        BeginReply(driver, "Did we win?", "Well pl");
        CloseChat(driver);

        OpenChat(page, driver, ChatId);
        // Nothing taps the text field, so the typed text lands in it only if the reopened chat has
        // the focus there. It must also continue at the end: "Well pl" and "ayed!" make "Well
        // played!".
        driver.Type("ayed!");
        CloseChat(driver);

        Assert.Equal("Well played!", OpenChat(page, driver, ChatId).MessageField.Text);
    }

    [Fact]
    public void Reply_button_pressed_with_a_key_keeps_what_is_already_written()
    {
        var driver = new ScreenDriver(CreatePage(CreateMessage(id: 3, "Did we win?")));
        driver.See("Did we win?");
        driver.Type("Well ");

        // With the focus on the reply button, Enter presses that button instead of sending "Well
        // ". Afterwards the focus must be back in the field, behind the text, for "played!" to
        // complete it.
        driver.Screen.Focus.MoveTo(driver.Screen.FindDeep<ChatMessage>()!.ReplyButton);
        driver.Press(Key.Enter);
        driver.Type("played!");

        var chat = driver.Screen.FindDeep<ChatView>()!;
        Assert.NotNull(chat.RepliedMessage);
        Assert.Equal("Well played!", chat.MessageField.Text);
    }

    [Fact]
    public void Draft_does_not_appear_in_another_chat()
    {
        const int OtherChatId = 8;
        var page = CreatePage(CreateMessage(id: 3, "Did we win?"));
        var driver = new ScreenDriver(page);
        BeginReply(driver, "Did we win?", "Well pl");

        CloseChat(driver);
        var otherChat = OpenChat(page, driver, OtherChatId);

        // The draft belongs to chat 7, so chat 8 must start with neither its text nor its reply.
        Assert.Equal("", otherChat.MessageField.Text);
        Assert.Null(otherChat.RepliedMessage);
    }

    /// <summary>Writes a reply to the only message of the open chat, but doesn't send it.</summary>
    static void BeginReply(ScreenDriver driver, string message, string reply)
    {
        // Waits for the message first, because its reply button doesn't exist until the chat has
        // loaded. The typing then relies on that button moving the focus to the text field.
        driver.See(message);
        driver.Tap(driver.Screen.FindDeep<ChatMessage>()!.ReplyButton);
        driver.Type(reply);
    }

    static ChatView OpenChat(GamePage page, ScreenDriver driver, int id)
    {
        driver.Screen.RunGuarded(() => page.Game.Go(new ToChat(id)));
        // Lets the navigation finish, so that the view found below belongs to the chat just
        // opened.
        driver.Settle();
        return driver.Screen.FindDeep<ChatView>()!;
    }

    static void CloseChat(ScreenDriver driver)
    {
        driver.Tap(driver.Screen.FindDeep<ChatView>()!.CloseButton);
        driver.Settle();
    }

    /// <summary>
    /// The text field is never tapped here. Both halves of the text reach it only if neither button
    /// takes the focus away, and the send button is pressed while there is nothing to send.
    /// </summary>
    [Fact]
    public void Chat_buttons_leave_the_focus_in_the_text_field()
    {
        var driver = new ScreenDriver(CreatePage());
        driver.Settle();
        var chat = driver.Screen.FindDeep<ChatView>()!;

        driver.Tap(chat.SendButton);
        driver.Type("Well ");
        driver.Tap(chat.RefreshButton);
        driver.Type("played!");

        Assert.Equal("Well played!", chat.MessageField.Text);
    }

    /// <summary>
    /// The list was the previous step, so Escape goes back to it. In the next test, where the chat
    /// was opened directly, the same key leaves neither chat nor list.
    /// </summary>
    [Fact]
    public void Escape_key_returns_from_a_chat_to_the_list_in_which_it_was_opened()
    {
        var driver = OpenGlobalChatFromList();

        driver.Press(Key.Escape);
        driver.Settle();

        Assert.Null(driver.Screen.FindDeep<ChatView>());
        Assert.NotNull(driver.Screen.FindDeep<ChatsView>());
    }

    [Fact]
    public void Escape_key_closes_a_chat_that_was_not_opened_from_the_list()
    {
        var driver = OpenGlobalChatDirectly();

        driver.Press(Key.Escape);
        driver.Settle();

        Assert.Null(driver.Screen.FindDeep<ChatView>());
        Assert.Null(driver.Screen.FindDeep<ChatsView>());
    }

    /// <summary>
    /// Unlike Escape, this button leads to the list even when the list was never shown before.
    /// </summary>
    [Fact]
    public void Back_button_leads_from_a_chat_to_the_list_even_if_the_chat_was_not_opened_there()
    {
        var driver = OpenGlobalChatDirectly();

        driver.Tap(driver.Screen.FindDeep<ChatView>()!.BackButton);
        driver.Settle();

        Assert.Null(driver.Screen.FindDeep<ChatView>());
        Assert.NotNull(driver.Screen.FindDeep<ChatsView>());
    }

    /// <summary>The button leads to the list that shows in which chats the messages are.</summary>
    [Fact]
    public void Back_button_counts_unread_messages_in_other_chats()
    {
        var page = CreatePage(new ChatPage());
        // Set before the driver starts the page, so the count is there from the beginning.
        page.Manager = new() { UnreadChatCount = 2 };
        var driver = new ScreenDriver(page);

        // The pattern is false while there is no chat view yet, so the wait covers both the view
        // and its count.
        driver.WaitUntil(() => driver.Screen.FindDeep<ChatView>() is { BackButton.NewsCount: 2 });
    }

    static ScreenDriver OpenGlobalChatFromList()
    {
        var driver = OpenChats(new ToChats());
        driver.Tap("Global");
        driver.See("Global chat");
        driver.Settle();
        return driver;
    }

    static ScreenDriver OpenGlobalChatDirectly()
    {
        // A chat ID in the route opens that chat at once, without a tap in the list.
        var driver = OpenChats(new ToChats(ChatPage.GlobalChatBoxId));
        driver.See("Global chat");
        driver.Settle();
        return driver;
    }

    /// <summary>
    /// Answers both the list and the global chat, because the tests move between the two whichever
    /// one they start with.
    /// </summary>
    static ScreenDriver OpenChats(Route route) =>
        new(
            new GamePage(
                route,
                (ApiHelper.GetConversationList(0), new ChatListPage()),
                (ApiHelper.GetChat(ChatPage.GlobalChatBoxId, 0), new ChatPage())
            )
        );

    /// <summary>
    /// Opens a chat with 30 messages, more than fit on the screen. The latest, "Number 30", is visible.
    /// </summary>
    static (GamePage Page, ScreenDriver Driver) OpenLongChat()
    {
        var page = CreatePage(CreateMessages(1, 30));
        var driver = new ScreenDriver(page);
        driver.See("Number 30");
        driver.Settle();
        return (page, driver);
    }

    /// <summary>Opens a long chat, and scrolls up to "Number 12", so that the latest messages aren't visible.</summary>
    static (GamePage Page, ScreenDriver Driver) OpenChatScrolledToMessage12()
    {
        var (page, driver) = OpenLongChat();
        // Turns the wheel in the middle of the messages, far enough to bring "Number 12" into view
        // but not to reach the top.
        driver.Screen.Pointer.Wheel(new(360, 640), 15);
        driver.See("Number 12");
        // Makes sure that the latest message really is out of view. Otherwise the tests that start
        // from here would prove nothing about scrolling.
        Assert.False(driver.Shows("Number 30"));
        return (page, driver);
    }

    /// <summary>
    /// The chat starts at its end, so message 31 must come into view without any scrolling by the
    /// manager.
    /// </summary>
    [Fact]
    public void Chat_scrolls_to_a_new_message_if_the_latest_ones_are_visible()
    {
        var (page, driver) = OpenLongChat();

        ReceiveMessage(page, CreateMessage(31, "Number 31"));
        driver.Settle();

        Assert.True(driver.Shows("Number 31"));
    }

    /// <summary>The manager is reading old messages, which mustn't move away.</summary>
    [Fact]
    public void Chat_does_not_scroll_to_a_new_message_if_older_ones_are_visible()
    {
        var (page, driver) = OpenChatScrolledToMessage12();

        ReceiveMessage(page, CreateMessage(31, "Number 31"));
        driver.Settle();

        Assert.True(driver.Shows("Number 12"));
    }

    [Fact]
    public void Chat_stays_at_the_same_message_while_the_manager_is_on_another_page()
    {
        var (_, driver) = OpenChatScrolledToMessage12();
        var chat = driver.Screen.FindDeep<ChatView>()!;

        // Hiding the view and showing it again is what a visit to another page does to it. The
        // scroll position has to survive both.
        chat.Hide();
        driver.Settle();
        chat.ShowAgain();
        driver.Settle();

        Assert.True(driver.Shows("Number 12"));
    }

    [Fact]
    public void Chat_scrolls_to_the_managers_own_message()
    {
        var (page, driver) = OpenChatScrolledToMessage12();
        // Carries the IDs of the manager who is playing. Only the sender differs from the test in
        // which the chat must not scroll.
        var manager = new User { Id = page.Game.Manager.UserId, TeamId = page.Game.Manager.ClubId };

        ReceiveMessage(page, CreateMessage(31, "Number 31", manager));

        driver.See("Number 31");
    }

    /// <summary>Late messages are inserted above the latest one, which must not disappear below the edge.</summary>
    [Fact]
    public void Latest_message_stays_visible_when_earlier_ones_arrive_after_it()
    {
        // 34 comes first and stays the latest. Each of the other three is then inserted above it
        // and pushes it down by one message.
        int[] arrivals = [34, 31, 32, 33];
        var (page, driver) = OpenLongChat();

        foreach (int id in arrivals)
        {
            ReceiveMessage(page, CreateMessage(id, $"Number {id}"));
            // Settles after each arrival, so that every insertion has to keep the latest message
            // in view by itself.
            driver.Settle();
        }

        Assert.True(driver.Shows("Number 34"));
    }

    /// <summary>The server sends the latest messages of a chat first, and older ones on request.</summary>
    [Fact]
    public void Older_chat_messages_are_added_above_the_visible_ones()
    {
        var latestMessages = new ChatPage { Messages = CreateMessages(31, 60), HasMoreMessages = true };
        var olderMessages = new OlderMessagesResponse { Messages = CreateMessages(1, 30) };
        // The oldest loaded message is 31, so the page is expected to ask for those from 30
        // downwards.
        var request = ApiHelper.GetMoreChatMessages(ChatId, offset: 0, startingMessageId: 30);
        var driver = new ScreenDriver(CreatePage(latestMessages, (request, olderMessages)));
        driver.See("Number 60");
        driver.Settle();
        // The button for older messages stands above the oldest one loaded, out of view until the
        // chat is scrolled up.
        ScrollToTop(driver);

        driver.Tap("Older messages");

        driver.See("Number 30");
        // 30 is the newest of the added messages and 31 the oldest of the earlier ones. Seeing
        // both shows that they join in the right order and that the view hasn't jumped away.
        Assert.True(driver.Shows("Number 31"));
    }

    /// <summary>
    /// Both ends are included: 31 to 60 gives 60 - 31 + 1 = 30 messages. A last ID just below the
    /// first gives an empty list, and a smaller one throws.
    /// </summary>
    static List<ChatEntry> CreateMessages(int firstId, int lastId) =>
        [.. Enumerable.Range(firstId, lastId - firstId + 1).Select(id => CreateMessage(id, $"Number {id}"))];

    /// <summary>
    /// Sixty steps are meant for the chats of 30 messages used here; a much longer chat might need
    /// more.
    /// </summary>
    static void ScrollToTop(ScreenDriver driver) => driver.Screen.Pointer.Wheel(new(360, 640), 60);

    [Fact]
    public void Player_ID_in_a_chat_message_leads_to_the_players_page()
    {
        // The number in the text must match the profile request below, since the page has to read
        // the ID from the message. The same constant serves to find the message for the tap.
        const string Message = "Who wants him? Player Id: 17";
        // an error message is enough to recognise the page
        var playerPage = new PlayerProfileData { Status = ResponseStatus.Error, Message = "Here he stands." };
        var driver = new ScreenDriver(
            CreatePage(
                new ChatPage { Messages = [CreateMessage(1, Message)] },
                (ApiHelper.GetPlayerProfile(17, fromAuction: false), playerPage)
            )
        );

        // Tapping the message opens its menu, which offers the shared item because the text
        // contains a player's ID.
        driver.Tap(Message);
        driver.Tap("View shared item");

        driver.See("Here he stands.");
        driver.DontSee("Who wants him?");
    }

    /// <summary>
    /// The report is answered for message 1, so the message needs that ID. CreateMessage has
    /// already allowed it to be reported.
    /// </summary>
    static GamePage CreatePageWithRudeMessage() =>
        CreatePage(
            new ChatPage { Messages = [CreateMessage(1, "You lot can't bat")] },
            (ApiHelper.ReportChatMessage(1), new() { Message = "Thank you." })
        );

    [Fact]
    public void Reported_chat_message_is_marked_as_reported()
    {
        var driver = new ScreenDriver(CreatePageWithRudeMessage());

        driver.Tap("You lot can't bat");
        driver.Tap("Report abuse");

        // The menu entry must go once the report is accepted, so that the same message isn't
        // offered for reporting again.
        driver.DontSee("Report abuse");
        driver.See("Message reported as spam/abuse.");
    }

    [Fact]
    public void Chat_message_can_still_be_reported_while_it_is_being_deleted()
    {
        var page = CreatePageWithRudeMessage();
        var driver = new ScreenDriver(page);
        driver.Tap("You lot can't bat");

        // The menu is already open when its message is removed, and must keep what it needs to
        // send the report for ID 1.
        ReceiveRemoval(page, messageId: 1);
        driver.Tap("Report abuse");

        // This text comes only from the canned answer to the report, so seeing it proves that the
        // request was made.
        driver.See("Thank you.");
    }

    /// <summary>Messages of a blocked manager disappear, which would leave this chat empty.</summary>
    [Fact]
    public void Blocking_the_sender_of_all_visible_messages_loads_older_ones()
    {
        var ben = new User { Id = 2, UserName = "Ben" };
        var chat = new ChatPage { Messages = [CreateMessage(id: 5, "Buy my coins!", ann)], HasMoreMessages = true };
        var driver = new ScreenDriver(CreatePage(chat, (ApiHelper.BlockTeam(ann.TeamId), new ApiResponse())));
        // Waits until the first answer is on the screen. The same object is changed below, and an
        // earlier change could slip into the first load.
        driver.See("Older messages");

        // from now on, the server leaves out what Ann has written
        chat.Messages = [CreateMessage(id: 2, "Well played", ben)];
        // The new answer is also the last page, so the button for older messages must disappear
        // along with Ann's message.
        chat.HasMoreMessages = false;
        BlockSender(driver, "Buy my coins!");

        driver.See("Well played");
        driver.DontSee("Buy my coins!");
        driver.DontSee("Older messages");
    }

    /// <summary>The message to which the manager is replying disappears.</summary>
    [Fact]
    public void Manager_can_block_somebody_while_replying_to_them()
    {
        var chat = new ChatPage { Messages = [CreateMessage(id: 5, "Buy my coins!", ann)] };
        var driver = new ScreenDriver(CreatePage(chat, (ApiHelper.BlockTeam(ann.TeamId), new ApiResponse())));
        // Makes the chat hold on to message 5 as the one being answered, which then vanishes when
        // its sender is blocked.
        BeginReply(driver, "Buy my coins!", "No, thank you!");

        chat.Messages = []; // from now on, the server leaves out what Ann has written
        BlockSender(driver, "Buy my coins!");

        driver.DontSee("Buy my coins!");
    }

    /// <summary>
    /// Opens the menu of the message, chooses the entry and confirms the question that follows. The
    /// page needs a canned answer for BlockTeam with the sender's TeamId.
    /// </summary>
    static void BlockSender(ScreenDriver driver, string message)
    {
        driver.Tap(message);
        driver.Tap("Block manager");
        driver.Tap("Confirm");
    }

    /// <summary>Managers can join an alliance from level 6.</summary>
    [Theory]
    [InlineData(2, "Unlocked at level 6!")]
    [InlineData(20, "Join an alliance")]
    public void Locked_alliance_chat_explains_how_to_unlock_it(int managerLevel, string explanation)
    {
        var page = new GamePage(new ToChats(), (ApiHelper.GetConversationList(0), new ChatListPage()))
        {
            // No alliance is set, so the chat is locked at either level. Level 2 is below 6 and
            // gets the level to reach, while level 20 is told to join an alliance.
            Manager = new() { UserId = 3, ManagerLevel = managerLevel },
        };
        var driver = new ScreenDriver(page);
        var allianceChat = driver.Screen.FindDeep<ChatsView>()!.Alliance;
        driver.WaitUntil(() => !allianceChat.Enabled);

        // The entry is disabled by now, but a tap on it must still bring up the explanation.
        driver.Tap(allianceChat);

        driver.See(explanation);
    }

    [Fact]
    public void Age_of_a_chat_message_updates_while_the_chat_is_open()
    {
        var message = CreateMessage(id: 1, "Hello");
        message.CreationTimeText = "Just now";
        // The message is 10 seconds old when loaded. After 120 more it is 130, or two full
        // minutes, so the text sent with it must give way to "2 minutes ago".
        message.SecondsAgo = 10;
        var driver = new ScreenDriver(CreatePage(message));
        driver.See("Just now");

        driver.Wait(120);

        driver.See("2 minutes ago");
    }

    [Fact]
    public void Message_shows_what_it_replies_to()
    {
        var reply = CreateMessage(id: 3, "Who has a spinner?");
        // The quote travels with the reply itself, so it can be shown although the quoted message
        // isn't among those loaded.
        reply.QuotedSender = "Dev";
        reply.QuotedMessage = "Green again";

        var driver = new ScreenDriver(CreatePage(reply));

        driver.See("Who has a spinner?");
        driver.See("Dev");
        driver.See("Green again");
    }

    [Fact]
    public void Only_the_first_message_after_pressing_reply_quotes_the_original()
    {
        // Contains the ID of the message being answered, 3, which must match the one created
        // below.
        const string QuoteOfMessage3 = "@{{{3:ChatBoxMessage}}}";
        const string NoQuote = "";
        List<string> quotes = [];
        var chat = new ChatPage { Messages = [CreateMessage(id: 3, "Who has a spinner?")] };
        var driver = new ScreenDriver(CreatePage(chat, AcceptMessages(quotes)));

        BeginReply(driver, "Who has a spinner?", "He is yours");
        driver.Press(Key.Enter);
        // The first message must have been sent before the next is typed. Otherwise the two texts
        // could run together, or the second could still carry the quote.
        driver.WaitUntil(() => quotes.Count == 1);
        driver.Type("Until Friday");
        driver.Press(Key.Enter);
        driver.WaitUntil(() => quotes.Count == 2);

        // The second message was typed without pressing reply again, so sending the first must
        // have cleared the quote.
        Assert.Equal([QuoteOfMessage3, NoQuote], quotes);
    }

    /// <summary>Accepts all messages that the manager sends, and adds what each of them quotes to a list.</summary>
    static CannedAnswer AcceptMessages(List<string> quotes) =>
        new(ApiHelper.SendChatMessage(ChatId, "", 0, "", "").Path, request =>
        {
            // Takes the last field called "tags" if there are several, and throws if there is
            // none, so a message sent without the field makes itself noticed.
            quotes.Add(request.Form!.Last(field => field.Key == "tags").Value!);
            return new NewMessagesResponse();
        });
}
