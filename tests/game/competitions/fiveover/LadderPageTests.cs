using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page of the ladder with canned responses.</summary>
public class LadderPageTests
{
    /// <summary>The number of matches that the page has requested.</summary>
    int requestedMatches;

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

    GamePage CreatePage(LadderPage ladder) =>
        new(
            new ToFiveOverLadder(),
            (ApiHelper.GetLadderPage(0, 0, 0), ladder),
            (ApiHelper.GetLadderRewards(), new LadderTiersData()),
            (ApiHelper.GetSettings(), new SettingsData()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (ApiHelper.GetPersonalCoachPlayer(0), SampleCoach.CreateData(SampleTraining.Squad[0])),
            new(ApiHelper.CreateLadderMatch(0).Path, _ =>
            {
                requestedMatches++;
                return new ApiResponse { Status = ResponseStatus.Error, Message = "They are playing already." };
            })
        );

    /// <summary>
    /// Follows the warning that there is no room to the coach, where cards can be used, and comes back to the ladder.
    /// </summary>
    static void UseCoachCard(ScreenDriver driver, GamePage page, LadderPage ladder)
    {
        ladder.IsCoachCardLimitReached = false;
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
        var ladder = SampleLadder.Page;
        ladder.IsCoachCardLimitReached = true;
        var page = CreatePage(ladder);
        var driver = new ScreenDriver(page);
        driver.Tap("Play");
        driver.See("Inventory limit reached!");
        Assert.Equal(0, requestedMatches);

        UseCoachCard(driver, page, ladder);
        driver.Tap("Play");

        driver.WaitUntil(() => requestedMatches == 1);
    }
}
