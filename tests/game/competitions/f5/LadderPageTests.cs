/*
 * Tests the ladder page with canned API responses: each test drives its own GamePage through a
 * ScreenDriver, leaves or reopens the ladder, and checks which prompts still appear.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class LadderPageTests
{
    [Fact]
    public void Ladder_asks_for_contact_details_only_once()
    {
        var page = new GamePage(new ToF5Ladder(),
            (ApiHelper.GetF5LadderOpponentTeams(0, 0, 0), new F5LadderPageData { ShowContactDetailPopup = true }),
            (ApiHelper.GetLadderTierRewardsData(), new F5LadderRewardsData()), (ApiHelper.GetSettings(), new SettingsData()));
        var driver = new ScreenDriver(page);
        driver.See("How can we reach you?");
        driver.Press(Key.Escape);
        driver.DontSee("How can we reach you?");

        // The canned data still has ShowContactDetailPopup set on this second visit, so the popup
        // stays away only if the game remembers that it was shown.
        driver.Screen.RunGuarded(() => page.Game.Go(new ToF5Ladder()));
        driver.See("Nobody is free to play right now");
        driver.Wait(1);
        driver.DontSee("How can we reach you?");
    }

    [Fact]
    public void Ladder_stops_warning_about_coach_cards_once_they_are_used()
    {
        const string Busy = "They are playing already.";
        bool isFull = true;
        var page = new GamePage(new ToF5Ladder(),
            new(ApiHelper.GetF5LadderOpponentTeams(0, 0, 0).Path, _ =>
            {
                // Runs per request and reads isFull at that moment, so a later change reaches the
                // page without a new GamePage.
                var ladder = SampleLadder.Page;
                ladder.ShowWarningForPcc = isFull;
                return ladder;
            }),
            (ApiHelper.GetLadderTierRewardsData(), new F5LadderRewardsData()),
            (ApiHelper.CreateF5LadderMatch(0), new ResponseDataModel { Status = ResponseStatus.Error, Message = Busy }));
        var driver = new ScreenDriver(page);
        driver.See("New opponents");
        driver.Screen.RunGuarded(() => page.Game.Go(new ToSettings()));
        driver.DontSee("New opponents");

        // Must change before OnBack, so that a request made on returning gets false.
        isFull = false;
        driver.Screen.RunGuarded(() => page.Game.Frame!.OnBack());
        driver.See("New opponents");
        driver.Wait(1);
        // Busy comes only from the canned reply to CreateF5LadderMatch, so seeing it proves that
        // Play requested a match.
        driver.Tap("Play", Busy);
    }
}
