namespace Vantrel.Server;

/// <summary>Rewards managers with Glintcoins when they reach certain numbers of friends for the first time.</summary>
sealed class FriendRewards(World world)
{
    static readonly (int Friends, int Glintcoins)[] rewards = [(1, 1), (3, 1), (6, 2), (10, 3), (15, 5)];

    public static int Levels => rewards.Length;

    public static int MaxFriends => rewards[^1].Friends;

    /// <summary>Pays the rewards that the manager has earned since the last call.</summary>
    public void PayEarned(Manager manager)
    {
        int friendCount = world.Friendships.FriendsOf(manager).Count;
        while (!HasAllRewards(manager) && friendCount >= rewards[manager.Friends.Rewards].Friends)
            PayNextReward(manager);
    }

    static bool HasAllRewards(Manager manager) => manager.Friends.Rewards >= rewards.Length;

    void PayNextReward(Manager manager)
    {
        var (friends, glintcoins) = rewards[manager.Friends.Rewards];
        world.Managers.Edit(manager).Friends.Rewards++;
        world.Bank.PayGlintcoins(manager, glintcoins, $"{Quantity.Of(friends, "friend")} on this server");
        // several rewards may be paid at once: the latest notice replaces the others, and names the total
        world.Notices.Withdraw(manager, PageNames.Friends);
        int total = rewards.Take(manager.Friends.Rewards).Sum(reward => reward.Glintcoins);
        world.Notices.Add(
            manager,
            $"The council has given you {Quantity.Of(total, "Glintcoin")} so far for your {Quantity.Of(friends, "friend")}!",
            PageNames.Friends
        );
    }

    /// <summary>
    /// Adds the number of friends to a page, and the next reward, unless the manager has had all of them.
    /// </summary>
    public void AddTo(FriendsPage page, Manager manager)
    {
        page.FriendCount = world.Friendships.FriendsOf(manager).Count;
        page.AwaitedFriendCount = world.FollowsOf[manager.Id].Count - page.FriendCount;
        if (HasAllRewards(manager))
            return;
        var (neededFriends, glintcoins) = rewards[manager.Friends.Rewards];
        page.NextRewardNumber = manager.Friends.Rewards + 1;
        page.NextRewardProgress = Math.Min(1, (float)page.FriendCount / neededFriends);
        page.NextRewardText =
            $"The council gives you {Quantity.Of(glintcoins, "Glintcoin")} for {Quantity.Of(neededFriends, "friend")}. "
            + "A friend is a manager you follow who follows you back.";
    }
}

/// <summary>Stores which rewards a manager has received for making friends.</summary>
sealed class FriendBook : IManagerData
{
    /// <summary>The number of rewards that the manager has received.</summary>
    public int Rewards;

    public IManagerData Import(ImportContext context) =>
        new FriendBook { Rewards = Math.Clamp(Rewards, 0, FriendRewards.Levels) };
}

sealed partial class Manager
{
    public FriendBook Friends = new();
}

sealed partial class World
{
    public FriendRewards FriendRewards => field ??= Component<FriendRewards>();
}
