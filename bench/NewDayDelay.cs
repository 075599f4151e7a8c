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
        var managers = world.Alliances.RankAlliances().Take(Alliances).Select(FindManagerInLeague).ToList();
        ConsoleTable.Header("day", "median, ms", "slowest, ms", "matches");
        for (int day = 1; day <= Days; day++)
        {
            int yesterday = world.Clock.Today;
            while (world.Clock.Today == yesterday)
                simulation.Advance();
            // lets these managers count as people who have logged in today
            foreach (var manager in managers)
            {
                world.Managers.Edit(manager).IsComputer = false;
                manager.Logins.LastDay = world.Clock.Today;
            }
            int matchesBefore = CountPlayedMatches();
            double[] waits = [.. Enumerable.Range(0, Requests).Select(_ => MeasureRequest()).Order()];
            int newMatches = CountPlayedMatches() - matchesBefore;
            ConsoleTable.Row($"{day}", $"{waits[Requests / 2]:0.0}", $"{waits[^1]:0}", $"{newMatches}");
        }

        Manager FindManagerInLeague(Server.Alliance alliance) =>
            world.Alliances.ManagersOf(alliance).First(manager => world.Clubs[manager.ClubId].LeagueId != 0);

        int CountPlayedMatches() =>
            world.Matches.Count(match =>
                match.Kind is AllianceCup.Kind or AllianceSeries.Kind && match.Status == MatchStatus.Ended
            );

        double MeasureRequest()
        {
            var watch = Stopwatch.StartNew();
            simulation.Advance(TimeSpan.FromSeconds(1), isRequested: true);
            return watch.Elapsed.TotalMilliseconds;
        }
    }
}
