using System.Runtime.CompilerServices;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages with the sample data of the gallery.</summary>
public class GalleryScreenTests
{
    static ScreenDriver Open(string pageName, [CallerMemberName] string test = "") =>
        new(new Gallery().Pages[pageName].Build(), test);

    [Fact]
    public void Club_preview_shows_the_name_that_is_typed()
    {
        const string Name = "Ñandúes de Río";
        var driver = Open("create-club");

        driver.Tap("Club name");
        driver.Type(Name);

        // the name is now in the text field and in the preview
        Assert.Equal(2, ScreenText.ReadAll(driver.Screen).Count(seen => seen.Is(Name)));
    }

    [Fact]
    public void Club_preview_shows_the_crest_that_is_selected()
    {
        var driver = Open("create-club");

        byte[] previewOfFifth = SelectCrest(driver, number: 5);
        byte[] previewOfSixth = SelectCrest(driver, number: 6);

        Assert.NotEqual(previewOfFifth, previewOfSixth);
    }

    /// <summary>Taps a crest in the list, and returns a picture of the preview.</summary>
    static byte[] SelectCrest(ScreenDriver driver, int number)
    {
        var form = driver.Screen.FindDeep<SignupView>()!;
        var crest = form.Logos.FindDeep<SelectableTile>(tile => tile.Name == $"{number}")!;
        crest.ScrollIntoView();
        driver.Settle();
        driver.Tap(crest);
        driver.Settle();
        return TakePicture(driver, form.Preview);
    }

    static byte[] TakePicture(ScreenDriver driver, Node part)
    {
        using var page = Screenshot.Take(driver.Screen);
        using var picture = page.Subset(SKRectI.Round(part.ScreenArea));
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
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

    /// <summary>The match has earned 24 reputation points and 5 Glintcoins. The manager had 1,840 and 320.</summary>
    [Fact]
    public void Collected_rewards_are_added_to_the_balances()
    {
        const string MatchSummary = "summary";
        var driver = Open(MatchSummary);

        driver.See("1,840");
        driver.See("1,864");
        driver.See("325");
    }

    [Fact]
    public void New_level_shows_the_rewards_of_all_tasks_even_if_it_unlocks_a_lot()
    {
        var driver = Open("level-up-by-tasks");

        // two tasks are worth 20 reputation points each
        driver.See("+40");
    }
}
