using Vantrel.Core;
using Vantrel.Server.Tests;

namespace Vantrel.Game.Tests;

/// <summary>Base class of tests about what follows a five-over match. The matches themselves are played automatically.</summary>
public abstract class MatchEndTests : ClubTests
{
    const int MostMatches = 12;

    protected T Ask<T>(Address<T> address) where T : ResponseDataModel, new()
    {
        var answer = Json.CreateFromJson<T>(Game.Server.Send(address).GetAwaiter().GetResult().Text);
        Assert.True(answer.Status == "SUCCESS", answer.Message);
        return answer;
    }

    /// <summary>Plays a match of the ladder automatically, without reporting its result.</summary>
    /// <param name="opponent">The opponent's index, from 0, the weakest.</param>
    private protected PlayedOut PlayOne(int opponent)
    {
        var opponents = Ask(ApiHelper.GetF5LadderOpponentTeams(-1, -1, -1)).OpponentTeamsData;
        int id = Ask(ApiHelper.CreateF5LadderMatch(opponents[opponent].Id)).MatchId;
        var played = PlayedOut.Of(Ask(ApiHelper.GetF5CaptainModeSimulationData(id)));
        Turn(TimeSpan.FromMinutes(1));
        return played;
    }

    /// <summary>Sends a match's result to the server, as the match page does.</summary>
    private protected MatchSummaryData? Report(PlayedOut played)
    {
        Task<MatchSummaryData?> answer = null!;
        Play.Screen.Guarded(() => answer = Game.Matches.SendResult(Game.Matches.KeepResult(new() { Match = played.Match }, played.Answers.Given)));
        Play.Until(() => answer.IsCompleted);
        return answer.Result;
    }

    /// <summary>Plays matches until one has the given outcome for the manager.</summary>
    protected MatchSummaryData End(MatchOutcome outcome)
    {
        for (int i = 0; i < MostMatches; i++)
        {
            var played = PlayOne(outcome == MatchOutcome.Won ? 0 : 2);
            var summary = Report(played)!;
            if (summary.Match.OutcomeFor(played.Match.HomeTeamId) == outcome) return summary;
        }
        throw new InvalidOperationException($"No match was {outcome}");
    }

    protected MatchSummaryData Open(MatchOutcome outcome)
    {
        var summary = End(outcome);
        Play.Screen.Guarded(() => Game.Open(new ToMatchSummary(summary.Match.Id, Data: summary)));
        Play.See(Format.Capitalized(summary.Match.ResultMessage));
        return summary;
    }
}
