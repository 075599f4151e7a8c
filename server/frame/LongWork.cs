namespace Vantrel.Server;

/// <summary>What needs nothing of the world is worked on while others use it. Some processors are left for those who have no long work to be done.</summary>
sealed class LongWork
{
    readonly SemaphoreSlim places = new(Math.Max(1, Environment.ProcessorCount / 2));

    public async Task<T> Do<T>(Func<T> work)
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
