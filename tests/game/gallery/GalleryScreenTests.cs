using System.Runtime.CompilerServices;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages with the sample data of the gallery.</summary>
public class GalleryScreenTests
{
    static ScreenDriver Open(string pageName, [CallerMemberName] string test = "") =>
        new(new Gallery().Pages[pageName].Build(), test);

    [Fact]
    public void Club_preview_shows_a_new_name_crest_and_jersey()
    {
        var driver = Open("create-club");
        var initialPreview = TakePicture();

        // the name is now in the text field and in the preview
        driver.Tap("Club name");
        driver.Type("Ñandúes de Río");
        Assert.Equal(2, ScreenText.ReadAll(driver.Screen).Count(seen => seen.Is("Ñandúes de Río")));

        // scrolls through the crests, and selects another one
        const float CrestY = 860;
        driver.Drag(new(600, CrestY), new(100, CrestY));
        driver.Wait(1);
        driver.Tap(new SKPoint(360, CrestY));
        driver.Wait(1);
        Assert.NotEqual(initialPreview, TakePicture());

        // the crest and the shirt, without the name below them
        byte[] TakePicture()
        {
            using var page = Screenshot.Take(driver.Screen);
            using var preview = page.Subset(new SKRectI(24, 120, 700, 320));
            using var png = preview.Encode(SKEncodedImageFormat.Png, 100);
            return png.ToArray();
        }
    }

    [Theory]
    [InlineData("pool-found", "PlayButton")]
    [InlineData("line-up-eleven", "Júlio Sant’Anna")]
    public void First_press_of_Tab_focuses_the_main_control_of_a_page(string pageName, string controlName)
    {
        var focused = PressTab(pageName);

        Assert.Equal(controlName, focused?.Name);
    }

    [Theory]
    [InlineData("league-result")]
    [InlineData("summary-league")]
    public void First_press_of_Tab_focuses_the_button_that_opens_a_kit(string pageName)
    {
        var focused = PressTab(pageName);

        Assert.True(focused is Button { Text: "Open" });
    }

    /// <summary>Presses the Tab key on a page that has just been opened, and returns what has the focus.</summary>
    static Node? PressTab(string pageName)
    {
        var page = new Gallery().Pages[pageName];
        var driver = new ScreenDriver(page.Build(), pageName);
        driver.Wait(page.Seconds);
        driver.Press(Key.Tab);
        return driver.Screen.Focus.Node;
    }

    [Fact]
    public void Collected_rewards_are_added_to_the_balances()
    {
        var driver = Open("summary");
        driver.DontSee("1,840");

        driver.Tap("Collect all");

        // the match is worth 24 reputation points and 5 Glintcoins
        driver.See("1,840");
        driver.See("1,864");
        driver.See("325");
        driver.See("Play more");
    }

    [Fact]
    public void New_level_shows_the_rewards_of_all_tasks_even_if_it_unlocks_a_lot()
    {
        var driver = Open("level-up-by-tasks");

        driver.See("+40");
    }

    [Fact]
    public void Score_is_what_the_stopped_wheel_shows()
    {
        var driver = new ScreenDriver(new SampleMatch(roulette: true));
        // the openers are selected automatically when the time is up
        driver.WaitUntil(() => driver.Screen.FindDeep<FortuneWheel>() != null);

        driver.Tap("Stop");
        driver.WaitUntil(() => !driver.Shows("Stop"));
        string[] possibleScores = driver.Screen.FindDeep<FortuneWheel>()!.CurrentSegment.Name switch
        {
            "4" => ["4/0"],
            "6" => ["6/0"],
            "W" => ["0/1"],
            _ => ["0/0", "1/0", "2/0"],
        };
        driver.See("0.1 overs");

        Assert.Contains(ScreenText.ReadAll(driver.Screen), seen => possibleScores.Contains(seen.Text));
    }
}
