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

    /// <summary>A chat with the messages "Words 1", "Words 2" and so on. The latest comes first.</summary>
    static ChatPage CreateChat(int messageCount) =>
        new()
        {
            Messages = [.. Enumerable.Range(1, messageCount).Reverse().Select(id => CreateMessage($"Words {id}", id))],
        };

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

    /// <summary>Waits for a message, and returns the IDs of all that can be read until then.</summary>
    static IEnumerable<int> ReadUntil(ScreenDriver driver, int lastId)
    {
        HashSet<int> ids = [];
        driver.WaitUntil(() =>
        {
            ids.UnionWith(ReadMessages(driver));
            return ids.Contains(lastId);
        });
        driver.Settle(); // the message before it may appear a little later
        ids.UnionWith(ReadMessages(driver));
        return ids.Order();
    }

    static IEnumerable<int> ReadMessages(ScreenDriver driver) =>
        ScreenText
            .ReadAll(driver.Screen)
            .Where(seen => seen.Text.StartsWith("Words ") && seen.IsReadableOn(driver.Screen))
            .Select(seen => int.Parse(seen.Text["Words ".Length..]));

    /// <summary>The bar shows new messages one after another, each for some seconds.</summary>
    [Fact]
    public void Chat_bar_skips_a_message_that_was_deleted_before_its_turn()
    {
        var driver = OpenBarWithoutNewMessages();

        ReceiveMessage(1001);
        ReceiveMessage(1002);
        ReceiveMessage(1003);
        ReceiveDeletion(1002);

        Assert.Equal([1001, 1003], ReadUntil(driver, lastId: 1003));
    }

    [Fact]
    public void Chat_bar_removes_a_message_that_is_deleted_while_it_is_shown()
    {
        var driver = OpenBarWithoutNewMessages();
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
    ScreenDriver OpenBarWithoutNewMessages()
    {
        page = SampleDashboard.OpenPage(SampleDashboard.MidSeason);
        var driver = new ScreenDriver(page);
        driver.See("Good evening everybody!");
        return driver;
    }

    void ReceiveMessage(int id) =>
        page.Game.Server.Receive(globalChat, new() { MessageId = id, Message = CreateMessage($"Words {id}", id) });

    void ReceiveDeletion(int id) => page.Game.Server.Receive(globalChat, new() { MessageId = id, IsGone = true });

    /// <summary>The bar shows the messages of the chat in turn, two at a time.</summary>
    [Fact]
    public void Chat_bar_begins_with_the_last_two_it_showed_when_home_is_opened_again()
    {
        page = CreateHomePage(CreateChat(messageCount: 9));
        var driver = new ScreenDriver(page);
        Assert.Equal([1, 2, 3, 4], ReadUntil(driver, lastId: 4));

        OpenHomeAgain(driver);

        Assert.Equal([3, 4], ReadUntil(driver, lastId: 4));
    }

    void OpenHomeAgain(ScreenDriver driver) => driver.Screen.RunGuarded(() => page.Game.RecreateFrame(new ToHome()));

    /// <summary>The bar shows two messages at a time, and begins with the stored one when it's opened again.</summary>
    [Fact]
    public void Game_stores_the_older_of_the_two_messages_in_the_chat_bar()
    {
        page = CreateHomePage(CreateChat(messageCount: 4));
        var driver = new ScreenDriver(page);

        driver.See("Words 3");
        driver.See("Words 4");

        Assert.Equal(3, new HomeDocument(page.Game).LastReadMessageId);
    }

    /// <summary>The bar shows the nine messages of the chat in turn, two at a time, until a new one arrives.</summary>
    [Fact]
    public void New_message_and_the_one_before_it_are_shown_next()
    {
        page = CreateHomePage(CreateChat(messageCount: 9));
        var driver = new ScreenDriver(page);
        driver.See("Words 1");

        ReceiveMessage(10);

        Assert.Equal([1, 2, 9, 10], ReadUntil(driver, lastId: 10));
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

    /// <summary>The bar shows the nine messages of the chat in turn, two at a time, until the manager reads them.</summary>
    [Fact]
    public void Chat_bar_shows_only_the_latest_messages_after_the_chat_was_read()
    {
        var driver = new ScreenDriver(CreateHomePage(CreateChat(messageCount: 9)));
        driver.See("Words 1");

        ReadWholeChat(driver);

        Assert.Equal([1, 2, 8, 9], ReadUntil(driver, lastId: 9));
    }

    /// <summary>Opens the chat, which shows all its messages, and closes it again.</summary>
    static void ReadWholeChat(ScreenDriver driver)
    {
        driver.Tap(driver.Screen.FindDeep<ChatBar>()!);
        driver.See("Words 9");
        driver.Press(Key.Escape);
        driver.DontSee("Words 5");
    }

    [Fact]
    public void Next_two_messages_replace_those_in_the_chat_bar()
    {
        var bar = new ChatBar();
        var driver = new ScreenDriver(bar);
        bar.AnimateIn();
        ShowNext(driver, bar, "One", "Two");

        ShowNext(driver, bar, "Three", "Four");

        Assert.Equal(["Three", "Four"], FindNumbers(driver));
    }

    [Fact]
    public void Chat_bar_that_was_hidden_for_a_while_shows_only_the_next_two_messages()
    {
        var bar = new ChatBar();
        var driver = new ScreenDriver(bar);
        bar.AnimateIn();
        ShowNext(driver, bar, "One", "Two");

        bar.Active = false;
        driver.Settle();
        bar.Active = true;
        ShowNext(driver, bar, "Three", "Four");

        Assert.Equal(["Three", "Four"], FindNumbers(driver));
    }

    static IEnumerable<string> FindNumbers(ScreenDriver driver) =>
        new[] { "One", "Two", "Three", "Four" }.Where(driver.Shows);

    /// <summary>Shows two messages, and waits until they are in their places.</summary>
    static void ShowNext(ScreenDriver driver, ChatBar bar, string first, string second)
    {
        bar.ShowNext(CreateMessage(first), CreateMessage(second));
        driver.Wait(1);
    }
}
