using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the chat about a match that the manager watches.</summary>
public sealed class MatchChatTests : LeagueMatchTests
{
    Manager OtherManager => World.Managers[1];

    /// <summary>
    /// The chat about a match holds back messages that could reveal what happens next. Other chats show all messages,
    /// even during a replay.
    /// </summary>
    [Fact]
    public void Global_chat_can_be_read_while_the_manager_watches_a_replay()
    {
        AdvanceToEndOfMatch();
        Go(new ToReplay(match.Id));
        Driver.WaitUntil(() => FirstPlayerCard != null);
        ChangeWorld(() => World.Chats.Write(ChatPage.GlobalChatBoxId, OtherManager, "Are you there?"));

        Go(new ToChat(ChatPage.GlobalChatBoxId));
        Driver.Wait(5); // the replay takes minutes

        Assert.True(Driver.Shows("Are you there?"));
    }

    /// <summary>
    /// The manager sees each ball a little later than it is played. Somebody who has already seen the next one could
    /// reveal what happens.
    /// </summary>
    [Fact]
    public void Chat_holds_back_messages_about_balls_not_yet_shown()
    {
        int latestBall = OpenChatBeforeLatestBallIsShown();

        WriteMessageAboutLatestBall("What a catch!");

        Driver.See("What a catch!");
        Assert.True(HasShown(latestBall));
    }

    /// <summary>The chat only holds back a message until the manager has seen the ball that it is about.</summary>
    [Fact]
    public void Chat_shows_a_message_at_once_when_its_balls_have_been_shown()
    {
        int latestBall = OpenChatBeforeLatestBallIsShown();
        WriteMessageAboutLatestBall("What a catch!");

        WatchMoreBallsWithoutChat();
        Driver.WaitUntil(() => HasShown(latestBall + 1));

        OpenChatWithNewMessage();
        Assert.True(Driver.Shows("What a catch!"));
    }

    /// <summary>
    /// Lets much of the match go by on the server. On a busy machine, the page's clock runs ahead of the server's while
    /// the test waits for push messages, and the message would seem to be about a later ball.
    /// </summary>
    void WatchMoreBallsWithoutChat()
    {
        Driver.Press(Key.Escape);
        AdvanceMatchTo(part: .6);
    }

    void OpenChatWithNewMessage()
    {
        WaitForPush(() => LiveView!.ChatButton.NewsCount == 1);
        LiveView!.ChatButton.Press();
        // the chat only requests its messages after the server has confirmed that the game listens to new ones
        WaitForPush(() => Driver.Screen.FindDeep<ChatView>() is { Part.HasContents: true });
        Driver.Settle();
    }

    /// <summary>Managers who have seen no more of the match than this one can't reveal what happens next.</summary>
    [Fact]
    public void Chat_shows_a_message_at_once_if_its_writer_is_not_ahead()
    {
        int latestBall = OpenChatBeforeLatestBallIsShown();

        WriteMessage("What a catch!", eventsSeenByWriter: EventsSeenByManager);
        Driver.See("What a catch!");

        Assert.False(HasShown(latestBall));
    }

    int EventsSeenByManager => ((ILiveMatch)Game.Page!).SeenEventCount;

    /// <summary>
    /// Watches a match with the chat open until the page has received some balls that it hasn't shown yet. Returns the
    /// number of the latest one.
    /// </summary>
    int OpenChatBeforeLatestBallIsShown()
    {
        AdvanceMatchTo(part: .25);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => FirstPlayerCard != null);
        WaitForListening(Rooms.OfMatch(match.Id));
        LiveView!.ChatButton.Press();
        Driver.Wait(1);
        AdvanceMatchTo(part: .27);
        WaitForPush(() =>
            LiveMatch.LoadedEventCount == ReadWorld(() => World.Broadcasts.GetCurrent(match).Events.Count)
        );
        return ReadWorld(() => World.Broadcasts.GetCurrent(match).Match.FirstInnings.TotalBalls);
    }

    /// <summary>Whether the manager has seen a ball of the innings, counted from 1.</summary>
    bool HasShown(int ball) => LiveMatch.FirstInnings.TotalBalls >= ball;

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
