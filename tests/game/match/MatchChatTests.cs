using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the chat about a match that the manager watches.</summary>
public sealed class MatchChatTests : LeagueMatchTests
{
    Manager OtherManager => World.Managers[1];

    /// <summary>
    /// During a replay, the manager can still open chats that aren't about the match. New messages appear there
    /// immediately.
    /// </summary>
    [Fact]
    public void Chat_shows_new_messages_while_the_manager_watches_a_replay()
    {
        AdvanceToEndOfMatch();
        Go(new ToReplay(match.Id));
        Driver.WaitUntil(() => LiveView?.Cards.Striker.PlayerId > 0);

        ChangeWorld(() => World.Chats.Write(ChatPage.GlobalChatBoxId, OtherManager, "Are you there?"));
        Go(new ToChat(ChatPage.GlobalChatBoxId));
        Driver.Wait(5);

        Assert.True(Driver.Shows("Are you there?"));
    }

    [Fact]
    public void Chat_holds_back_messages_about_balls_not_yet_shown()
    {
        // the writer's game doesn't say how much of the match he has seen, so he may have seen every ball
        int ballsAtMessage = ReadMessageInChat(getSeenEventCount: () => 0);
        Assert.InRange(LiveMatch.FirstInnings.TotalBalls, ballsAtMessage, 120);

        // leaves the chat, watches more balls, and opens it again
        Driver.Press(Key.Escape);
        // the world's clock has stood still while the test waited for the message
        AdvanceWorld(TimeSpan.FromSeconds(10));
        AdvanceMatchTo(part: .3);
        Driver.WaitUntil(() => LiveMatch.FirstInnings.TotalBalls >= ballsAtMessage);
        int seenBalls = LiveMatch.FirstInnings.TotalBalls;
        LiveView!.ChatButton.Press();

        // the message is no longer held back
        Driver.See("What a catch!");
        Assert.InRange(LiveMatch.FirstInnings.TotalBalls, seenBalls, seenBalls + 1);
    }

    [Fact]
    public void Chat_shows_a_message_at_once_if_its_writer_is_not_ahead()
    {
        int ballsAtMessage = ReadMessageInChat(getSeenEventCount: () => ((ILiveMatch)Game.Page!).SeenEventCount);

        // the manager hasn't yet seen all balls that had been bowled by then
        Assert.InRange(LiveMatch.FirstInnings.TotalBalls, 1, ballsAtMessage - 1);
    }

    /// <summary>
    /// Watches a match with the chat open until a message appears from another manager. It is written when the server is
    /// a few balls ahead of the page.
    /// </summary>
    /// <param name="getSeenEventCount">Returns the number of match events that the writer has seen, or 0 if it isn't
    /// known.</param>
    /// <returns>The number of balls that had been bowled when the message was written.</returns>
    int ReadMessageInChat(Func<int> getSeenEventCount)
    {
        AdvanceMatchTo(part: .25);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => LiveView?.Cards.Striker.PlayerId > 0);
        WaitForListening(Rooms.OfMatch(match.Id));
        LiveView!.ChatButton.Press();
        Driver.Wait(1);
        AdvanceMatchTo(part: .27);
        WaitForPush(() =>
            LiveMatch.LoadedEventCount == ReadWorld(() => World.Broadcasts.GetCurrent(match).Events.Count)
        );

        int ballsAtMessage = 0;
        ChangeWorld(() =>
        {
            ballsAtMessage = World.Broadcasts.GetCurrent(match).Match.FirstInnings.TotalBalls;
            World.Chats.Write(Chats.BoxOf(match), OtherManager, "What a catch!", seen: getSeenEventCount());
        });
        Driver.See("What a catch!");
        return ballsAtMessage;
    }

    [Fact]
    public void Chat_about_a_live_match_opens_on_the_match_page()
    {
        AdvanceMatchTo(part: .3);
        ChangeWorld(() => World.Chats.Write(Chats.BoxOf(match), OtherManager, "What a catch!"));

        Go(new ToChats(Chats.BoxOf(match)));

        WaitForLiveMatch();
        Driver.See("What a catch!");
    }
}
