using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>How long a frame takes while everything on the page moves, beside the prototype's frame.</summary>
static class FrameTimes
{
    const int WarmUp = 120, Measured = 480, Rounds = 3;

    static readonly (string Name, Func<Node> Make)[] pages = [("page", () => new SquadPage()), ("match", () => new GroundPage())];
    static readonly (int Width, int Height)[] sizes = [(540, 960), (1080, 1920)];

    public static void Run()
    {
        var prototype = Prototype.Find();
        Table.Head("everything in motion, ms a frame", "median", "95%", "prototype", "95%");
        foreach (var (width, height) in sizes)
            for (int page = 0; page < pages.Length; page++)
            {
                // by turns, and the best of them, since the machine may have other work
                var ours = new List<(double Median, double Slow)>();
                var theirs = new List<(double Median, double Slow)>();
                for (int round = 0; round < Rounds; round++)
                {
                    ours.Add(Measure(pages[page].Make(), width, height));
                    if (prototype != null) theirs.Add(prototype.Measure(page + 1, width, height));
                }
                Table.Row($"{pages[page].Name} at {width}x{height}", [.. Figures(ours.Min()), .. prototype == null ? [] : Figures(theirs.Min())]);
            }
    }

    static string[] Figures((double Median, double Slow) times) => [$"{times.Median:0.0}", $"{times.Slow:0.0}"];

    static (double Median, double Slow) Measure(Node page, int width, int height)
    {
        var screen = new Screen { Children = [page] };
        using var window = new Window(screen, "Frame times", new WindowPlace(width, height));
        var times = new List<double>();
        for (int i = 0; i < WarmUp + Measured; i++)
        {
            long start = Stopwatch.GetTimestamp();
            window.Frame(1 / 60f);
            if (i >= WarmUp) times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        times.Sort();
        return (times[Measured / 2], times[Measured * 95 / 100]);
    }
}
