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

    /// <summary>
    /// The server is ahead of what the manager has seen of the match. Somebody else, who may have seen all of it, could
    /// reveal what happens next.
    /// </summary>
    [Fact]
    public void Chat_holds_back_messages_about_balls_not_yet_shown()
    {
        OpenChatWhileServerIsAhead();
        int ballsOnServer = CountBallsOnServer();

        WriteMessageAboutLatestBall("What a catch!");

        Driver.See("What a catch!");
        Assert.True(ShownBalls >= ballsOnServer);
    }

    /// <summary>
    /// The chat holds back a message until the manager has seen the balls that it may be about. Otherwise, it could
    /// reveal what happens next.
    /// </summary>
    [Fact]
    public void Chat_shows_a_message_at_once_when_its_balls_have_been_shown()
    {
        OpenChatWhileServerIsAhead();
        int ballsBeforeMessage = CountBallsOnServer();
        WriteMessageAboutLatestBall("What a catch!");

        // the manager watches more balls with the chat closed
        Driver.Press(Key.Escape);
        AdvanceMatchTo(part: .35);
        Assert.True(ShownBalls > ballsBeforeMessage);
        WaitForPush(() => LiveView!.ChatButton.NewsCount == 1);

        LiveView!.ChatButton.Press();
        Driver.Settle();
        Assert.True(Driver.Shows("What a catch!"));
    }

    /// <summary>
    /// The manager sees each ball a little later than it is played. Somebody who has seen no more of the match can't
    /// reveal what happens next.
    /// </summary>
    [Fact]
    public void Chat_shows_a_message_at_once_if_its_writer_is_not_ahead()
    {
        OpenChatWhileServerIsAhead();
        int playedBalls = CountBallsOnServer();

        WriteMessage("What a catch!", eventsSeenByWriter: EventsSeenByManager);
        Driver.See("What a catch!");

        Assert.True(ShownBalls < playedBalls, "The message has waited for the next balls");
    }

    int EventsSeenByManager => ((ILiveMatch)Game.Page!).SeenEventCount;

    /// <summary>
    /// Watches a match with the chat open until the page has received some balls that it hasn't shown yet.
    /// </summary>
    void OpenChatWhileServerIsAhead()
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
    }

    /// <summary>The number of balls that have been bowled on the server.</summary>
    int CountBallsOnServer() => ReadWorld(() => World.Broadcasts.GetCurrent(match).Match.FirstInnings.TotalBalls);

    /// <summary>The number of balls that the manager has seen.</summary>
    int ShownBalls => LiveMatch.FirstInnings.TotalBalls;

    /// <summary>
    /// Writes a message as another manager, who may have seen every ball so far, because their game doesn't say how
    /// many.
    /// </summary>
    void WriteMessageAboutLatestBall(string text) => WriteMessage(text, eventsSeenByWriter: 0);

    /// <param name="eventsSeenByWriter">How much of the match the writer has seen, or 0 if it isn't known.</param>
    void WriteMessage(string text, int eventsSeenByWriter) =>
        ChangeWorld(() => World.Chats.Write(Chats.BoxOf(match), OtherManager, text, seen: eventsSeenByWriter));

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
