namespace Vantrel.Server;

/// <summary>
/// Something that happens in the world at set times, without a request. Implementations are found automatically.
/// </summary>
interface IScheduled
{
    /// <summary>
    /// When <see cref="Run"/> must be called next, on the world's clock. The value must depend on stored data only,
    /// because it is only read again after stored data has changed.
    /// </summary>
    long Due { get; }

    void Run();
}
