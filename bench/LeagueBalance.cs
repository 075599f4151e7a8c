using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Simulates league matches between the clubs of a new world, division by division. The stronger side should win as
/// often as its stars suggest, few matches should be decided before they begin, and the last players in the batting
/// order should score less, and more slowly, than the first.
/// </summary>
static class LeagueBalance
{
    const int Clubs = 12;
    const int Rounds = 60;
    const int HomeId = 1;
    const int AwayId = 2;
    const int NewcomerDivision = 8;

    /// <summary>The chance of winning at which a side becomes the clear favourite.</summary>
    const double ClearChance = .65;

    /// <summary>The favourite's chance of winning above which a match is decided before it begins.</summary>
    public const double DecidedChance = .9;

    /// <summary>A club's players and line-up.</summary>
    sealed record Side(List<Player> Players, MatchOrder Lineup, Strength Stars);

    /// <param name="Expected">The favourite's chance of winning, from .5 to 1.</param>
    /// <param name="Won">1 if the favourite has won, .5 after a tie, and 0 after a loss.</param>
    readonly record struct Result(double Expected, double Won);

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("balance");
        using (var world = World.Open(new() { Folder = folder.FullName, Seed = 1 }))
        {
            ConsoleTable.Header(
                "division, stars",
                "decided",
                "runs",
                "wickets",
                "favourite",
                "expected",
                "slight fav.",
                "expected",
                "1 to 3",
                "9 to 11",
                "rate 1 to 3",
                "9 to 11"
            );
            foreach (int division in (int[])[NewcomerDivision, 7, 6, 5, 4, 3, 2, 1])
                PrintDivision(world, division);
        }
        folder.Delete(recursive: true);
    }

    static void PrintDivision(World world, int division)
    {
        var clubs =
            division == NewcomerDivision
                ? CreateNewcomers(world)
                : world.Pyramid.LeaguesOf(division)[0].Table.ConvertAll(standing => world.Clubs[standing.ClubId]);
        var sides = clubs.ConvertAll(club => CreateSide(world, club));
        var results = new List<Result>();
        var innings = new List<MatchInnings>();
        for (int round = 0; round < Rounds; round++)
        for (int home = 0; home < sides.Count; home++)
        for (int away = 0; away < home; away++)
        {
            int seed = round * 1000 + home * 20 + away;
            var match = PlayMatch(sides[home], sides[away], new Dice((ulong)seed));
            results.Add(CreateResult(match, sides[home].Stars, sides[away].Stars));
            innings.AddRange([match.FirstInnings, match.SecondInnings]);
        }

        var clearResults = results.FindAll(result => result.Expected >= ClearChance);
        var slightResults = results.FindAll(result => result.Expected < ClearChance);
        ConsoleTable.Row(
            $"{division}: {sides.Min(side => side.Stars.Total):0} to {sides.Max(side => side.Stars.Total):0}",
            $"{results.Average(result => result.Expected > DecidedChance ? 1 : 0):P0}",
            $"{innings.Average(innings => innings.TotalRuns):0}",
            $"{innings.Average(innings => innings.TotalWickets):0.0}",
            FormatAverage(clearResults, result => result.Won),
            FormatAverage(clearResults, result => result.Expected),
            FormatAverage(slightResults, result => result.Won),
            FormatAverage(slightResults, result => result.Expected),
            $"{GetBattingAverage(innings, 1, 3):0.0}",
            $"{GetBattingAverage(innings, 9, 11):0.0}",
            $"{GetStrikeRate(innings, 1, 3):0}",
            $"{GetStrikeRate(innings, 9, 11):0}"
        );

        static string FormatAverage(List<Result> results, Func<Result, double> figure) =>
            results.Count == 0 ? "" : $"{results.Average(figure):P0}";
    }

    static List<Club> CreateNewcomers(World world)
    {
        var clubs = new List<Club> { new SimulatedManager(world).Club };
        for (int i = 1; i < Clubs; i++)
            clubs.Add(world.ComputerClubs.Create(.9f + .12f * i, NewcomerDivision));
        return clubs;
    }

    static Side CreateSide(World world, Club club)
    {
        var squad = world.AvailableOf(club);
        var lineup = AutoLineup.Choose(squad, temper: club.Id);
        var stars = Strength.Of(AutoLineup.ChooseBatsmen(lineup, squad), inMatch: true);
        return new(squad.ConvertAll(player => player.CopyForMatch()), lineup, stars);
    }

    static Match PlayMatch(Side home, Side away, Dice dice)
    {
        var match = new Match
        {
            HomeTeamId = HomeId,
            AwayTeamId = AwayId,
            TotalOvers = 20,
            PlayersPerSide = 11,
            MaxWickets = 10,
            HomeTeamPlayers = home.Players,
            HomeTeamMatchOrder = home.Lineup.Copy(),
            AwayTeamPlayers = away.Players,
            AwayTeamMatchOrder = away.Lineup.Copy(),
        };
        MatchSimulation.SimulateWholeMatch(match, new() { Dice = dice }, keepsEvents: false);
        return match;
    }

    static Result CreateResult(Match match, Strength home, Strength away)
    {
        double homeChance = WinChance.Of((home.Batting, home.Bowling), (away.Batting, away.Bowling));
        double homeWon = match.WinnerTeamId switch
        {
            HomeId => 1,
            AwayId => 0,
            _ => .5,
        };
        bool isHomeFavourite = homeChance > .5;
        return isHomeFavourite ? new(homeChance, homeWon) : new(1 - homeChance, 1 - homeWon);
    }

    /// <summary>The runs per dismissal of the players in a range of batting positions.</summary>
    public static double GetBattingAverage(List<MatchInnings> innings, int firstPosition, int lastPosition)
    {
        var records = FindBatsmen(innings, firstPosition, lastPosition);
        return records.Sum(record => record.RunsScored) / (double)records.Count(record => !record.IsBatting);
    }

    /// <summary>The runs per 100 balls of the players in a range of batting positions.</summary>
    public static double GetStrikeRate(List<MatchInnings> innings, int firstPosition, int lastPosition)
    {
        var records = FindBatsmen(innings, firstPosition, lastPosition);
        return 100.0 * records.Sum(record => record.RunsScored) / records.Sum(record => record.BallsFaced);
    }

    static List<MatchBattingRecord> FindBatsmen(List<MatchInnings> innings, int firstPosition, int lastPosition) =>
        [
            .. innings
                .SelectMany(innings => innings.BattingScoreCard)
                .Where(record => !record.IsWaiting)
                .Where(record => record.BattingPosition >= firstPosition && record.BattingPosition <= lastPosition),
        ];
}
