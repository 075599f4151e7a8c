namespace Vantrel.Core;

/// <summary>
/// What followed an event of a match that a manager plays: his decision, if he was asked, and how he has his team play from
/// then on. Whatever changes the course of such a match is in here, so that it can be played again from its answers.
/// </summary>
public sealed class MatchAnswer
{
    public Bundle? Decision;

    /// <summary>He has chosen how boldly they play, as in <see cref="Core.Aggression"/>; -1: he hasn't.</summary>
    public int Aggression = -1;

    /// <summary>The innings in which that was his own choice, not what others advised; 0: none yet.</summary>
    public int OwnInnings;

    /// <summary>The elixir was used before the next ball.</summary>
    public bool Elixir;

    /// <summary>The wheel of a roulette match is left alone.</summary>
    public bool Automatic;
}

/// <summary>What has followed each event of a match, as a game reports it.</summary>
public sealed class MatchAnswers
{
    public List<MatchAnswer> Given = [];
}
