/*
 * Takes a manager through the warm-up cup on the game's own screens, in a world that the tests
 * edit directly. Each test writes the manager's progress inside Change, opens a page with Go, then
 * taps and reads texts through Play. The longer test runs from the tasks through the semi-final to
 * the rewards, so each step relies on the screen that the one before left open.
 */
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class WarmUpTests : ClubTests
{
    const int LongestMatch = 15 * 60;

    [Fact]
    public void Newcomer_is_guided_into_the_next_warm_up_round_and_wins_it()
    {
        Change(() =>
        {
            // One ladder match opens the cup, and one win in it makes the semi-final the next
            // round.
            World.Managers.Change(Manager).FiveOvers.Matches = 1;
            Manager.WarmUp.Won = 1;
        });
        Go(new ToHome());
        Play.Until(() => Game.Home.Data is { } home && home.DashboardCounters.Exists(task => task.PrefabPath == Core.PageNames.WarmUp));
        Go(new ToTasks());
        Play.Tap("Press to continue");
        Play.Tap("Warm-up cup: play the semi-final");
        Play.See("on this green pitch, seamers bowl better than usual");
        Play.Tap("Press to continue");
        Play.Tap("Play");
        Play.Until(() => Game.Match is { Match.PitchType: "Green pitch" });
        var client = Game.Match!;
        Play.See("Match day");
        // the page shows the same batting strength as the match
        Assert.Contains(Reading.Of(Play.Screen), seen => seen.Text == $"{Core.Rounding.WholeStars(client.Match.HomeTeamBattingStrength)}");
        client.Speed.Factor = 2;
        // Screen and clock advance together by one second per pass, and a match still going after
        // 900 passes fails the test instead of looping forever.
        for (int seconds = 0; !Play.Says("Well played!"); seconds++)
        {
            Assert.True(seconds < LongestMatch, "The match stands still");
            Play.Wait(1);
            Clock.Turn(TimeSpan.FromSeconds(1));
            Play.Decide();
        }
        Play.See($"{client.Match.HomeTeamName} won by");
        Play.Tap("Continue");
        Play.See("Collect all");
    }

    [Fact]
    public void Warm_up_cup_shows_all_rounds_won_before_any_other_news()
    {
        Change(() =>
        {
            World.Managers.Change(Manager).WarmUp.Won = 3;
            World.Popups.Add(Manager, Core.NewsKind.AuctionWon, Own.PlayerIds[0]);
        });
        Go(new ToWarmUpMatches());
        Play.See("All rounds won");
        // The pause gives the auction news time to appear, without which the next check could pass
        // too early.
        Play.Wait(2);
        Assert.False(Play.Says("He is yours!"));
        Play.Press(Key.Tab);
        Play.See("He is yours!");
    }
}
