namespace Vantrel.Server;

/// <summary>Founds and closes alliances, and keeps their members, points and logs.</summary>
sealed class Alliances(World world)
{
    public const int FoundingPrice = 30;
    public const int MinNameLength = 3;

    const int MaxLogLines = 30;

    /// <summary>
    /// If a full log contains the same text more often than this, the oldest line with that text is deleted to make
    /// room.
    /// </summary>
    const int MaxRecurringLines = 5;

    /// <summary>The number of real days after which an absent founder is replaced.</summary>
    public const int MaxFounderAbsenceDays = 7;

    /// <summary>The manager level needed to found an alliance. Managers of any level can join one.</summary>
    public static int MinFounderLevel => Reputations.LevelOf(Feature.Alliance);

    public Alliance Find(int id) =>
        world.AllianceTable.Find(id) ?? throw new Refusal("This alliance has closed its doors.");

    /// <summary>The manager's alliance, or null if they aren't a member of one.</summary>
    public Alliance? AllianceOf(Manager manager) =>
        MembershipOf(manager) is { } membership ? world.AllianceTable[membership.AllianceId] : null;

    /// <summary>The alliance of a manager who must be a member of one.</summary>
    /// <exception cref="Refusal">The manager is in no alliance.</exception>
    public Alliance RequireAllianceOf(Manager manager) =>
        AllianceOf(manager) ?? throw new Refusal("Join an alliance first!");

    public AllianceMembership? MembershipOf(Manager manager) => world.AllianceMembershipOf[manager.Id].FirstOrDefault();

    /// <summary>The members, the one with the most points first.</summary>
    public List<AllianceMembership> MembersOf(Alliance alliance) =>
        [.. world.MembersIn[alliance.Id].OrderByDescending(member => member.Points)];

    public IEnumerable<Manager> ManagersOf(Alliance alliance) =>
        MembersOf(alliance).Select(member => world.Managers[member.ManagerId]);

    public IEnumerable<Manager> LeadersOf(Alliance alliance) => ManagersOf(alliance).Where(alliance.IsLedBy);

    public bool HasRoom(Alliance alliance) => world.MembersIn[alliance.Id].Count < ClubRules.MaxAllianceMembers;

    public bool HasRoomFor(Manager manager, Alliance alliance) =>
        HasRoom(alliance) || FindMemberToReplace(manager, alliance) != null;

    /// <summary>
    /// The member who gives up their place in a full alliance, so that a human manager can join a friend there: the
    /// computer manager with the fewest points who isn't a leader. Null if the manager has no friend there, or there is
    /// no such member.
    /// </summary>
    Manager? FindMemberToReplace(Manager newcomer, Alliance alliance)
    {
        if (newcomer.IsComputer || !world.AllianceAdmissions.HasFriendOf(newcomer, alliance))
            return null;
        return ManagersOf(alliance).LastOrDefault(member => member.IsComputer && !alliance.IsLedBy(member));
    }

    /// <summary>Whether any member is human. Otherwise nobody reads the alliance's chat.</summary>
    public bool HasHumanMembers(Alliance alliance) =>
        world.MembersIn[alliance.Id].Exists(member => !world.Managers[member.ManagerId].IsComputer);

    public int PointsOf(Alliance alliance) => world.MembersIn[alliance.Id].Sum(member => member.Points);

    public int LevelOf(Alliance alliance) => AllianceLevels.Of(PointsOf(alliance));

    /// <summary>All alliances, the one with the most points first.</summary>
    public List<Alliance> RankAlliances() => [.. world.AllianceTable.OrderByDescending(PointsOf)];

    /// <summary>Founds an alliance for a manager, who must meet the conditions and pay the price.</summary>
    public Alliance CreateAlliance(Manager founder, string name, string motto, bool isOpen)
    {
        if (Reputations.LevelOf(founder) < MinFounderLevel)
            throw new Refusal($"You can found an alliance at level {MinFounderLevel}, and join one at any level.");
        if (AllianceOf(founder) is { } own)
            throw new Refusal($"You're already in {own.Name}. Leave it first!");
        name = CleanName(name);
        motto = CleanMotto(motto);
        world.PublicTexts.Check(founder, motto);
        if (founder.Glintcoins < FoundingPrice)
            throw new Refusal(
                "You don't have enough Glintcoins to found an alliance.",
                ResponseStatus.GlintcoinsRequired
            );
        world.Bank.ChargeGlintcoins(founder, FoundingPrice, $"{name} founded");
        return AddAlliance(founder, name, motto, isOpen);
    }

    public Alliance AddAlliance(Manager founder, string name, string motto, bool isOpen)
    {
        var alliance = world.AllianceTable.Add(
            new()
            {
                Name = name,
                Motto = motto,
                FounderId = founder.Id,
                IsOpen = isOpen,
            }
        );
        AddMember(alliance, founder);
        return alliance;
    }

