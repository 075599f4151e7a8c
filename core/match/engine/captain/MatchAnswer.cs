namespace Vantrel.Core;

/// <summary>
/// A manager's answer to an event of a match: the decision, if there was a question, and how the team should play from
/// now on. The answers contain everything that influences the match, so that it can be replayed.
/// </summary>
public sealed class MatchAnswer
{
    public NamedValues? Decision;

    /// <summary>The new level of <see cref="Core.Aggression"/>, or <see cref="Core.Aggression.NotSet"/>.</summary>
    public int Aggression = Core.Aggression.NotSet;

    /// <inheritdoc cref="CaptainedMatch.LastManualInnings"/>
    public int OwnInnings;

    /// <summary>Whether the manager has used the elixir since the previous answer.</summary>
    public bool Elixir;

    /// <summary>Whether the engine, instead of the wheel, decides the outcomes in a roulette match.</summary>
    public bool Automatic;
}

/// <summary>The answers to all events of a match, in order, as the game reports them to the server.</summary>
public sealed class MatchAnswers
{
    public List<MatchAnswer> Given = [];
}
