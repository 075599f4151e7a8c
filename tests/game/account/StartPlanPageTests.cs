using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class StartPlanPageTests() : ClubTests(isFirst: true)
{
    [Fact]
    public void New_manager_can_spend_part_of_the_budget_before_entering_the_club()
    {
        const int SeatsBefore = 2_500;
        const int Budget = 500_000;
        const int PriceOfSeats = 200_000;
        Game.Preferences.SetInt("ftue_step_number", 1);
        Driver.Tap("Create team");
        Driver.Tap("Found the club");
        // taps skip the presentation of the new club
        Driver.WaitUntil(() =>
        {
            if (!Driver.Shows("The club is yours"))
                Driver.Tap(new SKPoint(360, 900));
            return Driver.Shows("Plans");
        });

        Driver.Tap("Plans");
        Driver.Tap("+200");
        Driver.See("Cost: 200K");
        Driver.Tap("That's my plan");
        Driver.See("300K");
        Driver.See("2,700");
        Driver.DontSee("Plans");
        // if the game were restarted now, it would open the club, not this page
        Assert.True(Game.Account.HasEnteredClub);

        Driver.Tap("Enter your club");
        Driver.WaitUntil(() => Game.Frame != null);
        lock (World.Gate)
        {
            Assert.Equal(SeatsBefore + 200, OwnClub.Seats);
            Assert.Equal(Budget - PriceOfSeats, OwnClub.Money);
        }
    }
}
