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
    /// How often a manager is invited: after their first league win, and when they reach the level needed to found an
    /// alliance.
    /// </summary>
    const int MaxInvitations = 2;

    /// <summary>
    /// Separate dice, so that alliances don't change the random numbers that the rest of the world gets.
    /// </summary>
    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    AllianceGenerator Generator => field ??= new(world, dice);

    /// <summary>
    /// When a computer manager next has to answer a request to join an alliance, in world time. If the world was saved
    /// before the game had alliances, <see cref="Run"/> is due at once, to create them.
    /// </summary>
    public long Due
    {
        get
        {
            if (!world.Calendar.HasAlliances)
                return world.Calendar.Clock + 1;
            return world
                .JoinRequests.Where(request => request.AnswerAt > 0)
                .Select(request => request.AnswerAt)
                .DefaultIfEmpty(long.MaxValue)
                .Min();
        }
    }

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

    /// <summary>
    /// Makes computer managers leave, join and found alliances, and ask to join those that were founded by people.
    /// </summary>
    public void PassDay()
    {
        foreach (var ban in world.JoinBans.Where(ban => ban.Until <= world.Now).ToList())
            world.JoinBans.Remove(ban);
        WithdrawOldRequests();
        RemoveAbsentMembers();
        foreach (var manager in world.Managers.Where(manager => manager.IsComputer).ToList())
            LeaveOrJoinByChance(manager);
        CreateMissingAlliance();
        var alliancesOfPeople = world
            .AllianceTable.Where(alliance => !world.Managers[alliance.FounderId].IsComputer)
            .ToList();
        foreach (var alliance in alliancesOfPeople)
            SendJoinRequestTo(alliance);
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer).ToList())
            InviteIfDue(manager);
    }

    /// <summary>Makes a computer manager write in the alliance's chat, if the alliance has human members.</summary>
    /// <param name="writer">The author, or null for any computer manager who is a member.</param>
    /// <param name="about">The manager whom the message is about.</param>
    public void WriteInChat(Alliance alliance, Topic topic, Manager? writer = null, Manager? about = null)
    {
        if (!world.Alliances.HasHumanMembers(alliance))
            return;
        writer ??= PickWriter(alliance, about);
        if (writer is { IsComputer: true })
            world.SmallTalk.Remark(writer, alliance.ChatBox, topic, about);
    }

    /// <summary>Picks one of the alliance's computer managers, or returns null if there is none.</summary>
    /// <param name="about">The manager whom the message is about. They don't write it themselves.</param>
    Manager? PickWriter(Alliance alliance, Manager? about)
    {
        var candidates = world
            .Alliances.ManagersOf(alliance)
            .Where(manager => manager.IsComputer && manager != about)
            .ToList();
        return candidates.Count == 0 ? null : dice.Pick(candidates);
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
    /// Withdraws the requests of computer managers that the founders haven't answered for a day although they were
    /// online. If they weren't, they get another day.
    /// </summary>
    void WithdrawOldRequests()
    {
        var oldRequests = world
            .JoinRequests.Where(request => request.At < world.Now - WorldClock.Day)
            .Where(request => world.Managers[request.ManagerId].IsComputer)
            .ToList();
        foreach (var request in oldRequests)
            if (IsLeaderOnline(world.AllianceTable[request.AllianceId]))
                Withdraw(request);
            else
                world.JoinRequests.Edit(request).At = world.Now;
    }

    /// <summary>Withdraws a computer manager's request, and tells the founders.</summary>
    void Withdraw(JoinRequest request)
    {
        world.AllianceAdmissions.RemoveRequest(request);
        var manager = world.Managers[request.ManagerId];
        var alliance = world.AllianceTable[request.AllianceId];
        // keeps the computer manager from asking the same alliance again soon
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
            if (world.Alliances.AllianceOf(manager) is not { } alliance)
                continue;
            bool isFounder = alliance.FounderId == manager.Id;
            if (!world.Alliances.HasRoom(alliance) && world.Alliances.IsAwayFor(manager, MaxAbsenceDays))
                RemoveAbsentMember(manager, alliance);
            else if (isFounder && world.Alliances.IsAwayFor(manager, Alliances.MaxFounderAbsenceDays))
                world.Alliances.ReplaceFounder(alliance);
        }
    }

    void RemoveAbsentMember(Manager manager, Alliance alliance)
    {
        world.Alliances.Leave(manager, $" after {MaxAbsenceDays} days away");
        world.Notices.Add(
            manager,
            $"You were away for {MaxAbsenceDays} days. {alliance.Name} was full, so you've lost your place.",
            PageNames.Alliance
        );
    }

    /// <summary>Makes a computer manager leave their alliance, or join one, at random.</summary>
    void LeaveOrJoinByChance(Manager manager)
    {
        if (world.Alliances.AllianceOf(manager) is { } alliance)
            LeaveByChance(manager, alliance);
        else if (IsInLeague(manager) && dice.Chance(ChanceToSeekAlliance))
        {
            var chosen = ChooseAlliance(manager);
            if (chosen != null)
                Move(manager, chosen);
        }
    }

    bool IsInLeague(Manager manager) => world.Clubs.Find(manager.ClubId) is { LeagueId: not 0 };

    void LeaveByChance(Manager manager, Alliance alliance)
    {
        if (!IsInLeague(manager))
        {
            if (dice.Chance(ChanceToLeaveIdle))
                world.Alliances.Leave(manager, " to find a league");
            return;
        }
        var personality = Personalities.Of(manager);
        if (!dice.Chance(ChancePerSeasonToLeave(personality) / DaysPerSeason))
            return;
        if (personality != Personality.Proud)
            world.Alliances.Leave(manager, " to meet new people");
        else if (HasBetterChoice(manager, alliance))
            world.Alliances.Leave(manager, " for a better alliance");
    }

    static float ChancePerSeasonToLeave(Personality personality) =>
        personality switch
        {
            Personality.Warm => .06f,
            Personality.Dry => .12f,
            Personality.Proud => .18f,
            _ => .24f,
        };

    /// <summary>Whether a manager could join an alliance with more points than their own.</summary>
    bool HasBetterChoice(Manager manager, Alliance own)
    {
        var chosen = ChooseAlliance(manager);
        return chosen != null && world.Alliances.PointsOf(chosen) > world.Alliances.PointsOf(own);
    }

    /// <summary>
    /// The alliance that a computer manager would most like to join. Leaves out those where a human founder decides who
    /// joins: computer managers only apply there through <see cref="SendJoinRequestTo"/>.
    /// </summary>
    Alliance? ChooseAlliance(Manager manager)
    {
        var candidates = world
            .AllianceTable.Where(alliance => alliance.IsOpen || world.Managers[alliance.FounderId].IsComputer)
            .Where(world.Alliances.HasRoom)
            .Where(alliance => !world.JoinBansOf[manager.Id].Exists(ban => ban.AllianceId == alliance.Id))
            .ToList();
        return Personalities.Of(manager) switch
        {
            Personality.Warm => candidates.MaxBy(alliance => CountFriends(manager, alliance)),
            Personality.Dry => candidates.MaxBy(alliance => world.MembersIn[alliance.Id].Count),
            Personality.Proud => candidates.MaxBy(world.Alliances.PointsOf),
            _ => candidates.Find(alliance => alliance.IsOpen),
        };
    }

    int CountFriends(Manager manager, Alliance alliance) =>
        world.Alliances.ManagersOf(alliance).Count(member => world.Friendships.AreFriends(manager, member));

    void Move(Manager manager, Alliance alliance)
    {
        world.Alliances.Leave(manager);
        world.Alliances.AddMember(alliance, manager);
        WriteInChat(alliance, Topic.AllianceMember, about: manager);
    }

    /// <summary>
    /// Founds another alliance if there are too few for the clubs in leagues (see
    /// <see cref="AllianceGenerator.ClubsPerAlliance"/>).
    /// </summary>
    void CreateMissingAlliance()
    {
        int clubsInLeagues = world.Clubs.Count(club => club.LeagueId != 0);
        if (world.AllianceTable.Count >= clubsInLeagues / AllianceGenerator.ClubsPerAlliance)
            return;
        var founder = world.Managers.FirstOrDefault(CanBecomeFounder);
        if (founder != null)
            Generator.CreateFor(founder);
    }

    bool CanBecomeFounder(Manager manager) =>
        manager.IsComputer
        && Personalities.Of(manager) is Personality.Dry or Personality.Proud
        && IsInLeague(manager)
        && world.Alliances.AllianceOf(manager) == null;

    /// <summary>
    /// Makes a computer manager ask to join an alliance led by a human. Friends of the founder are the first to ask,
    /// then managers in the founder's league. While no leader is online to answer, only one request is open at a time.
    /// </summary>
    void SendJoinRequestTo(Alliance alliance)
    {
        if (!world.Alliances.HasRoom(alliance) || !dice.Chance(ChanceToApply))
            return;
        bool isRequestWaiting = !alliance.IsOpen && world.JoinRequestsTo[alliance.Id].Count > 0;
        if (isRequestWaiting && !IsLeaderOnline(alliance))
            return;
        var applicant = FindApplicantFor(alliance);
        if (applicant == null)
            return;
        bool hasJoined = world.AllianceAdmissions.JoinOrRequest(applicant, alliance);
        if (hasJoined)
            WriteInChat(alliance, Topic.AllianceMember, about: applicant);
    }

    /// <summary>Finds a computer manager who would like to join an alliance. Null if there is none.</summary>
    Manager? FindApplicantFor(Alliance alliance)
    {
        var founder = world.Managers[alliance.FounderId];
        var friends = world.Friendships.FriendsOf(founder);
        var clubsInSameLeague = world.LeagueOf(founder)?.Table.Select(standing => world.Clubs[standing.ClubId]) ?? [];
        var clubsInAnyLeague = world.Clubs.Where(club => club.LeagueId != 0);
        var rivals = clubsInSameLeague.Concat(clubsInAnyLeague).Select(club => world.Managers[club.ManagerId]);
        return friends.Concat(rivals).FirstOrDefault(manager => WantsToJoin(manager, alliance, founder));
    }

    bool WantsToJoin(Manager manager, Alliance alliance, Manager founder) =>
        manager.IsComputer
        && world.Alliances.AllianceOf(manager) == null
        && !world.Blocks.AnyBetween(manager, founder)
        && Personalities.Likes(manager, founder)
        && world.JoinRequestsOf[manager.Id].Count == 0
        && world.AllianceAdmissions.CanAdmit(manager, alliance);

    /// <summary>
    /// Makes a former opponent invite a manager who has no alliance, if it is time for one of the
    /// <see cref="MaxInvitations"/>.
    /// </summary>
    void InviteIfDue(Manager manager)
    {
        bool isDue = manager.Alliances.InvitationCount switch
        {
            0 => HasWonLeagueMatch(manager),
            1 => CanFoundAlliance(manager),
            _ => false,
        };
        if (!isDue || world.Alliances.AllianceOf(manager) != null || CanJoinFriend(manager))
            return;
        var opponents = FormerOpponentsOf(manager);
        var host = FindHost(manager, opponents) ?? PlaceHost(manager, opponents);
        if (host != null)
            Invite(manager, host, world.Alliances.AllianceOf(host)!);
    }

    static bool CanFoundAlliance(Manager manager) => Reputations.LevelOf(manager) >= Alliances.MinFounderLevel;

    /// <summary>Invites a manager to the alliance of a computer manager, who also writes to them.</summary>
    void Invite(Manager manager, Manager host, Alliance alliance)
    {
        world.Managers.Edit(manager).Alliances = new()
        {
            UnseenInvitationId = alliance.Id,
            InvitingAllianceId = alliance.Id,
            // managers who have already reached the level for the second invitation only get this one
            InvitationCount = CanFoundAlliance(manager) ? MaxInvitations : 1,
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
            && world.AllianceAdmissions.CanJoin(manager, alliance)
        );

    bool HasWonLeagueMatch(Manager manager) =>
        world.MatchesOf(manager.ClubId).Exists(match => match.LeagueId != 0 && match.WinnerId == manager.ClubId);

    /// <summary>The computer managers whose clubs the manager has played in the league.</summary>
    List<Manager> FormerOpponentsOf(Manager manager) =>
        [
            .. world
                .MatchesOf(manager.ClubId)
                .Where(match => match.LeagueId != 0 && match.Status == MatchStatus.Ended)
                .Select(match => world.ManagerOf(match.OpponentOf(manager.ClubId)))
                .Where(other => other.IsComputer && !world.Blocks.AnyBetween(manager, other))
                .Distinct(),
        ];

    /// <summary>Finds an opponent who can invite the manager to their alliance, or returns null.</summary>
    Manager? FindHost(Manager manager, List<Manager> opponents) =>
        opponents.Find(other =>
            world.Alliances.AllianceOf(other) is { } alliance && WouldWelcome(manager, alliance, neededPlaces: 1)
        );

    /// <summary>
    /// Makes an opponent without an alliance join one that also has room for the manager. Returns this opponent, or
    /// null if there is none or no such alliance.
    /// </summary>
    Manager? PlaceHost(Manager manager, List<Manager> opponents)
    {
        var host = opponents.Find(other => world.Alliances.AllianceOf(other) == null);
        if (host == null)
            return null;
        var alliance = world
            .Alliances.RankAlliances()
            .Find(alliance => WouldWelcome(manager, alliance, neededPlaces: 2));
        if (alliance == null)
            return null;
        Move(host, alliance);
        return host;
    }

    /// <summary>Whether a manager could join an alliance at once, or its founder would accept them.</summary>
    bool WouldWelcome(Manager manager, Alliance alliance, int neededPlaces)
    {
        bool hasRoom = world.MembersIn[alliance.Id].Count + neededPlaces <= ClubRules.MaxAllianceMembers;
        if (!hasRoom || !world.AllianceAdmissions.CanAdmit(manager, alliance))
            return false;
        var founder = world.Managers[alliance.FounderId];
        return alliance.IsOpen || founder.IsComputer && Personalities.Likes(founder, manager);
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
