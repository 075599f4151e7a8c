namespace Vantrel.Server;

/// <summary>Something that happens in the world at set times, without a request. Implementations are found automatically.</summary>
interface IScheduled
{
    /// <summary>
    /// The next time at which it must happen, on the world's clock. This must depend on stored data only, because it is only read again after stored
    /// data has changed.
    /// </summary>
    long Due { get; }

    void Run();
}
