/*
 * Leads a club through a whole Youth Cup in one test: entry, withdrawal, a second entry, the draw,
 * tips, groups and knockout rounds. Change prepares the world, Play works the screens, and Turn
 * lets the world's time pass so that the cup is drawn. The order matters, since the squad can be
 * edited only while the cup is open, and tips and groups need the draw.
 */
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class YouthCupTests : ClubTests
{
    /// <summary>
    /// A day in the world of the game lasts 15 minutes, or 900 seconds.
    /// </summary>
    const int Day = 15 * 60;

    [Fact]
    public void Manager_registers_youth_players_and_predicts_winners_of_the_youth_cup()
    {
        // Both are set inside the Change block below and identify the two youngsters for the rest
        // of the test.
        int id = 0, other = 0;
        Change(() =>
        {
            var club = Own;
            World.Pyramid.TakeIn(club);
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(20);
            // Everyone is made 40 first, then the loop below makes two players 16. In the reverse
            // order nobody would be under 20.
            foreach (int id in club.PlayerIds) World.Cricketers.Change(World.Cricketers[id]).BornAt = World.Now - 40L * Core.Player.DaysAYear * WorldClock.Day;
            foreach (int young in new[] { id = club.PlayerIds[0], other = club.PlayerIds[1] })
                World.Cricketers[young].BornAt = World.Now - 16L * Core.Player.DaysAYear * WorldClock.Day;
        });
        Go(new ToTasks());
        Play.Tap("Enter your youngsters in the Youth Cup", wanted: "Only the young");
        Play.Press(Key.Escape);
        Play.See("Under 20");
        Play.Tap("Tips");
        Play.Tap("Take part");
        Play.See("Under 20");
        // Registering is tried before anyone is ticked, to get the refusal.
        Play.Tap(Game.FindDeep<YouthSquad>()!.RegisterButton);
        Play.See("Tick who is to play!");
        Play.Tap(Called(id));
        Play.Tap("Register 1");
        Play.See("We are in");
        Play.Tap("Withdraw");
        Play.See("Room for 512 clubs");
        Play.Tap(Called(id));
        Play.Tap("Register 1");

        // adding a player keeps the one who is registered already
        Play.Tap(Called(other));
        Go(new ToHome());
        Go(new ToU20Cup(OpenSquadTab: true));
        Play.Tap("Update 2");
        Play.See("The squad is changed.");
        // The order counts too: the player registered first comes before the one added by the
        // update.
        Assert.Equal([id, other], World.EntriesOf[Manager.ClubId].Single().PlayerIds);

        var cup = World.Cups[World.EntriesOf[Manager.ClubId].Single().CupId];
        // Time moves a day per pass until the cup stops taking entries, for 21 days at most.
        for (int days = 0; days < 21 && cup.IsOpen; days++) Turn(TimeSpan.FromSeconds(Day));
        Go(new ToU20Cup());
        Play.See("8 tips to go");
        Play.Tap(Game.FindDeep<YouthCupView>()!.Views.Children[YouthCupView.OfSquad]);
        Play.See("Next cup");
        Play.Tap("Tips");
        var tips = Game.FindDeep<PredictionPanel>(panel => panel.Shown)!;
        Play.Tap(tips.FindDeep<Stage.Toggle>(tip => tip.Name == Own.Name)!);
        // The first link belongs to the club's own match. Leaving for it and coming back must keep
        // the tip, so 8 less 1 leaves 7.
        Play.Tap(tips.FindDeep<Link>()!);
        Play.See("Upcoming match");
        Play.Press(Key.Escape);
        Play.See("7 tips to go");
        Play.Tap("Groups");
        Play.Tap("My group");
        Play.See("Best players");

        // after going back to this page, each step still opens its round
        Play.Press(Key.Escape);
        Play.Tap("Knockout");
        Play.Tap("Final");
        Play.See("The matches of this round aren't drawn yet.");
        var rounds = Game.FindDeep<RoundSteps>(steps => steps.Shown)!;
        // Remembered for the comparison after the visit to another page, during which a day passes
        // and the cup can move on.
        int final = rounds.Chosen;
        Go(new ToTeamMatches());
        Turn(TimeSpan.FromSeconds(Day));
        Play.Press(Key.Escape);
        Play.Wait(1);
        // The same view must be shown again with its round unchanged. A final of 0 would fail as
        // well, so an untouched first position can't pass as a kept choice.
        Assert.Equal((true, final), (rounds.Shown && final > 0, rounds.Chosen));

        // a link to a certain cup opens its groups
        Go(new ToU20Cup(cup.Id));
        Play.See("My group");
    }

    string Called(int id) => World.CardOf(World.Cricketers[id]).GetDisplayName();
}
