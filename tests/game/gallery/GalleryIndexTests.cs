namespace Vantrel.Game.Tests;

public class GalleryIndexTests
{
    ScreenDriver driver = null!;

    public static TheoryData<string> PageNames => [.. new Gallery().Pages.Keys];

    /// <summary>Any error in the game would fail the test.</summary>
    [Theory, MemberData(nameof(PageNames))]
    public void Gallery_page_can_be_opened_again_after_any_keys_were_pressed(string name)
    {
        var page = new Gallery().Pages[name];
        FindPage(name);
        OpenPage(page);

        PressAllKeysThatStayOnPage();
        LeavePage(name);

        OpenPage(page);
        Assert.False(driver.Shows(page.Description)); // which is only in the index
    }

    void FindPage(string name)
    {
        driver = new(new GalleryIndex(), test: name);
        driver.Tap("Find a page");
        driver.Type(name);
    }

    void PressAllKeysThatStayOnPage()
    {
        foreach (var key in Enum.GetValues<Key>().Except([Key.Escape, Key.Enter, Key.Space]))
            driver.Press(key);
        driver.Settle();
    }

    void OpenPage(GalleryPage page)
    {
        driver.ScrollTo(page.Description);
        driver.Tap(page.Description);
        driver.DontSee(page.Description);
        // some gallery pages begin by pressing buttons themselves
        if (page.Build() is GamePage { Presses.Length: > 0 })
            driver.Wait(2);
    }

    /// <summary>Presses the Escape key until the index appears, which still shows the text that was searched for.</summary>
    void LeavePage(string name)
    {
        const int MaxPresses = 8;
        for (int press = 0; press < MaxPresses && !driver.Shows($"\"{name}\""); press++)
        {
            driver.Press(Key.Escape);
            driver.Settle();
            // leaving a match asks for confirmation
            if (driver.Shows("Are you sure"))
                driver.Tap("Yes");
        }
    }
}
