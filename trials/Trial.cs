namespace Vantrel.Trials;

/// <summary>Plays the game, and holds it against a question. Each is found by itself, and run by its name.</summary>
abstract class Trial
{
    public abstract string Question { get; }

    /// <summary>Plays until the evening is over, and tells its findings what isn't as it should be.</summary>
    public abstract void Play(Evening evening);
}
