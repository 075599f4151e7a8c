/*
 * Maps each alliance request to a handler, which receives the manager who asks and the values of
 * the request. Handlers find the entities and check who may act, then leave the changes to
 * World.Alliances and World.AllianceAdmissions and build their answers with AllianceCards. What
 * leaders decide goes through RequireLedAlliance, which starts from the manager's own alliance
 * instead of an ID in the request. A request that can't be granted ends in a Refusal, whose text
 * is written for the player.
 */
namespace Vantrel.Server;

/// <summary>Answers requests about alliances, and lets managers join, found and lead one.</summary>
sealed class AllianceEndpoints : Endpoints
{
    const int AlliancesPerPage = 20;
    /// <summary>
    /// Limits the list of leaders but not the manager's own rank, which is looked up in the whole
    /// ranking.
    /// </summary>
    const int RankingLength = 50;

    // the values of the search filter for members' divisions; 0 is any division
    const int Elite = 1;
    const int Rising = 2;

    public AllianceEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetAlliancePage).To(OpenPage);
        Map(ApiHelper.SearchAlliances).To(Search);
        Map(ApiHelper.CreateAlliance).To(CreateAlliance);
        Map(ApiHelper.SendAllianceJoinRequest).To(Join);
        Map(ApiHelper.AcceptAllianceRequest).To(AcceptJoinRequest);
        Map(ApiHelper.RejectAllianceRequest).To(RejectJoinRequest);
        Map(ApiHelper.RemoveAllianceMember).To(RemoveMember);
        Map(ApiHelper.GetAllianceSettings).To(ShowSettings);
        Map(ApiHelper.SetCoFounder).To(AppointCofounder);
        Map(ApiHelper.UpdateAlliance).To(ChangeSettings);
        Map(ApiHelper.GetAllianceLeaderboard).To(ShowRanking);
    }

    /// <param name="id">The ID of the alliance; 0 for the manager's own. A manager who has none gets an empty
    /// page.</param>
    AlliancePage OpenPage(Manager manager, int id)
    {
        var own = World.Alliances.AllianceOf(manager);
        var alliance = id > 0 ? World.Alliances.Find(id) : own;
        // Reached both by managers without an alliance and by an ID that isn't found. The price is
        // filled in because such a manager may want to found one.
        if (alliance == null)
            return new() { GlintcoinsRequiredForCreatingAlliance = Alliances.FoundingPrice };
        // Opening one's own alliance by its ID counts as membership too, because the alliances are
        // compared and not the ID in the request.
        MarkNewsRead(manager, alliance, isMember: own == alliance);
        return CreatePage(manager, alliance, own);
    }

    /// <param name="alliance">The alliance to show.</param>
    /// <param name="own">The manager's alliance, or null if they have none.</param>
    AlliancePage CreatePage(Manager manager, Alliance alliance, Alliance? own)
    {
        bool isMember = own == alliance;
        var page = new AlliancePage
        {
            Alliance = AllianceCards.Create(alliance, World),
            IsMemberOfAnyAlliance = own != null,
            IsMemberOfThisAlliance = isMember,
            IsFounderOrCofounder = alliance.IsLedBy(manager),
            AllianceMembersData = World
                .Alliances.MembersOf(alliance)
                .ConvertAll(member => AllianceCards.Create(member, alliance, manager, World)),
            GlintcoinsRequiredForCreatingAlliance = Alliances.FoundingPrice,
            IsInvited = World.AllianceAdmissions.IsInvited(manager, alliance),
            WhyNotJoin = World.AllianceAdmissions.WhyNotJoin(manager, alliance),
            HasAskedToJoin = World.AllianceAdmissions.HasRequested(manager, alliance),
        };
        // Members and managers who are still free can read the log, but members of another
        // alliance can't. It is reversed so that the last entry comes first.
        if (isMember || own == null)
            page.LogsData = [.. alliance.Log.Select(entry => AllianceCards.Create(entry, World)).Reverse()];
        if (isMember)
            AddMembersData(page, alliance, manager);
        return page;
    }

    /// <summary>Marks the invitation to this alliance and the notices about it as read.</summary>
    void MarkNewsRead(Manager manager, Alliance alliance, bool isMember)
    {
        // An unseen invitation from a different alliance stays unseen. InvitingAllianceId isn't
        // touched, so Search can still favour the alliance after its page has been opened.
        if (manager.Alliances.UnseenInvitationId == alliance.Id)
            World.Managers.Edit(manager).Alliances.UnseenInvitationId = 0;
        // Members pass 0, the value that also stands for one's own alliance when this page is
        // requested.
        World.Notices.MarkRead(manager, PageNames.Alliance, isMember ? 0 : alliance.Id);
    }

    /// <summary>Adds what only the members of the alliance can see.</summary>
    void AddMembersData(AlliancePage page, Alliance alliance, Manager member)
    {
        // the alliance's series continues when the next real day begins
        page.Alliance.SecondsUntilTomorrow = World.Clock.SecondsToTomorrow;
        // Requests of managers whom this member has blocked are left out, so two members can see
        // different lists. The member's club is passed as the possible lender.
        page.LoanRequests = World
            .LoanRequestsIn[alliance.Id]
            .FindAll(request => !World.Blocks.HasBlocked(member, World.Managers[request.ManagerId]))
            .ConvertAll(request => AllianceCards.Create(request, ClubOf(member), World));
        // Ordinary members see who is waiting as well. The right to answer is checked later, in
        // FindJoinRequest.
        page.JoinRequests = World
            .JoinRequestsTo[alliance.Id]
            .ConvertAll(request => AllianceCards.Create(request, World));
        page.ChatBoxId = alliance.ChatBox;
        page.HasUnreadMessages = World.ChatNews.HasUnread(member, alliance.ChatBox);
        // Between match days there is nothing to show, and the property keeps its default.
        if (World.AllianceMatchDays.CurrentMatchDayOf(alliance) is { } matchDay)
            page.MatchDay = MatchDayCards.Create(matchDay, alliance.Id, World);
        page.WhyNotAskForPlayer = World.AllianceLending.WhyNotRequestPlayer(member);
    }

    /// <summary>
    /// Finds alliances by name and members. The sort criteria are, in order of importance: whether the manager can
    /// join, whether there are free places, whether a friend is a member, and whether the alliance has invited the
    /// manager.
    /// </summary>
    /// <param name="members">The minimum number of members of the given type. At least 1 if a type is given.</param>
    AllianceSearchData Search(Manager manager, int members, int type, string name, int offset)
    {
        // Without this, a minimum of 0 would make the type meaningless, as an alliance with no
        // elite member also has "at least 0" of them. A minimum of 3 stays 3.
        if (type is Elite or Rising)
            members = Math.Max(1, members);
        // A blank name matches every alliance, because any text contains the empty one. The query
        // runs when the sorted list is built.
        var matching = World
            .Alliances.RankAlliances()
            .Where(alliance => alliance.Name.Contains(name.Trim(), StringComparison.OrdinalIgnoreCase))
            .Where(alliance => CountMembers(alliance, type) >= members);
        // Descending order puts true before false. The sort is stable, so alliances that are equal
        // in all four criteria keep their order from RankAlliances.
        var sorted = matching
            .OrderByDescending(alliance => World.AllianceAdmissions.CanJoin(manager, alliance))
            .ThenByDescending(World.Alliances.HasRoom)
            .ThenByDescending(alliance => World.AllianceAdmissions.HasFriendOf(manager, alliance))
            .ThenByDescending(alliance => alliance.Id == manager.Alliances.InvitingAllianceId)
            .ToList();
        // The offset counts alliances, not pages. Records are created just for the alliances on
        // this page.
        var shown = sorted.Skip(offset).Take(AlliancesPerPage);
        // With 45 matches, offset 20 reports more, as 45 > 40, and offset 40 doesn't, as 45 < 60.
        return new()
        {
            Alliances = [.. shown.Select(alliance => AllianceCards.Create(alliance, World))],
            HasMoreAlliances = sorted.Count > offset + AlliancesPerPage,
        };
    }

    /// <summary>Counts the members whose clubs play in divisions of the given type.</summary>
    int CountMembers(Alliance alliance, int type)
    {
        var clubs = World.Alliances.ManagersOf(alliance).Select(ClubOf).ToList();
        int eliteCount = clubs.Count(club => AllianceCards.IsElite(club, World));
        // With 9 members, 4 of them elite, the types give 4, 5 and 9. Whatever is neither Elite
        // nor Rising counts everybody, so an unknown type acts like no filter.
        return type switch
        {
            Elite => eliteCount,
            Rising => clubs.Count - eliteCount,
            _ => clubs.Count,
        };
    }

    ApiResponse CreateAlliance(Manager manager, string name, string motto, string joinPolicy)
    {
        // The join policy is parsed while the arguments are evaluated, so an unknown one is
        // refused before anything is founded.
        var alliance = World.Alliances.CreateAlliance(manager, name, motto, ParseIsOpen(joinPolicy));
        return new()
        {
            Message = $"You've founded {alliance.Name}! Your friends will hear of it, and others can find you.",
        };
    }

    /// <summary>
    /// Accepts exactly the words that AllianceCards.JoinPolicyOf writes, in upper case. Anything
    /// else is refused instead of falling back to one of the policies.
    /// </summary>
    static bool ParseIsOpen(string joinPolicy) =>
        joinPolicy switch
        {
            "OPEN" => true,
            "REQUEST" => false,
            _ => throw new Refusal("Choose how others can join."),
        };

    ApiResponse Join(Manager manager, int id)
    {
        var alliance = World.Alliances.Find(id);
        // False means that the manager now waits for an answer. The chat message below has to come
        // after this return, or the members would greet somebody who isn't in yet.
        if (!World.AllianceAdmissions.JoinOrRequest(manager, alliance))
            return new() { Message = $"You've asked to join {alliance.Name}. You'll get the answer in your inbox." };
        World.AllianceSimulation.WriteInChat(alliance, Topic.AllianceMember, about: manager);
        return new() { Message = $"Welcome to {alliance.Name}!" };
    }

    /// <summary>The alliance that the manager leads.</summary>
    /// <exception cref="Refusal">The manager leads none.</exception>
    Alliance RequireLedAlliance(Manager manager)
    {
        // Starting from the manager's membership means that leaders can act on no alliance but
        // their own, whatever the request contains.
        var alliance = World.Alliances.RequireAllianceOf(manager);
        if (!alliance.IsLedBy(manager))
            throw new Refusal("Only the founders can decide this.");
        return alliance;
    }

    ApiResponse AcceptJoinRequest(Manager manager, int id)
    {
        // The request object is held here, so its manager can still be named in the message after
        // it has been dealt with.
        var request = FindJoinRequest(manager, id);
        World.AllianceAdmissions.Accept(request);
        return new() { Message = $"{World.Managers[request.ManagerId].Name} is in!" };
    }

    ApiResponse RejectJoinRequest(Manager manager, int id)
    {
        var request = FindJoinRequest(manager, id);
        World.AllianceAdmissions.Reject(request);
        return new() { Message = $"{World.Managers[request.ManagerId].Name} won't be joining." };
    }

    /// <summary>Finds a request to join the alliance that the manager leads.</summary>
    JoinRequest FindJoinRequest(Manager leader, int id)
    {
        var alliance = RequireLedAlliance(leader);
        // Searching just this alliance's requests gives the same refusal for a request that is
        // gone and for one made to another alliance.
        return World.JoinRequestsTo[alliance.Id].Find(request => request.Id == id)
            ?? throw new Refusal("This manager is no longer waiting to join.");
    }

    /// <summary>Expels a member or, if managers remove themselves, lets them leave.</summary>
    /// <param name="id">The ID of the <see cref="AllianceMembership"/>.</param>
    ApiResponse RemoveMember(Manager manager, int id)
    {
        // Leadership isn't required at this point, because ordinary members use the same request
        // to leave. CanRemoveMember decides below, once the member is known.
        var alliance = World.Alliances.RequireAllianceOf(manager);
        var member = World.MembersIn[alliance.Id].Find(member => member.Id == id)
            ?? throw new Refusal("This manager is no longer a member.");
        var other = World.Managers[member.ManagerId];
        if (!AllianceCards.CanRemoveMember(manager, other, alliance))
            throw new Refusal("Only the founders can decide this.");
        // Leaving and expelling are kept apart because somebody who leaves needs no notice about
        // it, while somebody expelled gets one.
        if (other == manager)
        {
            World.Alliances.Leave(manager);
            return new() { Message = $"You have left {alliance.Name}." };
        }
        Expel(other, alliance, by: manager);
        return new() { Message = $"{other.Name} has been removed." };
    }

    /// <summary>
    /// Doesn't check any rights itself; the caller must have asked CanRemoveMember before.
    /// </summary>
    void Expel(Manager member, Alliance alliance, Manager by)
    {
        World.Alliances.RemoveMember(member, $"{by.Name} has removed {member.Name}");
        // urgent, as the member may be looking at the alliance's page
        World.Notices.Add(
            member,
            $"{by.Name} has removed you from {alliance.Name}.",
            PageNames.Alliance,
            urgentUntil: World.Now + WorldClock.Day
        );
    }

    /// <summary>Shows what the leaders of an alliance can change.</summary>
    AllianceSettingsPage ShowSettings(Manager manager)
    {
        var alliance = RequireLedAlliance(manager);
        // Leaves out the founder and the present co-founder, since choosing either would change
        // nothing useful.
        var candidates = World
            .Alliances.MembersOf(alliance)
            .FindAll(member => !alliance.IsLedBy(World.Managers[member.ManagerId]));
        // A co-founder can open this page too, but can't choose a successor; AppointCofounder
        // enforces the same rule. The name falls back to "Nobody yet" when CofounderId matches no
        // manager.
        return new()
        {
            CurrentCofounderName = World.Managers.Find(alliance.CofounderId)?.Name ?? "Nobody yet",
            CofounderOptions = candidates.ConvertAll(member => AllianceCards.Create(member, alliance, manager, World)),
            CanSelectCofounder = manager.Id == alliance.FounderId,
            JoinPolicy = AllianceCards.JoinPolicyOf(alliance),
        };
    }

    ApiResponse AppointCofounder(Manager manager, int id)
    {
        var alliance = RequireLedAlliance(manager);
        // RequireLedAlliance also lets the co-founder through, so this second check is needed.
        if (manager.Id != alliance.FounderId)
            throw new Refusal("Only the founder can choose the co-founder.");
        // The ID is that of a membership. Founders can't pick themselves: their own membership is
        // skipped, and they get the same refusal as for a member who has left.
        var member = World.MembersIn[alliance.Id].Find(member => member.Id == id && member.ManagerId != manager.Id)
            ?? throw new Refusal("This manager is no longer a member.");
        var cofounder = World.Managers[member.ManagerId];
        World.Alliances.AppointCofounder(alliance, cofounder);
        return new() { Message = $"{cofounder.Name} is now co-founder." };
    }

    ApiResponse ChangeSettings(Manager manager, string joinPolicy, string motto)
    {
        var alliance = RequireLedAlliance(manager);
        // Only a changed motto is checked, so leaders can switch the join policy while keeping the
        // text they have. Spaces around the motto don't count as a change.
        if (motto.Trim() != alliance.Motto)
            World.PublicTexts.Check(manager, motto);
        // An unknown join policy throws before ChangeSettings is entered, so the motto isn't saved
        // without the policy.
        World.Alliances.ChangeSettings(alliance, motto, ParseIsOpen(joinPolicy));
        return new() { Message = "Saved! Your changes are on the door for all to see." };
    }

    AllianceLeaderboardData ShowRanking(Manager manager)
    {
        var ranking = World.Alliances.RankAlliances();
        var leaders = ranking.Take(RankingLength);
        // The rank starts at 1: the alliance at index 2 is third. 0 means that the manager has no
        // alliance, and IndexOf would also lead to 0 for one missing from the ranking, as -1 + 1.
        return new()
        {
            Leaders = [.. leaders.Select(alliance => AllianceCards.Create(alliance, World))],
            UserAllianceRank = World.Alliances.AllianceOf(manager) is { } own ? ranking.IndexOf(own) + 1 : 0,
        };
    }
}
