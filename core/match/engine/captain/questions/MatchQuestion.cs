namespace Vantrel.Core;

/// <summary>
/// Says which team a question in a match is for. Each kind of question has its own class in this folder.
/// </summary>
public static class MatchQuestion
{
    const string TeamKey = "team_id";

    /// <summary>Whether a question is for the given team. A question without a team is for both.</summary>
    public static bool IsFor(this MatchEvent question, int teamId) =>
        question.DefaultChoice.GetInt(TeamKey, teamId) == teamId;

    internal static MatchEvent For(this MatchEvent question, int teamId)
    {
        question.DefaultChoice.SetInt(TeamKey, teamId);
        return question;
    }
}
