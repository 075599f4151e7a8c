namespace Vantrel.Core;

/// <summary>The choice between heads and tails.</summary>
public static class TossCall
{
    public const int Heads = 0, Tails = 1;

    const string Proposed = "default_toss_preference", Called = "toss_choice";

    internal static Bundle CreateQuestion(int call) => Bundle.CreateFromOneInt(Proposed, call);

    public static int ReadProposal(MatchEvent question) => question.DefaultChoiceData.GetInt(Proposed, Tails);

    public static Bundle CreateAnswer(int call) => Bundle.CreateFromOneInt(Called, call);

    /// <param name="proposed">The call to return if the manager hasn't decided.</param>
    public static int ReadAnswer(Bundle? decision, int proposed) => decision?.GetInt(Called, proposed) ?? proposed;
}

/// <summary>The data of an event that shows the result of the toss. It isn't a question.</summary>
/// <param name="Side"><see cref="TossCall.Heads"/> or <see cref="TossCall.Tails"/>.</param>
/// <param name="CallerId">The ID of the team that called heads or tails.</param>
public readonly record struct TossResult(int Side, int CallerId, bool HasCallerWon)
{
    const string Fallen = "generated_toss", Caller = "toss_called_by_team_id", Won = "has_user_won_the_toss";

    internal Bundle ToBundle() => new() { IntVals = { [Fallen] = Side, [Caller] = CallerId }, BoolVals = { [Won] = HasCallerWon } };

    public static TossResult Of(MatchEvent step) =>
        new(step.DefaultChoiceData.GetInt(Fallen, TossCall.Heads), step.DefaultChoiceData.GetInt(Caller, -1), step.DefaultChoiceData.GetBool(Won, false));
}

/// <summary>The choice of who bats first, made by the winner of the toss. By default, the winner bats.</summary>
public static class FirstToBat
{
    const string User = "is_user_batting_first";

    /// <param name="isUserFirst">Whether the manager's team bats first, no matter which team has won the toss.</param>
    public static Bundle CreateAnswer(bool isUserFirst) => Bundle.CreateFromOneBool(User, isUserFirst);

    public static bool ReadAnswer(Bundle? decision, bool proposed) => decision?.GetBool(User, proposed) ?? proposed;
}
