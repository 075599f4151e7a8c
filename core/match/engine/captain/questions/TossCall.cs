namespace Vantrel.Core;

/// <summary>Somebody calls the toss.</summary>
public static class TossCall
{
    public const int Heads = 0, Tails = 1;

    const string Proposed = "default_toss_preference", Called = "toss_choice";

    internal static Bundle Proposing(int call) => Bundle.CreateFromOneInt(Proposed, call);

    public static int ProposedBy(MatchEvent question) => question.DefaultChoiceData.GetInt(Proposed, Tails);

    public static Bundle Of(int call) => Bundle.CreateFromOneInt(Called, call);

    /// <param name="proposed">What is called when nobody has decided.</param>
    public static int In(Bundle? decision, int proposed) => decision?.GetInt(Called, proposed) ?? proposed;
}

/// <summary>How the coin has come down. Nothing is asked.</summary>
/// <param name="Side">One of those that can be called.</param>
/// <param name="CallerId">The team that has called.</param>
public readonly record struct CoinFall(int Side, int CallerId, bool HasCallerWon)
{
    const string Fallen = "generated_toss", Caller = "toss_called_by_team_id", Won = "has_user_won_the_toss";

    internal Bundle ToBundle() => new() { IntVals = { [Fallen] = Side, [Caller] = CallerId }, BoolVals = { [Won] = HasCallerWon } };

    public static CoinFall Of(MatchEvent step) =>
        new(step.DefaultChoiceData.GetInt(Fallen, TossCall.Heads), step.DefaultChoiceData.GetInt(Caller, -1), step.DefaultChoiceData.GetBool(Won, false));
}

/// <summary>Whoever has won the toss chooses who bats first. Nobody is proposed anything but to bat himself.</summary>
public static class FirstToBat
{
    const string User = "is_user_batting_first";

    /// <param name="user">The manager's team bats first, whoever has chosen.</param>
    public static Bundle Of(bool user) => Bundle.CreateFromOneBool(User, user);

    public static bool IsUser(Bundle? decision, bool proposed) => decision?.GetBool(User, proposed) ?? proposed;
}
