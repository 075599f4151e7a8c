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

    const int MaxSuggestions = 3000;

    /// <summary>The maximum number of computer managers who are listed as waiting to be followed back.</summary>
    const int MaxWaiting = 2;

    /// <summary>The range of real seconds that a computer manager takes to decide whether to follow back.</summary>
    const int MinAnswerSeconds = 10;
    const int MaxAnswerSeconds = 50;

    public long Due =>
        world.UnansweredFollows[true].Select(follow => follow.AnswerAt).DefaultIfEmpty(long.MaxValue).Min();

    public void Run()
    {
        foreach (var follow in world.UnansweredFollows[true].Where(follow => follow.AnswerAt <= world.Now))
            Answer(follow);
    }

    public void PassDay()
    {
        foreach (var manager in world.Managers.Where(world.IsActive).ToList())
            if (world.FollowersOf[manager.Id].Count < EnoughFollowers && world.Dice.Chance(FollowChance))
                MakeOpponentFollow(manager);
    }

    public bool Follows(Manager manager, Manager other) =>
        world.FollowsOf[manager.Id].Exists(follow => follow.OtherId == other.Id);

    public bool AreFriends(Manager one, Manager other) => Follows(one, other) && Follows(other, one);

    /// <summary>Whether a match is played by two human managers who are friends.</summary>
    public bool IsBetweenFriends(ClubMatch match) =>
        world.IsHumanClub(match.HomeId)
        && world.IsHumanClub(match.AwayId)
        && AreFriends(world.ManagerOf(match.HomeId), world.ManagerOf(match.AwayId));

    /// <summary>Returns the manager's friends.</summary>
    public List<Manager> Of(Manager manager)
    {
        var followers = world.FollowersOf[manager.Id].Select(follow => follow.ManagerId).ToHashSet();
        return
        [
            .. world
                .FollowsOf[manager.Id]
                .Where(follow => followers.Contains(follow.OtherId))
                .Select(follow => world.Managers[follow.OtherId]),
        ];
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
            .ToLookup(other => other.IsComputer);
        return [.. waiting[false], .. waiting[true].Reverse().Take(MaxWaiting)];
    }

    /// <summary>
    /// Returns a task about a human manager who is waiting to be followed back. Null once the notice about them has
    /// been read.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager) =>
        WaitingFollowersOf(manager)
            .Find(other => !other.IsComputer && world.Notices.UnreadOf(manager, PageNames.Team, other.ClubId).Count > 0)
            is not { } follower
            ? null
            : new()
            {
                Type = "FOLLOWER",
                Title = $"{follower.Name} wants to be your friend",
                IconPath = "LevelUp/players",
                PageName = PageNames.Team,
                PageArguments = PageArguments.OfId(follower.ClubId),
            };

    /// <summary>Returns the IDs of the managers whom a manager follows, and the manager's own ID.</summary>
    HashSet<int> FollowedBy(Manager manager) =>
        [.. world.FollowsOf[manager.Id].Select(follow => follow.OtherId), manager.Id];

    /// <summary>
    /// Returns the friends of friends whom the manager doesn't follow yet, with the number of mutual friends, highest
    /// first.
    /// </summary>
    public List<(Manager Manager, int Mutual)> FriendsOfFriends(Manager manager)
    {
        var known = FollowedBy(manager);
        return
        [
            .. Of(manager)
                .SelectMany(KnownTo)
                .Where(other => !known.Contains(other.Id) && !world.Blocks.AnyBetween(manager, other))
                .GroupBy(other => other)
                .Select(group => (group.Key, group.Count()))
                .OrderByDescending(one => one.Item2),
        ];
    }

    /// <summary>
    /// Returns a manager's friends. For a computer manager, these include the members of the same alliance, and all
    /// computer managers of the same league with the same personality.
    /// </summary>
    IEnumerable<Manager> KnownTo(Manager manager)
    {
        if (!manager.IsComputer)
            return Of(manager);
        var partners = world.Alliances.Of(manager) is { } alliance ? world.Alliances.ManagersOf(alliance) : [];
        var rivals = world
            .LeagueOf(manager)
            ?.Table.Select(standing => world.ManagerOf(standing.ClubId))
            .Where(other => other.IsComputer && Personalities.Of(other) == Personalities.Of(manager))
            ?? [];
        return Of(manager).Concat(partners).Concat(rivals).Distinct();
    }

    /// <summary>
    /// Returns managers whom the given one might want to follow: followers, the human managers of this server,
    /// opponents, managers of the same league, friends of friends, and managers who are looking for a match.
    /// </summary>
    public List<Manager> SuggestFriends(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var known = FollowedBy(manager);
        var league = world.Leagues.Find(club.LeagueId)?.Table.Select(standing => standing.ClubId) ?? [];
        return
        [
            .. world
                .FollowersOf[manager.Id]
                .Select(follow => world.Managers[follow.ManagerId])
                .Concat(
                    world
                        .Managers.Where(other => !other.IsComputer && other.ClubId != 0)
                        .OrderByDescending(other => other.SeenAt)
                )
                .Concat(
                    OpponentsOf(club).Concat(league).Where(id => world.Clubs.Find(id) != null).Select(world.ManagerOf)
                )
                .Concat(FriendsOfFriends(manager).Select(one => one.Manager))
                .Concat(
                    world
                        .PlayNowPool.Members.OrderBy(other => Math.Abs(world.Clubs[other.ClubId].Rating - club.Rating))
                        .Take(EnoughFollowers)
                )
                .Distinct()
                .Where(other => !known.Contains(other.Id) && !world.Blocks.AnyBetween(manager, other))
                .Take(MaxSuggestions),
        ];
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
        bool isAnswer = Follows(other, manager);
        var follow = world.Follows.Add(new() { ManagerId = manager.Id, OtherId = other.Id });
        if (other.IsComputer && !isAnswer)
            follow.AnswerAt = world.Clock.TimeAfter(world.Dice.Next(MinAnswerSeconds, MaxAnswerSeconds));
        // the notice is urgent if a human manager is waiting to be followed back. Computer managers don't mind waiting
        bool waits = !isAnswer && !manager.IsComputer;
        string news =
            isAnswer ? $"You and {manager.Name} are friends now!"
            : waits ? FormatNotice(manager)
            : $"{manager.Name} now follows you.";
        // a computer manager who follows back sends a chat message instead of a notice. A notice that is already in the
        // inbox isn't repeated
        if (!(isAnswer && manager.IsComputer) && !world.InboxOf[other.Id].Exists(notice => notice.Message == news))
            world.Notices.Add(
                other,
                news,
                PageNames.Team,
                manager.ClubId,
                urgentUntil: waits ? world.Now + WorldClock.Day : 0
            );
        if (isAnswer)
        {
            world.Notices.RemoveByMessage(manager, FormatNotice(other));
            OnBecameFriends(manager, other);
        }
        return isAnswer ? $"You and {other.Name} are friends now!" : $"You now follow {other.Name}.";
    }

    static string FormatNotice(Manager follower) =>
        $"{follower.Name} now follows you. Follow back, and you're friends!";

    /// <summary>
    /// Makes two managers friends if they are friends on a social network to which both have connected their accounts.
    /// </summary>
    /// <returns>Whether they weren't friends yet.</returns>
    public bool MakeFriends(Manager manager, Manager other, string network)
    {
        if (manager == other || AreFriends(manager, other) || world.Blocks.AnyBetween(manager, other))
            return false;
        foreach (var (one, friend) in new[] { (manager, other), (other, manager) })
            if (!Follows(one, friend))
                world.Follows.Add(new() { ManagerId = one.Id, OtherId = friend.Id });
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
    void OnBecameFriends(Manager one, Manager other)
    {
        foreach (var (friend, newFriend) in new[] { (one, other), (other, one) }.Where(pair => !pair.Item1.IsComputer))
        {
            world.FriendRewards.Pay(friend);
            world.AllianceAdmissions.InviteToFriendsAlliance(friend, newFriend);
        }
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
        var met = OpponentsOf(world.Clubs[manager.ClubId])
            .Distinct()
            .Take(EnoughFollowers)
            .Select(world.ManagerOf)
            .Where(other =>
                other.IsComputer
                && !Follows(other, manager)
                && !world.Blocks.AnyBetween(manager, other)
                && Personalities.Likes(other, manager)
            )
            .ToList();
        if (met.Count > 0)
            Follow(world.Dice.Pick(met), manager);
    }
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
