using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests matches on servers that send less data than the server that comes with the game.</summary>
public class OtherServersTests
{
    /// <summary>The ID of <see cref="SampleLeagueMatch"/>.</summary>
    const int LeagueMatchId = 504;

    /// <summary>
    /// The page that starts a match announces who decides the balls: a wheel, the batsmen or the manager.
    /// </summary>
    [Theory]
    [InlineData("LocalCaptMode", true, Match.Roulette)]
    [InlineData("LocalCaptMode", false, "F5 Match")]
    [InlineData("NewLocalMatchSimulationMode", false, Match.Aimed)]
    public void Match_starts_in_the_announced_mode(string mode, bool hasWheel, string expectedType)
    {
        var driver = StartWorldTourMatch(new(Id: 7, mode, HasWheel: hasWheel));

        Assert.Equal(expectedType, driver.Match().Match.Type);
    }

    /// <summary>
    /// The game reports the result with this ID, and the server may have sent another one with the data.
    /// </summary>
    [Fact]
    public void Match_keeps_the_ID_with_which_it_was_requested()
    {
        const int RequestedId = 7;

        var driver = StartWorldTourMatch(new(RequestedId, "LocalCaptMode"));

        Assert.Equal(RequestedId, driver.Match().Match.Id);
    }

    /// <summary>Opens a match against a team of the world tour, and waits until it has begun.</summary>
    static ScreenDriver StartWorldTourMatch(ToMatchScene route)
    {
        var matchData = SampleMatch.CreatePage();
        matchData.Match.TourFirstInnings = new() { WorldTourTeamNumber = 1 };
        var driver = new ScreenDriver(new GamePage(route, (ApiHelper.GetFiveOverMatch(route.Id), matchData)));

        // the first question of a match is about the toss or the team
        driver.WaitUntil(() => driver.Screen.FindDeep<PromptPanel>() is TossPanel or PlayingElevenPanel);
        return driver;
    }

    /// <summary>
    /// Some statuses, such as the one that announces a new level, still mean that the server has received the result.
    /// </summary>
    [Theory]
    [InlineData("MANAGER_LEVEL_UP", false), InlineData("SITE_UNDER_MAINTENANCE", true)]
    public void Result_is_kept_until_the_server_has_received_it(string status, bool isKept)
    {
        string unsentResults = SendResult(status);

        Assert.Equal(isKept, unsentResults != "");
    }

    /// <summary>
    /// Sends the result of a match to a server that answers with the given status. Returns the results that the game
    /// still has to send afterwards, or an empty text if there are none.
    /// </summary>
    static string SendResult(string status)
    {
        var page = new GamePage(
            new ToMessages(), // any page will do
            (ApiHelper.GetAssistantMessages(), new AssistantMessagesData()),
            (ApiHelper.EndFiveOverMatch(0, "", "", "", ""), new ApiResponse { Status = status })
        );
        var driver = new ScreenDriver(page);
        var matches = page.Game.Matches;

        Task<MatchSummaryData?> answer = null!;
        driver.Screen.RunGuarded(() =>
        {
            var result = matches.SaveResult(SampleMatch.CreatePage(), []);
            answer = matches.SendResult(result);
        });
        driver.WaitUntil(() => answer.IsCompleted);

        return page.Game.Preferences.GetString("match_results_to_send");
    }

    [Fact]
    public void Played_match_shows_scorecards_that_are_sent_separately()
    {
        var match = SampleLeagueMatch.CreateFinished(seed: 5);

        var driver = OpenMatchSentInParts(match);

        driver.See(match.FirstInnings.BattingScoreCard[0].PlayerName);
    }

    /// <summary>Some servers send the balls of a match, with the commentary, in a response of their own.</summary>
    [Fact]
    public void Played_match_shows_commentary_that_is_sent_separately()
    {
        var match = SampleLeagueMatch.CreateFinished(seed: 5);
        var driver = OpenMatchSentInParts(match);

        driver.Tap("Commentary", () => driver.Screen.FindDeep<OverByOver>() is { IsVisible: true });

        var shownOvers = driver.Screen.FindDeep<OverByOver>()!.Children.OfType<PressableArea>();
        Assert.Equal(match.BothInnings.Sum(innings => innings.Overs.Count), shownOvers.Count());
    }

