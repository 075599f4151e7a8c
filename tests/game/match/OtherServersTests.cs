using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests matches on servers that send less than the one that comes with the game.</summary>
public class OtherServersTests
{
    [Theory]
    [InlineData("LocalCaptMode", true, Match.Roulette)]
    [InlineData("LocalCaptMode", false, "F5 Match")]
    [InlineData("NewLocalMatchSimulationMode", false, Match.Aimed)]
    public void Match_starts_in_the_announced_mode_from_its_first_ball(string mode, bool hasWheel, string type)
    {
        var page = SampleMatch.Page();
        page.Match.WorldTourFirstInningsData = new() { WorldTourTeamNumber = 1 };
        var play = new Play(new RealPage(new ToMatchScene(7, mode, HasRouletteMatch: hasWheel), (ApiHelper.GetF5CaptainModeSimulationData(7), page)));
        play.Until(() => play.Screen.FindDeep<PromptPanel>() is TossPanel or PlayingElevenPanel);
        // the result is reported with the ID with which the match was requested
        Assert.Equal((7, type), (play.Match().Match.Id, play.Match().Match.Type));
    }

    /// <summary>A server can answer a result with a status about something else, such as a new level. The result has arrived all the same.</summary>
    [Theory]
    [InlineData("MANAGER_LEVEL_UP", false), InlineData("SITE_UNDER_MAINTENANCE", true)]
    public void Result_is_kept_until_the_server_has_received_it(string status, bool isKept)
    {
        var page = new RealPage(
            new ToMessages(), (ApiHelper.GetUserPopups(), new VantrelNotificationData()),
            (ApiHelper.EndCaptainModeF5PoolMatch(0, "", "", "", ""), new ResponseDataModel { Status = status }));
        var play = new Play(page);
        Task<MatchSummaryData?> answer = null!;
        play.Screen.Guarded(() => answer = page.Game.Matches.SendResult(page.Game.Matches.KeepResult(SampleMatch.Page(), [])));
        play.Until(() => answer.IsCompleted);
        Assert.Equal(isKept, page.Game.Preferences.GetString("match_results_to_send") != "");
    }

    [Fact]
    public void Played_match_shows_scorecards_and_commentary_sent_separately()
    {
        Match played = SampleLeagueMatch.Played(5), told = SampleLeagueMatch.Played(5);
        (told.FirstInnings, told.SecondInnings, told.Events) = (new(), new(), []);
        var play = new Play(new RealPage(
            new ToPlayedMatch(504, MatchAfterView.FirstInnings), (ApiHelper.MatchView(504), new MatchViewPage { Match = told }),
            (ApiHelper.MatchInnings(504),
                new MatchSummaryInnings { InningsData = new() { FirstInnings = played.FirstInnings, SecondInnings = played.SecondInnings } }),
            (ApiHelper.GetMatchEvents(504, 0, 0), new MatchEventsData { Events = played.Events })));
        play.See(played.FirstInnings.BattingScoreCard[0].PlayerName);
        play.Tap("Commentary", () => play.Screen.FindDeep<OverByOver>() is { Shown: true, Children.Count: > 20 });
    }

    /// <summary>
    /// These servers count time instead of events, wait to be asked, and send the scorecards separately. Events of the current moment may be sent twice.
    /// </summary>
    [Fact]
    public void League_match_continues_with_timestamps_and_separate_scorecards()
    {
        const int Start = 1_700_000_000;
        var answers = new SampleBroadcast(ball: 20, seed: 5).Answers;
        var (shows, tells) = (answers[0].Give, answers[1].Give);
        var play = new Play(new RealPage(
            new ToLiveMatch(504),
            new(answers[0].Path, address =>
            {
                var page = Show(address);
                (page.BallEventTime, page.Match.LoadedTillTimestamp) = (100, Start + page.Match.LoadedTillTimestamp);
                foreach (var innings in page.Match.BothInnings) (innings.BattingScoreCard, innings.BowlingScoreCard) = ([], []);
                return page;
            }),
            new(ApiHelper.MatchInnings(504).Path, address => Show(address) is { Match: var match }
                ? new MatchSummaryInnings { InningsData = new() { FirstInnings = match.FirstInnings, SecondInnings = match.SecondInnings } } : new()),
            new(answers[1].Path, address =>
            {
                int from = Math.Max(0, CountAt(address, "loaded_till_timestamp") - 1);
                var told = (MatchEventsData)tells(ApiHelper.GetMatchEvents(504, from, CountAt(address, "current_time")));
                told.LoadedTillTimestamp += Start;
                return told;
            })));
        play.Until(() => play.Screen.FindDeep<LiveMatchView>() is { Match.SecondInnings.TotalBalls: > 24 });
        var match = play.Screen.FindDeep<LiveMatchView>()!.Match;
        Assert.Equal(match.Events.Count, match.Events.DistinctBy(step => step.Id).Count());
        Assert.Equal(match.SecondInnings.TotalRuns, match.SecondInnings.BattingScoreCard.Sum(batsman => batsman.RunsScored) + match.SecondInnings.Wides
            + match.SecondInnings.Byes);

        MatchViewPage Show(Address address) => Json.CreateFromJson<MatchViewPage>(shows(address).EncodeToJson());

        static int CountAt(Address address, string key) => Math.Max(0, int.Parse(address.Parameters.First(parameter => parameter.Key == key).Value!) - Start);
    }
}
