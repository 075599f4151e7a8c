namespace Vantrel.Core;

/// <summary>What a match that is played in this process may know of the world around it.</summary>
public sealed class MatchContext
{
    public required Dice Dice { get; init; }

    public required TimeProvider Clock { get; init; }

    /// <summary>False while the signed-in manager is still in his first matches.</summary>
    public bool HasCompletedTutorial { get; init; } = true;

    /// <summary>A stored whole number by its key; 0 when there is none.</summary>
    public Func<string, int> Preference { get; init; } = _ => 0;

    /// <summary>Takes the lines that help to find out what a match did.</summary>
    public Action<string> Log { get; init; } = _ => { };
}
