namespace Vantrel.Game.Tests;

public class GalleryIndexTests
{
    ScreenDriver driver = null!;

    public static TheoryData<string> PageNames => [.. new Gallery().Pages.Keys];

    [Theory, MemberData(nameof(PageNames))]
    public void Gallery_page_opens_survives_key_presses_and_leads_back(string name)
    {
        var page = new Gallery().Pages[name];
        driver = new(new GalleryIndex(), test: name);
        driver.Tap("Find a page");
        driver.Type(name);
        OpenPage(page);

        // any error in the game would fail the test
        Key[] keysThatMayLeavePage = [Key.Escape, Key.Enter, Key.Space];
        foreach (var key in Enum.GetValues<Key>().Except(keysThatMayLeavePage))
            driver.Press(key);
        driver.Settle();

        LeavePage(name);
        // nothing left over from the closed page intercepts the press
        OpenPage(page);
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
