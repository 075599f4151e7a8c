using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the chat about a match that the manager watches.</summary>
public sealed class MatchTalkTests : LeagueMatchTests
{
    /// <summary>The manager can open any chat from a message that arrives during the replay.</summary>
    [Fact]
    public void Chat_shows_new_messages_while_the_manager_watches_a_replay()
    {
        GoTo(1.01);
        Go(new ToReplay(match.Id));
        Play.Until(() => Live?.Cards.Striker.PlayerId > 0);
        Change(() => World.Chats.Write(GlobalChatResponse.GlobalChatBoxId, World.Managers[1], "Are you there?"));
        Go(new ToChat(GlobalChatResponse.GlobalChatBoxId));
        Play.Wait(5);
        Assert.True(Play.Says("Are you there?"));
    }

    [Fact]
    public void Chat_holds_back_messages_about_balls_not_yet_shown()
    {
        int balls = ReadInChat(() => 0);
        Assert.InRange(Shown.FirstInnings.TotalBalls, balls, 120);
        // messages about balls that the manager has seen aren't held back
        Play.Press(Key.Escape);
        // the world's clock stood still while the test waited for the message, and does so until the server has answered
        Turn(TimeSpan.FromSeconds(10));
        GoTo(.3);
        Play.Until(() => Shown.FirstInnings.TotalBalls >= balls);
        int seen = Shown.FirstInnings.TotalBalls;
        Live!.ChatButton.Press();
        Play.See("What a catch!");
        Assert.InRange(Shown.FirstInnings.TotalBalls, seen, seen + 1);
    }

    [Fact]
    public void Chat_shows_a_message_at_once_if_its_writer_isnt_ahead()
    {
        int balls = ReadInChat(() => ((ILiveMatch)Game.Page!).Seen);
        Assert.InRange(Shown.FirstInnings.TotalBalls, 1, balls - 1);
    }

    /// <summary>Watches a match with the chat open until a message appears there that another manager has written some balls later.</summary>
    /// <param name="seen">The number of match events that the writer has seen, or 0 if it isn't known.</param>
    /// <returns>The number of balls that had been bowled when the message was written.</returns>
    int ReadInChat(Func<int> seen)
    {
        GoTo(.25);
        Go(new ToLiveMatch(match.Id));
        Play.Until(() => Live?.Cards.Striker.PlayerId > 0);
        AwaitListening(Rooms.OfMatch(match.Id));
        Live!.ChatButton.Press();
        Play.Wait(1);
        GoTo(.27);
        Await(() =>
        {
            lock (World.Gate) return Shown.LoadedTillTimestamp == World.Broadcasts.Of(match).Events.Count;
        });
        int balls = 0;
        Change(() =>
        {
            balls = World.Broadcasts.Of(match).Match.FirstInnings.TotalBalls;
            World.Chats.Write(Chats.BoxOf(match), World.Managers[1], "What a catch!", seen: seen());
        });
        Play.See("What a catch!");
        return balls;
    }

    [Fact]
    public void Chat_about_a_live_match_opens_on_the_match_page()
    {
        GoTo(.3);
        Change(() => World.Chats.Write(Chats.BoxOf(match), World.Managers[1], "What a catch!"));
        Go(new ToChats(Chats.BoxOf(match)));
        Play.Until(() => Live != null);
        Play.See("What a catch!");
    }
}
