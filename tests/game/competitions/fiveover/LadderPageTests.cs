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

    /// <summary>Creates the ladder's page on a server that answers each request for a match with a refusal.</summary>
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

    /// <summary>Follows the warning to the coach, where the cards can be used, and comes back to the ladder.</summary>
    static void VisitCoach(ScreenDriver driver, GamePage page)
    {
        driver.Tap("Let's Go!");
        driver.DontSee("New opponents");
        driver.Screen.RunGuarded(() => page.Game.Frame!.OnBack());
        driver.See("New opponents");
        driver.Settle();
    }

    /// <summary>The next win earns a coach card, so a match can only begin if the manager has room for it.</summary>
    [Fact]
    public void Ladder_requests_a_match_once_there_is_room_for_a_coach_card()
    {
        const string AnswerToRequest = "They are playing already.";
        var ladder = SampleLadder.Page;
        ladder.IsCoachCardLimitReached = true;
        var page = CreatePage(ladder, AnswerToRequest);
        var driver = new ScreenDriver(page);
        driver.Tap("Play");
        driver.See("Inventory limit reached!");

        ladder.IsCoachCardLimitReached = false;
        VisitCoach(driver, page);

        driver.Tap("Play", until: AnswerToRequest);
    }
}
