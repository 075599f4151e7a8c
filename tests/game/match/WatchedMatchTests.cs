/*
 * Plays matches that the manager can't influence and checks that they run to their end, or can be
 * left, without any question. Watch brings each test into the second innings before it hands over
 * the client. The side that counts as the manager's own may be home, away or neither, and the
 * closing words depend on it.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Matches that the server has played, and that the manager only watches.</summary>
public class WatchedMatchTests
{
    static MatchClient Watch(Play play)
    {
        play.Until(() => play.Screen.FindDeep<MatchView>() is { Overs.Shown: true });
        var client = play.Match();
        play.Until(() => client.Match.SecondInnings.Started);
        return client;
    }

    [Theory]
    [InlineData(true), InlineData(false), InlineData(null)]
    public void It_is_shown_to_its_end_from_the_managers_side(bool? home)
    {
        var play = new Play(new WatchedMatchScreen(home) { Ball = 112 });
        var client = Watch(play);
        var match = client.Match;
        Assert.Equal(home switch { true => match.HomeTeamId, false => match.AwayTeamId, _ => Match.NoTeam }, client.OwnTeamId);
        Assert.Null(client.Game.Matches.FindKept());

        client.Speed.Factor = 2;
        play.Until(() =>
        {
            // Asserting inside the condition repeats the check for as long as the match runs, not
            // just at its end.
            Assert.Null(play.Screen.FindDeep<PromptPanel>());
            return match.WinnerTeamId != 0;
        });
        play.See(match.OutcomeFor(client.OwnTeamId) switch { MatchOutcome.Won => "You win!", MatchOutcome.Lost => "You lose", _ => "It's over!" });
        play.Until(() => play.Screen.FindDeep<MatchView>() == null);
    }

    [Fact]
    public void Whoever_leaves_it_is_not_asked_and_loses_nothing()
    {
        var play = new Play(new WatchedMatchScreen(home: true));
        // Even in its second innings a watched match isn't under way for the client, and Escape
        // closes it at once.
        Assert.False(Watch(play).UnderWay);
        play.Press(Key.Escape);
        play.Until(() => play.Screen.FindDeep<MatchView>() == null);
    }
}
