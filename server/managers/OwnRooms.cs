namespace Vantrel.Server;

/// <summary>
/// Every manager has a room for himself, in which only his games listen: they hear there at once when something of his has changed, whoever
/// has changed it.
/// </summary>
sealed class OwnRooms : IRooms
{
    readonly World world;

    /// <summary>Managers of whom something has been stored since the last time.</summary>
    HashSet<int> changed = [];

    public OwnRooms(World world)
    {
        this.world = world;
        // whatever names its manager or its club is his
        foreach (var table in world.Tables)
            if (table.Kind.GetField(nameof(Club.ManagerId)) is { } manager) table.Follow(entity => changed.Add((int)manager.GetValue(entity)!));
            else if (table.Kind.GetField(nameof(Manager.ClubId)) is { } club) table.Follow(entity => Change((int)club.GetValue(entity)!));
        world.Managers.Stored += manager =>
        {
            changed.Add(manager.Id);
            world.Lines.EndSessionsOf(manager);
        };
        world.Follows.Stored += follow => changed.Add(follow.OtherId);
        world.BlockTable.Stored += block => changed.Add(block.OtherId);
        world.PointsRequests.Stored += request => changed.Add(request.AskedId);
        world.PlaceRequestTable.Stored += request => changed.Add(request.AskedId);
        world.ChatMessages.Stored += message =>
        {
            if (world.Chats.ConversationOf(message.Box) is { } conversation) changed.UnionWith([conversation.FirstId, conversation.SecondId]);
            else if (world.Chats.AllianceOf(message.Box) is { } alliance) ChangeMembers(alliance.Id);
        };
        world.ClubChallenges.Stored += challenge => Change(challenge.ChallengerId, challenge.ChallengedId);
        world.Matches.Stored += match =>
        {
            Change(match.HomeId, match.AwayId);
            // whoever wins a challenge of a match day, the alliance has one less
            if (world.CupTies.Find(match.TieId) is { } tie) ChangeSides(tie);
        };
        // play-offs are between others, too
        world.Leagues.Stored += league => Change([.. league.Table.Select(standing => standing.ClubId)]);
        world.Memberships.Stored += member => ChangeMembers(member.AllianceId);
        world.AllianceTable.Stored += alliance => ChangeMembers(alliance.Id);
        world.JoinRequests.Stored += request => ChangeMembers(request.AllianceId);
        world.LoanRequests.Stored += request => ChangeMembers(request.AllianceId);
        world.CupEntries.Stored += entry =>
        {
            ChangeAllies(entry);
            // whoever waits for the draw sees who comes
            if (world.Cups.Find(entry.CupId) is { IsOpen: true }) Change([.. world.EntriesIn[entry.CupId].Select(other => other.ClubId)]);
        };
        world.CupTies.Stored += ChangeSides;

        void ChangeSides(CupTie tie)
        {
            foreach (int id in new[] { tie.HomeId, tie.AwayId })
                if (world.CupEntries.Find(id) is { } entry) ChangeAllies(entry);
        }

        void ChangeAllies(CupEntry entry) => ChangeMembers(entry.AllianceId);

        void ChangeMembers(int allianceId) => changed.UnionWith(world.MembersIn[allianceId].Select(member => member.ManagerId));
    }

    /// <summary>Something that concerns some clubs isn't as it was. Where there is no such club, nobody hears of it.</summary>
    public void Change(params int[] clubs) => changed.UnionWith(clubs.Select(world.Clubs.Find).OfType<Club>().Select(club => club.ManagerId));

    string IRooms.Kind => Rooms.Managers;

    void IRooms.Enter(Manager manager, int id)
    {
        if (id != manager.Id) throw new Refusal("This room belongs to somebody else.");
    }

    /// <summary>The manager is there, or has closed his game. His friends see him come and go.</summary>
    public void See(Manager manager, bool leaves = false)
    {
        bool wasThere = manager.IsOnline(world.Clock.Unix);
        (manager.SeenAt, manager.HasLeft) = (world.Clock.Unix, leaves);
        if (manager.IsOnline(world.Clock.Unix) != wasThere) changed.UnionWith(world.Friendships.Of(manager).Select(friend => friend.Id));
    }

    /// <param name="asker">The token of whoever reads in his answer what he has changed; empty: it came about by itself.</param>
    /// <returns>The managers of whom something has changed.</returns>
    public IReadOnlySet<int> TellChanges(string asker)
    {
        if (changed.Count == 0) return changed;
        string session = Session.HashOf(asker);
        foreach (int id in changed)
            world.Lines.Tell(Rooms.OfManager(id), () => new() { CurrentUserData = Summaries.Create(world.Managers[id], world) },
                line => line.Session != session);
        var told = changed;
        changed = [];
        return told;
    }
}

sealed partial class World
{
    public OwnRooms OwnRooms => field ??= Part<OwnRooms>();
}
