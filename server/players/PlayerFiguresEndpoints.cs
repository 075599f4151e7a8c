/*
 * Answers requests about one player: figures, matches, transfers and training. The constructor
 * binds each API call to a handler, which finds its data in World and returns it as a card. A
 * player's figures live in two places: finished seasons in his entry in World.PlayerBooks, and the
 * running one in player.Season. FiguresIn and CareerFiguresOf join the two on request, and
 * CreateCard turns the sum into text. OptionsFor supplies the periods that ShowFigures later gets
 * back as its period and season.
 */
namespace Vantrel.Server;

/// <summary>The operations for a player's statistics, matches, transfers and training.</summary>
sealed class PlayerFiguresEndpoints : Endpoints
{
    /// <summary>The periods for which pages request statistics.</summary>
    const string Career = "CAREER";
    /// <summary>
    /// Shares its value with the options from OptionsFor, so that the comparison in ShowFigures
    /// recognises the type that a page sends back.
    /// </summary>
    const string SingleSeason = PlayerFiguresOption.SeasonType;

    public PlayerFiguresEndpoints(World world)
        : base(world)
    {
        // The manager isn't passed on here, so the answer doesn't depend on who asks. Training
        // differs: ShowTraining hands the manager to FindOwnPlayer.
        Map(ApiHelper.GetPlayerStatistics).To((_, id, period, season) => ShowFigures(FindPlayer(id), period, season));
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
                    Type = SingleSeason,
                    SeasonId = season,
                    Label = $"Season {season}",
                }),
        ];

    /// <summary>
    /// A player without a book simply has no past seasons, so callers needn't check for null.
    /// </summary>
    static IEnumerable<SeasonFigures> PastSeasonsOf(Cricketer player, World world) =>
        world.PlayerBooks.Find(player.Id)?.Seasons ?? [];

    /// <summary>
    /// The season number is looked up through the player's present club, so it follows him when he
    /// changes clubs.
    /// </summary>
    static int CurrentSeasonOf(Cricketer player, World world) =>
        world.Statistics.SeasonOf(world.Clubs.Find(player.ClubId));

    /// <summary>Returns the seasons for which there are figures, latest first.</summary>
    static IEnumerable<int> SeasonsOf(Cricketer player, World world) =>
        PastSeasonsOf(player, world)
            .Select(past => past.Season)
            .Where(season => season > 0)
            .Append(CurrentSeasonOf(player, world))
            .Distinct()
            .OrderDescending();

    /// <param name="season">0 for the latest matches of all seasons, below 0 for the last season in which the player
    /// played in a league.</param>
    MatchPerformanceData ShowMatches(Cricketer player, int season)
    {
        // Must come before the list of seasons and both queries, which all use the resolved
        // number. A season of 0 stays 0: it is left out of the list, but still reaches
        // ListPerformances.
        if (season < 0)
            season = LastPlayedSeasonOf(player);
        // the requested season is always listed, even if the player hasn't played in it
        var seasons = SeasonsOf(player, World).Append(season).Where(number => number > 0).Distinct();
        return new()
        {
            SeasonId = season,
            Seasons = [.. seasons.OrderDescending().Select(LeagueCards.CreateSeason)],
            LeaguePerformances = World.MatchPerformances.ListPerformances(player, inLeagues: true, season),
            OtherPerformances = World.MatchPerformances.ListPerformances(player, inLeagues: false, season),
        };
    }

    /// <summary>
    /// SeasonsOf sorts the latest season first, so Skip(1) passes over the current one. With
    /// seasons 7, 6 and 4 and no match yet in season 7, the result is 6. A player without earlier
    /// seasons gets the current one.
    /// </summary>
    int LastPlayedSeasonOf(Cricketer player)
    {
        int currentSeason = CurrentSeasonOf(player, World);
        bool hasPlayed = FiguresIn(currentSeason, player).Matches > 0;
        return hasPlayed ? currentSeason : SeasonsOf(player, World).Skip(1).FirstOrDefault(currentSeason);
    }

    PlayerProfileData ShowFigures(Cricketer player, string period, int season)
    {
        // Any period other than a single season, even an unknown one, gives the career figures,
        // and the season is then ignored.
        var figures = period == SingleSeason ? FiguresIn(season, player) : CareerFiguresOf(player);
        return new() { Figures = CreateCard(figures) };
    }

    /// <summary>
    /// Adds up all entries of the book for the season, so several entries for one season count
    /// together. For the current season, the running figures in player.Season are added, since they
    /// aren't read from the book.
    /// </summary>
    Figures FiguresIn(int season, Cricketer player)
    {
        var figures = PastSeasonsOf(player, World).Where(past => past.Season == season).Select(past => past.Figures);
        bool isCurrent = season == CurrentSeasonOf(player, World);
        return Figures.Sum(isCurrent ? figures.Append(player.Season) : figures);
    }

    /// <summary>
    /// Counts all entries of the book, including those with a season of 0 or less, which SeasonsOf
    /// doesn't list. The career can therefore exceed the sum of the listed seasons.
    /// </summary>
    Figures CareerFiguresOf(Cricketer player) =>
        Figures.Sum(PastSeasonsOf(player, World).Select(past => past.Figures).Append(player.Season));

    /// <summary>
    /// Factors are applied before the division: 50 runs from 40 balls pass 5000 and 40 to
    /// Format.Ratio, a strike rate of 125, and 30 runs conceded in 24 balls pass 180 and 24, an
    /// economy of 7.5. Not outs are innings less dismissals. Without a spell, the best bowling is a
    /// dash, so that it can't be mistaken for a real spell without wickets.
    /// </summary>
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
            Average = StatisticsCards.FormatAverage(figures.Runs, figures.Outs),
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
            BowlingAverage = StatisticsCards.FormatAverage(figures.RunsConceded, figures.Wickets),
            Economy = Format.Ratio(6 * figures.RunsConceded, figures.BallsBowled),
            BowlingStrikeRate = Format.Ratio(figures.BallsBowled, figures.Wickets),
            FourWicketHauls = $"{figures.FourWickets}",
            FiveWicketHauls = $"{figures.FiveWickets}",
            BallsBowled = $"{figures.BallsBowled}",
        };

    /// <summary>
    /// Sales with a ToClubId of 0 are left out, and the rest are shown in the reverse of the
    /// index's order. The ID is itself the key of the index, so the player isn't looked up.
    /// </summary>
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
        // Comes before the log is read, so a refusal here reveals no milestones. Each milestone is
        // then dated by its age in seconds: one at 400 is 600 seconds old when the clock shows
        // 1000.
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
