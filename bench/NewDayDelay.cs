using System.Diagnostics;
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Measures how long a manager has to wait when a real day begins, in a world that is thirty seasons old. The
/// alliances' series and cup are scheduled by real days, so many of their matches are due at that moment.
/// </summary>
static class NewDayDelay
{
    const int Seasons = 30;
    const int Days = 8;
    const int Alliances = 4;
    const int Requests = 120;

    public static void Run()
    {
        using var simulation = new SimulatedWorld(seed: 1);
        var world = simulation.World;
        while (world.Calendar.Season <= Seasons)
            simulation.Advance();
        var people = world
            .Alliances.Ranking()
            .Take(Alliances)
            .Select(alliance =>
                world.Alliances.ManagersOf(alliance).First(manager => world.Clubs[manager.ClubId].LeagueId != 0)
            )
            .ToList();
        ConsoleTable.Header("day", "median, ms", "slowest, ms", "matches");
        for (int day = 1; day <= Days; day++)
        {
            for (int today = world.Clock.Today; today == world.Clock.Today; )
                simulation.Advance();
            foreach (var manager in people)
            {
                world.Managers.Edit(manager).IsComputer = false;
                manager.Logins.LastDay = world.Clock.Today;
            }
            int before = Played();
            double[] waits = [.. Enumerable.Range(0, Requests).Select(_ => Look()).Order()];
            ConsoleTable.Row($"{day}", $"{waits[Requests / 2]:0.0}", $"{waits[^1]:0}", $"{Played() - before}");
        }

        int Played() =>
            world.Matches.Count(match =>
                match.Kind is AllianceCup.Kind or AllianceSeries.Kind && match.Status == MatchStatus.Ended
            );

        double Look()
        {
            var watch = Stopwatch.StartNew();
            simulation.Advance(TimeSpan.FromSeconds(1), isRequested: true);
            return watch.Elapsed.TotalMilliseconds;
        }
    }
}
