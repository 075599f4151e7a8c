namespace Vantrel.Server;

/// <summary>Creates the player statistics that are sent to pages.</summary>
static class StatisticsCards
{
    /// <param name="bowling">Whether the innings, runs, average and strike rate are those for bowling instead of
    /// batting.</param>
    public static PlayerFiguresRow Create(Performance played, bool bowling, World world)
    {
        var figures = played.Figures;
        var player = world.Cricketers.Find(played.PlayerId);
        return new()
        {
            // 0 for players who have left the game, because they have no page to open
            PlayerId = player?.Id ?? 0,
            Name = player?.Name ?? played.Name,
            Age = player == null ? 0 : PlayerCards.AgeInDays(player, world.Now),
            BatsLeftHanded = player is { IsLeftHanded: true },
            BowlsLeftArm = player is { BowlsLeftArm: true },
            TeamName = world.Clubs[played.ClubId].Name,
            Matches = figures.Matches,
            Innings = bowling ? figures.Spells : figures.Innings,
            NotOuts = figures.Innings - figures.Outs,
            Runs = bowling ? figures.RunsConceded : figures.Runs,
            Average = bowling ? Average(figures.RunsConceded, figures.Wickets) : Average(figures.Runs, figures.Outs),
            StrikeRate = bowling
                ? Format.Ratio(figures.BallsBowled, figures.Wickets)
                : Format.StrikeRate(figures.Runs, figures.BallsFaced),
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
            BattingStars = player == null ? 0 : Ratings.Batting(player),
            BowlingStars = player == null ? 0 : Ratings.Bowling(player),
            Economy = Format.Economy(figures.BallsBowled, figures.RunsConceded),
        };
    }

    /// <summary>
    /// The runs per dismissal, or per wicket taken. If there was none, the average is the total number of runs.
    /// </summary>
    public static string Average(int runs, int times) => Format.Ratio(runs, runs > 0 ? Math.Max(1, times) : times);
}
