namespace Vantrel.Server;

/// <summary>
/// Decides who can join an alliance: anybody if it is open, otherwise invited managers and those whom the founders
/// accept.
/// </summary>
sealed class AllianceAdmissions(World world)
{
    const int RejoinDelay = 7 * WorldClock.Day;

    Alliances Alliances => world.Alliances;

    /// <summary>
    /// The reason why a manager can't join an alliance even with the founders' consent; empty if they can.
    /// </summary>
    public string WhyNotAdmit(Manager manager, Alliance alliance)
    {
        var own = Alliances.AllianceOf(manager);
        if (own == alliance)
            return "You're already a member.";
        if (own != null)
            return $"You're already in {own.Name}. Leave it first!";
        if (!Alliances.HasRoomFor(manager, alliance))
            return $"{alliance.Name} is full: {ClubRules.MaxAllianceMembers} members.";
        var ban = world.JoinBansOf[manager.Id].Find(ban => ban.AllianceId == alliance.Id && ban.Until > world.Now);
        if (ban != null)
            return $"You can rejoin {alliance.Name} in {Quantity.OfWait(world.Clock.SecondsTo(ban.Until))}.";
        return "";
    }

    public bool CanAdmit(Manager manager, Alliance alliance) => WhyNotAdmit(manager, alliance) == "";

    /// <summary>
    /// Like <see cref="WhyNotAdmit"/>, but also checks whether the manager and the founder have blocked each other.
    /// </summary>
    public string WhyNotJoin(Manager manager, Alliance alliance)
    {
        string whyNotAdmit = WhyNotAdmit(manager, alliance);
        return whyNotAdmit != "" ? whyNotAdmit : world.Blocks.WhyNotAsk(manager, world.Managers[alliance.FounderId]);
    }

    public bool CanJoin(Manager manager, Alliance alliance) => WhyNotJoin(manager, alliance) == "";

    /// <summary>Whether a human friend of the manager is a member.</summary>
    public bool HasFriendOf(Manager manager, Alliance alliance) =>
        Alliances
            .ManagersOf(alliance)
            .Any(member => !member.IsComputer && world.Friendships.AreFriends(manager, member));

    /// <summary>
    /// Whether the manager can join without the founder's consent, because they have been invited. Always false if the
    /// founder is human: the invitation came from another member, and human founders decide for themselves who joins.
    /// </summary>
    public bool IsInvited(Manager manager, Alliance alliance) =>
        manager.Alliances.InvitingAllianceId == alliance.Id && world.Managers[alliance.FounderId].IsComputer;

    /// <summary>
    /// Lets a manager join, if the alliance is open or has invited them. Otherwise stores a request to join.
    /// </summary>
    /// <returns>Whether the manager has joined.</returns>
    public bool JoinOrRequest(Manager manager, Alliance alliance)
    {
        Refusal.ThrowIf(WhyNotJoin(manager, alliance));
        bool needsConsent = !alliance.IsOpen && !IsInvited(manager, alliance);
        if (needsConsent)
        {
            AddRequest(manager, alliance);
            return false;
        }
        // an invitation can only be used once
        world.Managers.Edit(manager).Alliances.InvitingAllianceId = 0;
        Alliances.NotifyLeaders(alliance, $"{manager.Name} has joined {alliance.Name}.");
        Alliances.AddMember(alliance, manager);
        return true;
    }

    /// <summary>Whether the manager is waiting for the founders to answer their request to join.</summary>
    public bool HasRequested(Manager manager, Alliance alliance) =>
        world.JoinRequestsOf[manager.Id].Exists(request => request.AllianceId == alliance.Id);

    /// <summary>Stores a request to join, and tells the founders about it.</summary>
    void AddRequest(Manager manager, Alliance alliance)
    {
        if (HasRequested(manager, alliance))
            throw new Refusal("You've already asked to join. You'll get the answer in your inbox.");
        var founder = world.Managers[alliance.FounderId];
        world.JoinRequests.Add(
            new()
            {
                AllianceId = alliance.Id,
                ManagerId = manager.Id,
                At = world.Now,
                AnswerAt = founder.IsComputer ? world.AllianceSimulation.PickAnswerTime() : 0,
            }
        );
        long urgentUntil = manager.IsComputer ? 0 : world.Now + WorldClock.Day;
        Alliances.NotifyLeaders(alliance, FormatRequestNotice(manager, alliance), urgentUntil);
    }

    static string FormatRequestNotice(Manager manager, Alliance alliance) =>
        $"{manager.Name} would like to join {alliance.Name}.";

