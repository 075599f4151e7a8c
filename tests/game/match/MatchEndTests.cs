using Vantrel.Core;
using Vantrel.Server.Tests;

namespace Vantrel.Game.Tests;

/// <summary>
/// Base class of tests about what follows a five-over match. The matches themselves are played automatically.
/// </summary>
public abstract class MatchEndTests : ClubTests
{
    const int MaxMatches = 12;

    protected T Send<T>(ApiRequest<T> request)
        where T : ApiResponse, new()
    {
        var answer = Json.CreateFromJson<T>(Game.Server.Send(request).GetAwaiter().GetResult().Text);
        Assert.True(answer.Status == "SUCCESS", answer.Message);
        return answer;
    }

    /// <summary>Creates a match of the ladder, and returns its ID.</summary>
    /// <param name="opponent">The opponent's index. 0 is the weakest.</param>
    protected int CreateLadderMatch(int opponent)
    {
        var opponents = Send(ApiHelper.GetLadderPage(-1, -1, -1)).Opponents;
        return Send(ApiHelper.CreateLadderMatch(opponents[opponent].Id)).MatchId;
    }

    /// <summary>Plays a match of the ladder automatically, without reporting its result.</summary>
    /// <param name="opponent">The opponent's index. 0 is the weakest.</param>
    private protected SimulatedMatch PlayMatch(int opponent)
    {
        int id = CreateLadderMatch(opponent);
        var played = SimulatedMatch.Of(Send(ApiHelper.GetFiveOverMatch(id)));
        AdvanceWorld(TimeSpan.FromMinutes(1));
        return played;
    }

    /// <summary>Sends a match's result to the server, as the match page does.</summary>
    private protected MatchSummaryData? ReportResult(SimulatedMatch played)
    {
        Task<MatchSummaryData?> answer = null!;
        Driver.Screen.RunGuarded(() =>
        {
            var result = Game.Matches.SaveResult(new() { Match = played.Match }, played.Answers.Given);
            answer = Game.Matches.SendResult(result);
        });
        Driver.WaitUntil(() => answer.IsCompleted);
        return answer.Result;
    }

    /// <summary>Plays matches until one has the given outcome for the manager.</summary>
    protected MatchSummaryData PlayUntil(MatchOutcome outcome)
    {
        const int Weakest = 0;
        const int Strongest = 2;
        for (int i = 0; i < MaxMatches; i++)
        {
            var played = PlayMatch(outcome == MatchOutcome.Won ? Weakest : Strongest);
            var summary = ReportResult(played)!;
            if (summary.Match.OutcomeFor(played.Match.HomeTeamId) == outcome)
                return summary;
        }
        throw new InvalidOperationException($"No match was {outcome}");
    }

    /// <summary>
    /// Plays matches until one has the given outcome, and opens its summary above the page, as it appears after a match.
    /// </summary>
    protected MatchSummaryData OpenSummary(MatchOutcome outcome)
    {
        var summary = PlayUntil(outcome);
        OpenSummary(summary);
        Driver.See(Format.Capitalized(summary.Match.ResultMessage));
        return summary;
    }

    protected void OpenSummary(MatchSummaryData summary) =>
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToMatchSummary(summary.Match.Id, Data: summary)));
}
