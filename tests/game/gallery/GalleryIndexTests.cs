namespace Vantrel.Game.Tests;

public class GalleryIndexTests
{
    public static TheoryData<string> Pages => [.. new Gallery().Pages.Keys];

    /// <summary>Opens each page of the gallery, presses nearly every key on it, and goes back.</summary>
    [Theory, MemberData(nameof(Pages))]
    public void Gallery_page_opens_survives_key_presses_and_leads_back(string name)
    {
        var page = new Gallery().Pages[name];
        var driver = new ScreenDriver(new GalleryIndex(), name);
        string found = $"\"{name}\"";
        driver.Tap("Find a page");
        driver.Type(name);
        driver.ScrollTo(page.Description);
        driver.Tap(page.Description);
        driver.DontSee(page.Description);
        // some gallery pages begin by pressing buttons themselves
        if (page.Build() is GamePage { Presses.Length: > 0 })
            driver.Wait(2);
        foreach (var key in Enum.GetValues<Key>())
            if (key is not (Key.Escape or Key.Enter or Key.Space))
                driver.Press(key);
        driver.Wait(1);
        for (int i = 0; i < 8 && !driver.Shows(found); i++)
        {
            driver.Press(Key.Escape);
            driver.Wait(.5);
            // leaving a match asks for confirmation
            if (driver.Shows("Are you sure"))
                driver.Tap("Yes");
        }
        driver.ScrollTo(page.Description);
        // the page can be opened again: nothing left over from the closed page intercepts the press
        driver.Tap(page.Description);
    }
}
