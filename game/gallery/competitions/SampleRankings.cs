namespace Vantrel.Game;

/// <summary>Sample rankings of clubs, alliances and net worth, and sample data for the reputation page.</summary>
static class SampleRankings
{
    static readonly string[] names =
    [
        "Priya Raghunathan-Venkataraman", "Mateo Rossi", "রাফি হাসান", "Hanna Lindqvist", "Arjun the Great", "Tobias Quill", "Aoife Byrne", "Samuel Mensah",
        "Noor", "Wiremu Hohepa", "Dev Kapoor", "Júlio Sant’Anna",
    ];

    static readonly ManagerLevelFeature[] features =
    [
        new() { Title = "Auction", Description = "Buy players from other clubs, and sell yours." },
        new() { Title = "Scout", Description = "Your scout looks for young players." },
        new() { Title = "Stadium", Description = "Build stands, and sell more tickets." },
        new() { Title = "Alliance", Description = "Play together with other managers." },
    ];

    static List<User> Managers(int count) =>
    [
        .. Enumerable.Range(0, count).Select(i => new User
        {
            UserName = names[i % names.Length], TeamId = i, TeamName = Sample.Clubs[i % Sample.Clubs.Length].Name, ProfilePictureUrl = $"portrait_{i}",
            ManagerLevel = 40 - i, Division = $"{Format.Roman(1 + i / 10)} · {Ordinal.Of(i % 10 + 1)}",
            TeamNetworth = 1_450_000_000 - i * 57_000_000L, ReputationPoints = 61_400 - i * 1_730,
            ManagerLevelName = i < 2 ? "Titan Manager" : i < 5 ? "Wondrous Manager" : "Prodigious Manager",
        }),
    ];

    public static CannedAnswer[] Answers =>
    [
        (ApiHelper.DashboardGlobalRankLeaderboard(0), new CentralisedLeaderboardBestTeamData { BestUsersData = Managers(20), CurrentUserGlobalRank = 1212 }),
        (ApiHelper.DashboardNetworthLeaderboard(0),
            new CentralisedLeaderboardNetworthData { NetworthLeaderboard = Managers(20), CurrentUserNetworthRank = 348 }),
        (ApiHelper.DashboardAllianceLeaderboard(), new CentralisedLeaderboardAllianceData
        {
            AllianceLeaderboard =
                [.. Sample.Clubs.Select(
                    (club, i) => new Alliance
                    {
                        Name = $"{club.Short} & Friends", FounderUser = new() { ClubLogoUrl = $"logo_{club.Crest}" }, CurrentMrp = 1_240_000 - i * 31_500,
                    })],
        }),
        (ApiHelper.GetMrpPage(), Reputation), (ApiHelper.GetMrpLeaderboard(), new MRPLeaderboardData { RegionName = "Coast", Leaderboard = Managers(10) }),
        (ApiHelper.ManagerLevels(), new MRPLevelsData
        {
            ManagerLevels = [.. Enumerable.Range(1, 20).Select(level => new ManagerLevels
            {
                Number = level, Name = ManagerScale.Name(level), Points = 150 * level * (level - 1),
                Features = level % 3 == 0 ? [] : [.. features.Skip(level % 3).Take(2)],
            })],
        }),
    ];

    static MRPPage Reputation => new()
    {
        CurrentUserData =
            new() { UserName = "Arjun the Great", ManagerLevel = 11, ReputationPoints = 1840, PointsForNextMrpLevel = 320, PercentageForNextMrpLevel = 68 },
        CurrentManagerLevelName = "Reliable", NextManagerLevelName = "Accomplished", NextManagerLevel = 12, ProfilePictureUrl = "portrait_4",
        NextManagerLevelFeatures = new() { Features = [.. features.Take(2)] }, HasMoreLogs = true,
        Logs = new()
        {
            Logs =
            [
                Line(24, "Won against Northern Comets", "2 h ago"), Line(5, "Trained three players", "5 h ago"),
                Line(-14, "Lost to Ironbridge Forge", "Yesterday"),
                Line(50, "Achievement: a hundred sixes", "Yesterday"), Line(0, "Tied with Kestrel Park", "2 days ago"),
                Line(24, "Won against Port Ellery Tides", "3 days ago"),
            ],
        },
    };

    static PointsLog Line(int points, string text, string when) => new() { Points = points, Description = text, ActivityTimeString = when };
}
