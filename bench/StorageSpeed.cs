/*
 * Fills a temporary world up to a fixed number of players, then times work on it. The filled world
 * is committed and closed first, so that the timed openings read it from the folder; one more
 * opening then serves the saves and the backup. Each timing passes through MeasureTime and ends as
 * a median and a maximum in PrintRow. The folder is deleted only after the last world is disposed.
 */
using System.Diagnostics;
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>Measures how fast a world with many players is opened, stored and copied.</summary>
static class StorageSpeed
{
    const int Players = 200_000;
    const int Changed = 5_000;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("storage");
        var options = new ServerOptions
        {
            Folder = folder.FullName,
            Seed = 1,
            Log = Console.WriteLine,
        };
        ConsoleTable.Header($"a world of {Players:N0} players", "median", "slowest");
        using (var world = World.Open(options))
        {
            AddCopiesOfPlayers(world);
            world.Commit();
            world.BackUpIfDue(atOnce: true);
        }

        Measure("open the world, ms", 5, () => World.Open(options).Dispose());
        using (var world = World.Open(options))
        {
            Measure($"save {Changed:N0} changed players, ms", 20, () => ChangePlayers(world, Changed));
            Measure("save one changed player, ms", 200, () => ChangePlayers(world, 1));

            MeasureBackup(world);
        }
        folder.Delete(recursive: true);
    }

    static void AddCopiesOfPlayers(World world)
    {
        // The list is a snapshot, because the loop adds to the same collection. It must not be
        // empty, as the index is taken modulo its count.
        var originals = world.Cricketers.ToList();
        for (int i = originals.Count; i < Players; i++)
        {
            var player = Json.CreateFromJson<Cricketer>(originals[i % originals.Count].EncodeToJson());
            // The JSON carries the original's ID, which the copy must not keep.
            player.Id = 0;
            world.Cricketers.Add(player);
        }
    }

    /// <summary>Measures how long requests have to wait for the world while it is being copied.</summary>
    static void MeasureBackup(World world)
    {
        var backup = Task.Run(() => world.BackUpIfDue(atOnce: true));
        var waits = new List<double>();
        while (!backup.IsCompleted)
        {
            waits.Add(MeasureTime(WaitForWorld));
            Thread.Sleep(1);
        }
        PrintRow("wait during a backup, ms", waits);

        void WaitForWorld()
        {
            // The empty body releases the lock at once, so the measured time is nearly all
            // waiting.
            lock (world.Gate) { }
        }
    }

    static void ChangePlayers(World world, int count)
    {
        // Flipping the lowest bit changes the value on every run, yet never by more than 1: 80
        // becomes 81, then 80 again.
        foreach (var player in world.Cricketers.Take(count))
            world.Cricketers.Edit(player).Fitness ^= 1;
        world.Commit();
    }

    static void Measure(string name, int times, Action action) =>
        PrintRow(name, Enumerable.Range(0, times).Select(_ => MeasureTime(action)));

    static void PrintRow(string name, IEnumerable<double> times)
    {
        // Sorting also runs the lazy measurements, once each. With 20 times, the median is the
        // eleventh.
        double[] measured = [.. times.Order()];
        ConsoleTable.Row(name, $"{measured[measured.Length / 2]:0.0}", $"{measured[^1]:0.0}");
    }

    static double MeasureTime(Action action)
    {
        var watch = Stopwatch.StartNew();
        action();
        return watch.Elapsed.TotalMilliseconds;
    }
}
