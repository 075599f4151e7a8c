namespace Vantrel.Server;

/// <summary>Answers requests about alliances, and lets managers join, found and lead one.</summary>
sealed class AllianceEndpoints : Endpoints
{
    const int AlliancesPerPage = 20;

    // the values of the search filter for members' divisions; 0 is any division
    const int Elite = 1;
    const int Rising = 2;

    public AllianceEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetAlliancePage).To(Show);
        Map(ApiHelper.SearchAlliances).To(Search);
        Map(ApiHelper.CreateAlliance).To(CreateAlliance);
        Map(ApiHelper.SendAllianceJoinRequest).To(Join);
        Map(ApiHelper.AcceptAllianceRequest)
            .To((manager, id) => AnswerJoinRequest(manager, id, World.AllianceAdmissions.Accept, "is in!"));
        Map(ApiHelper.RejectAllianceRequest)
            .To(
                (manager, id) =>
                    AnswerJoinRequest(
                        manager,
                        id,
                        request => World.AllianceAdmissions.Reject(request),
                        "won't be joining."
                    )
            );
        Map(ApiHelper.RemoveAllianceMember).To(Remove);
        Map(ApiHelper.GetAllianceSettings).To(ShowSettings);
        Map(ApiHelper.SetCoFounder).To(Appoint);
        Map(ApiHelper.UpdateAlliance).To(ChangeSettings);
        Map(ApiHelper.GetAllianceLeaderboard).To(ShowRanking);
    }

    /// <param name="id">The ID of the alliance; 0 for the manager's own. A manager who has none gets an empty
    /// page.</param>
    AlliancePage Show(Manager manager, int id)
    {
        var own = World.Alliances.Of(manager);
        if ((id > 0 ? World.Alliances.Find(id) : own) is not { } alliance)
            return new() { GlintcoinsRequiredForCreatingAlliance = Alliances.FoundingPrice };
        if (manager.Alliances.UnseenInvitationId == alliance.Id)
            World.Managers.Edit(manager).Alliances.UnseenInvitationId = 0;
        bool isMember = own == alliance;
        World.Notices.MarkRead(manager, PageNames.Alliance, isMember ? 0 : alliance.Id);
        var card = AllianceCards.Create(alliance, World);
        // the alliance's series continues when the next in-game day begins
        if (isMember)
            card.SecondsUntilTomorrow = World.Clock.SecondsToTomorrow;
        return new()
        {
            Alliance = card,
            IsMemberOfAnyAlliance = own != null,
            IsMemberOfThisAlliance = isMember,
            IsFounderOrCofounder = alliance.IsLedBy(manager),
            AllianceMembersData = World
                .Alliances.MembersOf(alliance)
                .ConvertAll(member => AllianceCards.Create(member, alliance, manager, World)),
            LogsData =
                isMember || own == null
                    ? [.. alliance.Log.AsEnumerable().Reverse().Select(line => AllianceCards.Create(line, World))]
                    : [],
            LoanRequests = isMember
                ? World
                    .LoanRequestsIn[alliance.Id]
                    .FindAll(request => !World.Blocks.HasBlocked(manager, World.Managers[request.ManagerId]))
                    .ConvertAll(request => AllianceCards.Create(request, ClubOf(manager), World))
                : [],
            JoinRequests = isMember
                ? World.JoinRequestsTo[alliance.Id].ConvertAll(request => AllianceCards.Create(request, World))
                : [],
            GlintcoinsRequiredForCreatingAlliance = Alliances.FoundingPrice,
            ChatBoxId = isMember ? alliance.ChatBox : -1,
            HasUnreadMessages = isMember && World.ChatNews.HasUnread(manager, alliance.ChatBox),
            MatchDay =
                isMember && World.AllianceMatchDays.Today(alliance) is { } day
                    ? MatchDayCards.Create(day, alliance.Id, World)
                    : new(),
            IsInvited = World.AllianceAdmissions.IsInvited(manager, alliance),
            WhyNotJoin = World.AllianceAdmissions.WhyNotJoin(manager, alliance),
            WhyNotAskForPlayer = isMember ? World.AllianceLending.WhyNotRequestPlayer(manager) : "",
            HasAskedToJoin = World.JoinRequestsOf[manager.Id].Exists(request => request.AllianceId == alliance.Id),
        };
    }

    /// <summary>
    /// Finds alliances by name and members. The sort criteria are, in order of importance: whether the manager can
    /// join, whether there are free places, whether a friend is a member, and whether the alliance has invited the
    /// manager.
    /// </summary>
    /// <param name="members">The minimum number of members of the given type. At least 1 if a type is given.</param>
    AllianceSearchData Search(Manager manager, int members, int type, string name, int offset)
    {
        if (type is Elite or Rising)
            members = Math.Max(1, members);
        var found = World
            .Alliances.Ranking()
            .Where(alliance =>
                alliance.Name.Contains(name.Trim(), StringComparison.OrdinalIgnoreCase) && CountOf(alliance) >= members
            )
            .OrderByDescending(alliance => World.AllianceAdmissions.WhyNotJoin(manager, alliance) == "")
            .ThenByDescending(World.Alliances.HasRoom)
            .ThenByDescending(alliance => World.AllianceAdmissions.HasFriendOf(manager, alliance))
            .ThenByDescending(alliance => alliance.Id == manager.Alliances.InvitingAllianceId)
            .ToList();
        return new()
        {
            Alliances =
            [
                .. found.Skip(offset).Take(AlliancesPerPage).Select(alliance => AllianceCards.Create(alliance, World)),
            ],
            HasMoreAlliances = found.Count > offset + AlliancesPerPage,
        };

        int CountOf(Alliance alliance) =>
            World
                .Alliances.ManagersOf(alliance)
                .Select(member => AllianceCards.IsElite(World.Clubs[member.ClubId], World))
                .Count(isElite =>
                    type switch
                    {
                        Elite => isElite,
                        Rising => !isElite,
                        _ => true,
                    }
                );
    }

    ApiResponse CreateAlliance(Manager manager, string name, string motto, string joinPolicy)
    {
        var alliance = World.Alliances.CreateAlliance(manager, name, motto, ParseIsOpen(joinPolicy));
        return new()
        {
            Message = $"You've founded {alliance.Name}! Your friends will hear of it, and others can find you.",
        };
    }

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
        if (!World.AllianceAdmissions.Join(manager, alliance))
            return new() { Message = $"You've asked to join {alliance.Name}. You'll get the answer in your inbox." };
        World.AllianceSimulation.WriteInChat(alliance, Topic.AllianceMember, about: manager);
        return new() { Message = $"Welcome to {alliance.Name}!" };
    }

    /// <summary>The alliance that the manager leads.</summary>
    /// <exception cref="Refusal">The manager leads none.</exception>
    Alliance RequireLedAlliance(Manager manager) =>
        World.Alliances.RequireOf(manager) is var alliance && alliance.IsLedBy(manager)
            ? alliance
            : throw new Refusal("Only the founders can decide this.");

    ApiResponse AnswerJoinRequest(Manager manager, int id, Action<JoinRequest> answer, string outcome)
    {
        var request = World.JoinRequestsTo[RequireLedAlliance(manager).Id].Find(request => request.Id == id)
            ?? throw new Refusal("This manager is no longer waiting to join.");
        string name = World.Managers[request.ManagerId].Name;
        answer(request);
        return new() { Message = $"{name} {outcome}" };
    }

    ApiResponse Remove(Manager manager, int id)
    {
        var alliance = World.Alliances.RequireOf(manager);
        var member = World.MembersIn[alliance.Id].Find(member => member.Id == id)
            ?? throw new Refusal("This manager is no longer a member.");
        var other = World.Managers[member.ManagerId];
        if (!AllianceCards.CanRemoveMember(manager, other, alliance))
            throw new Refusal("Only the founders can decide this.");
        if (other == manager)
        {
            World.Alliances.Leave(manager);
            return new() { Message = $"You have left {alliance.Name}." };
        }
        World.Alliances.RemoveMember(other, $"{manager.Name} has removed {other.Name}");
        // urgent, as the manager may be looking at the alliance's page
        World.Notices.Add(
            other,
            $"{manager.Name} has removed you from {alliance.Name}.",
            PageNames.Alliance,
            urgentUntil: World.Now + WorldClock.Day
        );
        return new() { Message = $"{other.Name} has been removed." };
    }

    AllianceSettingsPage ShowSettings(Manager manager)
    {
        var alliance = RequireLedAlliance(manager);
        return new()
        {
            CurrentCofounderName = World.Managers.Find(alliance.CofounderId)?.Name ?? "Nobody yet",
            CofounderOptions =
            [
                .. World
                    .Alliances.MembersOf(alliance)
                    .Where(member => member.ManagerId != alliance.FounderId && member.ManagerId != alliance.CofounderId)
                    .Select(member => AllianceCards.Create(member, alliance, manager, World)),
            ],
            CanSelectCofounder = manager.Id == alliance.FounderId,
            JoinPolicy = alliance.IsOpen ? "OPEN" : "REQUEST",
        };
    }

    ApiResponse Appoint(Manager manager, int id)
    {
        var alliance = RequireLedAlliance(manager);
        if (manager.Id != alliance.FounderId)
            throw new Refusal("Only the founder can choose the co-founder.");
        var member = World.MembersIn[alliance.Id].Find(member => member.Id == id && member.ManagerId != manager.Id)
            ?? throw new Refusal("Choose a member first!");
        var cofounder = World.Managers[member.ManagerId];
        World.Alliances.AppointCofounder(alliance, cofounder);
        return new() { Message = $"{cofounder.Name} is now co-founder." };
    }

    ApiResponse ChangeSettings(Manager manager, string joinPolicy, string motto)
    {
        var alliance = RequireLedAlliance(manager);
        if (motto.Trim() != alliance.Motto)
            World.PublicTexts.Check(manager, motto);
        World.Alliances.ChangeSettings(alliance, motto, ParseIsOpen(joinPolicy));
        return new() { Message = "Saved! Your changes are on the door for all to see." };
    }

    AllianceLeaderboardData ShowRanking(Manager manager)
    {
        const int Shown = 50;
        var ranking = World.Alliances.Ranking();
        return new()
        {
            Leaders = [.. ranking.Take(Shown).Select(alliance => AllianceCards.Create(alliance, World))],
            UserAllianceRank = World.Alliances.Of(manager) is { } own ? ranking.IndexOf(own) + 1 : 0,
        };
    }
}
