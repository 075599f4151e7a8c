namespace Vantrel.Server;

/// <summary>
/// Runs long computations that don't touch the world, while other requests use it. They take up at most half of the
/// processors, so that short requests stay fast.
/// </summary>
sealed class LongWork
{
    readonly SemaphoreSlim places = new(Math.Max(1, Environment.ProcessorCount / 2));

    public async Task<T> Run<T>(Func<T> work)
    {
        await places.WaitAsync().ConfigureAwait(false);
        try
        {
            return await Task.Run(work).ConfigureAwait(false);
        }
        finally
        {
            places.Release();
        }
    }
}

sealed partial class World
{
    public LongWork LongWork { get; } = new();
}
