namespace Vantrel.Core;

/// <summary>The part that all questions of a match share. Each question, with its answers, has a class of its own next to this one.</summary>
public static class Question
{
    const string Team = "team_id";

    /// <summary>Whether a question is for the given team. A question without a team is for both.</summary>
    public static bool IsFor(this MatchEvent question, int teamId) => question.DefaultChoiceData.GetInt(Team, teamId) == teamId;

    internal static MatchEvent For(this MatchEvent question, int teamId)
    {
        question.DefaultChoiceData.SetInt(Team, teamId);
        return question;
    }
}
