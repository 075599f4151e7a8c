using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>How long a frame takes while everything on the page moves.</summary>
static class FrameTimes
{
    const int WarmUp = 120, Measured = 480;

    public static void Run()
    {
        Table.Head("everything in motion, ms a frame", "median", "95%");
        foreach (var (width, height) in ((int, int)[])[(540, 960), (1080, 1920)])
        {
            Measure($"page at {width}x{height}", new SquadPage(), width, height);
            Measure($"match at {width}x{height}", new GroundPage(), width, height);
        }
    }

    static void Measure(string name, Node page, int width, int height)
    {
        var screen = new Screen { Children = [page] };
        using var window = new Window(screen, name, new WindowPlace(0, 0, width, height));
        var times = new List<double>();
        for (int i = 0; i < WarmUp + Measured; i++)
        {
            long start = Stopwatch.GetTimestamp();
            window.Frame(1 / 60f);
            if (i >= WarmUp) times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        times.Sort();
        Table.Row(name, $"{times[Measured / 2]:0.0}", $"{times[Measured * 95 / 100]:0.0}");
    }
}
