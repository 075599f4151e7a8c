/*
 * Exercises the ladder's page against a server that the tests can stop and start. The constructor
 * opens the ladder, so each test begins with the opponents on screen. From there the tests leave
 * and return, change the line-up, collect a reward, or cut the connection and try again. Ladder
 * and Offered search the screen anew at each use, so they follow the page now shown, and a test
 * that compares before and after must keep a copy.
 */
namespace Vantrel.Game.Tests;

/// <summary>From the ladder into a match, as a new manager goes.</summary>
public sealed class F5LadderTests : ClubTests
{
    /// <summary>
    /// The test framework creates a new instance for each test and each inline case, so this runs
    /// before every one of them.
    /// </summary>
    public F5LadderTests() => GoToLadder();

    F5LadderView Ladder => game.FindDeep<F5LadderView>(view => view.Shown)!;

    /// <summary>The names on the opponents' cards.</summary>
    string[] Offered => [.. Ladder.Opponents.Select(card => card.FindDeep<Label>(label => label.Text.Contains(' '))!.Text)];

    /// <summary>
    /// Returns only once the opponents' page has appeared, so it suits a running server. The short
    /// pause lets the page come to rest before anything is tapped.
    /// </summary>
    void GoToLadder()
    {
        play.Screen.Guarded(() => game.gotoF5PoolNewPage());
        play.See("Choose an opponent");
        play.Wait(.6);
    }

    [Fact]
    public void The_same_opponents_are_offered_until_the_manager_wants_others()
    {
        // Kept as an array, since reading Offered again would give the names shown at that later
        // moment.
        var first = Offered;
        Assert.Equal(3, first.Length);
        play.Screen.Guarded(() => game.gotoDashboard());
        GoToLadder();
        Assert.Equal(first, Offered);

        play.Tap("New opponents");
        play.Until(() => !Offered.SequenceEqual(first));
        play.See("more for Bronze I");
        var others = Offered;
        play.Screen.Guarded(() => game.gotoDashboard());
        GoToLadder();
        Assert.Equal(others, Offered);
    }

    [Fact]
    public void The_chosen_six_are_kept()
    {
        var own = Lineup();
        // Tapping a filled slot takes its player out, so six become five until another is chosen.
        play.Tap(own.Slots.First());
        play.See("5/6");
        play.Drag(new(360, 950), new(360, 350));
        play.Wait(1);
        // Index 7 is the eighth in the squad, tapped after the drag has had a second to come to
        // rest.
        play.Tap(own.Squad[7]!);
        play.See("6/6");
        string[] six = Names(own);
        play.Tap("Save");
        play.See("Changes Saved!");
        // Both lists are sorted, because the test is about who was saved and not about the slot
        // each player has.
        Assert.Equal(six.Order(), Names(Lineup()).Order());

        // Opens the page anew on each call, so the second call reads the saved six rather than the
        // view edited before.
        F5LineupView Lineup()
        {
            play.Tap("Line-up");
            play.See("Select 6 players");
            play.Wait(.5);
            return game.FindDeep<F5LineupView>()!;
        }

        static string[] Names(F5LineupView lineup) => [.. lineup.Slots.Select(slot => slot.FindDeep<Label>()!.Text)];
    }

    [Fact]
    public void A_fulfilled_task_leads_to_its_reward()
    {
        // The task is fulfilled directly in the world, under its lock and committed before the
        // page is opened again to show it.
        lock (World.Gate)
        {
            World.DailyTasks.AddFiveOver(Manager, won: true, runs: 80, wickets: 9);
            World.Commit();
        }
        GoToLadder();
        play.Tap("Collect");
        play.See("Net worth");
        play.Tap("Collect");
        // The tap is answered by the server, so the test waits until the world has recorded the
        // reward as collected.
        play.Until(() => World.DailyTasks.Today(Manager).Collected.Count == 1);
    }

    [Fact]
    public void A_match_that_could_not_begin_can_be_tried_again()
    {
        // The ladder is already loaded, so it is the start of the match that fails here.
        server.Stop();
        play.Tap(Ladder.MainOpponent!.Play);
        play.Tap("Retry");
        play.DontSee("VS");

        StartServer();
        play.Tap(Ladder.MainOpponent!.Play);
        play.See("VS");
        play.Until(() => game.match != null);
    }

    [Fact]
    public void A_ladder_out_of_reach_is_looked_for_again()
    {
        server.Stop();
        // GoToLadder can't be used here, as it would wait for opponents that a stopped server
        // doesn't deliver.
        play.Screen.Guarded(() => game.gotoF5PoolNewPage());
        play.Tap("Retry");
        play.See("The ladder can't be reached right now");
        StartServer();
        play.Tap("Try again");
        play.See("Choose an opponent");
    }

    [Theory]
    [InlineData("Leaderboard")]
    [InlineData("Rewards")]
    [InlineData("Matches")]
    public void All_that_is_on_record_can_be_read(string book)
    {
        play.Tap(Ladder.Tier);
        play.See("The ladder");
        play.Wait(.5);
        play.Tap(book);
        // Each book is recognised by a text of its own: the manager's name in the leaderboard, a
        // tier among the rewards, and for "Matches" the notice that there are none yet.
        play.See(book switch { "Leaderboard" => game.current_user_data!.user_name, "Rewards" => "Iron III", _ => "No Matches!" });
        play.Press(Key.Escape);
        play.DontSee("The ladder");
    }
}
