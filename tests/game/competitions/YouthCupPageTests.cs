using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class YouthCupPageTests : ClubTests
{
    const int Day = 15 * 60;

    [Fact]
    public void Manager_registers_youth_players_and_predicts_winners_of_the_Youth_Cup()
    {
        int id = 0;
        int other = 0;
        ChangeWorld(() =>
        {
            var club = OwnClub;
            World.Pyramid.AddClub(club);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(20);
            foreach (int id in club.PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).BornAt =
                    World.Now - 40L * Core.Player.DaysAYear * WorldClock.Day;
            foreach (int young in new[] { id = club.PlayerIds[0], other = club.PlayerIds[1] })
                World.Cricketers[young].BornAt = World.Now - 16L * Core.Player.DaysAYear * WorldClock.Day;
        });
        Go(new ToTasks());
        Driver.Tap("Enter your youngsters in the Youth Cup", wanted: "Youngsters only");
        Driver.Press(Key.Escape);
        Driver.See("Under 20");
        Driver.Tap("Tips");
        Driver.Tap("Take part");
        Driver.See("Under 20");
        Driver.Tap(Game.FindDeep<YouthSquad>()!.RegisterButton);
        Driver.See("Choose your players first!");
        Driver.Tap(DisplayNameOf(id));
        Driver.Tap("Register 1");
        Driver.See("We're in");
        Driver.Tap("Withdraw");
        Driver.See("Room for 512 clubs");
        Driver.Tap(DisplayNameOf(id));
        Driver.Tap("Register 1");

        // registering another player keeps the one who is already registered
        Driver.Tap(DisplayNameOf(other));
        Go(new ToHome());
        Go(new ToYouthCup(OpenSquadTab: true));
        Driver.Tap("Update 2");
        Driver.See("Your squad has been changed.");
        Assert.Equal([id, other], World.EntriesOf[Manager.ClubId].Single().PlayerIds);

        var cup = World.Cups[World.EntriesOf[Manager.ClubId].Single().CupId];
        for (int days = 0; days < 21 && cup.IsOpen; days++)
            AdvanceWorld(TimeSpan.FromSeconds(Day));
        Go(new ToYouthCup());
        Driver.See("8 tips to go");
        Driver.Tap(Game.FindDeep<YouthCupView>()!.Tabs.Children[YouthCupView.SquadTab]);
        Driver.See("Next cup");
        Driver.Tap("Tips");
        var tips = Game.FindDeep<PredictionPanel>(panel => panel.IsVisible)!;
        Driver.Tap(tips.FindDeep<Stage.Toggle>(tip => tip.Name == OwnClub.Name)!);
        Driver.Tap(tips.FindDeep<Link>()!);
        Driver.See("Upcoming match");
        Driver.Press(Key.Escape);
        Driver.See("7 tips to go");
        Driver.Tap("Groups");
        Driver.Tap("My group");
        Driver.See("Best players");

        // after going back to this page, the manager can still open each round
        Driver.Press(Key.Escape);
        Driver.Tap("Knockout");
        Driver.Tap("Final");
        Driver.See("This round hasn't been drawn yet.");
        var rounds = Game.FindDeep<RoundPicker>(steps => steps.IsVisible)!;
        int final = rounds.SelectedIndex;
        Go(new ToTeamMatches());
        AdvanceWorld(TimeSpan.FromSeconds(Day));
        Driver.Press(Key.Escape);
        Driver.Wait(1);
        Assert.Equal((true, final), (rounds.IsVisible && final > 0, rounds.SelectedIndex));

        // a link to a particular cup opens its groups
        Go(new ToYouthCup(cup.Id));
        Driver.See("My group");
    }

    string DisplayNameOf(int id) => World.CardOf(World.Cricketers[id]).GetDisplayName();
}
