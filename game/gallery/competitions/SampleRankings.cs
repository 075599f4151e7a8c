/*
 * Prepares the responses for the ranking pages and the reputation page. Answers pairs each request
 * with its data, and three of the responses take their users from CreateManagers, which derives
 * the figures from the position in the list, so the rows come out ranked without a sorting step.
 * Reputation and the manager levels draw on the same features array. Answers and Reputation are
 * computed properties, so each read builds new lists and users.
 */
namespace Vantrel.Game;

/// <summary>Sample rankings of clubs, alliances and net worth, and sample data for the reputation page.</summary>
static class SampleRankings
{
    static readonly string[] names =
    [
        "Priya Raghunathan-Venkataraman",
        "Mateo Rossi",
        "রাফি হাসান",
        "Hanna Lindqvist",
        "Arjun the Great",
        "Tobias Quill",
        "Aoife Byrne",
        "Samuel Mensah",
        "Noor",
        "Wiremu Hohepa",
        "Dev Kapoor",
        "Júlio Sant’Anna",
    ];

    static readonly ManagerLevelFeature[] features =
    [
        new() { Title = "Auction", Description = "Buy players from other clubs, and sell yours." },
        new() { Title = "Scout", Description = "Your scout looks for young players." },
        new() { Title = "Stadium", Description = "Build stands, and sell more tickets." },
        new() { Title = "Alliance", Description = "Play together with other managers." },
    ];

    /// <summary>
    /// Names and clubs are picked by remainder, so a count above the twelve names starts them
    /// again: i = 12 is the first name once more, now with TeamId 12 and level 28. DivisionText has
    /// ten places per division, so i = 9 is place 10 in the first division and i = 10 is place 1 in
    /// the second. Keep count at 26 or below, because TeamNetWorth falls by 57 million a row and
    /// turns negative at i = 26.
    /// </summary>
    static List<User> CreateManagers(int count) =>
        [
            .. Enumerable
                .Range(0, count)
                .Select(i => new User
                {
                    UserName = names[i % names.Length],
                    TeamId = i,
                    TeamName = Sample.Clubs[i % Sample.Clubs.Length].Name,
                    ProfilePictureUrl = SampleCups.GetFace(names[i % names.Length], i),
                    ManagerLevel = 40 - i,
                    DivisionText = $"{Format.Roman(1 + i / 10)} · {Ordinal.Of(i % 10 + 1)}",
                    TeamNetWorth = 1_450_000_000 - i * 57_000_000L,
                    ReputationPoints = 61_400 - i * 1_730,
                    ManagerLevelName =
                        i < 2 ? "Titan Manager"
                        : i < 5 ? "Wondrous Manager"
                        : "Prodigious Manager",
                }),
        ];

    /// <summary>
    /// The user's ranks of 1212 and 348 lie far below the twenty leaders, so the rows don't include
    /// the user's place. RequiredReputation grows quadratically: 0 at level 1, 300 at level 2, 900
    /// at level 3 and 57,000 at level 20. Every third level unlocks nothing. The others take two
    /// features from offset 1 or 2, so level 4 gets Scout and Stadium, and level 5 gets Stadium and
    /// Alliance.
    /// </summary>
    public static CannedAnswer[] Answers =>
        [
            (
                ApiHelper.GetClubLeaderboard(0),
                new ClubLeaderboardData { Leaders = CreateManagers(20), UserRank = 1212 }
            ),
            (
                ApiHelper.GetNetWorthLeaderboard(0),
                new NetWorthLeaderboardData { Leaders = CreateManagers(20), UserRank = 348 }
            ),
            (
                ApiHelper.GetAllianceLeaderboard(),
                new AllianceLeaderboardData
                {
                    Leaders =
                    [
                        .. Sample.Clubs.Select(
                            (club, i) =>
                                new Alliance
                                {
                                    Name = $"{club.Short} & Friends",
                                    FounderUser = new() { ClubLogoUrl = $"logo_{club.Crest}" },
                                    Points = 1_240_000 - i * 31_500,
                                }
                        ),
                    ],
                }
            ),
            (ApiHelper.GetReputationPage(), Reputation),
            (
                ApiHelper.GetReputationLeaderboard(),
                new ReputationLeaderboardData { CountryName = "Coast", Leaders = CreateManagers(10) }
            ),
            (
                ApiHelper.GetManagerLevels(),
                new ManagerLevelsData
                {
                    ManagerLevels =
                    [
                        .. Enumerable
                            .Range(1, 20)
                            .Select(level => new ManagerLevel
                            {
                                Number = level,
                                Name = ManagerScale.GetName(level),
                                RequiredReputation = 150 * level * (level - 1),
                                Features = level % 3 == 0 ? [] : [.. features.Skip(level % 3).Take(2)],
                            }),
                    ],
                }
            ),
        ];

    /// <summary>
    /// The numbers are written out rather than computed, so they have to be kept consistent by
    /// hand: 320 points to go at 68 percent means a level that spans 1,000 points. The log covers
    /// gains, a loss and a change of zero.
    /// </summary>
    static ReputationPage Reputation =>
        new()
        {
            CurrentUserData = new()
            {
                UserName = "Arjun the Great",
                ManagerLevel = 11,
                ReputationPoints = 1840,
                PointsToNextLevel = 320,
                LevelProgressPercentage = 68,
            },
            CurrentManagerLevelName = "Reliable",
            NextManagerLevelName = "Accomplished",
            NextManagerLevel = 12,
            ProfilePictureUrl = "portrait_4",
            NextManagerLevelFeatures = new() { Features = [.. features.Take(2)] },
            HasMoreEntries = true,
            Log = new()
            {
                Entries =
                [
                    CreateLine(24, "Won against Northern Comets", "2 h ago"),
                    CreateLine(5, "Trained three players", "5 h ago"),
                    CreateLine(-14, "Lost to Ironbridge Forge", "Yesterday"),
                    CreateLine(50, "Achievement: a hundred sixes", "Yesterday"),
                    CreateLine(0, "Tied with Kestrel Park", "2 days ago"),
                    CreateLine(24, "Won against Port Ellery Tides", "3 days ago"),
                ],
            },
        };

    static PointsLogEntry CreateLine(int points, string text, string when) =>
        new()
        {
            Points = points,
            Description = text,
            DateText = when,
        };
}
