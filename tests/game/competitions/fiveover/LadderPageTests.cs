using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page of the ladder with canned responses.</summary>
public class LadderPageTests
{
    [Fact]
    public void Ladder_asks_for_contact_details_only_once()
    {
        const string Question = "How can we reach you?";
        var page = new GamePage(
            new ToFiveOverLadder(),
            (ApiHelper.GetLadderPage(0, 0, 0), new LadderPage { ShowContactDetailPopup = true }),
            (ApiHelper.GetLadderRewards(), new LadderTiersData()),
            (ApiHelper.GetSettings(), new SettingsData())
        );
        var driver = new ScreenDriver(page);
        driver.See(Question);
        driver.Press(Key.Escape);
        driver.DontSee(Question);

        // the server still asks for the question, because the manager hasn't answered it
        driver.Screen.RunGuarded(() => page.Game.Go(new ToFiveOverLadder()));
        driver.See("Nobody is free to play right now");
        driver.Wait(1);
        driver.DontSee(Question);
    }

    /// <summary>Creates the ladder's page on a server that refuses to start matches.</summary>
    static GamePage CreatePage(LadderPage ladder, string refusal) =>
        new(
            new ToFiveOverLadder(),
            (ApiHelper.GetLadderPage(0, 0, 0), ladder),
            (ApiHelper.GetLadderRewards(), new LadderTiersData()),
            (ApiHelper.CreateLadderMatch(0), new ApiResponse { Status = ResponseStatus.Error, Message = refusal })
        );

    /// <summary>
    /// The next win earns a coach card. While the manager has no room for more cards, the page says so instead of
    /// requesting a match.
    /// </summary>
    [Fact]
    public void Ladder_stops_warning_about_coach_cards_once_they_are_used()
    {
        var ladder = SampleLadder.Page;
        ladder.IsCoachCardLimitReached = true;
        var page = CreatePage(ladder, refusal: "They are playing already.");
        var driver = new ScreenDriver(page);
        driver.See("New opponents");

        // the manager uses some cards on another page, and comes back
        driver.Screen.RunGuarded(() => page.Game.Go(new ToSettings()));
        driver.DontSee("New opponents");
        ladder.IsCoachCardLimitReached = false;
        driver.Screen.RunGuarded(() => page.Game.Frame!.OnBack());
        driver.See("New opponents");
        driver.Wait(1);

        driver.Tap("Play", wanted: "They are playing already.");
    }
}
