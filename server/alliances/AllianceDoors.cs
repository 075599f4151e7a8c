namespace Vantrel.Server;

/// <summary>Who comes into an alliance: by an open door, as a guest, or because its founders have let him in.</summary>
sealed class AllianceDoors(World world)
{
    /// <summary>For so long an alliance stays closed to whoever has left it.</summary>
    const int Closed = 7 * WorldClock.Day;

    Alliances Alliances => world.Alliances;

    /// <summary>Why a manager can't come in, however the door is; empty: he can.</summary>
    public string WhyNot(Manager manager, Alliance alliance) =>
        Alliances.Of(manager) is { } own ? own == alliance ? "You are in already." : $"You are in {own.Name}. Leave it first!"
        : !Alliances.HasRoomFor(manager, alliance) ? $"{alliance.Name} is full: {ClubRules.MostMembers} members."
        : world.FarewellsOf[manager.Id].Find(farewell => farewell.AllianceId == alliance.Id && farewell.Until > world.Now) is { } farewell
            ? $"The door of {alliance.Name} opens for you again in {Quantity.OfWait(world.Clock.SecondsTo(farewell.Until))}."
        : "";

    /// <summary>The same for whoever comes by himself: the founder has to get along with him.</summary>
    public string WhyNotJoin(Manager manager, Alliance alliance) =>
        WhyNot(manager, alliance) is not "" and var why ? why : world.Blocks.WhyNot(manager, world.Managers[alliance.FounderId]);

    /// <summary>Whether somebody plays there whom he knows as a person.</summary>
    public bool HasFriendOf(Manager manager, Alliance alliance) =>
        Alliances.ManagersOf(alliance).Any(member => !member.IsComputer && world.Friendships.AreFriends(manager, member));

    /// <summary>Whether nobody has to be asked about him. A person who leads an alliance has invited nobody.</summary>
    public bool IsInvited(Manager manager, Alliance alliance) =>
        manager.Alliances.WelcomeIn == alliance.Id && world.Managers[alliance.FounderId].IsComputer;

    /// <summary>A manager comes in by an open door or as a guest, or asks to be let in.</summary>
    /// <returns>Whether he is in.</returns>
    public bool Join(Manager manager, Alliance alliance)
    {
        Refusal.ThrowIf(WhyNotJoin(manager, alliance));
        var founder = world.Managers[alliance.FounderId];
        if (alliance.IsOpen || IsInvited(manager, alliance))
        {
            // whoever leaves again asks the next time
            world.Managers.Change(manager).Alliances.WelcomeIn = 0;
            Alliances.TellLeaders(alliance, $"{manager.Name} has joined {alliance.Name}.");
            Alliances.Enter(alliance, manager);
            return true;
        }
        if (world.JoinRequestsOf[manager.Id].Exists(request => request.AllianceId == alliance.Id))
            throw new Refusal("They already know that you want to join. You'll read the answer in your inbox.");
        long answerAt = founder.IsComputer ? world.AllianceLife.SoonAfterNow() : 0;
        world.JoinRequests.Add(new() { AllianceId = alliance.Id, ManagerId = manager.Id, At = world.Now, AnswerAt = answerAt });
        Alliances.TellLeaders(alliance, NewsOf(manager, alliance), urgentUntil: manager.IsComputer ? 0 : world.Now + WorldClock.Day);
        return false;
    }

    static string NewsOf(Manager asker, Alliance alliance) => $"{asker.Name} would like to join {alliance.Name}.";

    /// <summary>He waits at the door no longer, and no leader needs to read that he does.</summary>
    public void Forget(JoinRequest request)
    {
        world.JoinRequests.Remove(request);
        var (manager, alliance) = (world.Managers[request.ManagerId], world.AllianceTable[request.AllianceId]);
        foreach (var leader in Alliances.LeadersOf(alliance)) world.Notices.Unsay(leader, NewsOf(manager, alliance));
    }

    /// <summary>Why the founders can't let in somebody who has asked; empty: they can.</summary>
    public string WhyNotAccept(JoinRequest request)
    {
        var (manager, alliance) = (world.Managers[request.ManagerId], world.AllianceTable[request.AllianceId]);
        return WhyNot(manager, alliance) == "" ? ""
            : Alliances.HasRoomFor(manager, alliance) ? $"{manager.Name} has found another alliance."
            : $"All {ClubRules.MostMembers} places are taken.";
    }

    public void Accept(JoinRequest request)
    {
        Refusal.ThrowIf(WhyNotAccept(request));
        var (manager, alliance) = (world.Managers[request.ManagerId], world.AllianceTable[request.AllianceId]);
        Alliances.Enter(alliance, manager);
        // he may be waiting for the answer
        world.Notices.Tell(manager, $"Welcome to {alliance.Name}! The door is open.", PageNames.Alliance, urgentUntil: world.Now + WorldClock.Day);
    }

    public void Reject(JoinRequest request, string why = "")
    {
        Forget(request);
        var (manager, alliance) = (world.Managers[request.ManagerId], world.AllianceTable[request.AllianceId]);
        // people may ask again, others leave the founders in peace
        if (manager.IsComputer) Part(manager, alliance);
        world.Notices.Tell(manager, $"{alliance.Name} can't take you in{(why == "" ? "." : $": {why}")}", PageNames.Alliance, alliance.Id,
            urgentUntil: world.Now + WorldClock.Day);
    }

    /// <summary>
    /// A person who is on his own hears in which alliance a friend of his plays, once for each that he could join. However new he is, he finds it.
    /// </summary>
    public void ShowTheWay(Manager manager, Manager friend)
    {
        if (manager.IsComputer || friend.IsComputer || Alliances.Of(manager) != null || Alliances.Of(friend) is not { } alliance
            || manager.Alliances.WelcomeIn == alliance.Id || WhyNotJoin(manager, alliance) != "") return;
        var book = world.Managers.Change(manager).Alliances;
        (book.InvitedTo, book.WelcomeIn) = (alliance.Id, alliance.Id);
        world.Notices.Tell(manager, $"Your friend {friend.Name} plays for {alliance.Name}, and there is a place for you.", PageNames.Alliance, alliance.Id,
            urgentUntil: world.Now + WorldClock.Day);
    }

    /// <summary>They don't come together again for a while.</summary>
    public void Part(Manager manager, Alliance alliance) =>
        world.Farewells.Add(new() { AllianceId = alliance.Id, ManagerId = manager.Id, Until = world.Now + Closed });

    /// <summary>Somebody has invited him, there is room, and he hasn't looked yet.</summary>
    public DashboardUrgentTask? TaskOf(Manager manager) =>
        world.AllianceTable.Find(manager.Alliances.InvitedTo) is not { } alliance || WhyNot(manager, alliance) != "" ? null : new()
        {
            Type = TaskKind.Alliance, PrefabPath = PageNames.Alliance, BundleData = BundleData.OfId(alliance.Id),
            Title = $"{(HasFriendOf(manager, alliance) ? "Friends of yours play together" : "An alliance wants you")}: {alliance.Name}",
        };
}

sealed partial class World
{
    public AllianceDoors AllianceDoors => field ??= Part<AllianceDoors>();
}
