namespace Vantrel.Core;

/// <summary>The choice of players: who plays, who bats, or who bowls.</summary>
public static class PlayerChoice
{
    const string ProposedKey = "default_player_ids";
    const string SelectedKey = "selected_player_ids";
    const string TeamKey = "plaxing_xi_player_ids";

    internal static NamedValues CreateQuestion(List<int> playerIds) =>
        NamedValues.CreateFromOneIntList(ProposedKey, playerIds);

    public static List<int> ReadProposal(MatchEvent question) => question.DefaultChoice.GetIntList(ProposedKey);

    /// <summary>
    /// Creates the answer to the question of who bats or bowls. The first of two batsmen takes strike.
    /// </summary>
    public static NamedValues CreateAnswer(List<int> playerIds) =>
        NamedValues.CreateFromOneIntList(SelectedKey, playerIds);

    internal static List<int> ReadAnswer(NamedValues? decision, List<int> proposed) =>
        decision?.GetIntList(SelectedKey) is { Count: > 0 } selected ? selected : proposed;

    /// <summary>Creates the answer to the question of who plays in the match.</summary>
    public static NamedValues CreateTeamAnswer(List<int> playerIds) =>
        NamedValues.CreateFromOneIntList(TeamKey, playerIds);

    internal static List<int> ReadTeamAnswer(NamedValues? decision) => decision?.GetIntList(TeamKey) ?? [];
}
