namespace Vantrel.Game;

/// <summary>How a match has ended for the manager. One between others is only watched.</summary>
public enum MatchOutcome { Won, Tied, Lost, Watched }

static class MatchOutcomes
{
    public static MatchOutcome OutcomeFor(this Match match, int team_id) =>
        match.home_team_id != team_id && match.away_team_id != team_id ? MatchOutcome.Watched
        : match.winner_team_id == Match.NoTeam ? MatchOutcome.Tied
        : match.winner_team_id == team_id ? MatchOutcome.Won : MatchOutcome.Lost;
}
