namespace Vantrel.Server;

/// <summary>A measure by which managers are ranked.</summary>
/// <param name="Key">The name by which the game asks for the ranking.</param>
sealed record ManagerMeasure(string Key, Func<Manager, Club, World, int> PointsOf)
{
    static readonly ManagerMeasure[] all =
    [
        new("match_win", (_, club, world) =>
            world.ClubRecords.SeasonsOf(club).Sum(season => season.HomeWon + season.AwayWon)
        ),
        new("player_level_pop", (_, club, world) => club.PlayerIds.Sum(id => world.Cricketers[id].LevelsGained)),
        new("invitee_level_up", (manager, _, _) => manager.Helped),
        new("transfer", (_, club, world) => world.ClubRecords.TransfersOf(club).Bought),
        // computer managers never log in
        new("CONTINUOUS_LOGIN_15_DAYS", (manager, _, world) =>
            manager.IsComputer ? 0 : manager.Logins.StreakOn(world.Clock.Today)
        ),
        new("forum_like", (manager, _, world) =>
            LikesOf(world.ForumThreadsBy[manager.Id]) + LikesOf(world.ForumAnswersBy[manager.Id])
        ),
        new("facebook_friends", (manager, _, world) => world.Friendships.FriendsOf(manager).Count),
    ];

    static int LikesOf(IEnumerable<ForumText> texts) => texts.Sum(text => text.LikedBy.Count);

    /// <exception cref="Refusal">No measure has this key.</exception>
    public static ManagerMeasure Find(string key) =>
        Array.Find(all, measure => measure.Key == key) ?? throw new Refusal("There is no such ranking.");
}
