/*
 * Builds the statistics page with prepared responses for clubs, players, leagues, transfers and
 * managers. Three responses are computed when a request arrives, because their content depends on
 * its stats_type; the others are fixed lists. CreateClub and CreateLeague turn a club number into
 * the same team and league wherever it occurs, so the tables agree with one another. Own is the
 * number that stands for the manager's club.
 */
namespace Vantrel.Game;

/// <summary>Sample rankings for the statistics page, which is reserved for members.</summary>
static class SampleStatistics
{
    /// <summary>
    /// An index into Sample.Clubs. CreateLeague gives this club league ID 5, so UserLeagueId in
    /// OpenPage has to change along with it.
    /// </summary>
    const int Own = 3;

    /// <summary>
    /// The first three answers use only the path of the request built here, so its arguments don't
    /// matter; the callback reads the request that arrives. Any stats_type other than Batsman ranks
    /// the bowlers.
    /// </summary>
    public static GamePage OpenPage(params string[] presses) =>
        new(
            new ToStatisticsCenter(),
            new CannedAnswer(ApiHelper.GetNearestStats("").Path, request => new NearestClubsData
            {
                Ranking = CreateClubs(request.GetParameter("stats_type")),
            }),
            new CannedAnswer(ApiHelper.GetTeamRankingStats("", 0, 0, 0, 0).Path, request => new ClubRankingData
            {
                Ranking = CreateClubs(request.GetParameter("stats_type")),
            }),
            new CannedAnswer(ApiHelper.GetPlayerRankingStats(0, 0, 0, 0, "").Path, request =>
                CreatePlayers(bowlers: request.GetParameter("stats_type") != "Batsman")
            ),
            (ApiHelper.GetStatisticsDropdownOptions(), Options),
            (ApiHelper.GetLeagueRankingStats(0, ""), new LeagueRankingData { Leagues = Leagues, UserLeagueId = 5 }),
            (ApiHelper.GetTransferStats(0, ""), new TransferStatsData { TransferStats = Sales }),
            (ApiHelper.GetManagerRankingStats(0, 0, ""), new ManagerRankingData { Managers = Managers })
        )
        {
            Presses = presses,
            Manager = SampleShop.CreateMember(days: 143),
        };

    static RankingOptions Options =>
        new()
        {
            Divisions = CreateNamedIds("Division I", "Division II", "Division III"),
            Regions = CreateNamedIds("Coast", "Highlands"),
            PitchTypes = CreateNamedIds("Flat pitch", "Green pitch"),
        };

    static List<NamedId> CreateNamedIds(params string[] names) =>
        [.. names.Select((name, i) => new NamedId { Id = i + 2, Name = name })];

    static League CreateLeague(int number) =>
        new()
        {
            Id = number + 2,
            Name = $"III.{38 + number}",
            DivisionId = 3,
        };

    /// <summary>
    /// The number must be a valid index into Sample.Clubs; the lists below go up to 9. Dividing by
    /// number + 1 avoids a division by zero and makes the sizes shrink as the number grows: club 0
    /// has 101,400 fans and 49,200 seats, club 3 has 27,600 and 13,200.
    /// </summary>
    static Team CreateClub(int number) =>
        new()
        {
            Id = number == Own ? SampleGame.Manager.ClubId : number + 100,
            Name = Sample.Clubs[number].Name,
            User = SampleAlliances.CreateManager(number),
            League = CreateLeague(number),
            RegionName = number % 2 == 0 ? "Coast" : "North Western Province",
            FanClubSize = 98_400 / (number + 1) + 3_000,
            Stadium = new() { Capacity = 48_000 / (number + 1) + 1_200 },
        };

    static ClubRanking CreateClubs(string measure)
    {
        // For stadiums and fan clubs the numbers ascend, because CreateClub gives higher numbers
        // smaller sizes and the ranking must fall. Both lists leave out Own, which is returned
        // separately in OwnClub at rank 214; its total of 96,300 stays below the eighth club's
        // 114,750.
        int[] clubs = measure is "top_stadium" or "top_fan_club" ? [0, 1, 2, 4, 5, 6, 7, 8] : [2, 0, 1, 5, 4, 6, 7, 8];
        return new()
        {
            Leaders =
            [
                .. clubs.Select(
                    (club, i) =>
                        new RankedClub
                        {
                            Team = CreateClub(club),
                            Total = 212_400 - i * 13_950,
                            PlayerCount = 11 + i % 3,
                        }
                ),
            ],
            OwnClub = new()
            {
                Team = CreateClub(Own),
                Total = 96_300,
                PlayerCount = 12,
            },
            UserRank = 214,
        };
    }

    static List<RankedLeague> Leagues =>
        [
            .. Enumerable
                .Range(0, 9)
                .Select(i => new RankedLeague
                {
                    League = CreateLeague(i),
                    Total = 1_904_000 - i * 83_000,
                    PlayerCount = 150,
                    ClubCount = 10,
                    ScaledStars = 190 - i * 7,
                    AverageFanClubSize = 42_000 - i * 3_100,
                    AverageStadiumSize = 18_000 - i * 900,
                }),
        ];

    static List<RankedManager> Managers =>
        [
            .. new[] { 0, 5, 2, Own, 8, 1, 7, 4 }.Select(
                (club, i) =>
                    new RankedManager
                    {
                        Rank = i + 1,
                        Team = CreateClub(club),
                        League = CreateLeague(club),
                        Region = i % 2 == 0 ? "Coast" : "Highlands",
                        TotalPoints = 1_204 - i * 117,
                    }
            ),
        ];

    /// <summary>
    /// Income is divided by the rank and spending multiplied by it, so the balance changes sign:
    /// 16.3 million in the first row, 5 million in the second and -166,667 in the third, which is
    /// the manager's own club. Difference repeats both formulas and has to change with them.
    /// </summary>
    static List<TransferStats> Sales =>
        [
            .. new[] { 6, 1, Own, 0, 7, 2, 5, 9 }.Select(
                (club, i) =>
                    new TransferStats
                    {
                        Rank = i + 1,
                        Team = CreateClub(club),
                        League = CreateLeague(club),
                        AmountGained = 18_400_000 / (i + 1),
                        PlayersSold = 14 - i,
                        AmountSpent = 2_100_000 * (i + 1),
                        PlayersBought = 3 + i,
                        Difference = 18_400_000 / (i + 1) - 2_100_000 * (i + 1),
                    }
            ),
        ];

    static PlayerRankingData CreatePlayers(bool bowlers)
    {
        var discipline = bowlers ? Discipline.Bowling : Discipline.Batting;
        // The length of this array also limits the number of players taken, so clubs[i] stays in
        // range. ScaledStars follows the place in the ranking, not the player's own stars.
        int[] clubs = [6, 0, Own, 1, 2, 5, 8, 7];
        return new()
        {
            Players =
            [
                .. SampleSquad
                    .Players.OrderByDescending(player => player.StarsFor(discipline))
                    .Take(clubs.Length)
                    .Select(
                        (player, i) =>
                            new RankedPlayer
                            {
                                Player = player,
                                Team = CreateClub(clubs[i]),
                                League = CreateLeague(clubs[i]),
                                ScaledStars = 18_501 - i * 700,
                                LastTransferAmount = 400_000 * i,
                                LastTransferDateText = "4 Dec 2026",
                            }
                    ),
            ],
        };
    }
}