    /// <summary>Cleans the name of a new alliance, and checks that it is allowed and free.</summary>
    string CleanName(string name)
    {
        name = PublicTexts.ToSingleLine(name);
        if (name.Length is < MinNameLength or > TextLimits.AllianceName)
            throw new Refusal($"The name needs {MinNameLength} to {TextLimits.AllianceName} characters.");
        if (name.Any(char.IsControl) || !name.Any(char.IsLetter))
            throw new Refusal("Please choose a name that can be read aloud.");
        PublicTexts.CheckName(name);
        if (IsNameTaken(name))
            throw new Refusal($"There is already an alliance called {name}.");
        return name;
    }

    public bool IsNameTaken(string name) =>
        world.AllianceTable.Any(alliance => alliance.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Cleans a motto, and checks that it is allowed.</summary>
    static string CleanMotto(string motto)
    {
        motto = PublicTexts.ToSingleLine(motto);
        if (motto.Length > TextLimits.Motto)
            throw new Refusal($"A motto can have up to {TextLimits.Motto} characters.");
        if (motto.Any(char.IsControl) || AbusiveWords.ContainedIn(motto))
            throw new Refusal("Please choose a motto that won't offend anybody.");
        return motto;
    }

    public void NotifyLeaders(Alliance alliance, string news, long urgentUntil = 0)
    {
        foreach (var leader in LeadersOf(alliance))
            world.Notices.Add(leader, news, PageNames.Alliance, urgentUntil: urgentUntil);
    }

    /// <summary>Adds a manager without checks. Their requests to join are withdrawn, and their friends are invited.</summary>
    public void AddMember(Alliance alliance, Manager manager)
    {
        world.AllianceAdmissions.RemoveRequestsOf(manager);
        if (!HasRoom(alliance))
            MakeRoomFor(manager, alliance);
        world.AllianceMemberships.Add(new() { AllianceId = alliance.Id, ManagerId = manager.Id });
        bool isFounder = manager.Id == alliance.FounderId;
        AddLogLine(alliance, $"{manager.Name} has {(isFounder ? "founded the alliance" : "joined")}");
        if (manager.IsComputer)
            return;
        foreach (var friend in world.Friendships.FriendsOf(manager))
            world.AllianceAdmissions.InviteToFriendsAlliance(friend, manager);
    }

    void MakeRoomFor(Manager newcomer, Alliance alliance)
    {
        if (FindMemberToReplace(newcomer, alliance) is not { } member)
            return;
        string news = $"{member.Name} has made room for {newcomer.Name}";
        RemoveMember(member, news);
        NotifyLeaders(alliance, $"{news} in {alliance.Name}.");
    }

    /// <param name="why">Appended to the news that the manager has left, such as " for a better alliance".</param>
    public void Leave(Manager manager, string why = "")
    {
        if (AllianceOf(manager) is not { } alliance)
            return;
        RemoveMember(manager, $"{manager.Name} has left{why}");
        NotifyLeaders(alliance, $"{manager.Name} has left {alliance.Name}{why}.");
    }

    /// <summary>Removes a member, whether they leave or are expelled. Closes the alliance if nobody is left.</summary>
    /// <param name="news">The line in the alliance's log.</param>
    public void RemoveMember(Manager manager, string news)
    {
        if (MembershipOf(manager) is not { } membership)
            return;
        var alliance = world.AllianceTable[membership.AllianceId];
        world.AllianceMemberships.Remove(membership);
        world.Notices.Withdraw(manager, PageNames.Chats, alliance.ChatBox);
        world.AllianceAdmissions.AddJoinBan(manager, alliance);
        world.AllianceLending.RemoveRequestsOf(manager, alliance);
        world.Loans.EndAllOf(world.Clubs[manager.ClubId]);
        world.SeriesSquads.RemoveClub(world.Clubs[manager.ClubId], alliance);
        AddLogLine(alliance, news, -membership.Points);
        if (alliance.CofounderId == manager.Id)
            alliance.CofounderId = 0;
        if (world.MembersIn[alliance.Id].Count == 0)
            Close(alliance);
        else if (alliance.FounderId == manager.Id)
            ReplaceFounder(alliance);
    }

    void Close(Alliance alliance)
    {
        world.Chats.DeleteChat(alliance.ChatBox);
        foreach (var request in world.JoinRequestsTo[alliance.Id])
            world.AllianceAdmissions.Reject(request, "it has closed its doors.");
        foreach (var ban in world.JoinBans.Where(ban => ban.AllianceId == alliance.Id).ToList())
            world.JoinBans.Remove(ban);
        world.AllianceTable.Remove(alliance);
    }

    /// <summary>
    /// Makes the co-founder the new founder or, if there is none, the member with the most points. Prefers members who
    /// aren't away.
    /// </summary>
    public void ReplaceFounder(Alliance alliance)
    {
        var formerFounder = world.Managers[alliance.FounderId];
        bool isStillMember = AllianceOf(formerFounder) == alliance;
        // after the co-founder, the others remain in the order of their points
        var successors = ManagersOf(alliance)
            .Where(manager => manager != formerFounder)
            .OrderByDescending(manager => manager.Id == alliance.CofounderId)
            .ToList();
        var newFounder = successors.Find(manager => !IsAwayFor(manager, MaxFounderAbsenceDays));
        // if everybody else is away too, an absent founder who is still a member keeps the role
        if (newFounder == null && isStillMember)
            return;
        // if the founder has left, there is at least one other member: otherwise the alliance would have been closed
        newFounder ??= successors[0];
        MakeFounder(newFounder, alliance);
        if (isStillMember)
            world.Notices.Add(
                formerFounder,
                $"You were away for {MaxFounderAbsenceDays} days, so {newFounder.Name} now leads {alliance.Name}.",
                PageNames.Alliance
            );
    }

    /// <summary>Makes a member the founder. A computer manager then answers the open requests to join.</summary>
    void MakeFounder(Manager manager, Alliance alliance)
    {
        world.AllianceTable.Edit(alliance).FounderId = manager.Id;
        if (alliance.CofounderId == manager.Id)
            alliance.CofounderId = 0;
        if (manager.IsComputer)
            foreach (var request in world.JoinRequestsTo[alliance.Id])
                world.JoinRequests.Edit(request).AnswerAt = world.AllianceSimulation.PickAnswerTime();
        AddLogLine(alliance, $"{manager.Name} now leads the alliance");
        world.Notices.Add(manager, $"You now lead {alliance.Name}. You decide who joins.", PageNames.Alliance);
    }

    /// <summary>
    /// Whether a manager has missed this many real days on which others have played. Always false for computer managers.
    /// </summary>
    public bool IsAwayFor(Manager manager, int days) =>
        !manager.IsComputer && world.ActiveDays.HasMissed(manager, days);

    /// <summary>Makes a member co-founder, in place of the current one.</summary>
    public void AppointCofounder(Alliance alliance, Manager cofounder)
    {
        if (world.Managers.Find(alliance.CofounderId) is { } former)
            world.Notices.Add(
                former,
                $"{cofounder.Name} is now co-founder of {alliance.Name} in your place.",
                PageNames.Alliance
            );
        world.AllianceTable.Edit(alliance).CofounderId = cofounder.Id;
        AddLogLine(alliance, $"{cofounder.Name} is now co-founder");
        world.Notices.Add(cofounder, $"You are now co-founder of {alliance.Name}.", PageNames.Alliance);
    }

    public void ChangeSettings(Alliance alliance, string motto, bool isOpen)
    {
        world.AllianceTable.Edit(alliance).Motto = CleanMotto(motto);
        alliance.IsOpen = isOpen;
    }

    /// <summary>Adds a manager's points to their alliance, if they are in one.</summary>
    /// <param name="text">The line in the alliance's log.</param>
    public void AddPoints(Manager manager, int points, string text)
    {
        if (MembershipOf(manager) is not { } membership)
            return;
        var alliance = world.AllianceTable[membership.AllianceId];
        int levelBefore = LevelOf(alliance);
        world.AllianceMemberships.Edit(membership).Points += points;
        AddLogLine(alliance, text, points);
        int level = LevelOf(alliance);
        if (level <= levelBefore)
            return;
        AddLogLine(alliance, $"Level {level}: {AllianceLevels.NameOf(level)}");
        world.AllianceSimulation.WriteInChat(alliance, Topic.AllianceLevel);
    }

    /// <summary>
    /// Adds a line to the log. If a line with the same text has already earned points on this in-game day, the new line
    /// replaces it and shows the sum.
    /// </summary>
    public void AddLogLine(Alliance alliance, string text, int points = 0)
    {
        var log = world.AllianceTable.Edit(alliance).Log;
        long today = world.Now / WorldClock.Day;
        var earlier = log.Find(line => line.Text == text && line.Points > 0 && line.At / WorldClock.Day == today);
        if (points > 0 && earlier != null)
        {
            log.Remove(earlier);
            points += earlier.Points;
        }
        log.Add(
            new()
            {
                Text = text,
                Points = points,
                At = world.Now,
            }
        );
        if (log.Count > MaxLogLines)
            RemoveOldLine(log);
    }

    static void RemoveOldLine(List<AllianceLogEntry> log)
    {
        // delete recurring lines first, such as those about matches: news of who has joined or left is worth more
        var recurringLines = log.GroupBy(line => line.Text).FirstOrDefault(lines => lines.Count() > MaxRecurringLines);
        log.Remove(recurringLines?.First() ?? log[0]);
    }
}

sealed partial class World
{
    public Alliances Alliances => field ??= Component<Alliances>();
}
