namespace Vantrel.Server;

/// <summary>Something that happens in the world at set times, without a request. Implementations are found automatically.</summary>
interface IScheduled
{
    /// <summary>
    /// The next time at which it has to happen, on the world's clock. It must depend on stored data only, because it isn't read again before
    /// something there has changed.
    /// </summary>
    long Due { get; }

    void Run();
}
