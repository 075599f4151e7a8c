namespace Vantrel.Server;

/// <summary>
/// A group of managers who play together. Its points and its level aren't stored: the points are the sum of its current
/// members' points, and the level follows from them.
/// </summary>
sealed class Alliance : Entity
{
    public const int FirstChatBox = 50_000_000;

    public string Name = "";
    public string Motto = "";

    /// <summary>
    /// The IDs of the managers who lead the alliance. <see cref="CofounderId"/> is 0 if there is none.
    /// </summary>
    public int FounderId,
        CofounderId;

    /// <summary>Whether anybody can join. Otherwise the founders decide.</summary>
    public bool IsOpen;

    /// <summary>The latest events, the oldest first.</summary>
    public List<AllianceLogEntry> Log = [];

    public int ChatBox => FirstChatBox + Id;

    /// <summary>
    /// Whether the manager is the founder or the co-founder. Both can make decisions for the alliance.
    /// </summary>
    public bool IsLedBy(Manager manager) => manager.Id == FounderId || manager.Id == CofounderId;
}

[StoredAs("AllianceLine")]
sealed class AllianceLogEntry
{
    /// <summary>The change in the alliance's points that the event has caused; 0 for none.</summary>
    public int Points;
    public string Text = "";

    /// <summary>When the event happened, in world time.</summary>
    public long At;
}

[StoredAs("Membership")]
sealed class AllianceMembership : Entity
{
    public int AllianceId,
        ManagerId;

    /// <summary>The points that the manager has contributed since joining.</summary>
    public int Points;
}

/// <summary>A manager's request to join an alliance.</summary>
sealed class JoinRequest : Entity
{
    public int AllianceId,
        ManagerId;

    /// <summary>When the request was made, in world time.</summary>
    public long At;

    /// <summary>
    /// When the founder, a computer manager, will answer the request, in world time. 0 if the founder is human.
    /// </summary>
    public long AnswerAt;
}

/// <summary>
/// Keeps a manager from rejoining an alliance for a while after they have left it. Also keeps out computer managers
/// whose request to join was unsuccessful.
/// </summary>
[StoredAs("Farewell")]
sealed class JoinBan : Entity
{
    public int AllianceId,
        ManagerId;

    /// <summary>The end of the ban, in world time.</summary>
    public long Until;
}

sealed partial class World
{
    public Table<Alliance> AllianceTable => field ??= Table<Alliance>();
    public Table<AllianceMembership> AllianceMemberships => field ??= Table<AllianceMembership>();
    public Index<int, AllianceMembership> MembersIn =>
        field ??= AllianceMemberships.IndexBy(membership => membership.AllianceId);
    public Index<int, AllianceMembership> AllianceMembershipOf =>
        field ??= AllianceMemberships.IndexBy(membership => membership.ManagerId);
    public Table<JoinRequest> JoinRequests => field ??= Table<JoinRequest>();
    public Index<int, JoinRequest> JoinRequestsTo => field ??= JoinRequests.IndexBy(request => request.AllianceId);
    public Index<int, JoinRequest> JoinRequestsOf => field ??= JoinRequests.IndexBy(request => request.ManagerId);
    public Table<JoinBan> JoinBans => field ??= Table<JoinBan>();
    public Index<int, JoinBan> JoinBansOf => field ??= JoinBans.IndexBy(ban => ban.ManagerId);
}
