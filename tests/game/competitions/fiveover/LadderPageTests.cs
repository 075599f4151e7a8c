using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class LadderPageTests
{
    [Fact]
    public void Ladder_asks_for_contact_details_only_once()
    {
        var page = new GamePage(
            new ToFiveOverLadder(),
            (ApiHelper.GetLadderPage(0, 0, 0), new LadderPage { ShowContactDetailPopup = true }),
            (ApiHelper.GetLadderRewards(), new LadderTiersData()),
            (ApiHelper.GetSettings(), new SettingsData())
        );
        var driver = new ScreenDriver(page);
        driver.See("How can we reach you?");
        driver.Press(Key.Escape);
        driver.DontSee("How can we reach you?");

        driver.Screen.RunGuarded(() => page.Game.Go(new ToFiveOverLadder()));
        driver.See("Nobody is free to play right now");
        driver.Wait(1);
        driver.DontSee("How can we reach you?");
    }

    [Fact]
    public void Ladder_stops_warning_about_coach_cards_once_they_are_used()
    {
        const string Busy = "They are playing already.";
        bool isFull = true;
        var page = new GamePage(new ToFiveOverLadder(), new(ApiHelper.GetLadderPage(0, 0, 0).Path, _ =>
            {
                var ladder = SampleLadder.Page;
                ladder.IsCoachCardLimitReached = isFull;
                return ladder;
            }), (ApiHelper.GetLadderRewards(), new LadderTiersData()), (ApiHelper.CreateLadderMatch(0), new ApiResponse { Status = ResponseStatus.Error, Message = Busy }));
        var driver = new ScreenDriver(page);
        driver.See("New opponents");
        driver.Screen.RunGuarded(() => page.Game.Go(new ToSettings()));
        driver.DontSee("New opponents");

        isFull = false;
        driver.Screen.RunGuarded(() => page.Game.Frame!.OnBack());
        driver.See("New opponents");
        driver.Wait(1);
        driver.Tap("Play", Busy);
    }
}
