namespace Vantrel.Server;

/// <summary>
/// What computer managers do with alliances: they come and go as they are, let others in, and ask a newcomer whom they have played
/// whether he wants to join. What they say there, <see cref="SmallTalk"/> says.
/// </summary>
sealed class AllianceLife(World world) : IHappening, IDaily
{
    const float DaysOfASeason = 20;

    /// <summary>The chance that somebody who is on his own looks around on a day, and that somebody wants to join a person's alliance.</summary>
    const float Curiosity = .05f, Interest = .6f;

    /// <summary>The chance that a manager whose club has no league any more goes, on each day.</summary>
    const float Idle = .05f;

    /// <summary>Real seconds in which a founder decides.</summary>
    const int Soonest = 6, Latest = 35;

    /// <summary>Real days after which the place of an absent member goes to somebody else, when it is needed.</summary>
    const int LongestAbsence = 21;

    /// <summary>What happens here changes nothing else in the world.</summary>
    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    AllianceBeginnings Beginnings => field ??= new(world, dice);

    /// <summary>A world of before there were alliances gets them as soon as its time goes on.</summary>
    public long Due => !world.Calendar.HasAlliances ? world.Calendar.Clock + 1
        : world.JoinRequests.Where(request => request.AnswerAt > 0).Select(request => request.AnswerAt).DefaultIfEmpty(long.MaxValue).Min();

    public void Happen()
    {
        if (!world.Calendar.HasAlliances) Begin();
        world.JoinRequests.Where(request => request.AnswerAt > 0 && request.AnswerAt <= world.Now).Each(Decide, world.JoinRequests.Remove);
    }

    public void Begin()
    {
        world.Calendars.Change(world.Calendar).HasAlliances = true;
        Beginnings.Settle();
    }

    /// <summary>When somebody who was asked answers, on the world's clock.</summary>
    public long SoonAfterNow() => world.Clock.After(dice.Between(Soonest, Latest));

