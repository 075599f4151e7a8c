/*
 * Checks that the Youth Cup page drops the old best eleven when a new cup replaces the finished
 * one. The page runs on canned answers, and the one for the cup itself reads a local variable on
 * each request. The test swaps that variable, refreshes the page and then opens the all-stars tab.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page of the Youth Cup with canned responses.</summary>
public class YouthCupViewTests
{
    /// <summary>
    /// Passed as the last finished stage, it marks the whole cup as over, because it is the second
    /// and last of the two stages.
    /// </summary>
    const int FinalStageId = 2;

    /// <param name="lastStageId">The last stage whose matches are over, or 0 if none are.</param>
    static YouthCupData CreateCup(int id, int lastStageId) =>
        new()
        {
            YouthCup = new() { Id = id, PreviousStageId = lastStageId },
            Stages = [new() { Id = 1, IsGroup = true }, new() { Id = FinalStageId, Name = "final" }],
        };

    [Fact]
    public void Best_eleven_of_the_last_cup_is_gone_once_the_next_cup_has_been_drawn()
    {
        // The answer below captures this variable rather than its present value, so assigning it
        // later changes what the page receives.
        var cup = CreateCup(id: 1, lastStageId: FinalStageId);
        var bestPlayer = new AllStarPlayer { PlayerName = "Kiran Sen" };
        var page = new GamePage(
            new ToYouthCup(),
            new CannedAnswer(ApiHelper.GetYouthCupPage().Path, _ => cup),
            (ApiHelper.GetPredictions(), new PredictionsData()),
            (ApiHelper.GetPredictionLeaderboard(), new PredictionLeaderboardData()),
            (ApiHelper.GetYouthCupGroups(1, 1, 1), new YouthCupGroupsData()),
            (ApiHelper.GetYouthCupKnockoutStage(1, 1), new YouthCupRoundData()),
            (ApiHelper.GetYouthCupAllStarTeam(1, 1), new YouthCupAllStarTeamData { Players = [bestPlayer] })
        )
        {
            SeenHints = ["show_u20Cup_FirstTimeinfographic"],
        };
        var driver = new ScreenDriver(page);
        driver.See("Your tips");

        // Cup 2 has no finished stage, so there is no best eleven to show yet. The canned team
        // above belongs to cup 1.
        cup = CreateCup(id: 2, lastStageId: 0);
        // Nothing tells the page about the new cup, so the refresh has to be started here, and
        // settled before the tab is tapped.
        driver.Screen.RunGuarded(page.Game.Frame!.RefreshAll);
        driver.Settle();
        driver.Tap("All-stars");

        driver.See("Each round's best eleven is chosen once its matches are over.");
    }
}
