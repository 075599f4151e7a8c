namespace Vantrel.Game.Tests;

public class FirstHourTests
{
    [Fact]
    public void First_hour_sketch_leads_from_the_team_name_to_the_first_match()
    {
        bool hasEnded = false;
        var hour = new FirstHourScreen { Back = () => hasEnded = true };
        var driver = new ScreenDriver(hour);
        driver.Tap("Country", "Select country");
        driver.Tap("India");
        driver.Tap("Found the club");
        var preferences = hour.Preferences;
        Assert.Equal(
            ("Harbour Hawks", "Priya Nair", 4),
            (preferences.GetString("TeamName"), preferences.GetString("ManagerName"), preferences.GetInt("RegionNo"))
        );
        driver.Tap("Next");

        driver.Tap("Press to continue");
        driver.See("$5000000");
        var plans = hour.DescendantsAndSelf().OfType<BudgetPanel>().ToArray();
        for (int i = 0; i < 5; i++)
            Tap(plans[0].MoreButton);
        driver.See("$2000000");
        Tap(plans[1].MoreButton);
        driver.See("$1800000");
        for (int i = 0; i < 5; i++)
            Tap(plans[0].LessButton);
        driver.See("$4800000");
        driver.DontSee("Cost: 250000$");
        driver.See("Cost: 200000$");
        driver.Tap("Create");
        driver.Tap("Continue");

        driver.See("Press the checklist");
        Tap(hour.FindDeep("tasks")!);
        driver.Tap("OK");
        driver.See("open the menu");
        Tap(hour.FindDeep("tasks")!);
        Assert.True(driver.Shows("open the menu"));
        Tap(hour.FindDeep("BackButton")!);
        foreach (string text in new[] { "Join", "Play a five-over match", "Find an opponent", "Play" })
            driver.Tap(text);
        driver.Tap("Start the match", "Press to continue");
        driver.Tap("Press to continue");
        driver.Tap("End of the sketch");
        Assert.True(hasEnded);

        void Tap(Node button)
        {
            driver.Tap(button);
            driver.Wait(.3);
        }
    }
}
