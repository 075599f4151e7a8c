/*
 * Advances a seeded world through fifty seasons, printing a table row for some of them and totals
 * at the end. Each season is played in two stretches: up to the end of the first league in
 * division 1, where the world is measured and the champion noted, and then on until the calendar
 * turns. The measuring has to happen between the two, while the calendar, the matches and the
 * tables still belong to the season reported.
 */
using System.Diagnostics;
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Simulates fifty seasons of a world with only computer managers, to see whether it stays balanced, and how long the
/// simulation takes.
/// </summary>
static class WorldSeasons
{
    const int Seasons = 50;
    const int PrintInterval = 5;

    public static void Run()
    {
        using var simulation = new SimulatedWorld(seed: 1);
        var world = simulation.World;
        var champions = new List<int>();
        var watch = Stopwatch.StartNew();
        ConsoleTable.Header(
            "season",
            "runs",
            "wickets",
            "age",
            "oldest",
            "stars I",
            "stars IV",
            "stars VII",
            "best",
            "money",
            "richest",
            "squads",
            "alliances",
            "levels",
            "with room",
            "memory, MB"
        );
        for (int season = 1; season <= Seasons; season++)
        {
            // Stops before the calendar turns, because PrintSeason picks matches by the current
            // season and would otherwise look among those of the next one.
            while (!world.Pyramid.LeaguesOf(1)[0].IsOver)
                simulation.Advance();
            if (season == 1 || season % PrintInterval == 0)
                PrintSeason(world);
            champions.Add(world.Playoffs.RankClubs(world.Pyramid.LeaguesOf(1)[0]).First());
            while (world.Calendar.Season == season)
                simulation.Advance();
        }
        // Includes the printed rows with their forced garbage collections, but not the building of
        // the world, since the watch starts after that.
        double time = watch.Elapsed.TotalSeconds;
        Console.WriteLine();
        var titles = champions.CountBy(id => id).OrderByDescending(club => club.Value).ToList();
        ConsoleTable.Row("champions", $"{titles.Count}");
        ConsoleTable.Row("most titles for one club", $"{titles[0].Value}");
        ConsoleTable.Row("clubs", $"{world.Clubs.Count}");
        ConsoleTable.Row("seconds per season", $"{time / Seasons:0.00}");
        ConsoleTable.Row("file, MB", $"{simulation.FileBytes / 1e6:0.0}");
    }

    static void PrintSeason(World world)
    {
        // Both sides of a match count separately, so the averages are per side: 150 and 130 runs
        // in one match give 140. At least one match must have ended, as Average throws on an empty
        // sequence.
        var scores = world
            .Matches.Where(match => match.Season == world.Calendar.Season && match.Status == MatchStatus.Ended)
            .SelectMany(match => new[] { match.Home, match.Away })
            .ToList();
        var ages = world.Cricketers.Select(player => (double)PlayerCards.AgeInYears(player, world.Now)).ToList();
        // Sorted from poorest to richest, so that the last is the richest club and the middle one
        // the median; of 10 clubs it is the one at index 5, the upper of the two in the middle.
        var money = world.Clubs.Select(club => club.Money).Order().ToList();
        var squads = world.Clubs.Select(club => club.PlayerIds.Count).ToList();
        var levels = world.Alliances.RankAlliances().ConvertAll(world.Alliances.LevelOf);
        ConsoleTable.Row(
            $"{world.Calendar.Season}",
            $"{scores.Average(score => score.Runs):0}",
            $"{scores.Average(score => score.Wickets):0.0}",
            $"{ages.Average():0.0}",
            $"{ages.Max():0.0}",
            FormatStars(1),
            FormatStars(4),
            FormatStars(7),
            $"{world.Cricketers.Max(Ratings.Best):0.0}",
            Format.Money(money[money.Count / 2]),
            Format.Money(money[^1]),
            $"{squads.Min()}-{squads.Max()}",
            $"{levels.Count}",
            $"{levels[0]}-{levels[levels.Count / 2]}-{levels[^1]}",
            $"{world.AllianceTable.Count(world.Alliances.HasRoom)}",
            $"{GC.GetTotalMemory(forceFullCollection: true) / 1e6:0}"
        );

        string FormatStars(int division)
        {
            var standings = world.Pyramid.LeaguesOf(division).SelectMany(league => league.Table);
            return $"{standings.Average(GetStars):0.0}";
        }
        double GetStars(Standing standing) => Strength.Of(world.Clubs[standing.ClubId], world).Total / Strength.PerStar;
    }
}
