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
            var known = world.Cricketers.ToList();
            for (int i = known.Count; i < Players; i++)
            {
                var player = Json.CreateFromJson<Cricketer>(known[i % known.Count].EncodeToJson());
                player.Id = 0;
                world.Cricketers.Add(player);
            }
            world.Commit();
            world.BackUpIfDue(atOnce: true);
        }

        Measure("open the world, ms", 5, () => World.Open(options).Dispose());
        using (var world = World.Open(options))
        {
            Measure($"save {Changed:N0} changed players, ms", 20, () => Change(world, Changed));
            Measure("save one changed player, ms", 200, () => Change(world, 1));

            var copy = Task.Run(() => world.BackUpIfDue(atOnce: true));
            var waits = new List<double>();
            while (!copy.IsCompleted)
            {
                waits.Add(
                    Time(() =>
                    {
                        lock (world.Gate) { }
                    })
                );
                Thread.Sleep(1);
            }
            PrintRow("wait during a backup, ms", waits);
        }
        folder.Delete(recursive: true);
    }

    static void Change(World world, int players)
    {
        foreach (var player in world.Cricketers.Take(players))
            world.Cricketers.Edit(player).Fitness ^= 1;
        world.Commit();
    }

    static void Measure(string name, int times, Action action) =>
        PrintRow(name, Enumerable.Range(0, times).Select(_ => Time(action)));

    static void PrintRow(string name, IEnumerable<double> times)
    {
        double[] measured = [.. times.Order()];
        ConsoleTable.Row(name, $"{measured[measured.Length / 2]:0.0}", $"{measured[^1]:0.0}");
    }

    static double Time(Action action)
    {
        var watch = Stopwatch.StartNew();
        action();
        return watch.Elapsed.TotalMilliseconds;
    }
}
