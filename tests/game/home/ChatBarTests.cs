using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class ChatBarTests : ClubTests
{
    /// <summary>The line brings it before the server has answered what was said earlier.</summary>
    [Fact]
    public void A_word_that_comes_while_home_opens_does_not_silence_those_before()
    {
        Change(() =>
        {
            foreach (var other in World.Managers.Where(manager => manager.IsComputer).Take(2).ToList())
                World.Chats.Write(GlobalChatResponse.GlobalChatBoxId, other, "Good evening");
        });
        Play.Lag = 10;
        Play.Screen.Guarded(() => Game.FrameAnew(new ToHome()));
        var late = new LeagueMessage { Id = 99_999, Message = "Am I late?", Sender = new() { UserName = "Ann" } };
        for (int frame = 0; frame < 20; frame++)
        {
            Game.Server.Hear(Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId), new() { MessageId = late.Id, Message = late });
            Play.Step(0);
        }
        Play.Lag = 0;
        Play.See("Good evening");
    }
}
