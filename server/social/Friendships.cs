namespace Vantrel.Server;

/// <summary>
/// Stores which managers follow others. Two managers who follow each other are friends. Computer managers take a while
/// to decide whether to follow back. Now and then, they are the first to follow a manager whom they have played.
/// </summary>
sealed class Friendships(World world) : IScheduled, IDaily
{
    /// <summary>The chance on each in-game day that a computer manager starts to follow an active manager.</summary>
    const float FollowChance = .35f;

    /// <summary>Once a manager has this many followers, computer managers only follow them back.</summary>
    const int EnoughFollowers = 15;

    /// <summary>How many of the latest opponents may start to follow a manager.</summary>
    const int RecentOpponents = 15;

    /// <summary>
    /// The maximum number of suggested friends, and of those among them who are suggested because they are looking for
    /// a match.
    /// </summary>
    const int MaxSuggestions = 3000;
    const int MaxLookingForMatch = 15;

    /// <summary>
    /// The maximum number of new followers about whom a manager gets urgent notices before they open the inbox. On a large
    /// server, many people may follow them at once.
    /// </summary>
    const int MaxUrgent = 3;

    /// <summary>The maximum number of computer managers who are listed as waiting to be followed back.</summary>
    const int MaxWaiting = 2;

    /// <summary>The range of real seconds that a computer manager takes to decide whether to follow back.</summary>
    const int MinAnswerSeconds = 10;
    const int MaxAnswerSeconds = 50;

    List<Follow> UnansweredFollows => world.UnansweredFollows[true];

    public long Due => UnansweredFollows.Select(follow => follow.AnswerAt).DefaultIfEmpty(long.MaxValue).Min();

    public void Run() =>
        UnansweredFollows
            .Where(follow => follow.AnswerAt <= world.Now)
            .ForEachGuarded(Answer, follow => world.Follows.Edit(follow).AnswerAt = 0);

    public void PassDay()
    {
        foreach (var manager in world.Managers.Where(world.IsActive).ToList())
            if (world.FollowersOf[manager.Id].Count < EnoughFollowers && world.Dice.Chance(FollowChance))
                MakeOpponentFollow(manager);
    }

    public bool Follows(Manager manager, Manager other) =>
        world.FollowsOf[manager.Id].Exists(follow => follow.OtherId == other.Id);

    public bool AreFriends(Manager manager, Manager other) => Follows(manager, other) && Follows(other, manager);

    /// <summary>Whether a match is played by two human managers who are friends.</summary>
    public bool IsBetweenFriends(ClubMatch match) =>
        world.IsHumanClub(match.HomeId)
        && world.IsHumanClub(match.AwayId)
        && AreFriends(world.ManagerOf(match.HomeId), world.ManagerOf(match.AwayId));

    /// <summary>Returns the manager's friends.</summary>
    public List<Manager> FriendsOf(Manager manager)
    {
        var followerIds = world.FollowersOf[manager.Id].Select(follow => follow.ManagerId).ToHashSet();
        var mutualFollows = world.FollowsOf[manager.Id].FindAll(follow => followerIds.Contains(follow.OtherId));
        return mutualFollows.ConvertAll(follow => world.Managers[follow.OtherId]);
    }

    /// <summary>
    /// Returns the followers whom the manager doesn't follow back yet: human managers first, then the latest computer
    /// managers.
    /// </summary>
    public List<Manager> WaitingFollowersOf(Manager manager)
    {
        var waiting = world
            .FollowersOf[manager.Id]
            .Select(follow => world.Managers[follow.ManagerId])
            .Where(other => !Follows(manager, other))
            .ToList();
        var people = waiting.Where(other => !other.IsComputer);
        var latestComputers = waiting.Where(other => other.IsComputer).Reverse().Take(MaxWaiting);
        return [.. people, .. latestComputers];
    }

