using System.Collections.Concurrent;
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

    /// <summary>Presses every button in every popup of the gallery, each in a new game.</summary>
    [Fact]
    public void No_popup_hides_the_page_that_it_opens()
    {
        ConcurrentBag<string> popupsThatOpenPages = [];
        ConcurrentBag<string> faults = [];
        Parallel.ForEach(new Gallery().Pages, entry =>
        {
            for (int buttonIndex = 0; entry.Value.Build() is GamePage page; buttonIndex++)
            {
                var screen = new Screen();
                screen.Add(page);
                Advance(screen, entry.Value.Seconds);
                var popups = page.Game.PopupLayer.Children.OfType<Popup>().ToList();
                if (FindButtons(popups.LastOrDefault()).ElementAtOrDefault(buttonIndex) is not { } button)
                    return;

                var previousPage = page.Game.Page;
                SpendAllGlintcoins(page.Game);
                Press(screen, button);
                if (page.Game.PopupLayer.FindDeep<QuestionPopup>() is { } question)
                    Press(screen, FindYesButton(question));

                if (page.Game.Page == previousPage)
                    continue;
                popupsThatOpenPages.Add(entry.Key);
                if (popups.Exists(popup => popup.IsVisible))
                    faults.Add($"{entry.Key}: {button.GetType().Name} {button.Name}");
            }
        });
        Assert.NotEmpty(popupsThatOpenPages);
        Assert.Empty(faults);

        static Button FindYesButton(QuestionPopup question) => question.DescendantsAndSelf().OfType<Button>().Last();
    }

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

    /// <summary>Opens another page while each page or popup of the gallery is shown.</summary>
    [Fact]
    public void Popups_do_not_cover_a_page_that_the_game_opens()
    {
        ConcurrentBag<string> faults = [];
        var pages = new Gallery().Pages;
        Assert.NotEmpty(pages);
        Parallel.ForEach(pages, entry =>
        {
            if (entry.Value.Build() is not GamePage page)
                return;
            var screen = new Screen();
            screen.Failed += exception => faults.Add($"{entry.Key}: {exception}");
            screen.Add(page);
            Advance(screen, entry.Value.Seconds);

            screen.RunGuarded(() => page.Game.Go(new ToGameManual()));
            Advance(screen, .6);
            // some pages first ask what should happen to unsaved changes
            if (page.Game.PopupLayer.FindDeep<QuestionPopup>() is { } question)
                screen.RunGuarded(question.DescendantsAndSelf().OfType<Button>().First().Press);
            Advance(screen, 2);

            var coveringPopups = page.Game.PopupLayer.Children.OfType<Popup>().Where(CoversPages);
            foreach (var popup in coveringPopups)
                faults.Add($"{entry.Key}: {popup.GetType().Name}");
        });
        Assert.Empty(faults);

        static bool CoversPages(Popup popup) =>
            popup is { IsVisible: true, Modal: true } and not PopupView { StaysOpen: true };
    }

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
        driver.Wait(1);

        Assert.IsType<ToGameManual>(game.Page!.Route);
        driver.See("The match is over.");
    }

    [Fact]
    public void Double_click_turns_only_one_page_of_a_guide()
    {
        var game = TestGames.Create();
        var guide = new YouthCupGuideView();
        var driver = new ScreenDriver(game);
        driver.Screen.RunGuarded(() => game.Show(guide));
        driver.Wait(1);
        Assert.Equal(0, guide.Pages.SelectedIndex);

        driver.Tap(guide.NextButton);
        driver.Tap(guide.NextButton);
        driver.Wait(1);

        Assert.Equal(1, guide.Pages.SelectedIndex);
    }
}
