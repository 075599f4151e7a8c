/*
 * Counts the matches that one thread plays, first without and then with events. Each measurement
 * plays for a second beforehand and drops the result, so that compilation at run time weighs less
 * on the figure.
 */
using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>Whole 20-over matches that one core plays in a second.</summary>
static class MatchSpeed
{
    static readonly TimeSpan warmUp = TimeSpan.FromSeconds(1), measured = TimeSpan.FromSeconds(3);

    public static void Run()
    {
        Table.Head("20-over matches", "a second");
        Measure("result and scorecards", keeps_events: false);
        Measure("with every event and commentary", keeps_events: true);
    }

    static void Measure(string name, bool keeps_events)
    {
        var clubs = new Clubs(advantage: 0);
        var context = new MatchContext { Dice = new Dice(1), Clock = TimeProvider.System };
        Play(warmUp);
        Table.Row(name, $"{Play(measured):N0}");

        double Play(TimeSpan time)
        {
            int matches = 0;
            var watch = Stopwatch.StartNew();
            for (; watch.Elapsed < time; matches++)
                MatchSimulation.simulateWholeMatch(clubs.NewMatch(), context, keeps_events);
            // Divides by the time really taken, because the last match ends after the limit.
            return matches / watch.Elapsed.TotalSeconds;
        }
    }
}
