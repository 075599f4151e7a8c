namespace Vantrel.Game.Tests;

/// <summary>
/// Tests a prototype of a new manager's first hour, which leads through its pages in a fixed order.
/// </summary>
public class FirstHourTests
{
    bool hasEnded;
    readonly FirstHourScreen prototype;
    readonly ScreenDriver driver;

    public FirstHourTests()
    {
        prototype = new() { Back = () => hasEnded = true };
        driver = new(prototype);
    }

    [Fact]
    public void First_hour_prototype_leads_from_the_team_name_to_the_first_match()
    {
        FoundClub();
        FoundStadiumAndTeam();
        FollowChecklist();
        PlayMatch();

        Assert.True(hasEnded);
    }

    /// <summary>The form proposes names for the team and for its manager, who only has to choose a country.</summary>
    [Fact]
    public void First_hour_prototype_stores_the_proposed_names_and_the_chosen_country()
    {
        const int IdOfIndia = 4;

        FoundClub(country: "India");

        var preferences = prototype.Preferences;
        Assert.Equal("Harbour Hawks", preferences.GetString("TeamName"));
        Assert.Equal("Priya Nair", preferences.GetString("ManagerName"));
        Assert.Equal(IdOfIndia, preferences.GetInt("RegionNo"));
    }

    /// <summary>
    /// The stadium has five levels. The manager starts at the lowest, which is free. The highest costs 3 million.
    /// </summary>
    [Fact]
    public void Budget_pays_for_the_highest_level_of_the_stadium()
    {
        OpenBudget();
        driver.See("$5000000");

        // the fifth press has no effect, because the fourth has led to the highest level
        for (int press = 0; press < 5; press++)
            Tap(StadiumBudget.MoreButton);

        driver.See("$2000000");
    }

    [Fact]
    public void Lowering_the_level_of_the_stadium_returns_the_money()
    {
        OpenBudget();
        Tap(StadiumBudget.MoreButton);
        driver.DontSee("$5000000");

        Tap(StadiumBudget.LessButton);

        driver.See("$5000000");
    }

    [Fact]
    public void Better_players_cost_a_part_of_the_budget()
    {
        OpenBudget();

        Tap(PlayerBudget.MoreButton);

        driver.See("$4800000");
        driver.See("Cost: 200000$");
        driver.DontSee("Cost: 250000$");
    }

    [Fact]
    public void Checklist_does_not_open_again_while_the_manager_should_open_the_menu()
    {
        FoundClub();
        FoundStadiumAndTeam();
        ReadChecklist();

        Tap(Checklist);

        Assert.True(driver.Shows("open the menu"));
    }

    void FoundClub(string country = "India")
    {
        driver.Tap("Country", until: "Select country");
        driver.Tap(country);
        driver.Tap("Found the club");
        driver.See("Next");
    }

    void OpenBudget()
    {
        FoundClub();
        driver.Tap("Next");
        driver.Tap("Press to continue");
        driver.WaitUntil(() => prototype.FindDeep<BudgetPanel>() != null);
    }

    BudgetPanel StadiumBudget => prototype.DescendantsAndSelf().OfType<BudgetPanel>().First();
    BudgetPanel PlayerBudget => prototype.DescendantsAndSelf().OfType<BudgetPanel>().Last();

    /// <summary>Spends a part of the budget on better players, and keeps the smallest stadium.</summary>
    void FoundStadiumAndTeam()
    {
        driver.Tap("Next");
        driver.Tap("Press to continue");
        driver.See("$5000000");
        Tap(PlayerBudget.MoreButton);
        driver.See("$4800000");
        driver.Tap("Create");
        driver.Tap("Continue");
    }

    Node Checklist => prototype.FindDeep("tasks")!;

    void ReadChecklist()
    {
        driver.See("Press the checklist");
        Tap(Checklist);
        driver.Tap("OK");
        driver.See("open the menu");
    }

    void FollowChecklist()
    {
        ReadChecklist();
        Tap(prototype.FindDeep("BackButton")!);
    }

    void PlayMatch()
    {
        foreach (string text in new[] { "Join", "Play a five-over match", "Find an opponent", "Play" })
            driver.Tap(text);
        driver.Tap("Start the match", until: "Press to continue");
        driver.Tap("Press to continue");
        driver.Tap("End of the sketch");
    }

    void Tap(Node button)
    {
        driver.Tap(button);
        driver.Wait(.3);
    }
}
