namespace Vantrel.Game.Tests;

/// <summary>Plays the sketch of a new manager's first hour, in the order in which it leads through its pages.</summary>
public class FirstHourTests
{
    bool hasEnded;
    readonly FirstHourScreen sketch;
    readonly ScreenDriver driver;

    public FirstHourTests()
    {
        sketch = new() { Back = () => hasEnded = true };
        driver = new(sketch);
    }

    [Fact]
    public void First_hour_sketch_leads_from_the_team_name_to_the_first_match()
    {
        FoundClub();
        SpendBudget();
        FollowChecklist();
        PlayMatch();

        Assert.True(hasEnded);
    }

    void FoundClub()
    {
        const int India = 4;
        driver.Tap("Country", wanted: "Select country");
        driver.Tap("India");
        driver.Tap("Found the club");

        var preferences = sketch.Preferences;
        Assert.Equal("Harbour Hawks", preferences.GetString("TeamName"));
        Assert.Equal("Priya Nair", preferences.GetString("ManagerName"));
        Assert.Equal(India, preferences.GetInt("RegionNo"));
        driver.Tap("Next");
    }

    /// <summary>Spends five million on a stadium and on players. Both have five levels.</summary>
    void SpendBudget()
    {
        driver.Tap("Press to continue");
        driver.See("$5000000");
        var panels = sketch.DescendantsAndSelf().OfType<BudgetPanel>().ToArray();
        var stadium = panels[0];
        var players = panels[1];

        // the fifth press has no effect, because the fourth has led to the highest level
        for (int press = 0; press < 5; press++)
            Tap(stadium.MoreButton);
        driver.See("$2000000");

        Tap(players.MoreButton);
        driver.See("$1800000");

        for (int press = 0; press < 5; press++)
            Tap(stadium.LessButton);
        driver.See("$4800000");
        driver.DontSee("Cost: 250000$");
        driver.See("Cost: 200000$");
        driver.Tap("Create");
        driver.Tap("Continue");
    }

    void FollowChecklist()
    {
        driver.See("Press the checklist");
        Tap(sketch.FindDeep("tasks")!);
        driver.Tap("OK");

        // the checklist doesn't open again, because the manager should open the menu now
        driver.See("open the menu");
        Tap(sketch.FindDeep("tasks")!);
        Assert.True(driver.Shows("open the menu"));
        Tap(sketch.FindDeep("BackButton")!);
    }

    void PlayMatch()
    {
        foreach (string text in new[] { "Join", "Play a five-over match", "Find an opponent", "Play" })
            driver.Tap(text);
        driver.Tap("Start the match", wanted: "Press to continue");
        driver.Tap("Press to continue");
        driver.Tap("End of the sketch");
    }

    void Tap(Node button)
    {
        driver.Tap(button);
        driver.Wait(.3);
    }
}