    /// <summary>Removes a request to join, and the founders' notices about it.</summary>
    public void RemoveRequest(JoinRequest request)
    {
        world.JoinRequests.Remove(request);
        var manager = world.Managers[request.ManagerId];
        var alliance = world.AllianceTable[request.AllianceId];
        foreach (var leader in Alliances.LeadersOf(alliance))
            world.Notices.RemoveByMessage(leader, FormatRequestNotice(manager, alliance));
    }

    public void RemoveRequestsOf(Manager manager)
    {
        // the index returns a copy of its list, which doesn't change when requests are removed
        foreach (var request in world.JoinRequestsOf[manager.Id])
            RemoveRequest(request);
    }

    /// <summary>The reason why the founders can't accept a request; empty if they can.</summary>
    public string WhyNotAccept(JoinRequest request)
    {
        var manager = world.Managers[request.ManagerId];
        var alliance = world.AllianceTable[request.AllianceId];
        if (CanAdmit(manager, alliance))
            return "";
        return Alliances.HasRoomFor(manager, alliance)
            ? $"{manager.Name} has found another alliance."
            : $"All {ClubRules.MaxAllianceMembers} places are taken.";
    }

    public void Accept(JoinRequest request)
    {
        Refusal.ThrowIf(WhyNotAccept(request));
        var manager = world.Managers[request.ManagerId];
        var alliance = world.AllianceTable[request.AllianceId];
        Alliances.AddMember(alliance, manager);
        // urgent, as the manager may be waiting for the answer
        world.Notices.Add(
            manager,
            $"Welcome to {alliance.Name}! You've been accepted.",
            PageNames.Alliance,
            urgentUntil: world.Now + WorldClock.Day
        );
    }

    /// <summary>Turns down a request to join, and tells the manager.</summary>
    /// <param name="why">The reason, worded to follow a colon. Empty if there is none.</param>
    public void Reject(JoinRequest request, string why = "")
    {
        RemoveRequest(request);
        var manager = world.Managers[request.ManagerId];
        var alliance = world.AllianceTable[request.AllianceId];
        // human managers can ask again immediately, but computer managers shouldn't pester the founders
        if (manager.IsComputer)
            AddJoinBan(manager, alliance);
        string ending = why == "" ? "." : $": {why}";
        world.Notices.Add(
            manager,
            $"{alliance.Name} can't accept you{ending}",
            PageNames.Alliance,
            alliance.Id,
            urgentUntil: world.Now + WorldClock.Day
        );
    }

    /// <summary>
    /// Invites a manager to a friend's alliance. Does nothing if the manager is already in an alliance or can't join
    /// this one, if either of the two is a computer manager, or if the manager's last invitation was to the same
    /// alliance.
    /// </summary>
    public void InviteToFriendsAlliance(Manager manager, Manager friend)
    {
        if (manager.IsComputer || friend.IsComputer)
            return;
        if (Alliances.AllianceOf(friend) is not { } alliance)
            return;
        bool isAlreadyInvited = manager.Alliances.InvitingAllianceId == alliance.Id;
        if (isAlreadyInvited || !CanJoin(manager, alliance))
            return;
        var invitations = world.Managers.Edit(manager).Alliances;
        invitations.UnseenInvitationId = alliance.Id;
        invitations.InvitingAllianceId = alliance.Id;
        world.Notices.Add(
            manager,
            $"Your friend {friend.Name} plays for {alliance.Name}, and there's a place for you.",
            PageNames.Alliance,
            alliance.Id,
            urgentUntil: world.Now + WorldClock.Day
        );
    }

    public void AddJoinBan(Manager manager, Alliance alliance) =>
        world.JoinBans.Add(
            new()
            {
                AllianceId = alliance.Id,
                ManagerId = manager.Id,
                Until = world.Now + RejoinDelay,
            }
        );

    /// <summary>
    /// Creates a task that reminds the manager of an invitation that they haven't looked at yet. Null if there is none,
    /// or if they can't join.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        var alliance = world.AllianceTable.Find(manager.Alliances.UnseenInvitationId);
        if (alliance == null || !CanAdmit(manager, alliance))
            return null;
        string news = HasFriendOf(manager, alliance) ? "Play with a friend" : "An alliance wants you";
        return new()
        {
            Type = TaskKind.Alliance,
            PageName = PageNames.Alliance,
            PageArguments = PageArguments.OfId(alliance.Id),
            Title = $"{news}: {alliance.Name}",
        };
    }
}

sealed partial class World
{
    public AllianceAdmissions AllianceAdmissions => field ??= Component<AllianceAdmissions>();
}
