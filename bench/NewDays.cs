using System.Diagnostics;
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Measures how long a manager has to wait when a real day begins, in a world that is thirty seasons old. The series and the cup of the alliances are
/// played by real days, so their matches are due then.
/// </summary>
static class NewDays
{
    const int Seasons = 30, Days = 8, Alliances = 4, Looks = 120;

    public static void Run()
    {
        using var years = new FastWorld(seed: 1);
        var world = years.World;
        while (world.Calendar.Season <= Seasons) years.Pass();
        var people = world.Alliances.Ranking().Take(Alliances)
            .Select(alliance => world.Alliances.ManagersOf(alliance).First(manager => world.Clubs[manager.ClubId].LeagueId != 0)).ToList();
        Table.Head("day", "median, ms", "slowest, ms", "matches");
        for (int day = 1; day <= Days; day++)
        {
            for (int today = world.Clock.Today; today == world.Clock.Today;) years.Pass();
            foreach (var manager in people) (world.Managers.Change(manager).IsComputer, manager.Logins.LastDay) = (false, world.Clock.Today);
            int before = Played();
            double[] waits = [.. Enumerable.Range(0, Looks).Select(_ => Look()).Order()];
            Table.Row($"{day}", $"{waits[Looks / 2]:0.0}", $"{waits[^1]:0}", $"{Played() - before}");
        }

        int Played() => world.Matches.Count(match => match.Kind is AllianceCup.Kind or AllianceSeries.Kind && match.Status == MatchStatus.Ended);

        double Look()
        {
            var watch = Stopwatch.StartNew();
            years.Pass(TimeSpan.FromSeconds(1), isSomebodyHere: true);
            return watch.Elapsed.TotalMilliseconds;
        }
    }
}
