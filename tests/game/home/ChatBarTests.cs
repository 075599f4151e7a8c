using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ChatBarTests
{
    static ChatEntry CreateMessage(string words, int id = 0) =>
        new()
        {
            Id = id,
            Sender = new() { UserName = "Ann" },
            Message = words,
        };

    [Fact]
    public void Chat_bar_drops_messages_that_were_deleted()
    {
        var page = SampleDashboard.Page(SampleDashboard.MidSeason);
        var driver = new ScreenDriver(page);
        driver.See("Good evening everybody!");
        var room = Rooms.OfChat(ChatPage.GlobalChatBoxId);
        foreach (int id in new[] { 1001, 1002, 1003 })
            page.Game.Server.Receive(room, new() { MessageId = id, Message = CreateMessage($"Words {id}", id) });
        page.Game.Server.Receive(room, new() { MessageId = 1002, IsGone = true });
        for (; !driver.Shows("Words 1003"); driver.Wait(1))
            Assert.False(driver.Shows("Words 1002"));
        // a deleted message disappears even while it is shown, and doesn't return along with the next one
        page.Game.Server.Receive(room, new() { MessageId = 1003, IsGone = true });
        driver.DontSee("Words 1003");
        page.Game.Server.Receive(room, new() { MessageId = 1004, Message = CreateMessage("Words 1004", 1004) });
        driver.See("Words 1004");
        Assert.False(driver.Shows("Words 1003"));
    }

    [Fact]
    public void Chat_bar_continues_after_the_last_message_that_was_shown()
    {
        var chat = new ChatPage
        {
            Messages = [.. Enumerable.Range(1, 9).Reverse().Select(id => CreateMessage($"Words {id}", id))],
        };
        var page = new GamePage(
            new ToHome(),
            (
                ApiHelper.RefreshDashboard(),
                new RefreshedDashboardData { DashboardJson = SampleDashboard.MidSeason.EncodeToJson() }
            ),
            (ApiHelper.GetVictoryKit(), new VictoryKitData()),
            (ApiHelper.GetChat(0, 0), chat),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
        );
        var driver = new ScreenDriver(page);
        driver.See("Words 1");
        driver.See("Words 4");
        driver.Screen.RunGuarded(() => page.Game.RecreateFrame(new ToHome()));
        driver.See("Words 4");
        Assert.False(driver.Shows("Words 1"));
        // the last message read is stored, so that the bar continues from there after a restart
        Assert.InRange(new HomeDocument(page.Game).LastReadMessageId, 3, 5);
        // a new message jumps the queue, and so does the message before it
        page.Game.Server.Receive(
            Rooms.OfChat(ChatPage.GlobalChatBoxId),
            new() { MessageId = 10, Message = CreateMessage("Words 10", 10) }
        );
        driver.See("Words 10");
        driver.See("Words 9");
    }

    [Fact]
    public void Chat_bar_clears_its_unread_mark_after_the_chat_was_opened()
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToHome(),
                (
                    ApiHelper.RefreshDashboard(),
                    new RefreshedDashboardData { DashboardJson = SampleDashboard.MidSeason.EncodeToJson() }
                ),
                (ApiHelper.GetVictoryKit(), new VictoryKitData()),
                (ApiHelper.GetChat(0, 0), new ChatPage()),
                (ApiHelper.GetConversationList(0), new ChatListPage())
            )
        );
        var bar = driver.Screen.FindDeep<ChatBar>()!;
        bar.HasNews = true;
        driver.Tap(bar);
        driver.Press(Vantrel.Stage.Key.Escape);
        driver.WaitUntil(() => !bar.HasNews);
    }

    [Fact]
    public void Chat_bar_shows_only_the_latest_messages_after_the_chat_was_read()
    {
        var chat = new ChatPage
        {
            Messages = [.. Enumerable.Range(1, 9).Reverse().Select(id => CreateMessage($"Words {id}", id))],
        };
        var driver = new ScreenDriver(
            new GamePage(
                new ToHome(),
                (
                    ApiHelper.RefreshDashboard(),
                    new RefreshedDashboardData { DashboardJson = SampleDashboard.MidSeason.EncodeToJson() }
                ),
                (ApiHelper.GetVictoryKit(), new VictoryKitData()),
                (ApiHelper.GetChat(0, 0), chat),
                (ApiHelper.GetConversationList(0), new ChatListPage()),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
        );
        driver.See("Words 1");
        var bar = driver.Screen.FindDeep<ChatBar>()!;
        bar.HasNews = false;
        driver.Tap(bar);
        driver.See("Words 9");
        driver.Press(Vantrel.Stage.Key.Escape);
        driver.DontSee("Words 5");
        for (; !driver.Shows("Words 9"); driver.Wait(1))
            Assert.False(driver.Shows("Words 5"));
    }

    [Fact]
    public void Chat_bar_shows_the_last_two_messages_after_it_was_hidden()
    {
        var bar = new ChatBar();
        var driver = new ScreenDriver(bar);
        bar.AnimateIn();
        bar.ShowNext(CreateMessage("Two"), CreateMessage("One"));
        driver.Wait(1);
        bar.ShowNext(CreateMessage("Four"), CreateMessage("Three"));
        driver.Wait(1);
        driver.DontSee("Two");
        bar.Active = false;
        driver.Wait(1);
        bar.Active = true;
        bar.ShowNext(CreateMessage("Six"), CreateMessage("Five"));
        driver.Wait(1);
        driver.See("Six");
        driver.See("Five");
        driver.DontSee("Four");
    }
}
