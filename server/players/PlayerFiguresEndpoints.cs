namespace Vantrel.Server;

/// <summary>The operations for a player's statistics, matches, transfers and training.</summary>
sealed class PlayerFiguresEndpoints : Endpoints
{
    const string Career = "CAREER";
    const string Season = PlayerFiguresOption.SeasonType;

    public PlayerFiguresEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetPlayerStatistics)
            .To(
                (_, id, kind, season) =>
                    new PlayerProfileData { Figures = CreateCard(FiguresOf(FindPlayer(id), kind, season)) }
            );
        Map(ApiHelper.GetPerformanceHistory).To((_, id, season) => ShowMatches(FindPlayer(id), season));
        Map(ApiHelper.GetPlayerTransferHistoryData).To(ShowTransfers);
        Map(ApiHelper.GetPlayerTrainingHistoryData).To(ShowTraining);
    }

    /// <summary>Lists the periods for which a player has statistics.</summary>
    public static List<PlayerFiguresOption> OptionsFor(Cricketer player, World world) =>
        [
            new() { Type = Career, Label = "All seasons" },
            .. SeasonsOf(player, world)
                .Select(season => new PlayerFiguresOption
                {
                    Type = Season,
                    SeasonId = season,
                    Label = $"Season {season}",
                }),
        ];

    static IEnumerable<SeasonFigures> PastOf(Cricketer player, World world) =>
        world.PlayerBooks.Find(player.Id)?.Seasons ?? [];

    static int CurrentSeasonOf(Cricketer player, World world) =>
        world.Statistics.SeasonOf(world.Clubs.Find(player.ClubId));

    /// <summary>Returns the seasons for which there are figures, latest first.</summary>
    static IEnumerable<int> SeasonsOf(Cricketer player, World world) =>
        PastOf(player, world)
            .Select(kept => kept.Season)
            .Where(season => season > 0)
            .Append(CurrentSeasonOf(player, world))
            .Distinct()
            .OrderDescending();

    /// <param name="season">0 for the latest matches of all seasons, below 0 for the last season in which the player
    /// played in a league.</param>
    MatchPerformanceData ShowMatches(Cricketer player, int season)
    {
        int current = CurrentSeasonOf(player, World);
        if (season < 0)
            season =
                FiguresOf(player, Season, current).Matches > 0
                    ? current
                    : SeasonsOf(player, World).Skip(1).FirstOrDefault(current);
        return new()
        {
            // the requested season is always listed, even if the player hasn't played in it
            SeasonId = season,
            Seasons =
            [
                .. SeasonsOf(player, World)
                    .Append(season)
                    .Where(one => one > 0)
                    .Distinct()
                    .OrderDescending()
                    .Select(LeagueCards.Season),
            ],
            LeaguePerformances = World.MatchPerformances.Of(player, inLeagues: true, season),
            OtherPerformances = World.MatchPerformances.Of(player, inLeagues: false, season),
        };
    }

    Figures FiguresOf(Cricketer player, string kind, int season)
    {
        var past = PastOf(player, World)
            .Where(kept => kind != Season || kept.Season == season)
            .Select(kept => kept.Figures);
        return Figures.Sum(
            kind != Season || season == CurrentSeasonOf(player, World) ? past.Append(player.Season) : past
        );
    }

    static PlayerFigures CreateCard(Figures figures) =>
        new()
        {
            Matches = $"{figures.Matches}",
            BattingInnings = $"{figures.Innings}",
            BowlingInnings = $"{figures.Spells}",
            PlayerOfTheMatchAwards = $"{figures.Awards}",
            Catches = $"{figures.Catches}",
            Stumpings = $"{figures.Stumpings}",
            Ducks = $"{figures.Ducks}",
            RunsScored = $"{figures.Runs}",
            NotOuts = $"{figures.Innings - figures.Outs}",
            BallsFaced = $"{figures.BallsFaced}",
            Average = StatisticsCards.Average(figures.Runs, figures.Outs),
            StrikeRate = Format.Ratio(100 * figures.Runs, figures.BallsFaced),
            HighestScore = $"{figures.Best}{(figures.IsBestNotOut ? "*" : "")}",
            Hundreds = $"{figures.Hundreds}",
            Fifties = $"{figures.Fifties}",
            Fours = $"{figures.Fours}",
            Sixes = $"{figures.Sixes}",
            Wickets = $"{figures.Wickets}",
            OversBowled = Format.Overs(figures.BallsBowled),
            RunsConceded = $"{figures.RunsConceded}",
            BestBowling = figures.Spells == 0 ? "-" : Format.Bowling(figures.BestWickets, figures.RunsOfBest),
            BowlingAverage = StatisticsCards.Average(figures.RunsConceded, figures.Wickets),
            Economy = Format.Ratio(6 * figures.RunsConceded, figures.BallsBowled),
            BowlingStrikeRate = Format.Ratio(figures.BallsBowled, figures.Wickets),
            FourWicketHauls = $"{figures.FourWickets}",
            FiveWicketHauls = $"{figures.FiveWickets}",
            BallsBowled = $"{figures.BallsBowled}",
        };

    PlayerProfileData ShowTransfers(Manager manager, int id) =>
        new()
        {
            Transfers =
            [
                .. World
                    .SalesOfPlayer[id]
                    .Where(sale => sale.ToClubId != 0)
                    .Reverse()
                    .Select(World.TransferHistory.CreateCard),
            ],
        };

    PlayerProfileData ShowTraining(Manager manager, int id)
    {
        var player = FindOwnPlayer(manager, id);
        return new()
        {
            LevelLogs =
            [
                .. World
                    .SquadLog.MilestonesOf(player)
                    .Select(change => new PlayerLevelLog
                    {
                        PlayerId = id,
                        SkillName = Skill.NameOf(change.Skill),
                        SkillLevelName = Skill.LevelNameOf(change.Skill, change.To),
                        ToLevel = change.To,
                        DateText = Quantity.Ago(World.Clock.Unix - change.At),
                    }),
            ],
        };
    }
}
