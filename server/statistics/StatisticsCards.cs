namespace Vantrel.Server;

/// <summary>Creates the player statistics that are sent to pages.</summary>
static class StatisticsCards
{
    /// <param name="bowling">Whether the innings, runs, average and strike rate are those for bowling instead of
    /// batting.</param>
    public static PlayerFiguresRow Create(Performance played, bool bowling, World world)
    {
        var figures = played.Figures;
        var row = new PlayerFiguresRow
        {
            Name = played.Name,
            TeamName = world.Clubs[played.ClubId].Name,
            Matches = figures.Matches,
            NotOuts = figures.Innings - figures.Outs,
            BallsFaced = figures.BallsFaced,
            HighestScore = $"{figures.Best}{(figures.IsBestNotOut ? "*" : "")}",
            Hundreds = figures.Hundreds,
            Fifties = figures.Fifties,
            Fours = figures.Fours,
            Sixes = figures.Sixes,
            Overs = Format.Overs(figures.BallsBowled),
            Maidens = figures.Maidens,
            Wickets = figures.Wickets,
            BestBowlingWickets = $"{figures.BestWickets}",
            BestBowlingRuns = $"{figures.RunsOfBest}",
            Economy = Format.Economy(figures.BallsBowled, figures.RunsConceded),
        };
        if (bowling)
            AddBowling(row, figures);
        else
            AddBatting(row, figures);
        // players who have left the game have no ID in the row, because they have no page to open
        if (world.Cricketers.Find(played.PlayerId) is { } player)
            AddPlayer(row, player, world);
        return row;
    }

    static void AddBatting(PlayerFiguresRow row, Figures figures)
    {
        row.Innings = figures.Innings;
        row.Runs = figures.Runs;
        row.Average = FormatAverage(figures.Runs, figures.Outs);
        row.StrikeRate = Format.StrikeRate(figures.Runs, figures.BallsFaced);
    }

    static void AddBowling(PlayerFiguresRow row, Figures figures)
    {
        row.Innings = figures.Spells;
        row.Runs = figures.RunsConceded;
        row.Average = FormatAverage(figures.RunsConceded, figures.Wickets);
        row.StrikeRate = Format.Ratio(figures.BallsBowled, figures.Wickets);
    }

    /// <summary>Adds what is known about a player who is still in the game, including his latest name.</summary>
    static void AddPlayer(PlayerFiguresRow row, Cricketer player, World world)
    {
        row.PlayerId = player.Id;
        row.Name = player.Name;
        row.Age = PlayerCards.AgeInDays(player, world.Now);
        row.CountryId = player.CountryId;
        row.BatsLeftHanded = player.IsLeftHanded;
        row.BowlsLeftArm = player.BowlsLeftArm;
        row.BattingStars = Ratings.Batting(player);
        row.BowlingStars = Ratings.Bowling(player);
    }

    /// <summary>
    /// The runs per dismissal, or per wicket taken. If there was none, the average is the total number of runs.
    /// </summary>
    public static string FormatAverage(int runs, int times) =>
        Format.Ratio(runs, runs > 0 ? Math.Max(1, times) : times);
}
