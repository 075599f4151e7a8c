using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// Simulates what computer managers do in alliances. They join and leave according to their personality, let others
/// join, and invite new managers they have played against.
/// </summary>
sealed class AllianceSimulation(World world) : IScheduled, IDaily
{
    const float DaysPerSeason = 20;

    /// <summary>
    /// Chances per in-game day: that a computer manager without an alliance looks for one, and that a computer manager
    /// asks to join an alliance led by a human. The second applies to each such alliance.
    /// </summary>
    const float ChanceToSeekAlliance = .05f;
    const float ChanceToApply = .6f;

    /// <summary>
    /// The chance per in-game day that a computer manager whose club is no longer in a league leaves their alliance.
    /// </summary>
    const float ChanceToLeaveIdle = .05f;

    /// <summary>How long a computer manager takes to decide on a request, in real seconds.</summary>
    const int MinAnswerSeconds = 6;
    const int MaxAnswerSeconds = 35;

    /// <summary>The number of real days after which an absent member has to leave if the alliance is full.</summary>
    const int MaxAbsenceDays = 21;

    /// <summary>
    /// Separate dice, so that alliances don't change the random numbers that the rest of the world gets.
    /// </summary>
    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    AllianceGenerator Generator => field ??= new(world, dice);

    /// <summary>
    /// When a computer manager next has to answer a request to join an alliance, in world time. If the world was saved
    /// before the game had alliances, <see cref="Run"/> is due at once, to create them.
    /// </summary>
    public long Due =>
        !world.Calendar.HasAlliances
            ? world.Calendar.Clock + 1
            : world
                .JoinRequests.Where(request => request.AnswerAt > 0)
                .Select(request => request.AnswerAt)
                .DefaultIfEmpty(long.MaxValue)
                .Min();

    public void Run()
    {
        if (!world.Calendar.HasAlliances)
            CreateFirstAlliances();
        world
            .JoinRequests.Where(request => request.AnswerAt > 0 && request.AnswerAt <= world.Now)
            .ForEachGuarded(Decide, world.JoinRequests.Remove);
    }

    public void CreateFirstAlliances()
    {
        world.Calendars.Edit(world.Calendar).HasAlliances = true;
        Generator.CreateAll();
    }

    /// <summary>
    /// Returns a random time, in world time, at which a computer manager answers a request that is made now.
    /// </summary>
    public long PickAnswerTime() => world.Clock.TimeAfter(dice.Next(MinAnswerSeconds, MaxAnswerSeconds));

