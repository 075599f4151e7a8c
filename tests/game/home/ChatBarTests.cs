using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ChatBarTests
{
    static LeagueMessage Say(string words, int id = 0) => new() { Id = id, Sender = new() { UserName = "Ann" }, Message = words };

    [Fact]
    public void Chat_bar_drops_messages_that_were_deleted()
    {
        var page = SampleDashboard.Page(SampleDashboard.Busy);
        var play = new Play(page);
        play.See("Good evening everybody!");
        var room = Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId);
        foreach (int id in new[] { 1001, 1002, 1003 }) page.Game.Server.Hear(room, new() { MessageId = id, Message = Say($"Words {id}", id) });
        page.Game.Server.Hear(room, new() { MessageId = 1002, IsGone = true });
        for (; !play.Says("Words 1003"); play.Wait(1)) Assert.False(play.Says("Words 1002"));
        // a message disappears even while it is shown, and doesn't return beside the next one
        page.Game.Server.Hear(room, new() { MessageId = 1003, IsGone = true });
        play.DontSee("Words 1003");
        page.Game.Server.Hear(room, new() { MessageId = 1004, Message = Say("Words 1004", 1004) });
        play.See("Words 1004");
        Assert.False(play.Says("Words 1003"));
    }

    [Fact]
    public void Chat_bar_continues_after_the_last_message_that_was_shown()
    {
        var chat = new GlobalChatResponse { Messages = [.. Enumerable.Range(1, 9).Reverse().Select(id => Say($"Words {id}", id))] };
        var page = new RealPage(new ToHome(),
            (ApiHelper.RefreshDashboard(), new RefreshedDashboardData { DashboardDataJsonFormat = SampleDashboard.Busy.EncodeToJson() }),
            (ApiHelper.GetDashboardChestData(), new VictoryKitData()), (ApiHelper.GetSpecificChatBox(0, 0), chat),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()));
        var play = new Play(page);
        play.See("Words 1");
        play.See("Words 4");
        play.Screen.Guarded(() => page.Game.FrameAnew(new ToHome()));
        play.See("Words 4");
        Assert.False(play.Says("Words 1"));
        // the position is stored for the next start of the game
        Assert.InRange(new HomeDocument(page.Game).ReadTo, 3, 5);
        // a new message is shown before the remaining ones, together with the message that precedes it
        page.Game.Server.Hear(Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId), new() { MessageId = 10, Message = Say("Words 10", 10) });
        play.See("Words 10");
        play.See("Words 9");
    }

    [Fact]
    public void Chat_bar_clears_its_unread_mark_after_the_chat_was_opened()
    {
        var play = new Play(new RealPage(new ToHome(),
            (ApiHelper.RefreshDashboard(), new RefreshedDashboardData { DashboardDataJsonFormat = SampleDashboard.Busy.EncodeToJson() }),
            (ApiHelper.GetDashboardChestData(), new VictoryKitData()), (ApiHelper.GetSpecificChatBox(0, 0), new GlobalChatResponse()),
            (ApiHelper.GetConversationList(0), new ConversationsRightMenuResponse())));
        var bar = play.Screen.FindDeep<ChatBar>()!;
        bar.HasNews = true;
        play.Tap(bar);
        play.Press(Vantrel.Stage.Key.Escape);
        play.Until(() => !bar.HasNews);
    }

    [Fact]
    public void Chat_bar_shows_only_the_latest_messages_after_the_chat_was_read()
    {
        var chat = new GlobalChatResponse { Messages = [.. Enumerable.Range(1, 9).Reverse().Select(id => Say($"Words {id}", id))] };
        var play = new Play(new RealPage(new ToHome(),
            (ApiHelper.RefreshDashboard(), new RefreshedDashboardData { DashboardDataJsonFormat = SampleDashboard.Busy.EncodeToJson() }),
            (ApiHelper.GetDashboardChestData(), new VictoryKitData()), (ApiHelper.GetSpecificChatBox(0, 0), chat),
            (ApiHelper.GetConversationList(0), new ConversationsRightMenuResponse()), (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())));
        play.See("Words 1");
        var bar = play.Screen.FindDeep<ChatBar>()!;
        bar.HasNews = false;
        play.Tap(bar);
        play.See("Words 9");
        play.Press(Vantrel.Stage.Key.Escape);
        play.DontSee("Words 5");
        for (; !play.Says("Words 9"); play.Wait(1)) Assert.False(play.Says("Words 5"));
    }

    [Fact]
    public void Chat_bar_shows_the_last_two_messages_after_it_was_hidden()
    {
        var bar = new ChatBar();
        var play = new Play(bar);
        bar.Rise();
        bar.Show(Say("Two"), Say("One"));
        play.Wait(1);
        bar.Show(Say("Four"), Say("Three"));
        play.Wait(1);
        play.DontSee("Two");
        bar.Active = false;
        play.Wait(1);
        bar.Active = true;
        bar.Show(Say("Six"), Say("Five"));
        play.Wait(1);
        play.See("Six");
        play.See("Five");
        play.DontSee("Four");
    }
}
