namespace Vantrel.Game.Tests;

public class FirstHourTests
{
    [Fact]
    public void First_hour_sketch_leads_from_the_team_name_to_the_first_match()
    {
        bool hasEnded = false;
        var hour = new FirstHourScreen { Back = () => hasEnded = true };
        var play = new Play(hour);
        play.Tap("Country", "Select country");
        play.Tap("India");
        play.Tap("Found the club");
        var kept = hour.Preferences;
        Assert.Equal(("Harbour Hawks", "Priya Nair", 4), (kept.GetString("TeamName"), kept.GetString("ManagerName"), kept.GetInt("RegionNo")));
        play.Tap("Next");

        play.Tap("Press to continue");
        play.See("$5000000");
        var plans = hour.All().OfType<PlanPanel>().ToArray();
        for (int i = 0; i < 5; i++) Tap(plans[0].More);
        play.See("$2000000");
        Tap(plans[1].More);
        play.See("$1800000");
        for (int i = 0; i < 5; i++) Tap(plans[0].Less);
        play.See("$4800000");
        play.DontSee("Cost - 250000$");
        play.See("Cost - 200000$");
        play.Tap("Create");
        play.Tap("Continue");

        play.See("Press the check list");
        Tap(hour.FindDeep("tasks")!);
        play.Tap("OK");
        play.See("open the menu");
        Tap(hour.FindDeep("tasks")!);
        Assert.True(play.Says("open the menu"));
        Tap(hour.FindDeep("BackButton")!);
        foreach (string way in new[] { "Join", "Play a five-over match", "Find an opponent", "Play" }) play.Tap(way);
        play.Tap("Start the match", "Press to continue");
        play.Tap("Press to continue");
        play.Tap("End of the sketch");
        Assert.True(hasEnded);

        void Tap(Node button)
        {
            play.Tap(button);
            play.Wait(.3);
        }
    }
}
