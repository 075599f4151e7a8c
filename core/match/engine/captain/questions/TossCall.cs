namespace Vantrel.Core;

/// <summary>The choice between heads and tails.</summary>
public static class TossCall
{
    public const int Heads = 0;
    public const int Tails = 1;

    const string ProposedKey = "default_toss_preference";
    const string CallKey = "toss_choice";

    internal static NamedValues CreateQuestion(int call) => NamedValues.CreateFromOneInt(ProposedKey, call);

    public static int ReadProposal(MatchEvent question) => question.DefaultChoice.GetInt(ProposedKey, Tails);

    public static NamedValues CreateAnswer(int call) => NamedValues.CreateFromOneInt(CallKey, call);

    /// <param name="proposed">The call to return if the manager hasn't decided.</param>
    public static int ReadAnswer(NamedValues? decision, int proposed) =>
        decision?.GetInt(CallKey, proposed) ?? proposed;
}

/// <summary>The data of an event that shows the result of the toss. It isn't a question.</summary>
/// <param name="Side"><see cref="TossCall.Heads"/> or <see cref="TossCall.Tails"/>.</param>
/// <param name="CallerId">The ID of the team that called heads or tails.</param>
public readonly record struct TossResult(int Side, int CallerId, bool HasCallerWon)
{
    const string SideKey = "generated_toss";
    const string CallerKey = "toss_called_by_team_id";
    const string WonKey = "has_user_won_the_toss";

    internal NamedValues ToBundle() =>
        new() { IntValues = { [SideKey] = Side, [CallerKey] = CallerId }, BoolValues = { [WonKey] = HasCallerWon } };

    public static TossResult Of(MatchEvent step) =>
        new(
            step.DefaultChoice.GetInt(SideKey, TossCall.Heads),
            step.DefaultChoice.GetInt(CallerKey, Match.NoTeam),
            step.DefaultChoice.GetBool(WonKey, false)
        );
}

/// <summary>The choice of who bats first, made by the winner of the toss. By default, the winner bats.</summary>
public static class FirstToBat
{
    const string ManagerKey = "is_user_batting_first";

    /// <param name="isManagerFirst">Whether the manager's team bats first, no matter which team has won the
    /// toss.</param>
    public static NamedValues CreateAnswer(bool isManagerFirst) =>
        NamedValues.CreateFromOneBool(ManagerKey, isManagerFirst);

    public static bool ReadAnswer(NamedValues? decision, bool proposed) =>
        decision?.GetBool(ManagerKey, proposed) ?? proposed;
}