    /// <summary>
    /// Returns a task about a human manager who is waiting to be followed back. Null once the notice about them has
    /// been read.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        var follower = WaitingFollowersOf(manager)
            .Find(other =>
                !other.IsComputer && world.Notices.UnreadOf(manager, PageNames.Team, other.ClubId).Count > 0
            );
        if (follower == null)
            return null;
        return new()
        {
            Type = "FOLLOWER",
            Title = $"{follower.Name} wants to be your friend",
            IconPath = "LevelUp/players",
            PageName = PageNames.Team,
            PageArguments = PageArguments.OfId(follower.ClubId),
        };
    }

    /// <summary>Leaves out the manager, those whom they already follow, and blocked ones.</summary>
    IEnumerable<Manager> SelectStrangers(IEnumerable<Manager> others, Manager manager)
    {
        var followedIds = world.FollowsOf[manager.Id].Select(follow => follow.OtherId).ToHashSet();
        return others
            .Where(other => other != manager && !followedIds.Contains(other.Id))
            .Where(other => !world.Blocks.AnyBetween(manager, other));
    }

    /// <summary>
    /// Returns the friends of friends whom the manager doesn't follow yet, with the number of mutual friends, highest
    /// first.
    /// </summary>
    public List<(Manager Manager, int MutualFriends)> FriendsOfFriends(Manager manager)
    {
        var acquaintances = FriendsOf(manager).SelectMany(AcquaintancesOf);
        return
        [
            .. SelectStrangers(acquaintances, manager)
                .GroupBy(stranger => stranger)
                .Select(group => (Manager: group.Key, MutualFriends: group.Count()))
                .OrderByDescending(stranger => stranger.MutualFriends),
        ];
    }

    /// <summary>
    /// Returns a manager's friends. For a computer manager, these include the members of the same alliance, and all
    /// computer managers of the same league with the same personality.
    /// </summary>
    IEnumerable<Manager> AcquaintancesOf(Manager manager)
    {
        var friends = FriendsOf(manager);
        if (!manager.IsComputer)
            return friends;
        var partners = world.Alliances.AllianceOf(manager) is { } alliance ? world.Alliances.ManagersOf(alliance) : [];
        var rivals = world.LeagueOf(manager)?.Table.Select(standing => world.ManagerOf(standing.ClubId)) ?? [];
        var similarRivals = rivals.Where(other =>
            other.IsComputer && Personalities.Of(other) == Personalities.Of(manager)
        );
        return friends.Concat(partners).Concat(similarRivals).Distinct();
    }

    /// <summary>
    /// Returns managers whom the given one might want to follow: followers, the human managers of this server,
    /// opponents, managers of the same league, friends of friends, and managers who are looking for a match.
    /// </summary>
    public List<Manager> SuggestFriends(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var followers = world.FollowersOf[manager.Id].Select(follow => world.Managers[follow.ManagerId]);
        var people = world
            .Managers.Where(other => !other.IsComputer && other.ClubId != 0)
            .OrderByDescending(other => other.SeenAt);
        var friendsOfFriends = FriendsOfFriends(manager).Select(friend => friend.Manager);
        var lookingForMatch = world
            .PlayNowPool.Members.OrderBy(other => Math.Abs(world.Clubs[other.ClubId].Rating - club.Rating))
            .Take(MaxLookingForMatch);
        var everybody = followers
            .Concat(people)
            .Concat(RivalsOf(manager))
            .Concat(friendsOfFriends)
            .Concat(lookingForMatch)
            .Distinct();
        return [.. SelectStrangers(everybody, manager).Take(MaxSuggestions)];
    }

    /// <summary>The managers of recent opponents, and those of the same league.</summary>
    IEnumerable<Manager> RivalsOf(Manager manager)
    {
        var opponentIds = OpponentsOf(world.Clubs[manager.ClubId]);
        var leagueClubIds = world.LeagueOf(manager)?.Table.Select(standing => standing.ClubId) ?? [];
        return opponentIds.Concat(leagueClubIds).Where(id => world.Clubs.Find(id) != null).Select(world.ManagerOf);
    }

    IEnumerable<int> OpponentsOf(Club club) =>
        world.MatchesPlayedBy(club.Id).Select(match => match.OpponentOf(club.Id));

    /// <returns>The message for the manager.</returns>
    public string Follow(Manager manager, Manager other)
    {
        if (manager == other)
            throw new Refusal("This is your own club.");
        world.Blocks.EnsureNotBlocked(manager, other);
        if (Follows(manager, other))
            return $"You already follow {other.Name}.";
        var follow = world.Follows.Add(new() { ManagerId = manager.Id, OtherId = other.Id });
        if (Follows(other, manager))
        {
            OnFollowedBack(manager, other);
            return $"You and {other.Name} are friends now!";
        }
        if (other.IsComputer)
            follow.AnswerAt = world.Clock.TimeAfter(world.Dice.Next(MinAnswerSeconds, MaxAnswerSeconds));
        NotifyOfFollower(other, manager);
        return $"You now follow {other.Name}.";
    }

    /// <summary>Called when a manager has followed somebody back, so that the two are friends now.</summary>
    void OnFollowedBack(Manager manager, Manager friend)
    {
        // a computer manager who follows back sends a chat message instead of a notice
        if (!manager.IsComputer)
            AddNoticeOnce(friend, $"You and {manager.Name} are friends now!", manager);
        world.Notices.RemoveByMessage(manager, FormatRequest(friend));
        OnBecameFriends(manager, friend);
    }

    /// <summary>
    /// Tells a manager about a new follower. The notice is urgent if a human manager is waiting to be followed back, up
    /// to <see cref="MaxUrgent"/>. Computer managers don't mind waiting.
    /// </summary>
    void NotifyOfFollower(Manager manager, Manager follower)
    {
        if (follower.IsComputer)
        {
            AddNoticeOnce(manager, $"{follower.Name} now follows you.", follower);
            return;
        }
        int newFromPeople = world
            .Notices.NewOf(manager)
            .Count(notice => notice.Page == PageNames.Team && world.IsHumanClub(notice.PageId));
        long urgentUntil = newFromPeople < MaxUrgent ? world.Now + WorldClock.Day : 0;
        AddNoticeOnce(manager, FormatRequest(follower), follower, urgentUntil);
    }

    /// <summary>
    /// Adds a notice that leads to the club of a follower, unless the same notice is already in the inbox.
    /// </summary>
    void AddNoticeOnce(Manager reader, string news, Manager follower, long urgentUntil = 0)
    {
        if (!world.InboxOf[reader.Id].Exists(notice => notice.Message == news))
            world.Notices.Add(reader, news, PageNames.Team, follower.ClubId, urgentUntil: urgentUntil);
    }

    static string FormatRequest(Manager follower) =>
        $"{follower.Name} now follows you. Follow back, and you're friends!";

    /// <summary>
    /// Makes two managers friends if they are friends on a social network to which both have connected their accounts.
    /// </summary>
    /// <returns>Whether they weren't friends yet.</returns>
    public bool MakeFriends(Manager manager, Manager other, string network)
    {
        if (manager == other || AreFriends(manager, other) || world.Blocks.AnyBetween(manager, other))
            return false;
        if (!Follows(manager, other))
            world.Follows.Add(new() { ManagerId = manager.Id, OtherId = other.Id });
        if (!Follows(other, manager))
            world.Follows.Add(new() { ManagerId = other.Id, OtherId = manager.Id });
        world.Notices.Add(
            other,
            $"{manager.Name} is your friend on {network}, and plays here too!",
            PageNames.Team,
            manager.ClubId
        );
        OnBecameFriends(manager, other);
        return true;
    }

    /// <summary>Pays the rewards for a new friendship, and tells each of the two about the other's alliance.</summary>
    void OnBecameFriends(Manager manager, Manager other)
    {
        OnNewFriend(manager, other);
        OnNewFriend(other, manager);
    }

    void OnNewFriend(Manager manager, Manager newFriend)
    {
        if (manager.IsComputer)
            return;
        world.FriendRewards.PayEarned(manager);
        world.AllianceAdmissions.InviteToFriendsAlliance(manager, newFriend);
    }

    public void Unfollow(Manager manager, Manager other)
    {
        foreach (var follow in world.FollowsOf[manager.Id].Where(follow => follow.OtherId == other.Id))
            world.Follows.Remove(follow);
    }

    void Answer(Follow follow)
    {
        world.Follows.Edit(follow).AnswerAt = 0;
        Manager asked = world.Managers[follow.OtherId];
        Manager asker = world.Managers[follow.ManagerId];
        if (Follows(asked, asker) || !Personalities.Likes(asked, asker))
            return;
        Follow(asked, asker);
        world.SmallTalk.PlanFriendMessage(asked, asker);
    }

    /// <summary>Picks a computer manager from the recent opponents, who then follows the given manager.</summary>
    void MakeOpponentFollow(Manager manager)
    {
        var opponentIds = OpponentsOf(world.Clubs[manager.ClubId]).Distinct().Take(RecentOpponents);
        var candidates = opponentIds.Select(world.ManagerOf).Where(other => WantsToFollow(other, manager)).ToList();
        if (candidates.Count > 0)
            Follow(world.Dice.Pick(candidates), manager);
    }

    bool WantsToFollow(Manager computer, Manager manager) =>
        computer.IsComputer
        && !Follows(computer, manager)
        && !world.Blocks.AnyBetween(manager, computer)
        && Personalities.Likes(computer, manager);
}

sealed class Follow : Entity
{
    public int ManagerId,
        OtherId;

    /// <summary>
    /// When a computer manager decides whether to follow back, on the world's clock, or 0 if there is nothing to
    /// decide.
    /// </summary>
    public long AnswerAt;
}

sealed partial class World
{
    public Table<Follow> Follows => field ??= Table<Follow>();
    public Index<int, Follow> FollowsOf => field ??= Follows.IndexBy(follow => follow.ManagerId);
    public Index<int, Follow> FollowersOf => field ??= Follows.IndexBy(follow => follow.OtherId);
    public Index<bool, Follow> UnansweredFollows => field ??= Follows.IndexBy(follow => follow.AnswerAt > 0);
    public Friendships Friendships => field ??= Component<Friendships>();
}
