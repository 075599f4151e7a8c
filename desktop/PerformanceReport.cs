using System.Diagnostics;

namespace Vantrel.Desktop;

/// <summary>
/// Prints when the first frame was shown, when the first page could be used, and how much processor time the program
/// uses when idle.
/// </summary>
static class PerformanceReport
{
    const double SettleSeconds = 2;
    const double MeasuredSeconds = 5;

    public static async Task Print(Screen screen)
    {
        using var process = Process.GetCurrentProcess();
        // the second frame begins when the first has been shown
        await screen.Time.NextFrame();
        await screen.Time.NextFrame();
        PrintTime("first frame");
        if (screen.FindDeep<GameManager>() is { } game)
            await screen.Time.Until(() => game.Page is { Route: not ToLanding });
        await screen.Time.NextFrame();
        PrintTime("first page");

        await screen.Time.RealSeconds(SettleSeconds);
        process.Refresh();
        var startTime = process.TotalProcessorTime;
        await screen.Time.RealSeconds(MeasuredSeconds);
        process.Refresh();
        var usedTime = process.TotalProcessorTime - startTime;
        Console.WriteLine(
            $"{usedTime.TotalMilliseconds / MeasuredSeconds:0.0} ms of processor time a second when idle"
        );

        void PrintTime(string eventName)
        {
            var timeSinceLaunch = DateTime.Now - process.StartTime;
            Console.WriteLine($"{eventName} {timeSinceLaunch.TotalMilliseconds:0} ms after launch");
        }
    }
}
