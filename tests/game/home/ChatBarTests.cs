using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ChatBarTests
{
    static LeagueMessage Say(string words, int id = 0) => new() { Id = id, Sender = new() { UserName = "Ann" }, Message = words };

    [Fact]
    public void What_has_been_taken_away_does_not_go_by_any_more()
    {
        var page = SampleDashboard.Page(SampleDashboard.Busy);
        var play = new Play(page);
        play.See("Good evening everybody!");
        var room = Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId);
        foreach (int id in new[] { 1001, 1002, 1003 }) page.Game.Server.Hear(room, new() { MessageId = id, Message = Say($"Words {id}", id) });
        page.Game.Server.Hear(room, new() { MessageId = 1002, IsGone = true });
        for (; !play.Says("Words 1003"); play.Wait(1)) Assert.False(play.Says("Words 1002"));
        // not even if it is being read, nor beside the next one
        page.Game.Server.Hear(room, new() { MessageId = 1003, IsGone = true });
        play.DontSee("Words 1003");
        page.Game.Server.Hear(room, new() { MessageId = 1004, Message = Say("Words 1004", 1004) });
        play.See("Words 1004");
        Assert.False(play.Says("Words 1003"));
    }

    [Fact]
    public void Who_comes_back_reads_on_where_he_was()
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
        // another run of the game knows it too
        Assert.InRange(new HomeDocument(page.Game).ReadTo, 3, 5);
        // what is said now comes before the rest, but beside the last of it
        page.Game.Server.Hear(Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId), new() { MessageId = 10, Message = Say("Words 10", 10) });
        play.See("Words 10");
        play.See("Words 9");
    }

    [Fact]
    public void What_he_has_read_is_no_news_any_more()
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
    public void Who_has_read_the_chat_sees_only_its_last_words_at_home()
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
    public void The_last_two_are_read_even_when_the_page_was_left_while_they_came()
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
