/*
 * Cuts a ladder match short in different ways and checks what the manager is told and what becomes
 * of the match. The constructor leads each test to the same start, a match under way with at least
 * eight balls bowled. From there a test opens the game anew, gives up, leaves, or stops the
 * server, and PlayWhile moves the match on where it has to continue. NothingIsLeft closes several
 * tests by opening the game once more.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Matches of the ladder that are cut off, left, or can't be reported.</summary>
public sealed class UnfinishedMatchTests : ClubTests
{
    const int LongestMatch = 15 * 60;

    public UnfinishedMatchTests()
    {
        play.Screen.Guarded(() => game.gotoF5PoolNewPage());
        play.See("Choose an opponent");
        // The ladder can be shown before it has an opponent, so both are awaited before the button
        // is tapped.
        play.Until(() => game.FindDeep<F5LadderView>(view => view.Shown)?.MainOpponent != null);
        play.Wait(.6);
        play.Tap(game.FindDeep<F5LadderView>(view => view.Shown)!.MainOpponent!.Play);
        play.Until(() => game.match is { UnderWay: true }, 20);
        PlayWhile(() => Client.match.first_innings.total_balls < 8);
    }

    MatchClient Client => game.match!;

    /// <summary>
    /// The condition is checked once a second, so play can run past it: the constructor gets eight
    /// balls or more. After 900 seconds (15 * 60) the test fails instead of hanging.
    /// </summary>
    void PlayWhile(Func<bool> goesOn)
    {
        Client.speed.match_speed = 2;
        for (int seconds = 0; goesOn(); seconds++)
        {
            Assert.True(seconds < LongestMatch, "The match stands still");
            play.Wait(1);
            play.Decide();
        }
    }

    void PlayToTheEnd()
    {
        var client = Client;
        PlayWhile(() => client.UnderWay);
    }

    /// <summary>The next start says nothing of the match any more.</summary>
    void NothingIsLeft(string said)
    {
        // The check is for something absent and would pass too early, so a late message gets a
        // second to appear.
        OpenGame();
        play.Until(() => game.getCurrentPageLayoutController() != null);
        play.Wait(1);
        Assert.False(play.Says(said));
    }

    string Story => string.Join(' ', Client.match.events.Where(step => step.IsBall()).Select(ball => $"{ball.batsman_id}:{ball.getSummaryRepresentation()}"));

    [Fact]
    public void A_match_that_was_cut_off_goes_on_where_it_stood_and_counts()
    {
        // Taken before the game is opened again, because Client then refers to the resumed match.
        string story = Story;
        var opponent = Client.match.away_team_name;

        OpenGame();
        play.See($"Your match against {opponent} was cut off");
        play.Tap("Play on");
        play.Until(() => game.match is { UnderWay: true });
        // the ball that was on its way may have been seen since
        Assert.StartsWith(Story, story + " ");

        PlayToTheEnd();
        var match = Client.match;
        play.Until(() => game.popup_canvas.FindDeep<MatchSummaryView>() != null, 20);
        play.See($"{match.first_innings.total_runs}/{match.first_innings.total_wickets}");
        NothingIsLeft("was cut off");
    }

    [Fact]
    public void Who_gives_it_up_has_lost_it()
    {
        int id = Client.match_id;
        OpenGame();
        play.Tap("Give up");
        play.Wait(1);
        // Loading the match directly by its id shows that giving up ended the match itself, and
        // didn't just close the question.
        play.Screen.Guarded(() => game.loadMatchScene(new() { int_vals = { ["id"] = id }, string_vals = { ["match_simulation_type"] = "LocalCaptMode" } }));
        play.See("This match is over.");
    }

    [Fact]
    public void A_match_that_the_server_has_ended_is_told_to_be_lost()
    {
        // The match is forfeited behind the game's back, and the request must complete before the
        // game opens, or the match might still be running then.
        var ended = game.Send(ApiHelper.forfeitCaptainModeF5Match(Client.match_id));
        play.Until(() => ended.IsCompleted);
        OpenGame();
        play.See("it counts as a loss");
        play.Tap("Close");
        NothingIsLeft("it counts as a loss");
    }

    [Fact]
    public void Leaving_asks_and_then_the_match_is_lost()
    {
        play.Press(Key.Escape);
        play.Tap("No");
        play.Wait(.5);
        Assert.True(Client.UnderWay);

        play.Press(Key.Escape);
        play.Tap("Yes");
        play.Until(() => game.getCurrentPageLayoutController() != null);
        NothingIsLeft("was cut off");
    }

    [Fact]
    public void A_result_waits_for_a_server_that_is_gone()
    {
        // With the server stopped before the last ball, the result can't be reported when the
        // match ends. It goes in after StartServer, with no further tap.
        server.Stop();
        PlayToTheEnd();
        var match = Client.match;
        play.See("Your result is safe here");
        play.See(match.result_message);

        play.Tap("Continue");
        StartServer();
        play.See($"The result against {match.away_team_name} is in");
        NothingIsLeft("was cut off");
    }
}
