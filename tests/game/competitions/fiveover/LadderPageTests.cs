using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page of the ladder with canned responses.</summary>
public class LadderPageTests
{
    /// <summary>The server tells the page to ask until the manager has answered.</summary>
    [Fact]
    public void Ladder_asks_for_contact_details_only_once()
    {
        const string Question = "How can we reach you?";
        var page = CreatePage(new LadderPage { ShowContactDetailPopup = true });
        var driver = new ScreenDriver(page);
        driver.See(Question);
        driver.Press(Key.Escape);
        driver.DontSee(Question);

        // opens the page again
        driver.Screen.RunGuarded(() => page.Game.Go(new ToFiveOverLadder()));
        driver.See("Nobody is free to play right now");
        driver.Settle();

        driver.DontSee(Question);
    }

    /// <summary>Creates the ladder's page on a server that refuses to start matches.</summary>
    static GamePage CreatePage(LadderPage ladder, string refusal = "") =>
        new(
            new ToFiveOverLadder(),
            (ApiHelper.GetLadderPage(0, 0, 0), ladder),
            (ApiHelper.GetLadderRewards(), new LadderTiersData()),
            (ApiHelper.GetSettings(), new SettingsData()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (ApiHelper.GetPersonalCoachPlayer(0), SampleCoach.CreateData(SampleTraining.Squad[0])),
            (ApiHelper.CreateLadderMatch(0), new ApiResponse { Status = ResponseStatus.Error, Message = refusal })
        );

    /// <summary>
    /// Follows the warning to the coach, makes room for more cards there, and comes back to the ladder.
    /// </summary>
    static void UseCoachCards(ScreenDriver driver, GamePage page, LadderPage ladder)
    {
        driver.Tap("Let's Go!");
        driver.DontSee("New opponents");
        ladder.IsCoachCardLimitReached = false;
        driver.Screen.RunGuarded(() => page.Game.Frame!.OnBack());
        driver.See("New opponents");
        driver.Settle();
    }

    /// <summary>The next win earns a coach card, for which the manager needs room.</summary>
    [Fact]
    public void Ladder_stops_warning_about_coach_cards_once_they_are_used()
    {
        const string RefusalOfMatch = "They are playing already.";
        var ladder = SampleLadder.Page;
        ladder.IsCoachCardLimitReached = true;
        var page = CreatePage(ladder, RefusalOfMatch);
        var driver = new ScreenDriver(page);
        driver.Tap("Play");
        driver.See("Inventory limit reached!");

        UseCoachCards(driver, page, ladder);

        driver.Tap("Play", until: RefusalOfMatch); // so the page has requested a match
    }
}
