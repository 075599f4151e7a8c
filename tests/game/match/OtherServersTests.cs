using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests matches on servers that send less data than the server that comes with the game.</summary>
public class OtherServersTests
{
    [Theory]
    [InlineData("LocalCaptMode", true, Match.Roulette)]
    [InlineData("LocalCaptMode", false, "F5 Match")]
    [InlineData("NewLocalMatchSimulationMode", false, Match.Aimed)]
    public void Match_starts_in_the_announced_mode_from_its_first_ball(string mode, bool hasWheel, string type)
    {
        var page = SampleMatch.Page();
        page.Match.TourFirstInnings = new() { WorldTourTeamNumber = 1 };
        var driver = new ScreenDriver(
            new GamePage(new ToMatchScene(7, mode, HasWheel: hasWheel), (ApiHelper.GetFiveOverMatch(7), page))
        );
        driver.WaitUntil(() => driver.Screen.FindDeep<PromptPanel>() is TossPanel or PlayingElevenPanel);
        // the result must be reported with the ID that was requested
        Assert.Equal((7, type), (driver.Match().Match.Id, driver.Match().Match.Type));
    }

    /// <summary>
    /// Some statuses, such as the one that announces a new level, still mean that the server has received the result.
    /// </summary>
    [Theory]
    [InlineData("MANAGER_LEVEL_UP", false), InlineData("SITE_UNDER_MAINTENANCE", true)]
    public void Result_is_kept_until_the_server_has_received_it(string status, bool isKept)
    {
        var page = new GamePage(
            new ToMessages(),
            (ApiHelper.GetAssistantMessages(), new AssistantMessagesData()),
            (ApiHelper.EndFiveOverMatch(0, "", "", "", ""), new ApiResponse { Status = status })
        );
        var driver = new ScreenDriver(page);
        Task<MatchSummaryData?> answer = null!;
        driver.Screen.RunGuarded(() =>
            answer = page.Game.Matches.SendResult(page.Game.Matches.SaveResult(SampleMatch.Page(), []))
        );
        driver.WaitUntil(() => answer.IsCompleted);
        Assert.Equal(isKept, page.Game.Preferences.GetString("match_results_to_send") != "");
    }

    [Fact]
    public void Played_match_shows_scorecards_and_commentary_sent_separately()
    {
        Match played = SampleLeagueMatch.CreateFinished(5);
        Match withoutDetails = SampleLeagueMatch.CreateFinished(5);
        withoutDetails.FirstInnings = new();
        withoutDetails.SecondInnings = new();
        withoutDetails.Events = [];
        var driver = new ScreenDriver(
            new GamePage(
                new ToPlayedMatch(504, MatchResultView.FirstInnings),
                (ApiHelper.GetMatch(504), new MatchViewPage { Match = withoutDetails }),
                (
                    ApiHelper.GetMatchInnings(504),
                    new ScorecardsData
                    {
                        Innings = new() { FirstInnings = played.FirstInnings, SecondInnings = played.SecondInnings },
                    }
                ),
                (ApiHelper.GetMatchEvents(504, 0, 0), new MatchEventsData { Events = played.Events })
            )
        );
        driver.See(played.FirstInnings.BattingScoreCard[0].PlayerName);
        driver.Tap("Commentary", () =>
            driver.Screen.FindDeep<OverByOver>() is { IsVisible: true, Children.Count: > 20 }
        );
    }

    /// <summary>
    /// Some servers use timestamps instead of event numbers, don't push events, and send the scorecards separately.
    /// They may send the latest events twice.
    /// </summary>
    [Fact]
    public void League_match_continues_with_timestamps_and_separate_scorecards()
    {
        const int Start = 1_700_000_000;
        var answers = new SampleBroadcast(ball: 20, seed: 5).Answers;
        var respondPage = answers[0].Respond;
        var respondEvents = answers[1].Respond;
        var driver = new ScreenDriver(new GamePage(new ToLiveMatch(504), new(answers[0].Path, request =>
                {
                    var page = Show(request);
                    page.PollInterval = 100;
                    page.Match.LoadedEventCount = Start + page.Match.LoadedEventCount;
                    foreach (var innings in page.Match.BothInnings)
                    {
                        innings.BattingScoreCard = [];
                        innings.BowlingScoreCard = [];
                    }
                    return page;
                }), new(ApiHelper.GetMatchInnings(504).Path, request => Show(request) is { Match: var match }
                        ? new ScorecardsData
                        {
                            Innings = new() { FirstInnings = match.FirstInnings, SecondInnings = match.SecondInnings },
                        }
                        : new()), new(answers[1].Path, request =>
                {
                    int from = Math.Max(0, CountAt(request, "loaded_till_timestamp") - 1);
                    var response = (MatchEventsData)respondEvents(
                        ApiHelper.GetMatchEvents(504, from, CountAt(request, "current_time"))
                    );
                    response.LoadedEventCount += Start;
                    return response;
                })));
        driver.WaitUntil(() => driver.Screen.FindDeep<LiveMatchView>() is { Match.SecondInnings.TotalBalls: > 24 });
        var match = driver.Screen.FindDeep<LiveMatchView>()!.Match;
        Assert.Equal(match.Events.Count, match.Events.DistinctBy(step => step.Id).Count());
        Assert.Equal(
            match.SecondInnings.TotalRuns,
            match.SecondInnings.BattingScoreCard.Sum(batsman => batsman.RunsScored)
                + match.SecondInnings.Wides
                + match.SecondInnings.Byes
        );

        MatchViewPage Show(ApiRequest request) =>
            Json.CreateFromJson<MatchViewPage>(respondPage(request).EncodeToJson());

        static int CountAt(ApiRequest request, string key) =>
            Math.Max(0, int.Parse(request.Parameters.First(parameter => parameter.Key == key).Value!) - Start);
    }
}
