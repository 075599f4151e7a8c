/*
 * Checks that popups don't cover a page that the manager is led to, and that one which should stay
 * does. Two tests go through the whole gallery in parallel, each page on its own screen that Pass
 * steps by hand, and collect offenders in concurrent bags so that one failure lists them all. The
 * other two use a single game and the Play driver.
 */
using System.Collections.Concurrent;
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class LeadingOnTests
{
    /// <summary>
    /// Presses every button in every popup of the gallery, each in a new game. The manager has no Glintcoins, and answers yes if a question follows.
    /// </summary>
    [Fact]
    public void No_popup_hides_the_page_to_which_it_leads()
    {
        ConcurrentBag<string> leading = [], hiding = [];
        Parallel.ForEach(new Gallery().Pages, entry =>
        {
            // Each round builds the page anew and presses the next button: round 0 the first,
            // round 1 the second. The entry is finished when no button has that number.
            for (int number = 0; entry.Value.Build() is RealPage page; number++)
            {
                var screen = new Screen();
                screen.Add(page);
                Pass(screen, entry.Value.Seconds);
                // Copied before the press, so that only popups which were already open are checked
                // later, not those that the button opens. Buttons are taken from the last one.
                var popups = page.Game.PopupCanvas.Children.OfType<Popup>().ToArray();
                var buttons = popups.LastOrDefault()?.All().OfType<Pressable>().Where(button => button is { Shown: true, Enabled: true });
                if (buttons?.ElementAtOrDefault(number) is not { } button) return;
                var here = page.Game.Page;
                // The manager is copied through JSON, so setting the credits to 0 doesn't change
                // the object that the page was built with.
                var poor = Json.TryFromJson<CurrentUserData>(page.Game.Manager.EncodeToJson())!;
                poor.Credits = 0;
                page.Game.Manager = poor;
                screen.Guarded(button.Press);
                Pass(screen, .6f);
                if (page.Game.PopupCanvas.FindDeep<Question>() is { } question)
                {
                    screen.Guarded(question.All().OfType<Button>().Last().Press);
                    Pass(screen, .6f);
                }
                // The button led nowhere, so there is no page to be hidden and the next button is
                // tried.
                if (page.Game.Page == here) continue;
                leading.Add(entry.Key);
                if (popups.Any(popup => popup.Shown)) hiding.Add($"{entry.Key}: {button.GetType().Name} {button.Name}");
            }
        });
        // Without a single button that changes the page, the check below would pass without having
        // tested anything.
        Assert.NotEmpty(leading);
        Assert.Empty(hiding);
    }

    /// <summary>Covers everything in the gallery, in whatever state it is. A question about unsaved changes is answered with yes.</summary>
    [Fact]
    public void Open_popups_dont_cover_the_page_to_which_the_manager_is_led()
    {
        ConcurrentBag<string> hiding = [];
        Parallel.ForEach(new Gallery().Pages, entry =>
        {
            if (entry.Value.Build() is not RealPage page) return;
            var screen = new Screen();
            // Errors on the screen count as failures too, otherwise a page that breaks while
            // leaving could look as if it had passed.
            screen.Failed += fault => hiding.Add($"{entry.Key}: {fault}");
            screen.Add(page);
            Pass(screen, entry.Value.Seconds);
            screen.Guarded(() => page.Game.Go(new ToGameManual()));
            Pass(screen, .6f);
            if (page.Game.PopupCanvas.FindDeep<Question>() is { } question) screen.Guarded(question.All().OfType<Button>().First().Press);
            Pass(screen, 2);
            // Popups that aren't modal may remain, and so may a PopupView that is marked to stay.
            foreach (var popup in page.Game.PopupCanvas.Children.OfType<Popup>())
                if (popup is { Shown: true, Modal: true } and not PopupView { Stays: true }) hiding.Add($"{entry.Key}: {popup.GetType().Name}");
        });
        Assert.Empty(hiding);
    }

    [Fact]
    public void Unread_message_stays_above_the_next_page()
    {
        var game = Games.New();
        var play = new Play(game);
        play.Screen.Guarded(() =>
        {
            // The message is shown first and the page changes in the same step, so leaving the
            // page must not take the message along.
            game.Dialogs.Tell("No way back", "The match is over.");
            game.Go(new ToGameManual());
        });
        play.Wait(1);
        Assert.IsType<ToGameManual>(game.Page!.Route);
        play.See("The match is over.");
    }

    [Fact]
    public void Double_click_turns_only_one_page_of_a_guide()
    {
        var (game, guide) = (Games.New(), new YouthCupIntro());
        var play = new Play(game);
        play.Screen.Guarded(() => game.Show(guide));
        play.Wait(1);
        play.Tap(guide.NextButton);
        // Tapped again without any wait in between. If both taps counted, the chosen page would be
        // 2.
        play.Tap(guide.NextButton);
        play.Wait(1);
        Assert.Equal(1, guide.Pages.Chosen);
    }

    static void Pass(Screen screen, float seconds)
    {
        // The count includes both ends, so .6 seconds make 37 steps, and even 0 seconds make one.
        for (int frame = 0; frame <= seconds * 60; frame++) screen.Step(1 / 60f);
    }
}
