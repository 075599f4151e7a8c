using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class GalleryScreenTests
{
    [Fact]
    public void Club_preview_shows_a_new_name_crest_and_jersey()
    {
        var driver = new ScreenDriver(new Gallery().Pages["create-club"].Build());
        var before = Preview(driver);
        driver.Tap("Club name");
        driver.Type("Ñandúes de Río");
        Assert.Equal(2, ScreenText.ReadAll(driver.Screen).Count(seen => seen.Is("Ñandúes de Río")));

        driver.Drag(new(600, 860), new(100, 860));
        driver.Wait(1);
        driver.Tap(new SKPoint(360, 860));
        driver.Wait(1);
        Assert.NotEqual(before, Preview(driver));
    }

    /// <summary>The picture of the crest and the shirt, without the name below them.</summary>
    static byte[] Preview(ScreenDriver driver)
    {
        using var page = Screenshot.Take(driver.Screen);
        using var part = page.Subset(new SKRectI(24, 120, 700, 320));
        using var png = part.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    [Theory]
    [InlineData("pool-found", "PlayButton")]
    [InlineData("line-up-eleven", "Júlio Sant’Anna")]
    [InlineData("league-result", "Open")]
    [InlineData("summary-league", "Open")]
    public void First_press_of_Tab_focuses_the_main_control_of_a_page(string page, string first)
    {
        var shown = new Gallery().Pages[page];
        var driver = new ScreenDriver(shown.Build());
        driver.Wait(shown.Seconds);
        driver.Press(Key.Tab);
        Assert.Equal(
            first,
            driver.Screen.Focus.Node is Button { Text: "Open" } ? "Open" : driver.Screen.Focus.Node!.Name
        );
    }

    [Fact]
    public void Collected_rewards_are_added_to_the_balances()
    {
        var driver = new ScreenDriver(new Gallery().Pages["summary"].Build());
        driver.DontSee("1,840");
        driver.Tap("Collect all");
        driver.See("1,840");
        driver.See("1,864");
        driver.See("325");
        driver.See("Play more");
    }

    [Fact]
    public void New_level_shows_the_rewards_of_all_tasks_even_if_it_unlocks_a_lot()
    {
        var driver = new ScreenDriver(new Gallery().Pages["level-up-by-tasks"].Build());
        driver.See("+40");
    }

    [Fact]
    public void Ball_scores_what_the_stopped_wheel_shows()
    {
        var driver = new ScreenDriver(new SampleMatch(roulette: true));
        // the openers are selected automatically when the time is up
        driver.WaitUntil(() => driver.Screen.FindDeep<FortuneWheel>() != null);
        driver.Tap("Stop");
        driver.WaitUntil(() => !driver.Shows("Stop"));
        string[] scores = driver.Screen.FindDeep<FortuneWheel>()!.CurrentSegment.Name switch
        {
            "4" => ["4/0"],
            "6" => ["6/0"],
            "W" => ["0/1"],
            _ => ["0/0", "1/0", "2/0"],
        };
        driver.WaitUntil(() => driver.Shows("0.1 overs"));
        Assert.Contains(ScreenText.ReadAll(driver.Screen), seen => scores.Contains(seen.Text));
    }
}