    /// <summary>
    /// Opens a finished match on a server that sends the scorecards and the events in responses of their own.
    /// </summary>
    static ScreenDriver OpenMatchSentInParts(Match match)
    {
        var withoutDetails = SampleLeagueMatch.CreateFinished(seed: 5);
        withoutDetails.FirstInnings = new();
        withoutDetails.SecondInnings = new();
        withoutDetails.Events = [];
        var scorecards = new ScorecardsData
        {
            Innings = new() { FirstInnings = match.FirstInnings, SecondInnings = match.SecondInnings },
        };
        return new(
            new GamePage(
                new ToPlayedMatch(LeagueMatchId, MatchResultView.FirstInnings),
                (ApiHelper.GetMatch(LeagueMatchId), new MatchViewPage { Match = withoutDetails }),
                (ApiHelper.GetMatchInnings(LeagueMatchId), scorecards),
                (ApiHelper.GetMatchEvents(LeagueMatchId, 0, 0), new MatchEventsData { Events = match.Events })
            )
        );
    }

    /// <summary>This server repeats the last event of one response in the next.</summary>
    [Fact]
    public void Live_match_keeps_an_event_once_if_the_server_sends_it_twice()
    {
        var match = WatchLiveMatchSentInParts();

        Assert.Distinct(match.Events.Select(step => step.Id));
    }

    /// <summary>
    /// This server sends the total of a team and the runs of its batsmen in separate responses. The total also contains
    /// wides and byes.
    /// </summary>
    [Fact]
    public void Scorecard_sent_apart_from_a_live_match_agrees_with_the_total()
    {
        var innings = WatchLiveMatchSentInParts().SecondInnings;

        int runsOfBatsmen = innings.BattingScoreCard.Sum(batsman => batsman.RunsScored);
        Assert.Equal(innings.TotalRuns, runsOfBatsmen + innings.Wides + innings.Byes);
    }

    /// <summary>
    /// Watches some balls of a live match on a <see cref="TimestampServer"/>, which sends the match, its balls and its
    /// scorecards in separate responses.
    /// </summary>
    static Match WatchLiveMatchSentInParts()
    {
        var driver = new ScreenDriver(new GamePage(new ToLiveMatch(LeagueMatchId), new TimestampServer().Answers));
        // the page opens after 20 balls of the second innings, and receives some more
        driver.WaitUntil(() => driver.Screen.FindDeep<LiveMatchView>() is { Match.SecondInnings.TotalBalls: > 24 });
        return driver.Screen.FindDeep<LiveMatchView>()!.Match;
    }

    /// <summary>
    /// Answers the requests for a live match like a server that uses timestamps instead of event numbers, doesn't push
    /// events, and sends the scorecards separately.
    /// </summary>
    sealed class TimestampServer
    {
        const int StartTime = 1_700_000_000;

        readonly CannedAnswer matchAnswer;
        readonly CannedAnswer eventsAnswer;

        public TimestampServer()
        {
            var broadcast = new SampleBroadcast(ball: 20, seed: 5).Answers;
            matchAnswer = broadcast[0];
            eventsAnswer = broadcast[1];
        }

        public CannedAnswer[] Answers =>
            [
                new(matchAnswer.Path, ShowMatchWithoutScorecards),
                new(ApiHelper.GetMatchInnings(LeagueMatchId).Path, ShowScorecards),
                new(eventsAnswer.Path, ShowEventsWithLastOneRepeated),
            ];

        MatchViewPage ShowMatchWithoutScorecards(ApiRequest request)
        {
            var page = CopyPage(request);
            page.PollInterval = 100;
            page.Match.LoadedEventCount += StartTime;
            foreach (var innings in page.Match.BothInnings)
            {
                innings.BattingScoreCard = [];
                innings.BowlingScoreCard = [];
            }
            return page;
        }

        ScorecardsData ShowScorecards(ApiRequest request)
        {
            var match = CopyPage(request).Match;
            return new()
            {
                Innings = new() { FirstInnings = match.FirstInnings, SecondInnings = match.SecondInnings },
            };
        }

        MatchEventsData ShowEventsWithLastOneRepeated(ApiRequest request)
        {
            int from = ToEventCount(request, "loaded_till_timestamp");
            int to = ToEventCount(request, "current_time");
            var response = (MatchEventsData)
                eventsAnswer.Respond(ApiHelper.GetMatchEvents(LeagueMatchId, Math.Max(0, from - 1), to));
            response.LoadedEventCount += StartTime;
            return response;
        }

        /// <summary>Copies the sample's response, because the sample continues to change its own data.</summary>
        MatchViewPage CopyPage(ApiRequest request) =>
            Json.CreateFromJson<MatchViewPage>(matchAnswer.Respond(request).EncodeToJson());

        /// <summary>Converts a parameter from a timestamp to the number of events that have happened by then.</summary>
        static int ToEventCount(ApiRequest request, string parameterName)
        {
            int timestamp = int.Parse(request.Parameters.First(parameter => parameter.Key == parameterName).Value!);
            return Math.Max(0, timestamp - StartTime);
        }
    }
}
