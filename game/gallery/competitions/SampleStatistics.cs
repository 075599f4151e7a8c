namespace Vantrel.Game;

/// <summary>Sample rankings for the statistics page of members.</summary>
static class SampleStatistics
{
    const int Own = 3;

    public static GamePage Page(params string[] presses) => new(new ToStatisticsCenter(),
        new CannedAnswer(ApiHelper.GetNearestStats("").Path, request => new NearestTeamStatsData { Results = Clubs(request.Parameters[0].Value!) }),
        new CannedAnswer(ApiHelper.GetTeamRankingStats("", 0, 0, 0, 0).Path, request =>
            new TeamRankingStatsData { TeamStats = Clubs(request.Parameters[0].Value!) }),
        new CannedAnswer(ApiHelper.GetPlayerRankingStats(0, 0, 0, 0, "").Path, request => Players(bowlers: request.Parameters[^1].Value != "Batsman")),
        (ApiHelper.GetStatisticsDropdownOptions(), Options),
        (ApiHelper.GetLeagueRankingStats(0, ""), new DivisionStatsData { DivisionStats = Leagues, UserLeagueId = 5 }),
        (ApiHelper.GetTransferStats(0, ""), new TransferStatsData { TransferStats = Sales }),
        (ApiHelper.GetUserStats(0, 0, ""), new UserRankingStatsData { UserStats = Managers }))
    {
        Presses = presses, Manager = SampleShop.Member(days: 143),
    };

    static RankingOptions Options => new()
    {
        Divisions = Named("Division I", "Division II", "Division III"), Regions = Named("Coast", "Highlands"),
        PitchTypes = Named("Flat pitch", "Green pitch"),
    };

    static List<IdValuePair> Named(params string[] names) => [.. names.Select((name, i) => new IdValuePair { Id = i + 2, Value = name })];

    static League League(int number) => new() { Id = number + 2, Name = $"III.{38 + number}", DivisionId = 3 };

    static Team Club(int number) => new()
    {
        Id = number == Own ? SampleGame.Manager.ClubId : number + 100, Name = Sample.Clubs[number].Name, User = SampleAlliances.Manager(number),
        League = League(number), RegionName = number % 2 == 0 ? "Coast" : "North Western Province",
        FanClubSize = 98_400 / (number + 1) + 3_000, Stadium = new() { Capacity = 48_000 / (number + 1) + 1_200 },
    };

    static NearestTeamStats Clubs(string measure) => new()
    {
        Leaderboard =
        [
            .. (measure is "top_stadium" or "top_fan_club" ? new[] { 0, 1, 2, 4, 5, 6, 7, 8 } : [2, 0, 1, 5, 4, 6, 7, 8])
                .Select((club, i) => new StatsLeaderboard
            {
                Team = Club(club), Total = 212_400 - i * 13_950, Count = 11 + i % 3,
            }),
        ],
        UserData = new() { Team = Club(Own), Total = 96_300, Count = 12 }, UserRank = 214,
    };

    static List<DivisionStats> Leagues =>
    [
        .. Enumerable.Range(0, 9).Select(i => new DivisionStats
        {
            League = League(i), Total = 1_904_000 - i * 83_000, Count = 150, Clubs = 10, Power = 190 - i * 7, AvgFanClub = 42_000 - i * 3_100,
            AvgStadiumSize = 18_000 - i * 900,
        }),
    ];

    static List<UserRankingStats> Managers => [.. new[] { 0, 5, 2, Own, 8, 1, 7, 4 }.Select((club, i) => new UserRankingStats
    {
        Rank = i + 1, Team = Club(club), League = League(club), Region = i % 2 == 0 ? "Coast" : "Highlands", TotalPoints = 1_204 - i * 117,
    })];

    static List<TransferStats> Sales =>
    [
        .. new[] { 6, 1, Own, 0, 7, 2, 5, 9 }.Select((club, i) => new TransferStats
        {
            Rank = i + 1, Team = Club(club), League = League(club), AmountGained = 18_400_000 / (i + 1), PlayersSold = 14 - i,
            AmountSpent = 2_100_000 * (i + 1), PlayersBought = 3 + i, Difference = 18_400_000 / (i + 1) - 2_100_000 * (i + 1),
        }),
    ];

    static PlayerRankingStatsData Players(bool bowlers)
    {
        float Stars(Player player) => bowlers ? player.BowlingStars : player.BattingStars;
        int[] clubs = [6, 0, Own, 1, 2, 5, 8, 7];
        return new()
        {
            Players =
            [
                .. SampleSquad.Players.OrderByDescending(Stars).Take(clubs.Length).Select((player, i) => new PlayerRankingStats
                {
                    Player = player, Team = Club(clubs[i]), League = League(clubs[i]), Power = 18_501 - i * 700, LastTransferAmount = 400_000 * i,
                    LastTransferDate = "4 Dec 2026",
                }),
            ],
        };
    }
}
