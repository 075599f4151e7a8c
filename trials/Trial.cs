namespace Vantrel.Trials;

/// <summary>
/// Plays the game automatically to answer a question about it. Classes that derive from this are found automatically, and run by their names.
/// </summary>
abstract class Trial
{
    public abstract string Question { get; }

    /// <summary>Plays until the evening is over, and reports faults to <see cref="TrialSession.Findings"/>.</summary>
    public abstract void Run(TrialSession session);
}