    public void PassDay()
    {
        foreach (var farewell in world.Farewells.Where(farewell => farewell.Until <= world.Now).ToList()) world.Farewells.Remove(farewell);
        foreach (var request in world.JoinRequests.Where(request => request.At < world.Now - WorldClock.Day && world.Managers[request.ManagerId].IsComputer)
            .ToList())
            if (HasHost(world.AllianceTable[request.AllianceId])) Withdraw(request);
            else world.JoinRequests.Change(request).At = world.Now;
        PartFromTheAbsent();
        foreach (var manager in world.Managers.Where(manager => manager.IsComputer).ToList()) GoOn(manager);
        FoundWhatIsMissing();
        foreach (var alliance in world.AllianceTable.Where(alliance => !world.Managers[alliance.FounderId].IsComputer).ToList()) ComeTo(alliance);
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer).ToList()) Invite(manager);
    }

    /// <summary>Computer managers who are in an alliance with people say something there.</summary>
    /// <param name="writer">Null: anybody.</param>
    /// <param name="about">Whom he speaks of.</param>
    public void Speak(Alliance alliance, Topic topic, Manager? writer = null, Manager? about = null)
    {
        if (!world.Alliances.HasPeople(alliance)) return;
        var there = world.Alliances.ManagersOf(alliance).Where(manager => manager.IsComputer && manager != about).ToList();
        if ((writer ?? (there.Count == 0 ? null : dice.Pick(there))) is { IsComputer: true } speaker)
            world.SmallTalk.Remark(speaker, alliance.ChatBox, topic, about);
    }

    /// <summary>The founder answers whoever wants to join.</summary>
    void Decide(JoinRequest request)
    {
        var alliance = world.AllianceTable[request.AllianceId];
        Manager founder = world.Managers[alliance.FounderId], manager = world.Managers[request.ManagerId];
        if (!founder.IsComputer) world.JoinRequests.Change(request).AnswerAt = 0;
        else if (!world.Alliances.HasRoomFor(manager, alliance)) world.AllianceDoors.Reject(request, "all places are taken.");
        else if (!Tempers.Likes(founder, manager)) world.AllianceDoors.Reject(request, $"{founder.Name} wants managers of a higher level.");
        else
        {
            world.AllianceDoors.Accept(request);
            Speak(alliance, Topic.AllianceMember, founder, manager);
        }
    }

    /// <summary>One of the people who decide is there.</summary>
    bool HasHost(Alliance alliance) => world.Alliances.LeadersOf(alliance).Any(world.IsThere);

    /// <summary>Computer managers don't wait for ever at a door that nobody opens, though somebody is there.</summary>
    void Withdraw(JoinRequest request)
    {
        world.AllianceDoors.Forget(request);
        var (manager, alliance) = (world.Managers[request.ManagerId], world.AllianceTable[request.AllianceId]);
        world.AllianceDoors.Part(manager, alliance);
        foreach (var leader in world.Alliances.LeadersOf(alliance))
        {
            // one line says that the door is closed, however many have gone
            world.Notices.TakeBack(leader, PageNames.Alliance, alliance.Id);
            string news = $"{manager.Name} has waited at the door of {alliance.Name} for long enough, and is looking elsewhere now.";
            world.Notices.Tell(leader, news, PageNames.Alliance, alliance.Id);
        }
    }

    /// <summary>Friends who all take a break find their house as they left it.</summary>
    void PartFromTheAbsent()
    {
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer).ToList())
        {
            if (world.Alliances.Of(manager) is not { } alliance) continue;
            if (!world.Alliances.HasRoom(alliance) && world.Alliances.IsAwayFor(manager, LongestAbsence))
            {
                world.Alliances.Leave(manager, $" after {LongestAbsence} days away");
                world.Notices.Tell(manager, $"You were away for {LongestAbsence} days. {alliance.Name} has given your place to somebody else.",
                    PageNames.Alliance);
            }
            else if (alliance.FounderId == manager.Id && world.Alliances.IsAwayFor(manager, Alliances.PatienceWithFounders)) world.Alliances.HandOver(alliance);
        }
    }

    /// <summary>He stays or leaves, and whoever is on his own may look around.</summary>
    void GoOn(Manager manager)
    {
        bool plays = world.Clubs.Find(manager.ClubId) is { LeagueId: not 0 };
        if (world.Alliances.Of(manager) is not { } own)
        {
            if (plays && dice.Chance(Curiosity) && Choose(manager) is { } found) Move(manager, found);
            return;
        }
        float leaves = Tempers.Of(manager) switch { Temper.Warm => .06f, Temper.Dry => .12f, Temper.Proud => .18f, _ => .24f };
        if (!dice.Chance(plays ? leaves / DaysOfASeason : Idle)) return;
        // only something better is good enough for the proud
        bool isProud = plays && Tempers.Of(manager) == Temper.Proud;
        if (isProud && (Choose(manager) is not { } better || world.Alliances.PointsOf(better) <= world.Alliances.PointsOf(own))) return;
        world.Alliances.Leave(manager, !plays ? " for want of a league" : isProud ? " for a better alliance" : " to meet others");
    }

    /// <summary>
    /// The alliance that a computer manager would like best of those that take him at once. Where people decide, he asks: see <see cref="ComeTo"/>.
    /// </summary>
    Alliance? Choose(Manager manager)
    {
        var open = world.AllianceTable.Where(alliance =>
            (alliance.IsOpen || world.Managers[alliance.FounderId].IsComputer) && world.Alliances.HasRoom(alliance)
            && !world.FarewellsOf[manager.Id].Exists(farewell => farewell.AllianceId == alliance.Id)).ToList();
        return Tempers.Of(manager) switch
        {
            Temper.Warm => open.MaxBy(alliance => world.Alliances.ManagersOf(alliance).Count(other => world.Friendships.AreFriends(manager, other))),
            Temper.Dry => open.MaxBy(alliance => world.MembersIn[alliance.Id].Count),
            Temper.Proud => open.MaxBy(world.Alliances.PointsOf),
            _ => open.Find(alliance => alliance.IsOpen),
        };
    }

    void Move(Manager manager, Alliance to)
    {
        world.Alliances.Leave(manager);
        world.Alliances.Enter(to, manager);
        Speak(to, Topic.AllianceMember, about: manager);
    }

    /// <summary>There is always an alliance for every nine clubs.</summary>
    void FoundWhatIsMissing()
    {
        if (world.AllianceTable.Count >= world.Clubs.Count(club => club.LeagueId != 0) / AllianceBeginnings.Clubs) return;
        var founder = world.Managers.FirstOrDefault(manager =>
            manager.IsComputer && Tempers.Of(manager) is Temper.Dry or Temper.Proud
            && world.Clubs.Find(manager.ClubId) is { LeagueId: not 0 } && world.Alliances.Of(manager) == null);
        if (founder != null) Beginnings.Found(founder);
    }

    /// <summary>
    /// Somebody wants to join an alliance that a person leads: his friends and those who play in his league first. While nobody is there who
    /// could let them in, a single one waits.
    /// </summary>
    void ComeTo(Alliance alliance)
    {
        if (!world.Alliances.HasRoom(alliance) || !dice.Chance(Interest)) return;
        if (!alliance.IsOpen && world.JoinRequestsTo[alliance.Id].Count > 0 && !HasHost(alliance)) return;
        var founder = world.Managers[alliance.FounderId];
        var league = world.LeagueOf(founder)?.Table.Select(standing => world.Clubs[standing.ClubId]) ?? [];
        var clubs = league.Concat(world.Clubs.Where(club => club.LeagueId != 0));
        var known = world.Friendships.Of(founder).Concat(clubs.Select(club => world.Managers[club.ManagerId]));
        var comes = known.FirstOrDefault(manager =>
            manager.IsComputer && world.Alliances.Of(manager) == null && !world.Blocks.Between(manager, founder) && Tempers.Likes(manager, founder)
            && world.JoinRequestsOf[manager.Id].Count == 0 && world.AllianceDoors.WhyNot(manager, alliance) == "");
        if (comes != null && world.AllianceDoors.Join(comes, alliance)) Speak(alliance, Topic.AllianceMember, about: comes);
    }

    /// <summary>Somebody whom he has played asks a manager who is on his own: after his first win, and once more when he could found his own.</summary>
    void Invite(Manager manager)
    {
        bool isTime = manager.Alliances.Invitations switch { 0 => HasWon(manager), 1 => Reputations.LevelOf(manager) >= Alliances.LevelToFound, _ => false };
        if (!isTime || world.Alliances.Of(manager) != null || CanJoinFriend(manager) || HostFor(manager) is not { } host) return;
        var alliance = world.Alliances.Of(host)!;
        int invitations = Reputations.LevelOf(manager) >= Alliances.LevelToFound ? 2 : 1;
        world.Managers.Change(manager).Alliances = new() { InvitedTo = alliance.Id, WelcomeIn = alliance.Id, Invitations = invitations };
        world.SmallTalk.Write(host, manager, Topic.Alliance);
        world.Notices.Tell(manager, $"{host.Name} invites you to join {alliance.Name}.", PageNames.Alliance, alliance.Id);
    }

    /// <summary>He belongs there, and nobody shall lead him elsewhere.</summary>
    bool CanJoinFriend(Manager manager) =>
        world.AllianceTable.Any(alliance => world.AllianceDoors.HasFriendOf(manager, alliance) && world.AllianceDoors.WhyNotJoin(manager, alliance) == "");

    bool HasWon(Manager manager) => world.MatchesOf(manager.ClubId).Exists(match => match.LeagueId != 0 && match.WinnerId == manager.ClubId);

    /// <summary>One of his opponents who is in an alliance that would take him. When none is, one of them joins such an alliance before.</summary>
    Manager? HostFor(Manager manager)
    {
        var met = world.MatchesOf(manager.ClubId).Where(match => match.LeagueId != 0 && match.Status == MatchStatus.Ended)
            .Select(match => world.ManagerOf(match.OpponentOf(manager.ClubId)))
            .Where(other => other.IsComputer && !world.Blocks.Between(manager, other)).Distinct().ToList();
        if (met.Find(other => world.Alliances.Of(other) is { } alliance && Takes(alliance, windows: 1)) is { } host) return host;
        if (met.Find(other => world.Alliances.Of(other) == null) is not { } free) return null;
        if (world.Alliances.Ranking().Find(alliance => Takes(alliance, windows: 2)) is not { } found) return null;
        Move(free, found);
        return free;

        bool Takes(Alliance alliance, int windows) =>
            world.MembersIn[alliance.Id].Count + windows <= ClubRules.MostMembers && world.AllianceDoors.WhyNot(manager, alliance) == ""
            && world.Managers[alliance.FounderId] is var founder && (alliance.IsOpen || founder.IsComputer && Tempers.Likes(founder, manager));
    }
}

/// <summary>How a manager has heard of alliances.</summary>
sealed class AllianceBook : IManagerBook
{
    public int Invitations;

    /// <summary>The alliance to which he was invited, until he has looked at it; 0: none.</summary>
    public int InvitedTo;

    /// <summary>The alliance that has invited him last. Nobody there has to be asked any more.</summary>
    public int WelcomeIn;

    /// <summary>The alliance stays behind, and somebody else invites him.</summary>
    public IManagerBook Arrive(Arrival arrival) => new AllianceBook();
}

sealed partial class Manager
{
    public AllianceBook Alliances = new();
}

sealed partial class World
{
    public AllianceLife AllianceLife => field ??= Part<AllianceLife>();
}
