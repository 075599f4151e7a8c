using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class StartPlanPageTests() : ClubTests(isFirst: true)
{
    /// <summary>A new club has 2,500 seats and 500,000 to spend. 200 more seats cost 200,000.</summary>
    [Fact]
    public void New_manager_can_spend_part_of_the_budget_before_entering_the_club()
    {
        OpenNewClub();

        Driver.Tap("Plans");
        Driver.Tap("+200");
        Driver.See("Cost: 200K");
        Driver.Tap("That's my plan");

        Driver.See("300K");
        Driver.See("2,700");
        Driver.DontSee("Plans");
        Assert.Equal(2_700, ReadWorld(() => OwnClub.Seats));
        Assert.Equal(300_000, ReadWorld(() => OwnClub.Money));
    }

    /// <summary>New managers plan what to do with their budget before they enter the club.</summary>
    [Fact]
    public void Plan_is_not_asked_for_again_if_the_game_restarts_after_it()
    {
        OpenNewClub();
        PlanNewSeats();

        RestartGame();

        Driver.WaitUntil(() => Game.Frame != null);
        Assert.False(Driver.Shows("Plans"));
    }

    [Fact]
    public void Manager_can_enter_the_club_after_making_a_plan()
    {
        OpenNewClub();
        PlanNewSeats();

        Driver.Tap("Enter your club");

        Driver.WaitUntil(() => Game.Frame != null);
    }

    void PlanNewSeats()
    {
        Driver.Tap("Plans");
        Driver.Tap("+200");
        Driver.Tap("That's my plan");
        Driver.DontSee("Plans");
    }

    /// <summary>Founds a club, and skips the presentation up to the page that offers "Plans".</summary>
    void OpenNewClub()
    {
        Game.Preferences.SetInt("ftue_step_number", 1); // skips the match that new managers play first
        Driver.Tap("Create team");
        Driver.Tap("Found the club");
        Driver.WaitUntil(() =>
        {
            if (!Driver.Shows("The club is yours"))
                Driver.Tap(new SKPoint(360, 900));
            return Driver.Shows("Plans");
        });
    }
}
