/*
 * Builds a game page that opens at the pool of waiting managers, together with prepared responses
 * to its requests for the pool and for the leaderboard. Both responses come from one table of
 * tuples: Managers turns each row into a PlayNowManager, OpenPage lists these in the pool, and the
 * leaderboard borrows their User data. A change to the table or to its order therefore shows in
 * both places.
 */
namespace Vantrel.Game;

/// <summary>Sample managers who are waiting to be challenged.</summary>
static class SamplePool
{
    static readonly (string Name, SampleClub Club, string City, int Face, int Level, string Says)[] managers =
    [
        ("Hanna Lindqvist", Sample.Forge, "Malmö", 9, 24, "Fast bowlers only!"),
        ("Dev Kapoor", Sample.Comets, "Pune", 0, 31, "Green pitch, no excuses"),
        (
            "Priya Raghunathan-Venkataraman",
            Sample.Royals,
            "Chennai",
            3,
            18,
            "Best of five, anybody? My spinners are hungry."
        ),
        ("Samuel Mensah", Sample.Oaks, "Accra", 2, 12, "New here, be kind"),
        ("রাফি হাসান", Sample.Kestrels, "ঢাকা", 4, 27, "আজ খেলবেন?"),
        ("Aoife Byrne", Sample.Lanterns, "Cork", 13, 9, ""),
        ("Mateo Rossi", Sample.Larks, "Genoa", 14, 15, "Rematch, Hawks?"),
    ];

    /// <summary>
    /// The query runs afresh for each reader, so the pool and the leaderboard get separate objects
    /// with equal values. The stars depend on the row's position, not on the manager: they go from
    /// 88 and 74 in the first row to 52 and 92 in the seventh.
    /// </summary>
    static IEnumerable<PlayNowManager> Managers =>
        managers.Select(
            (manager, i) =>
                new PlayNowManager
                {
                    User = new()
                    {
                        UserName = manager.Name,
                        TeamName = manager.Club.Name,
                        Location = manager.City,
                        ManagerLevel = manager.Level,
                        ProfilePictureUrl = $"portrait_{manager.Face}",
                    },
                    PoolMessage = manager.Says,
                    BattingStars = 88 - 6 * i,
                    BowlingStars = 74 + 3 * i,
                }
        );

    public static GamePage OpenPage(params string[] presses) =>
        new(
            new ToPlayNowPool(),
            (
                ApiHelper.GetPlayNowPool(),
                new PlayNowPage
                {
                    IsActiveInPool = true,
                    PoolMessage = "Nobody chases 160 against us",
                    Managers = [.. Managers],
                }
            ),
            (
                ApiHelper.GetPlayNowLeaderboard(0),
                new LeaderboardData
                {
                    Leaders =
                    [
                        .. Managers.Select((manager, i) => new LeaderboardEntry { User = manager.User, Wins = 14 - i }),
                    ],
                }
            )
        )
        {
            Presses = presses,
        };
}
