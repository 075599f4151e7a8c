using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Simulates league matches between the clubs of a new world, division by division. The stronger side should win as
/// often as its stars suggest, and the last players in the batting order should score less than the first.
/// </summary>
static class LeagueBalance
{
    const int Clubs = 12;
    const int Rounds = 60;
    const int Newcomers = 8;

    /// <summary>The chance of winning at which a side becomes the clear favourite.</summary>
    const double Clear = .65;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("balance");
        using (
            var world = World.Open(
                new()
                {
                    Folder = folder.FullName,
                    Seed = 1,
                    PausesWhenIdle = false,
                }
            )
        )
        {
            ConsoleTable.Header(
                "division, stars",
                "runs",
                "wickets",
                "favourite",
                "expected",
                "slight fav.",
                "expected",
                "1 to 3",
                "4 to 6",
                "9 to 11"
            );
            foreach (int division in (int[])[Newcomers, 7, 5, 3, 1])
                PrintDivision(world, division);
        }
        folder.Delete(recursive: true);
    }

    static void PrintDivision(World world, int division)
    {
        var clubs =
            division == Newcomers
                ?
                [
                    new SimulatedManager(world).Club,
                    .. Enumerable.Range(1, Clubs - 1).Select(i => world.ComputerClubs.Create(.9f + .12f * i, division)),
                ]
                : world.Pyramid.Of(division)[0].Table.ConvertAll(standing => world.Clubs[standing.ClubId]);
        var sides = clubs.ConvertAll(club =>
        {
            var squad = world.AvailableOf(club);
            var order = AutoLineup.Choose(squad);
            return (
                Players: squad.ConvertAll(player => player.ForMatch()),
                Order: order,
                Stars: Strength.Of(AutoLineup.Batsmen(order, squad), inMatch: true)
            );
        });
        var results = new List<(double Promised, double Won)>();
        var innings = new List<MatchInnings>();
        for (int round = 0; round < Rounds; round++)
        for (int home = 0; home < sides.Count; home++)
        for (int away = 0; away < home; away++)
        {
            var match = new Match
            {
                HomeTeamId = 1,
                AwayTeamId = 2,
                TotalOvers = 20,
                PlayersPerSide = 11,
                MaxWickets = 10,
                HomeTeamPlayers = sides[home].Players,
                HomeTeamMatchOrder = sides[home].Order.Copy(),
                AwayTeamPlayers = sides[away].Players,
                AwayTeamMatchOrder = sides[away].Order.Copy(),
            };
            MatchSimulation.SimulateWholeMatch(
                match,
                new() { Dice = new Dice((ulong)(round * 1000 + home * 20 + away)) },
                keepsEvents: false
            );
            var one = sides[home].Stars;
            var other = sides[away].Stars;
            double promised = WinChance.Of((one.Batting, one.Bowling), (other.Batting, other.Bowling));
            double won = match.WinnerTeamId switch
            {
                1 => 1,
                2 => 0,
                _ => .5,
            };
            results.Add(promised > .5 ? (promised, won) : (1 - promised, 1 - won));
            innings.AddRange([match.FirstInnings, match.SecondInnings]);
        }
        var clear = results.Where(one => one.Promised >= Clear).ToList();
        var slight = results.Where(one => one.Promised < Clear).ToList();
        ConsoleTable.Row(
            $"{division}: {sides.Min(side => side.Stars.Total):0} to {sides.Max(side => side.Stars.Total):0}",
            $"{innings.Average(i => i.TotalRuns):0}",
            $"{innings.Average(i => i.TotalWickets):0.0}",
            Won(clear),
            Promised(clear),
            Won(slight),
            Promised(slight),
            Average(1, 3),
            Average(4, 6),
            Average(9, 11)
        );

        static string Won(List<(double Promised, double Won)> those) =>
            those.Count == 0 ? "" : $"{those.Average(one => one.Won):P0}";
        static string Promised(List<(double Promised, double Won)> those) =>
            those.Count == 0 ? "" : $"{those.Average(one => one.Promised):P0}";

        // the batting average of the players in a range of batting positions
        string Average(int from, int to)
        {
            var those = innings
                .SelectMany(i => i.BattingScoreCard)
                .Where(record => record.BattingPosition >= from && record.BattingPosition <= to && !record.IsWaiting)
                .ToList();
            return $"{those.Sum(record => record.RunsScored) / (double)those.Count(record => !record.IsBatting):0.0}";
        }
    }
}
