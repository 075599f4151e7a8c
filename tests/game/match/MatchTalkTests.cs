using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>What friends write about a match while the manager watches it.</summary>
public sealed class MatchTalkTests : LeagueMatchTests
{
    /// <summary>He can open any chat from the news that comes meanwhile.</summary>
    [Fact]
    public void Whoever_watches_a_match_once_more_reads_what_friends_write()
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
    public void Nobody_reads_in_the_chat_of_a_ball_that_he_hasnt_seen()
    {
        int balls = ReadInChat(() => 0);
        Assert.InRange(Shown.FirstInnings.TotalBalls, balls, 120);
        // what was said about balls that he has seen doesn't wait
        Play.Press(Key.Escape);
        // the world has stood still while he waited for these words, and does so until the server has answered
        Turn(TimeSpan.FromSeconds(10));
        GoTo(.3);
        Play.Until(() => Shown.FirstInnings.TotalBalls >= balls);
        int seen = Shown.FirstInnings.TotalBalls;
        Live!.ChatButton.Press();
        Play.See("What a catch!");
        Assert.InRange(Shown.FirstInnings.TotalBalls, seen, seen + 1);
    }

    [Fact]
    public void Whoever_is_no_further_in_the_match_is_read_at_once()
    {
        int balls = ReadInChat(() => ((ILiveMatch)Game.Page!).Seen);
        Assert.InRange(Shown.FirstInnings.TotalBalls, 1, balls - 1);
    }

    /// <summary>He watches with the chat open until he reads there what somebody has written some balls later.</summary>
    /// <param name="seen">So far the writer is; 0: nobody knows.</param>
    /// <returns>How many balls had been bowled when it was written.</returns>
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
    public void Whoever_is_written_to_about_a_match_reads_it_there()
    {
        GoTo(.3);
        Change(() => World.Chats.Write(Chats.BoxOf(match), World.Managers[1], "What a catch!"));
        Go(new ToChats(Chats.BoxOf(match)));
        Play.Until(() => Live != null);
        Play.See("What a catch!");
    }
}
