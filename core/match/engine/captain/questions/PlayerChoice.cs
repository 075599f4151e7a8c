namespace Vantrel.Core;

/// <summary>The choice of players: who plays, who bats, or who bowls.</summary>
public static class PlayerChoice
{
    const string Proposed = "default_player_ids";
    const string Selected = "selected_player_ids";
    const string Eleven = "plaxing_xi_player_ids";

    internal static NamedValues CreateQuestion(List<int> playerIds) =>
        NamedValues.CreateFromOneIntList(Proposed, playerIds);

    public static List<int> ReadProposal(MatchEvent question) => question.DefaultChoice.GetIntList(Proposed);

    /// <summary>
    /// Creates the answer to the question of who bats or bowls. The first of two batsmen takes strike.
    /// </summary>
    public static NamedValues CreateAnswer(List<int> playerIds) =>
        NamedValues.CreateFromOneIntList(Selected, playerIds);

    internal static List<int> ReadAnswer(NamedValues? decision, List<int> proposed) =>
        decision?.GetIntList(Selected) is { Count: > 0 } selected ? selected : proposed;

    /// <summary>Creates the answer to the question of who plays in the match.</summary>
    public static NamedValues CreateTeamAnswer(List<int> playerIds) =>
        NamedValues.CreateFromOneIntList(Eleven, playerIds);

    internal static List<int> ReadTeamAnswer(NamedValues? decision) => decision?.GetIntList(Eleven) ?? [];
}
