using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Matches of servers that tell less than the one in the game.</summary>
public class OtherServersTests
{
    [Theory]
    [InlineData("LocalCaptMode", true, Match.Roulette)]
    [InlineData("LocalCaptMode", false, "F5 Match")]
    [InlineData("NewLocalMatchSimulationMode", false, Match.Aimed)]
    public void A_match_is_played_as_it_was_announced_and_from_its_first_ball(string mode, bool hasWheel, string type)
    {
        var page = SampleMatch.Page();
        page.Match.WorldTourFirstInningsData = new() { WorldTourTeamNumber = 1 };
        var play = new Play(new RealPage(new ToMatchScene(1, mode, HasRouletteMatch: hasWheel), (ApiHelper.GetF5CaptainModeSimulationData(1), page)));
        play.Until(() => play.Screen.FindDeep<PromptPanel>() is TossPanel or PlayingElevenPanel);
        Assert.Equal(type, play.Match().Match.Type);
    }

    /// <summary>They go by moments instead of counting events, wait to be asked, and have the scorecards apart.</summary>
    [Fact]
    public void A_league_match_goes_on_and_has_its_scorecards()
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
                var told = (MatchEventsData)tells(ApiHelper.GetMatchEvents(504, CountAt(address, "loaded_till_timestamp"), CountAt(address, "current_time")));
                told.LoadedTillTimestamp += Start;
                return told;
            })));
        play.Until(() => play.Screen.FindDeep<LiveMatchView>() is { Controller: LiveMatchController { Match.SecondInnings.TotalBalls: > 24 } });
        var match = ((LiveMatchController)play.Screen.FindDeep<LiveMatchView>()!.Controller!).Match;
        Assert.Equal(match.Events.Count, match.Events.DistinctBy(step => step.Id).Count());
        Assert.Equal(match.SecondInnings.TotalRuns, match.SecondInnings.BattingScoreCard.Sum(batsman => batsman.RunsScored) + match.SecondInnings.Wides
            + match.SecondInnings.Byes);

        MatchViewPage Show(Address address) => Json.CreateFromJson<MatchViewPage>(shows(address).EncodeToJson());

        static int CountAt(Address address, string key) => Math.Max(0, int.Parse(address.Parameters.First(parameter => parameter.Key == key).Value!) - Start);
    }
}
