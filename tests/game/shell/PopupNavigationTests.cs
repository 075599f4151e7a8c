using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests which page or popup is on top after the manager or the game has opened another page.</summary>
public class PopupNavigationTests
{
    static void Advance(Screen screen, double seconds)
    {
        const int FramesPerSecond = 60;
        for (int frame = 0; frame <= seconds * FramesPerSecond; frame++)
            screen.Step(1f / FramesPerSecond);
    }

    /// <summary>Some buttons in popups lead to a page. The popup must then disappear.</summary>
    [Fact]
    public void No_popup_hides_the_page_that_it_opens()
    {
        // the gallery shows all pages and popups with sample data
        var galleryPages = new Gallery().Pages.Values;

        var openedPages = galleryPages.AsParallel().SelectMany(PressEachButtonInPopup).ToList();

        Assert.NotEmpty(openedPages);
        Assert.DoesNotContain(openedPages, page => page.IsBehindPopup);
    }

    /// <summary>Presses every button in a popup of the gallery, each in a new game.</summary>
    /// <returns>The buttons that have opened another page, and whether the popup still hides that page.</returns>
    static IEnumerable<(string Button, bool IsBehindPopup)> PressEachButtonInPopup(GalleryPage entry)
    {
        for (int buttonIndex = 0; entry.Build() is GamePage page; buttonIndex++)
        {
            var screen = new Screen();
            screen.Add(page);
            Advance(screen, entry.Seconds);
            var popups = page.Game.PopupLayer.Children.OfType<Popup>().ToList();
            var button = FindButtons(popups.LastOrDefault()).ElementAtOrDefault(buttonIndex);
            if (button == null)
                yield break;

            var previousPage = page.Game.Page;
            SpendAllGlintcoins(page.Game);
            Press(screen, button);
            if (page.Game.PopupLayer.FindDeep<QuestionPopup>() is { } question)
                Press(screen, FindYesButton(question));

            if (page.Game.Page != previousPage)
                yield return ($"{entry.Title}: {button.Name}", popups.Exists(popup => popup.IsVisible));
        }
    }

    static Button FindYesButton(QuestionPopup question) => question.DescendantsAndSelf().OfType<Button>().Last();

    static IEnumerable<Pressable> FindButtons(Popup? popup)
    {
        if (popup == null)
            return [];
        return popup
            .DescendantsAndSelf()
            .OfType<Pressable>()
            .Where(button => button is { IsVisible: true, Enabled: true });
    }

    /// <summary>Without Glintcoins, buttons that cost some lead to the page on which the manager can get more.</summary>
    static void SpendAllGlintcoins(GameManager game)
    {
        var manager = Json.TryFromJson<CurrentUserData>(game.Manager.EncodeToJson())!;
        manager.Glintcoins = 0;
        game.Manager = manager;
    }

    static void Press(Screen screen, Pressable button)
    {
        screen.RunGuarded(button.Press);
        Advance(screen, .6);
    }

    /// <summary>The game may open a page at any time, for example when a match begins.</summary>
    [Fact]
    public void Popups_do_not_cover_a_page_that_the_game_opens()
    {
        var pages = new Gallery().Pages.Values;
        Assert.NotEmpty(pages);

        var faults = pages.AsParallel().SelectMany(OpenManualAbove).ToList();

        Assert.Empty(faults);
    }

    /// <summary>Opens the game manual while a page or popup of the gallery is shown.</summary>
    /// <returns>The popups that then cover the manual, and any errors.</returns>
    static List<string> OpenManualAbove(GalleryPage entry)
    {
        if (entry.Build() is not GamePage page)
            return [];
        List<string> faults = [];
        var screen = new Screen();
        screen.Failed += exception => faults.Add($"{entry.Title}: {exception}");
        screen.Add(page);
        Advance(screen, entry.Seconds);

        screen.RunGuarded(() => page.Game.Go(new ToGameManual()));
        Advance(screen, .6);
        // some pages first ask what should happen to unsaved changes
        if (page.Game.PopupLayer.FindDeep<QuestionPopup>() is { } question)
            screen.RunGuarded(question.DescendantsAndSelf().OfType<Button>().First().Press);
        Advance(screen, 2);

        var popups = page.Game.PopupLayer.Children.OfType<Popup>().Where(CoversPages);
        faults.AddRange(popups.Select(popup => $"{entry.Title}: {popup.GetType().Name}"));
        return faults;
    }

    static bool CoversPages(Popup popup) =>
        popup is { IsVisible: true, Modal: true } and not PopupView { StaysOpen: true };

    [Fact]
    public void Unread_message_stays_above_the_next_page()
    {
        var game = TestGames.Create();
        var driver = new ScreenDriver(game);

        driver.Screen.RunGuarded(() =>
        {
            game.Dialogs.ShowMessage("No way back", "The match is over.");
            game.Go(new ToGameManual());
        });
        driver.Settle();

        Assert.IsType<ToGameManual>(game.Page!.Route);
        driver.See("The match is over.");
    }

    /// <summary>Managers go there in the middle of something, because they need Glintcoins for it.</summary>
    [Fact]
    public void Popup_is_open_again_after_a_visit_to_the_shop()
    {
        var game = TestGames.Create();
        var driver = new ScreenDriver(game);
        driver.Screen.RunGuarded(() => game.Go(new ToGameManual()));
        driver.Settle();
        var popup = new YouthCupGuideView();
        driver.Screen.RunGuarded(() => game.Show(popup));

        driver.Screen.RunGuarded(() => game.Go(new ToShop()));
        driver.Settle();
        Assert.False(popup.IsVisible);

        driver.Press(Key.Escape);
        driver.Settle();
        Assert.True(popup.IsVisible);
    }

    [Fact]
    public void Double_click_turns_only_one_page_of_a_guide()
    {
        var game = TestGames.Create();
        var guide = new YouthCupGuideView();
        var driver = new ScreenDriver(game);
        driver.Screen.RunGuarded(() => game.Show(guide));
        driver.Settle();
        Assert.Equal(0, guide.Pages.SelectedIndex);

        driver.Tap(guide.NextButton);
        driver.Tap(guide.NextButton);
        driver.Settle();

        Assert.Equal(1, guide.Pages.SelectedIndex);
    }
}
