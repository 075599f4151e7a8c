using System.Collections.Concurrent;
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PopupNavigationTests
{
    /// <summary>
    /// Presses every button in every popup of the gallery, each in a new game. The manager has no Glintcoins, and
    /// answers yes if a question follows.
    /// </summary>
    [Fact]
    public void No_popup_hides_the_page_that_it_opens()
    {
        ConcurrentBag<string> leading = [];
        ConcurrentBag<string> hiding = [];
        Parallel.ForEach(new Gallery().Pages, entry =>
        {
            for (int number = 0; entry.Value.Build() is GamePage page; number++)
            {
                var screen = new Screen();
                screen.Add(page);
                Advance(screen, entry.Value.Seconds);
                var popups = page.Game.PopupLayer.Children.OfType<Popup>().ToArray();
                var buttons = popups
                    .LastOrDefault()
                    ?.DescendantsAndSelf()
                    .OfType<Pressable>()
                    .Where(button => button is { IsVisible: true, Enabled: true });
                if (buttons?.ElementAtOrDefault(number) is not { } button)
                    return;
                var previousPage = page.Game.Page;
                var manager = Json.TryFromJson<CurrentUserData>(page.Game.Manager.EncodeToJson())!;
                manager.Glintcoins = 0;
                page.Game.Manager = manager;
                screen.RunGuarded(button.Press);
                Advance(screen, .6f);
                if (page.Game.PopupLayer.FindDeep<QuestionPopup>() is { } question)
                {
                    screen.RunGuarded(question.DescendantsAndSelf().OfType<Button>().Last().Press);
                    Advance(screen, .6f);
                }
                if (page.Game.Page == previousPage)
                    continue;
                leading.Add(entry.Key);
                if (popups.Any(popup => popup.IsVisible))
                    hiding.Add($"{entry.Key}: {button.GetType().Name} {button.Name}");
            }
        });
        Assert.NotEmpty(leading);
        Assert.Empty(hiding);
    }

    /// <summary>
    /// Checks every page and popup in the gallery. A question about unsaved changes is answered with yes.
    /// </summary>
    [Fact]
    public void Popups_do_not_cover_a_page_that_the_game_opens()
    {
        ConcurrentBag<string> hiding = [];
        Parallel.ForEach(new Gallery().Pages, entry =>
        {
            if (entry.Value.Build() is not GamePage page)
                return;
            var screen = new Screen();
            screen.Failed += fault => hiding.Add($"{entry.Key}: {fault}");
            screen.Add(page);
            Advance(screen, entry.Value.Seconds);
            screen.RunGuarded(() => page.Game.Go(new ToGameManual()));
            Advance(screen, .6f);
            if (page.Game.PopupLayer.FindDeep<QuestionPopup>() is { } question)
                screen.RunGuarded(question.DescendantsAndSelf().OfType<Button>().First().Press);
            Advance(screen, 2);
            foreach (var popup in page.Game.PopupLayer.Children.OfType<Popup>())
                if (popup is { IsVisible: true, Modal: true } and not PopupView { StaysOpen: true })
                    hiding.Add($"{entry.Key}: {popup.GetType().Name}");
        });
        Assert.Empty(hiding);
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
        driver.Tap(guide.NextButton);
        driver.Tap(guide.NextButton);
        driver.Wait(1);
        Assert.Equal(1, guide.Pages.SelectedIndex);
    }

    static void Advance(Screen screen, float seconds)
    {
        for (int frame = 0; frame <= seconds * 60; frame++)
            screen.Step(1 / 60f);
    }
}
