namespace Vantrel.Core;

/// <summary>What all questions of a match have in common. What each asks, and how it is answered, is in a class of its own beside this one.</summary>
public static class Question
{
    const string Team = "team_id";

    /// <summary>Whether that team decides. What is asked of nobody in particular is for everybody.</summary>
    public static bool IsFor(this MatchEvent question, int teamId) => question.DefaultChoiceData.GetInt(Team, teamId) == teamId;

    internal static MatchEvent To(this MatchEvent question, int teamId)
    {
        question.DefaultChoiceData.SetInt(Team, teamId);
        return question;
    }
}
