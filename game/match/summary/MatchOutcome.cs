namespace Vantrel.Game;

/// <summary>How a match has ended for the manager.</summary>
public enum MatchOutcome { Won, Tied, Lost }

static class MatchOutcomes
{
    public static MatchOutcome OutcomeFor(this Match match, int team_id) =>
        match.winner_team_id == Match.NoTeam ? MatchOutcome.Tied : match.winner_team_id == team_id ? MatchOutcome.Won : MatchOutcome.Lost;
}
