namespace Vantrel.Server;

/// <summary>
/// Managers who play together. Its points are what those have brought who are in it now, and its level follows from them, so neither
/// is stored: whoever leaves takes his along.
/// </summary>
sealed class Alliance : Entity
{
    public const int FirstChatBox = 50_000_000;

    public string Name = "", Motto = "";

    /// <summary>Managers; 0: nobody helps to lead.</summary>
    public int FounderId, CofounderId;

    /// <summary>Whoever comes is in. Else the founders decide.</summary>
    public bool IsOpen;

    /// <summary>What has happened lately, the oldest first.</summary>
    public List<AllianceLine> Log = [];

    public int ChatBox => FirstChatBox + Id;

    /// <summary>Whether the manager may decide for it.</summary>
    public bool IsLedBy(Manager manager) => manager.Id == FounderId || manager.Id == CofounderId;
}

sealed class AllianceLine
{
    /// <summary>Won or lost by it; 0: it is only told.</summary>
    public int Points;
    public string Text = "";

    /// <summary>On the world's clock.</summary>
    public long At;
}

sealed class Membership : Entity
{
    public int AllianceId, ManagerId;

    /// <summary>What he has brought since he came.</summary>
    public int Points;
}

/// <summary>A manager asks to be let in.</summary>
sealed class JoinRequest : Entity
{
    public int AllianceId, ManagerId;

    /// <summary>On the world's clock.</summary>
    public long At;

    /// <summary>When a founder who is a computer manager decides, on the world's clock; 0: people do.</summary>
    public long AnswerAt;
}

/// <summary>A manager has left an alliance, or waited at its door in vain, and doesn't come in for a while.</summary>
sealed class Farewell : Entity
{
    public int AllianceId, ManagerId;

    /// <summary>On the world's clock.</summary>
    public long Until;
}

sealed partial class World
{
    public Table<Alliance> AllianceTable => field ??= Table<Alliance>();
    public Table<Membership> Memberships => field ??= Table<Membership>();
    public Index<int, Membership> MembersIn => field ??= Memberships.By(membership => membership.AllianceId);
    public Index<int, Membership> MembershipOf => field ??= Memberships.By(membership => membership.ManagerId);
    public Table<JoinRequest> JoinRequests => field ??= Table<JoinRequest>();
    public Index<int, JoinRequest> JoinRequestsTo => field ??= JoinRequests.By(request => request.AllianceId);
    public Index<int, JoinRequest> JoinRequestsOf => field ??= JoinRequests.By(request => request.ManagerId);
    public Table<Farewell> Farewells => field ??= Table<Farewell>();
    public Index<int, Farewell> FarewellsOf => field ??= Farewells.By(farewell => farewell.ManagerId);
}
