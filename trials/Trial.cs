namespace Vantrel.Trials;

/// <summary>
/// Plays the game automatically to answer a question about it. Classes that derive from this one are found
/// automatically, and are run by name.
/// </summary>
abstract class Trial
{
    public abstract string Question { get; }

    /// <summary>
    /// Plays until <see cref="TrialSession.IsOver"/>, and reports faults to <see cref="TrialSession.Findings"/>.
    /// </summary>
    public abstract void Run(TrialSession session);
}