    public void PassDay()
    {
        foreach (var ban in world.JoinBans.Where(ban => ban.Until <= world.Now).ToList())
            world.JoinBans.Remove(ban);
        foreach (
            var request in world
                .JoinRequests.Where(request =>
                    request.At < world.Now - WorldClock.Day && world.Managers[request.ManagerId].IsComputer
                )
                .ToList()
        )
            if (IsLeaderOnline(world.AllianceTable[request.AllianceId]))
                Withdraw(request);
            else
                world.JoinRequests.Edit(request).At = world.Now;
        RemoveAbsentMembers();
        foreach (var manager in world.Managers.Where(manager => manager.IsComputer).ToList())
            LeaveOrJoinByChance(manager);
        CreateMissingAlliance();
        foreach (
            var alliance in world
                .AllianceTable.Where(alliance => !world.Managers[alliance.FounderId].IsComputer)
                .ToList()
        )
            SendJoinRequestTo(alliance);
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer).ToList())
            Invite(manager);
    }

    /// <summary>Makes a computer manager write in the alliance's chat, if the alliance has human members.</summary>
    /// <param name="writer">The author, or null for any computer manager who is a member.</param>
    /// <param name="about">The manager whom the message is about.</param>
    public void WriteInChat(Alliance alliance, Topic topic, Manager? writer = null, Manager? about = null)
    {
        if (!world.Alliances.HasHumanMembers(alliance))
            return;
        var candidates = world
            .Alliances.ManagersOf(alliance)
            .Where(manager => manager.IsComputer && manager != about)
            .ToList();
        if ((writer ?? (candidates.Count == 0 ? null : dice.Pick(candidates))) is { IsComputer: true } speaker)
            world.SmallTalk.Remark(speaker, alliance.ChatBox, topic, about);
    }

    /// <summary>Makes a computer manager who leads an alliance accept or reject a request to join it.</summary>
    void Decide(JoinRequest request)
    {
        var alliance = world.AllianceTable[request.AllianceId];
        Manager founder = world.Managers[alliance.FounderId];
        Manager manager = world.Managers[request.ManagerId];
        if (!founder.IsComputer)
            world.JoinRequests.Edit(request).AnswerAt = 0;
        else if (!world.Alliances.HasRoomFor(manager, alliance))
            world.AllianceAdmissions.Reject(request, "all places are taken.");
        else if (!Personalities.Likes(founder, manager))
            world.AllianceAdmissions.Reject(request, $"{founder.Name} is looking for managers of a higher level.");
        else
        {
            world.AllianceAdmissions.Accept(request);
            WriteInChat(alliance, Topic.AllianceMember, founder, manager);
        }
    }

    bool IsLeaderOnline(Alliance alliance) => world.Alliances.LeadersOf(alliance).Any(world.IsActive);

    /// <summary>
    /// Withdraws a computer manager's request that the founders haven't answered although they were online.
    /// </summary>
    void Withdraw(JoinRequest request)
    {
        world.AllianceAdmissions.RemoveRequest(request);
        var manager = world.Managers[request.ManagerId];
        var alliance = world.AllianceTable[request.AllianceId];
        world.AllianceAdmissions.AddJoinBan(manager, alliance);
        foreach (var leader in world.Alliances.LeadersOf(alliance))
        {
            // replace the notice about the previous withdrawn request, so that there is never more than one
            world.Notices.Withdraw(leader, PageNames.Alliance, alliance.Id);
            string news =
                $"{manager.Name} has waited long enough for an answer from {alliance.Name}, and is now looking elsewhere.";
            world.Notices.Add(leader, news, PageNames.Alliance, alliance.Id);
        }
    }

    /// <summary>Removes absent members if others need their place, and replaces absent founders.</summary>
    void RemoveAbsentMembers()
    {
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer).ToList())
        {
            if (world.Alliances.Of(manager) is not { } alliance)
                continue;
            if (!world.Alliances.HasRoom(alliance) && world.Alliances.IsAwayFor(manager, MaxAbsenceDays))
            {
                world.Alliances.Leave(manager, $" after {MaxAbsenceDays} days away");
                world.Notices.Add(
                    manager,
                    $"You were away for {MaxAbsenceDays} days. {alliance.Name} has given your place to somebody else.",
                    PageNames.Alliance
                );
            }
            else if (
                alliance.FounderId == manager.Id
                && world.Alliances.IsAwayFor(manager, Alliances.MaxFounderAbsenceDays)
            )
                world.Alliances.ReplaceFounder(alliance);
        }
    }

    /// <summary>Makes a computer manager leave their alliance, or join one, at random.</summary>
    void LeaveOrJoinByChance(Manager manager)
    {
        bool plays = world.Clubs.Find(manager.ClubId) is { LeagueId: not 0 };
        if (world.Alliances.Of(manager) is not { } own)
        {
            if (plays && dice.Chance(ChanceToSeekAlliance) && Choose(manager) is { } found)
                Move(manager, found);
            return;
        }
        float chanceToLeave = Personalities.Of(manager) switch
        {
            Personality.Warm => .06f,
            Personality.Dry => .12f,
            Personality.Proud => .18f,
            _ => .24f,
        };
        if (!dice.Chance(plays ? chanceToLeave / DaysPerSeason : ChanceToLeaveIdle))
            return;
        // proud managers only leave for a better alliance
        bool isProud = plays && Personalities.Of(manager) == Personality.Proud;
        if (
            isProud
            && (Choose(manager) is not { } better || world.Alliances.PointsOf(better) <= world.Alliances.PointsOf(own))
        )
            return;
        world.Alliances.Leave(
            manager,
            !plays ? " to find a league"
                : isProud ? " for a better alliance"
                : " to meet new people"
        );
    }

    /// <summary>
    /// The alliance that a computer manager would most like to join. Leaves out those where a human founder decides who
    /// joins: computer managers only apply there through <see cref="SendJoinRequestTo"/>.
    /// </summary>
    Alliance? Choose(Manager manager)
    {
        var open = world
            .AllianceTable.Where(alliance =>
                (alliance.IsOpen || world.Managers[alliance.FounderId].IsComputer)
                && world.Alliances.HasRoom(alliance)
                && !world.JoinBansOf[manager.Id].Exists(ban => ban.AllianceId == alliance.Id)
            )
            .ToList();
        return Personalities.Of(manager) switch
        {
            Personality.Warm => open.MaxBy(alliance =>
                world.Alliances.ManagersOf(alliance).Count(other => world.Friendships.AreFriends(manager, other))
            ),
            Personality.Dry => open.MaxBy(alliance => world.MembersIn[alliance.Id].Count),
            Personality.Proud => open.MaxBy(world.Alliances.PointsOf),
            _ => open.Find(alliance => alliance.IsOpen),
        };
    }

    void Move(Manager manager, Alliance to)
    {
        world.Alliances.Leave(manager);
        world.Alliances.AddMember(to, manager);
        WriteInChat(to, Topic.AllianceMember, about: manager);
    }

    /// <summary>
    /// Founds another alliance if there are too few for the clubs in leagues (see
    /// <see cref="AllianceGenerator.ClubsPerAlliance"/>).
    /// </summary>
    void CreateMissingAlliance()
    {
        if (
            world.AllianceTable.Count
            >= world.Clubs.Count(club => club.LeagueId != 0) / AllianceGenerator.ClubsPerAlliance
        )
            return;
        var founder = world.Managers.FirstOrDefault(manager =>
            manager.IsComputer
            && Personalities.Of(manager) is Personality.Dry or Personality.Proud
            && world.Clubs.Find(manager.ClubId) is { LeagueId: not 0 }
            && world.Alliances.Of(manager) == null
        );
        if (founder != null)
            Generator.CreateFor(founder);
    }

    /// <summary>
    /// Makes a computer manager ask to join an alliance led by a human. Friends of the founder are the first to ask,
    /// then managers in the founder's league. While no leader is online to answer, only one request is open at a time.
    /// </summary>
    void SendJoinRequestTo(Alliance alliance)
    {
        if (!world.Alliances.HasRoom(alliance) || !dice.Chance(ChanceToApply))
            return;
        if (!alliance.IsOpen && world.JoinRequestsTo[alliance.Id].Count > 0 && !IsLeaderOnline(alliance))
            return;
        var founder = world.Managers[alliance.FounderId];
        var league = world.LeagueOf(founder)?.Table.Select(standing => world.Clubs[standing.ClubId]) ?? [];
        var clubs = league.Concat(world.Clubs.Where(club => club.LeagueId != 0));
        var known = world.Friendships.Of(founder).Concat(clubs.Select(club => world.Managers[club.ManagerId]));
        var applicant = known.FirstOrDefault(manager =>
            manager.IsComputer
            && world.Alliances.Of(manager) == null
            && !world.Blocks.AnyBetween(manager, founder)
            && Personalities.Likes(manager, founder)
            && world.JoinRequestsOf[manager.Id].Count == 0
            && world.AllianceAdmissions.WhyNotAdmit(manager, alliance) == ""
        );
        if (applicant != null && world.AllianceAdmissions.Join(applicant, alliance))
            WriteInChat(alliance, Topic.AllianceMember, about: applicant);
    }

    /// <summary>
    /// Makes a former opponent invite a manager who has no alliance. Each manager is invited at most twice: after their
    /// first league win, and when they reach the level needed to found an alliance.
    /// </summary>
    void Invite(Manager manager)
    {
        bool isTime = manager.Alliances.InvitationCount switch
        {
            0 => HasWon(manager),
            1 => Reputations.LevelOf(manager) >= Alliances.MinFounderLevel,
            _ => false,
        };
        if (
            !isTime
            || world.Alliances.Of(manager) != null
            || CanJoinFriend(manager)
            || FindInviterFor(manager) is not { } host
        )
            return;
        var alliance = world.Alliances.Of(host)!;
        int invitations = Reputations.LevelOf(manager) >= Alliances.MinFounderLevel ? 2 : 1;
        world.Managers.Edit(manager).Alliances = new()
        {
            UnseenInvitationId = alliance.Id,
            InvitingAllianceId = alliance.Id,
            InvitationCount = invitations,
        };
        world.SmallTalk.PlanMessage(host, manager, Topic.Alliance);
        world.Notices.Add(
            manager,
            $"{host.Name} has invited you to join {alliance.Name}.",
            PageNames.Alliance,
            alliance.Id
        );
    }

    /// <summary>Whether the manager can join a friend's alliance, and so shouldn't be invited to another.</summary>
    bool CanJoinFriend(Manager manager) =>
        world.AllianceTable.Any(alliance =>
            world.AllianceAdmissions.HasFriendOf(manager, alliance)
            && world.AllianceAdmissions.WhyNotJoin(manager, alliance) == ""
        );

    bool HasWon(Manager manager) =>
        world.MatchesOf(manager.ClubId).Exists(match => match.LeagueId != 0 && match.WinnerId == manager.ClubId);

    /// <summary>
    /// Finds a former opponent who can invite the manager to their alliance. If there is none, makes a former opponent
    /// without an alliance join one that has room for both.
    /// </summary>
    Manager? FindInviterFor(Manager manager)
    {
        var opponents = world
            .MatchesOf(manager.ClubId)
            .Where(match => match.LeagueId != 0 && match.Status == MatchStatus.Ended)
            .Select(match => world.ManagerOf(match.OpponentOf(manager.ClubId)))
            .Where(other => other.IsComputer && !world.Blocks.AnyBetween(manager, other))
            .Distinct()
            .ToList();
        if (
            opponents.Find(other => world.Alliances.Of(other) is { } alliance && Takes(alliance, places: 1)) is { } host
        )
            return host;
        if (opponents.Find(other => world.Alliances.Of(other) == null) is not { } free)
            return null;
        if (world.Alliances.Ranking().Find(alliance => Takes(alliance, places: 2)) is not { } found)
            return null;
        Move(free, found);
        return free;

        bool Takes(Alliance alliance, int places) =>
            world.MembersIn[alliance.Id].Count + places <= ClubRules.MaxAllianceMembers
            && world.AllianceAdmissions.WhyNotAdmit(manager, alliance) == ""
            && world.Managers[alliance.FounderId] is var founder
            && (alliance.IsOpen || founder.IsComputer && Personalities.Likes(founder, manager));
    }
}

/// <summary>A manager's invitations to alliances.</summary>
sealed class AllianceBook : IManagerData
{
    [JsonPropertyName("Invitations")]
    public int InvitationCount;

    /// <summary>The ID of the alliance whose invitation the manager hasn't looked at yet; 0 for none.</summary>
    [JsonPropertyName("InvitedTo")]
    public int UnseenInvitationId;

    /// <summary>The ID of the alliance that last invited the manager, until they join one; 0 for none.</summary>
    [JsonPropertyName("WelcomeIn")]
    public int InvitingAllianceId;

    /// <summary>Drops all invitations, because alliances stay behind when a manager moves to another server.</summary>
    public IManagerData Import(ImportContext context) => new AllianceBook();
}

sealed partial class Manager
{
    public AllianceBook Alliances = new();
}

sealed partial class World
{
    public AllianceSimulation AllianceSimulation => field ??= Component<AllianceSimulation>();
}
