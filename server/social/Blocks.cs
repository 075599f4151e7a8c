namespace Vantrel.Server;

/// <summary>
/// Stores which managers have blocked others. After a block, neither of the two can send the other requests or
/// messages.
/// </summary>
sealed class Blocks(World world)
{
    public bool HasBlocked(Manager manager, Manager other) => HasBlocked(manager.Id, other.Id);

    /// <summary>
    /// Takes IDs, because the other manager may no longer exist, or the messages may come from the server itself.
    /// </summary>
    public bool HasBlocked(int managerId, int otherId) =>
        world.BlocksOf[managerId].Exists(block => block.OtherId == otherId);

    public bool AnyBetween(Manager one, Manager other) => HasBlocked(one, other) || HasBlocked(other, one);

    /// <summary>Returns why a manager can't send requests to another, or an empty string if they can.</summary>
    public string WhyNotAsk(Manager manager, Manager other)
    {
        if (HasBlocked(manager, other))
            return $"You have blocked {other.Name}.";
        if (HasBlocked(other, manager))
            return $"{other.Name} doesn't want to hear from you.";
        return "";
    }

    /// <exception cref="Refusal">One of the two managers has blocked the other.</exception>
    public void EnsureNotBlocked(Manager manager, Manager other) => Refusal.ThrowIf(WhyNotAsk(manager, other));

    public void Add(Manager manager, Manager other)
    {
        if (manager == other)
            throw new Refusal("You can't block yourself.");
        if (HasBlocked(manager, other))
            return;
        world.BlockTable.Add(new() { ManagerId = manager.Id, OtherId = other.Id });
        world.Friendships.Unfollow(manager, other);
        WithdrawRequests(manager, other);
        world.Friendships.Unfollow(other, manager);
        WithdrawRequests(other, manager);
        foreach (var notice in world.InboxOf[manager.Id])
            if (LeadsTo(notice, other))
                world.Inbox.Remove(notice);
    }

    /// <summary>
    /// Whether a notice leads to a manager's club, to a chat with them, or to a forum post or press release of theirs.
    /// </summary>
    bool LeadsTo(Notice notice, Manager manager) =>
        notice.Page switch
        {
            PageNames.Team => notice.PageId == manager.ClubId,
            PageNames.Chats => world.Chats.ConversationOf(notice.PageId)?.Has(manager) == true,
            PageNames.ForumPost => world.ForumThreads.Find(notice.PageId)?.ManagerId == manager.Id,
            PageNames.PressRelease => world.PressStories.Find(notice.PageId)?.ManagerId == manager.Id,
            _ => false,
        };

    /// <summary>Withdraws all requests from one manager to another that haven't been answered.</summary>
    void WithdrawRequests(Manager asker, Manager asked)
    {
        foreach (var challenge in world.SentChallengesOf(asker.ClubId))
            if (challenge.ChallengedId == asked.ClubId)
                world.Challenges.RemoveRequest(challenge);
        foreach (var request in world.LeagueSwapRequestsTo[asked.Id])
            if (request.AskerId == asker.Id)
                world.LeagueSwapRequests.RemoveRequest(request);
        foreach (var request in world.PointsRequestsTo[asked.Id])
            if (request.AskerId == asker.Id)
                world.DonationRequests.RemoveRequest(request);
        foreach (var request in world.JoinRequestsOf[asker.Id])
            if (world.AllianceTable[request.AllianceId].FounderId == asked.Id)
                world.AllianceAdmissions.RemoveRequest(request);
    }

    public void Remove(Manager manager, Manager other)
    {
        foreach (var block in world.BlocksOf[manager.Id].Where(block => block.OtherId == other.Id))
            world.BlockTable.Remove(block);
    }
}

sealed class Block : Entity
{
    public int ManagerId,
        OtherId;
}

sealed partial class World
{
    public Table<Block> BlockTable => field ??= Table<Block>();
    public Index<int, Block> BlocksOf => field ??= BlockTable.IndexBy(block => block.ManagerId);
    public Blocks Blocks => field ??= Component<Blocks>();
}
