using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>A new world in which time passes as fast as the processor allows.</summary>
sealed class SimulatedWorld : IDisposable
{
    static readonly TimeSpan step = TimeSpan.FromSeconds(30);

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("world");
    readonly ManualClock clock = new();

    /// <param name="idleTimeout">How long the world continues after the last request. By default, it never
    /// pauses.</param>
    public SimulatedWorld(ulong seed, TimeSpan? idleTimeout = null) =>
        World = World.Open(
            new()
            {
                Folder = folder.FullName,
                Seed = seed,
                Clock = clock,
                IdleTimeout = idleTimeout ?? TimeSpan.MaxValue,
                Log = Console.WriteLine,
            }
        );

    public World World { get; }

    public void CopyTo(string path)
    {
        World.StoreTime();
        World.BackUpIfDue(atOnce: true);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Copy(Path.Combine(folder.FullName, "copies", "latest.db"), path, overwrite: true);
    }

    /// <summary>The size of the world's files in bytes.</summary>
    public long FileBytes => folder.GetFiles().Sum(file => file.Length);

    public void Advance() => Advance(step);

    /// <param name="isRequested">Whether a manager's request makes the world advance. The first such request of each
    /// day also begins an active day.</param>
    public void Advance(TimeSpan time, bool isRequested = false)
    {
        clock.Now += time;
        World.RunDueTasks(isRequested);
    }

    public void Dispose()
    {
        World.Dispose();
        folder.Delete(recursive: true);
    }
}

/// <summary>A clock that only moves when it is set.</summary>
sealed class ManualClock : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2030, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Now.Ticks;
}
