namespace Vantrel.Server;

/// <summary>
/// Gives every manager a private room that only their own games can enter. The games are notified at once when any of
/// the manager's data has changed, no matter who changed it.
/// </summary>
sealed class ManagerUpdates : IRooms
{
    readonly World world;

    /// <summary>
    /// The IDs of managers whose data has been stored since the last call of <see cref="SendChanges"/>.
    /// </summary>
    HashSet<int> changed = [];

    public ManagerUpdates(World world)
    {
        this.world = world;
        foreach (var table in world.Tables)
            FollowOwners(table);
        world.Managers.Stored += OnManagerStored;
        world.Follows.Stored += follow => changed.Add(follow.OtherId);
        world.BlockTable.Stored += block => changed.Add(block.OtherId);
        world.PointsRequests.Stored += request => changed.Add(request.AskedId);
        world.LeagueSwapRequestTable.Stored += request => changed.Add(request.AskedId);
        world.ChatMessages.Stored += OnMessageStored;
        world.ClubChallenges.Stored += challenge => MarkChanged(challenge.ChallengerId, challenge.ChallengedId);
        world.Matches.Stored += OnMatchStored;
        // a change to a league, such as a result in the playoffs, concerns all of its clubs
        world.Leagues.Stored += league => MarkChanged([.. league.Table.Select(standing => standing.ClubId)]);
        world.AllianceMemberships.Stored += member => MarkAllianceChanged(member.AllianceId);
        world.AllianceTable.Stored += alliance => MarkAllianceChanged(alliance.Id);
        world.JoinRequests.Stored += request => MarkAllianceChanged(request.AllianceId);
        world.LoanRequests.Stored += request => MarkAllianceChanged(request.AllianceId);
        world.CupEntries.Stored += OnEntryStored;
        world.CupTies.Stored += MarkAlliancesChanged;
    }

    void OnManagerStored(Manager manager)
    {
        changed.Add(manager.Id);
        world.Connections.CloseEndedSessions(manager);
    }

    void OnMessageStored(ChatMessage message)
    {
        if (world.Chats.ConversationOf(message.Box) is { } conversation)
            changed.UnionWith([conversation.FirstId, conversation.SecondId]);
        else if (world.Chats.AllianceOf(message.Box) is { } alliance)
            MarkAllianceChanged(alliance.Id);
    }

    void OnMatchStored(ClubMatch match)
    {
        MarkChanged(match.HomeId, match.AwayId);
        // every match on an alliance's match day also changes the number of matches left, which all members see
        if (world.CupTies.Find(match.TieId) is { } tie)
            MarkAlliancesChanged(tie);
    }

    void OnEntryStored(CupEntry entry)
    {
        MarkAllianceChanged(entry.AllianceId);
        // while a cup is open for entries, every club that has entered sees the list of the others
        if (world.Cups.Find(entry.CupId) is { IsOpen: true })
            MarkChanged([.. world.EntriesIn[entry.CupId].Select(other => other.ClubId)]);
    }

    /// <summary>
    /// If the entities of a table have a ManagerId or a ClubId, a change to them counts as a change to that manager's
    /// data.
    /// </summary>
    void FollowOwners(ITable table)
    {
        if (table.EntityType.GetField(nameof(Club.ManagerId)) is { } managerId)
            table.OnStored(entity => changed.Add((int)managerId.GetValue(entity)!));
        else if (table.EntityType.GetField(nameof(Manager.ClubId)) is { } clubId)
            table.OnStored(entity => MarkChanged((int)clubId.GetValue(entity)!));
    }

    /// <summary>Notes that something about these clubs has changed. IDs without a club are ignored.</summary>
    public void MarkChanged(params int[] clubIds) =>
        changed.UnionWith(clubIds.Select(world.Clubs.Find).OfType<Club>().Select(club => club.ManagerId));

    void MarkAlliancesChanged(CupTie tie)
    {
        foreach (int entryId in new[] { tie.HomeId, tie.AwayId })
            if (world.CupEntries.Find(entryId) is { } entry)
                MarkAllianceChanged(entry.AllianceId);
    }

    void MarkAllianceChanged(int allianceId) =>
        changed.UnionWith(world.MembersIn[allianceId].Select(member => member.ManagerId));

    string IRooms.Kind => Rooms.Managers;

    void IRooms.Enter(Manager manager, int id)
    {
        if (id != manager.Id)
            throw new Refusal("This room belongs to somebody else.");
    }

    /// <summary>
    /// Notes that the manager is active, or has closed the game. When the manager comes online or goes offline, friends
    /// are notified, and so is everybody who is looking at the T20 pool if the manager is in it.
    /// </summary>
    public void UpdatePresence(Manager manager, bool hasClosedGame = false)
    {
        bool wasOnline = manager.IsOnline(world.Clock.Unix);
        bool wasInPool = world.PlayNowPool.Has(manager);
        manager.SeenAt = world.Clock.Unix;
        manager.HasClosedGame = hasClosedGame;
        if (manager.IsOnline(world.Clock.Unix) != wasOnline)
            changed.UnionWith(world.Friendships.FriendsOf(manager).Select(friend => friend.Id));
        if (world.PlayNowPool.Has(manager) != wasInPool)
            world.PlayNowPool.NotifyPoolChanged();
    }

    /// <param name="requestToken">The token of the session whose request made the changes. The game with this session
    /// gets the changes in the response, so it isn't notified. Empty if there was no request.</param>
    /// <returns>The IDs of the managers whose data has changed.</returns>
    public IReadOnlySet<int> SendChanges(string requestToken)
    {
        if (changed.Count == 0)
            return changed;
        string session = Session.HashOf(requestToken);
        foreach (int id in changed)
            world.Connections.Publish(
                Rooms.OfManager(id),
                () => new() { CurrentUserData = ManagerSummaries.Create(world.Managers[id], world) },
                connection => connection.Session != session
            );
        var notified = changed;
        changed = [];
        return notified;
    }
}

sealed partial class World
{
    public ManagerUpdates ManagerUpdates => field ??= Component<ManagerUpdates>();
}
