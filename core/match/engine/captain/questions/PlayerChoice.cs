namespace Vantrel.Core;

/// <summary>The choice of players: who plays, who bats, or who bowls.</summary>
public static class PlayerChoice
{
    const string Proposed = "default_player_ids", Selected = "selected_player_ids", Eleven = "plaxing_xi_player_ids";

    internal static Bundle CreateQuestion(List<int> playerIds) => Bundle.CreateFromOneIntList(Proposed, playerIds);

    public static List<int> ReadProposal(MatchEvent question) => question.DefaultChoiceData.GetIntList(Proposed);

    /// <summary>Answers who bats or bowls. The first of two batsmen takes strike.</summary>
    public static Bundle CreateAnswer(List<int> playerIds) => Bundle.CreateFromOneIntList(Selected, playerIds);

    internal static List<int> ReadAnswer(Bundle? decision, List<int> proposed) =>
        decision?.GetIntList(Selected) is { Count: > 0 } selected ? selected : proposed;

    /// <summary>Answers who plays in the match.</summary>
    public static Bundle CreateTeamAnswer(List<int> playerIds) => Bundle.CreateFromOneIntList(Eleven, playerIds);

    internal static List<int> ReadTeamAnswer(Bundle? decision) => decision?.GetIntList(Eleven) ?? [];
}
