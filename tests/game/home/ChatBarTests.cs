using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the bar on the home page that shows the latest messages of the global chat, one after another.</summary>
public class ChatBarTests
{
    static readonly Room<ChatMessageNews> globalChat = Rooms.OfChat(ChatPage.GlobalChatBoxId);

    GamePage page = null!;

    static ChatEntry CreateMessage(string text, int id = 0) =>
        new()
        {
            Id = id,
            Sender = new() { UserName = "Ann" },
            Message = text,
        };

    /// <summary>A chat with nine messages, from "Words 1" to "Words 9". The latest comes first.</summary>
    static ChatPage CreateChat() =>
        new() { Messages = [.. Enumerable.Range(1, 9).Reverse().Select(id => CreateMessage($"Words {id}", id))] };

    static GamePage CreateHomePage(ChatPage chat)
    {
        var home = new RefreshedDashboardData { DashboardJson = SampleDashboard.MidSeason.EncodeToJson() };
        return new(
            new ToHome(),
            (ApiHelper.RefreshDashboard(), home),
            (ApiHelper.GetVictoryKit(), new VictoryKitData()),
            (ApiHelper.GetChat(0, 0), chat),
            (ApiHelper.GetConversationList(0), new ChatListPage()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
        );
    }

    /// <summary>Waits for a message, and checks that another one isn't shown before it.</summary>
    static void SeeWithout(ScreenDriver driver, string expected, string unexpected)
    {
        for (; !driver.Shows(expected); driver.Wait(1))
            Assert.False(driver.Shows(unexpected));
    }

    [Fact]
    public void Chat_bar_skips_a_message_that_was_deleted_before_its_turn()
    {
        var driver = OpenBarWithoutQueue();

        ReceiveMessage(1001);
        ReceiveMessage(1002);
        ReceiveMessage(1003);
        ReceiveDeletion(1002);

        SeeWithout(driver, "Words 1003", unexpected: "Words 1002");
    }

    [Fact]
    public void Chat_bar_removes_a_message_that_is_deleted_while_it_is_shown()
    {
        var driver = OpenBarWithoutQueue();
        ReceiveMessage(1001);
        driver.See("Words 1001");

        ReceiveDeletion(1001);
        driver.DontSee("Words 1001");

        // the bar shows the last two messages, but the deleted one doesn't return along with the next
        ReceiveMessage(1002);
        driver.See("Words 1002");
        Assert.False(driver.Shows("Words 1001"));
    }

    /// <summary>Opens the home page, and waits until the chat bar has shown all earlier messages.</summary>
    ScreenDriver OpenBarWithoutQueue()
    {
        page = SampleDashboard.OpenPage(SampleDashboard.MidSeason);
        var driver = new ScreenDriver(page);
        driver.See("Good evening everybody!");
        return driver;
    }

    void ReceiveMessage(int id) =>
        page.Game.Server.Receive(globalChat, new() { MessageId = id, Message = CreateMessage($"Words {id}", id) });

    void ReceiveDeletion(int id) => page.Game.Server.Receive(globalChat, new() { MessageId = id, IsGone = true });

    /// <summary>
    /// The bar shows two messages at a time. The game stores the ID of the older one, so that the bar continues from
    /// there when the page opens again.
    /// </summary>
    [Fact]
    public void Chat_bar_continues_after_the_last_message_that_was_shown()
    {
        page = CreateHomePage(CreateChat());
        var driver = new ScreenDriver(page);
        driver.See("Words 1");
        driver.See("Words 4");

        driver.Screen.RunGuarded(() => page.Game.RecreateFrame(new ToHome()));

        driver.See("Words 4");
        Assert.False(driver.Shows("Words 1"));
        Assert.Equal(3, new HomeDocument(page.Game).LastReadMessageId);
    }

    /// <summary>
    /// The bar shows two messages at a time, one above the other: the new one, and the last of the nine in the chat.
    /// </summary>
    [Fact]
    public void New_message_jumps_the_queue_along_with_the_one_before_it()
    {
        var page = CreateHomePage(CreateChat());
        var driver = new ScreenDriver(page);
        driver.See("Words 1");

        var newMessage = CreateMessage("Words 10", 10);
        page.Game.Server.Receive(globalChat, new() { MessageId = newMessage.Id, Message = newMessage });

        // without the new message, the bar would show all nine in turn
        SeeWithout(driver, "Words 10", unexpected: "Words 8");
        Assert.True(driver.Shows("Words 9"));
    }

    [Fact]
    public void Chat_bar_clears_its_unread_mark_after_the_chat_was_opened()
    {
        var driver = new ScreenDriver(CreateHomePage(new()));
        var bar = driver.Screen.FindDeep<ChatBar>()!;
        bar.HasNews = true;

        driver.Tap(bar);
        driver.Press(Key.Escape);

        driver.WaitUntil(() => !bar.HasNews);
    }

    /// <summary>
    /// The bar shows the chat's nine messages in turn. Once the manager has read them all in the chat, it goes on to
    /// the last two.
    /// </summary>
    [Fact]
    public void Chat_bar_shows_only_the_latest_messages_after_the_chat_was_read()
    {
        var driver = new ScreenDriver(CreateHomePage(CreateChat()));
        driver.See("Words 1");

        driver.Tap(driver.Screen.FindDeep<ChatBar>()!);
        driver.See("Words 9");
        driver.Press(Key.Escape);
        driver.DontSee("Words 5");

        SeeWithout(driver, "Words 9", unexpected: "Words 5");
    }

    [Fact]
    public void Chat_bar_shows_the_last_two_messages_after_it_was_hidden()
    {
        var bar = new ChatBar();
        var driver = new ScreenDriver(bar);
        bar.AnimateIn();
        ShowNext("Two", "One");
        ShowNext("Four", "Three");
        driver.DontSee("Two");

        bar.Active = false;
        driver.Wait(1);
        bar.Active = true;
        ShowNext("Six", "Five");

        driver.See("Six");
        driver.See("Five");
        driver.DontSee("Four");

        void ShowNext(string first, string second)
        {
            bar.ShowNext(CreateMessage(first), CreateMessage(second));
            driver.Wait(1);
        }
    }
}
