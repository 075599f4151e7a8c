/*
 * Times a minute of a sample match at two window sizes. For each size, Run draws frames until a
 * ball of the first innings has been bowled, which keeps the wait before it out of the figures.
 * Measure then times 3,600 more frames in the same window and returns the cells of the row.
 */
using System.Diagnostics;
using Vantrel.Game;

namespace Vantrel.Bench;

/// <summary>What a match costs while it is played: its frames, and the part of a core that sixty of them a second take.</summary>
static class MatchFrames
{
    const int ASecond = 60, Seconds = 60, Patience = 180;

    static readonly (int Width, int Height)[] sizes = [(720, 1280), (1080, 1920)];

    public static void Run()
    {
        Table.Head("a minute of a match, ms a frame", "median", "95%", "longest", "of a core");
        foreach (var (width, height) in sizes)
        {
            var screen = new Screen { Children = [new SampleMatch(roulette: false)] };
            using var window = new Window(screen, "Match frames", new WindowPlace(width, height));
            for (int frame = 0; !BallsArePlayed(screen); frame++)
            {
                // Gives up after 10,800 frames, three minutes of match time, instead of looping
                // for ever.
                if (frame > Patience * ASecond) throw new InvalidOperationException("No ball is ever bowled");
                window.Frame(1f / ASecond);
            }
            Table.Row($"{width}x{height}", Measure(window));
        }
    }

    static bool BallsArePlayed(Screen screen) => screen.FindDeep<MatchView>()?.Controller is MatchClient { match.first_innings.total_balls: > 0 };

    static string[] Measure(Window window)
    {
        var times = new double[Seconds * ASecond];
        for (int i = 0; i < times.Length; i++)
        {
            long start = Stopwatch.GetTimestamp();
            window.Frame(1f / ASecond);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // The share of 60,000 ms spent on frames: 2 ms a frame makes 7,200 ms, or 12%.
        double core = times.Sum() / (1000 * Seconds);
        Array.Sort(times);
        return [$"{times[times.Length / 2]:0.0}", $"{times[times.Length * 95 / 100]:0.0}", $"{times[^1]:0.0}", $"{core:0%}"];
    }
}
