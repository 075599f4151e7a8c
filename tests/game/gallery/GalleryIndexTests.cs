namespace Vantrel.Game.Tests;

public class GalleryIndexTests
{
    ScreenDriver driver = null!;

    public static TheoryData<string> PageNames => [.. new Gallery().Pages.Keys];

    /// <summary>Any error in the game fails the test, whichever key causes it.</summary>
    [Theory, MemberData(nameof(PageNames))]
    public void Gallery_page_can_be_opened_again_after_any_keys_were_pressed(string name)
    {
        SearchIndex(name);
        OpenFoundPage(name);

        PressAllKeysThatStayOnPage();
        ReturnToIndex(name);
        OpenFoundPage(name);

        Assert.False(IsIndexOpen(name));
    }

    /// <summary>Opens the list of all pages, and reduces it to those with this name.</summary>
    void SearchIndex(string name)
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

    /// <summary>Whether the index can be seen, which shows the name that was searched for in quotation marks.</summary>
    bool IsIndexOpen(string name) => driver.Shows($"\"{name}\"");

    void OpenFoundPage(string name)
    {
        var page = new Gallery().Pages[name];
        driver.ScrollTo(page.Description);
        driver.Tap(page.Description);
        driver.DontSee(page.Description);
        // some gallery pages begin by pressing buttons themselves
        if (page.Build() is GamePage { Presses.Length: > 0 })
            driver.Wait(2);
    }

    /// <summary>Presses the Escape key until the index appears.</summary>
    void ReturnToIndex(string name)
    {
        const int MaxPresses = 8;
        for (int press = 0; press < MaxPresses && !IsIndexOpen(name); press++)
        {
            driver.Press(Key.Escape);
            driver.Settle();
            // leaving a match asks for confirmation
            if (driver.Shows("Are you sure"))
                driver.Tap("Yes");
        }
    }
}
