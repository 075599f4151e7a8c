using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the chat about a match that the manager watches.</summary>
public sealed class MatchChatTests : LeagueMatchTests
{
    /// <summary>
    /// During a replay, the manager can still open chats that aren't about the match. New messages appear there
    /// immediately.
    /// </summary>
    [Fact]
    public void Chat_shows_new_messages_while_the_manager_watches_a_replay()
    {
        AdvanceMatchTo(1.01);
        Go(new ToReplay(match.Id));
        Driver.WaitUntil(() => LiveView?.Cards.Striker.PlayerId > 0);
        ChangeWorld(() => World.Chats.Write(ChatPage.GlobalChatBoxId, World.Managers[1], "Are you there?"));
        Go(new ToChat(ChatPage.GlobalChatBoxId));
        Driver.Wait(5);
        Assert.True(Driver.Shows("Are you there?"));
    }

    [Fact]
    public void Chat_holds_back_messages_about_balls_not_yet_shown()
    {
        int balls = ReadInChat(() => 0);
        Assert.InRange(LiveMatch.FirstInnings.TotalBalls, balls, 120);
        // the chat shows a message once the manager has seen the balls that had been bowled when it was written
        Driver.Press(Key.Escape);
        // the world's clock has stood still while the test waited for the message
        AdvanceWorld(TimeSpan.FromSeconds(10));
        AdvanceMatchTo(.3);
        Driver.WaitUntil(() => LiveMatch.FirstInnings.TotalBalls >= balls);
        int seen = LiveMatch.FirstInnings.TotalBalls;
        LiveView!.ChatButton.Press();
        Driver.See("What a catch!");
        Assert.InRange(LiveMatch.FirstInnings.TotalBalls, seen, seen + 1);
    }

    [Fact]
    public void Chat_shows_a_message_at_once_if_its_writer_is_not_ahead()
    {
        int balls = ReadInChat(() => ((ILiveMatch)Game.Page!).SeenEventCount);
        Assert.InRange(LiveMatch.FirstInnings.TotalBalls, 1, balls - 1);
    }

    /// <summary>
    /// Watches a match with the chat open until a message appears from a manager who is a few balls ahead.
    /// </summary>
    /// <param name="seenEventCount">The number of match events that the writer has seen, or 0 if it isn't
    /// known.</param>
    /// <returns>The number of balls that had been bowled when the message was written.</returns>
    int ReadInChat(Func<int> seenEventCount)
    {
        AdvanceMatchTo(.25);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => LiveView?.Cards.Striker.PlayerId > 0);
        WaitForListening(Rooms.OfMatch(match.Id));
        LiveView!.ChatButton.Press();
        Driver.Wait(1);
        AdvanceMatchTo(.27);
        WaitForPush(() =>
        {
            lock (World.Gate)
                return LiveMatch.LoadedEventCount == World.Broadcasts.GetCurrent(match).Events.Count;
        });
        int balls = 0;
        ChangeWorld(() =>
        {
            balls = World.Broadcasts.GetCurrent(match).Match.FirstInnings.TotalBalls;
            World.Chats.Write(Chats.BoxOf(match), World.Managers[1], "What a catch!", seen: seenEventCount());
        });
        Driver.See("What a catch!");
        return balls;
    }

    [Fact]
    public void Chat_about_a_live_match_opens_on_the_match_page()
    {
        AdvanceMatchTo(.3);
        ChangeWorld(() => World.Chats.Write(Chats.BoxOf(match), World.Managers[1], "What a catch!"));
        Go(new ToChats(Chats.BoxOf(match)));
        Driver.WaitUntil(() => LiveView != null);
        Driver.See("What a catch!");
    }
}
