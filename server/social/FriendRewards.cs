namespace Vantrel.Server;

/// <summary>Rewards managers with Glintcoins when they reach certain numbers of friends for the first time.</summary>
sealed class FriendRewards(World world)
{
    static readonly (int Friends, int Glintcoins)[] all = [(1, 1), (3, 1), (6, 2), (10, 3), (15, 5)];

    public static int Levels => all.Length;

    public static int MaxFriends => all[^1].Friends;

    public void Pay(Manager manager)
    {
        while (
            manager.Friends.Rewards < all.Length
            && world.Friendships.Of(manager).Count >= all[manager.Friends.Rewards].Friends
        )
        {
            var (friends, glintcoins) = all[world.Managers.Edit(manager).Friends.Rewards++];
            world.Bank.PayGlintcoins(manager, glintcoins, $"{Quantity.Of(friends, "friend")} on this server");
            // several rewards may be paid at once: the latest notice replaces the others, and names the total
            world.Notices.Withdraw(manager, PageNames.Friends);
            string paid = Quantity.Of(all.Take(manager.Friends.Rewards).Sum(reward => reward.Glintcoins), "Glintcoin");
            world.Notices.Add(
                manager,
                $"The council has given you {paid} so far for your {Quantity.Of(friends, "friend")} here!",
                PageNames.Friends
            );
        }
    }

    /// <summary>Adds the next reward to a page, unless the manager has had all of them.</summary>
    public void AddTo(FriendsPage page, Manager manager)
    {
        int friends = page.FriendCount = world.Friendships.Of(manager).Count;
        page.AwaitedFriendCount = world.FollowsOf[manager.Id].Count - friends;
        if (manager.Friends.Rewards == all.Length)
            return;
        var (wanted, glintcoins) = all[manager.Friends.Rewards];
        page.NextRewardNumber = manager.Friends.Rewards + 1;
        page.NextRewardProgress = Math.Min(1, (float)friends / wanted);
        page.NextRewardText =
            $"The council gives you {Quantity.Of(glintcoins, "Glintcoin")} for {Quantity.Of(wanted, "friend")}. A friend is a manager you follow who "
            + "follows you back.";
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
