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

    /// <summary>
    /// New managers plan what to do with their budget, here 200 more seats, before they enter the club.
    /// </summary>
    [Fact]
    public void Plan_is_asked_for_only_once_even_if_the_game_is_restarted_after_it()
    {
        OpenNewClub();
        Driver.Tap("Plans");
        Driver.Tap("+200");
        Driver.Tap("That's my plan");
        Driver.DontSee("Plans");

        bool wouldRestartInClub = Game.Account.HasEnteredClub;
        Assert.True(wouldRestartInClub);

        Driver.Tap("Enter your club");
        Driver.WaitUntil(() => Game.Frame != null);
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
