/*
 * Connects alliance requests to private handlers, which answer with page data or a message. The
 * constructor sets up these connections, and the handlers get the manager who asks along with the
 * request's arguments. Handlers look up what an ID means and check who may act, then leave the
 * change itself to World's components. Decisions for an alliance go through Led, which finds the
 * manager's own alliance and refuses those who don't lead it; Remove has its own check, as members
 * can also use it to leave. A broken rule ends a request by throwing a Refusal.
 */
namespace Vantrel.Server;

/// <summary>Answers requests about alliances, and lets managers join, found and lead one.</summary>
sealed class AllianceArea : Area
{
    /// <summary>
    /// Search uses this both to cut the page and to tell whether more follows, so the caller's next
    /// offset must grow by the same number.
    /// </summary>
    const int FoundOfAPage = 20;

    // the kinds of members that a search can ask for
    const int Elite = 1, Rising = 2;

    public AllianceArea(World world) : base(world)
    {
        On(ApiHelper.AllianceHomePage).Answer(Show);
        On(ApiHelper.AllianceSearch).Answer(Search);
        On(ApiHelper.SendAllianceCreateRequest).Answer(Found);
        On(ApiHelper.SendAllianceJoinRequest).Answer(Join);
        On(ApiHelper.AllianceRequestAccept).Answer((manager, id) => Answer(manager, id, World.AllianceDoors.Accept, "is in!"));
        On(ApiHelper.AllianceRequestReject).Answer((manager, id) => Answer(manager, id, request => World.AllianceDoors.Reject(request), "has been told."));
        On(ApiHelper.RemoveUserFromAlliance).Answer(Remove);
        On(ApiHelper.AllianceSettingsPage).Answer(ShowSettings);
        On(ApiHelper.CoFounderRequest).Answer(Appoint);
        On(ApiHelper.RegistrationType).Answer(Change);
        On(ApiHelper.DashboardAllianceLeaderboard).Answer(Rank);
    }

    /// <param name="id">The ID of the alliance; 0 for the manager's own. A manager who has none gets an empty page.</param>
    AlliancePage Show(Manager manager, int id)
    {
        var own = World.Alliances.Of(manager);
        // A negative ID counts as 0. If no alliance is found, the page carries only the price of
        // founding one.
        if ((id > 0 ? World.Alliances.Find(id) : own) is not { } alliance) return new() { CreditsRequiredForCreatingAlliance = Alliances.Price };
        // Opening the inviting alliance's page clears InvitedTo; an invitation from another
        // alliance stays. WelcomeIn, which Search sorts by, isn't touched here.
        if (manager.Alliances.InvitedTo == alliance.Id) World.Managers.Change(manager).Alliances.InvitedTo = 0;
        bool isMember = own == alliance;
        // Members pass 0 even if they opened their own alliance by its ID, so both ways of getting
        // here mark the same page as seen.
        World.Notices.See(manager, PageNames.Alliance, isMember ? 0 : alliance.Id);
        var card = AllianceCards.Create(alliance, World);
        // the alliance's series goes on when the next in-game day begins
        if (isMember) card.TimeLeft = World.Clock.SecondsToTomorrow;
        // What is filled in depends on the viewer. Loan requests, join requests, chat and match
        // day are for members only; others get empty values, and -1 as the chat box. The log is
        // also shown to managers without an alliance, but not to members of another one. All
        // members see who wants to join, though Answer lets only the leaders decide. The log is
        // stored oldest first and shown newest first; AsEnumerable picks the Reverse that leaves
        // the stored list alone, where the list's own would turn it round in place.
        return new()
        {
            Alliance = card,
            IsMemberOfAlliance = own != null,
            IsMemberOfCurrentAlliance = isMember,
            IsFounderOrCofounderOfCurrentAlliance = alliance.IsLedBy(manager),
            AllianceMembersData = World.Alliances.MembersOf(alliance).ConvertAll(member => AllianceCards.Create(member, alliance, manager, World)),
            LogsData = isMember || own == null ? [.. alliance.Log.AsEnumerable().Reverse().Select(line => AllianceCards.Create(line, World))] : [],
            PendingDonationRequests = isMember
                ? World.LoanRequestsIn[alliance.Id].FindAll(request => !World.Blocks.Has(manager, World.Managers[request.ManagerId]))
                    .ConvertAll(request => AllianceCards.Create(request, ClubOf(manager), World)) : [],
            PendingRegistrationRequests = isMember ? World.JoinRequestsTo[alliance.Id].ConvertAll(request => AllianceCards.Create(request, World)) : [],
            CreditsRequiredForCreatingAlliance = Alliances.Price,
            ChatBoxId = isMember ? alliance.ChatBox : -1,
            ShowChatRedDot = isMember && World.ChatNews.HasNews(manager, alliance.ChatBox),
            MatchDay = isMember && World.MatchDays.Today(alliance) is { } day ? MatchDayCards.Create(day, alliance.Id, World) : new(),
            IsInvited = World.AllianceDoors.IsInvited(manager, alliance),
            WhyNotJoin = World.AllianceDoors.WhyNotJoin(manager, alliance),
            WhyNotAskForPlayer = isMember ? World.Lenders.WhyNotAsk(manager) : "",
            HasAsked = World.JoinRequestsOf[manager.Id].Exists(request => request.AllianceId == alliance.Id),
        };
    }

    /// <summary>
    /// Finds alliances by name and members. Those that the manager can join come first, and among them those with room, with friends, and with an
    /// invitation.
    /// </summary>
    /// <param name="members">The least number of members of the given type. If there is a type, at least one.</param>
    AllianceSearchData Search(Manager manager, int members, int type, string name, int offset)
    {
        // Without this, asking for 0 elite members would find every alliance, as a count of 0 is
        // enough.
        if (type is Elite or Rising) members = Math.Max(1, members);
        // Descending order puts true before false. The sort is stable, so alliances equal in all
        // four tests stay in the order of the ranking.
        var found = World.Alliances.Ranking()
            .Where(alliance => alliance.Name.Contains(name.Trim(), StringComparison.OrdinalIgnoreCase) && CountOf(alliance) >= members)
            .OrderByDescending(alliance => World.AllianceDoors.WhyNotJoin(manager, alliance) == "")
            .ThenByDescending(World.Alliances.HasRoom).ThenByDescending(alliance => World.AllianceDoors.HasFriendOf(manager, alliance))
            .ThenByDescending(alliance => alliance.Id == manager.Alliances.WelcomeIn).ToList();
        // With 45 found, offset 20 shows the 21st to the 40th, and 45 > 40 promises more. Offset
        // 40 shows the last 5, and 45 > 60 is false.
        return new()
        {
            Alliances = [.. found.Skip(offset).Take(FoundOfAPage).Select(alliance => AllianceCards.Create(alliance, World))],
            ShowLoadMore = found.Count > offset + FoundOfAPage,
        };

        // Rising members are simply those who aren't elite. Any other type counts everybody.
        int CountOf(Alliance alliance) => World.Alliances.ManagersOf(alliance).Select(member => AllianceCards.IsElite(World.Clubs[member.ClubId], World))
            .Count(isElite => type switch { Elite => isElite, Rising => !isElite, _ => true });
    }

    ResponseDataModel Found(Manager manager, string name, string motto, string door)
    {
        // IsOpen runs before Found is called, so an unknown door is refused before anything is
        // founded.
        var alliance = World.Alliances.Found(manager, name, motto, IsOpen(door));
        return new() { Message = $"{alliance.Name} stands! Your friends hear of it, and others will find the way." };
    }

    /// <summary>
    /// The match is exact, including case. ShowSettings sends the same two words back, so change
    /// them together.
    /// </summary>
    static bool IsOpen(string door) => door switch { "OPEN" => true, "REQUEST" => false, _ => throw new Refusal("Choose how others join.") };

    ResponseDataModel Join(Manager manager, int id)
    {
        var alliance = World.Alliances.Find(id);
        // False means that the manager isn't a member yet, so the greeting below is only for those
        // who really joined.
        if (!World.AllianceDoors.Join(manager, alliance)) return new() { Message = $"{alliance.Name} has been asked. You'll read the answer in your inbox." };
        World.AllianceLife.Speak(alliance, Topic.AllianceMember, about: manager);
        return new() { Message = $"Welcome to {alliance.Name}!" };
    }

    /// <summary>The alliance that the manager leads.</summary>
    /// <exception cref="Refusal">The manager leads none.</exception>
    Alliance Led(Manager manager) =>
        World.Alliances.Need(manager) is var alliance && alliance.IsLedBy(manager) ? alliance : throw new Refusal("Only the founders decide this.");

    /// <summary>
    /// Shared by accepting and rejecting: the answer does the work, and the outcome completes a
    /// sentence that starts with the name.
    /// </summary>
    ResponseDataModel Answer(Manager manager, int id, Action<JoinRequest> answer, string outcome)
    {
        // Searches only the requests to the alliance that the manager leads, so the ID of a
        // request to another alliance is refused.
        var request = World.JoinRequestsTo[Led(manager).Id].Find(request => request.Id == id) ?? throw new Refusal("This manager isn't waiting any more.");
        string name = World.Managers[request.ManagerId].Name;
        answer(request);
        return new() { Message = $"{name} {outcome}" };
    }

    ResponseDataModel Remove(Manager manager, int id)
    {
        var alliance = World.Alliances.Need(manager);
        // The ID is that of the membership, not of the manager, and must belong to the manager's
        // own alliance.
        var member = World.MembersIn[alliance.Id].Find(member => member.Id == id) ?? throw new Refusal("This manager isn't a member any more.");
        var other = World.Managers[member.ManagerId];
        // Comes before the branch for leaving, so MaySendAway must also allow managers to remove
        // themselves.
        if (!AllianceCards.MaySendAway(manager, other, alliance)) throw new Refusal("Only the founders decide this.");
        if (other == manager)
        {
            World.Alliances.Leave(manager);
            return new() { Message = $"You have left {alliance.Name}." };
        }
        World.Alliances.Part(other, $"{manager.Name} has sent {other.Name} away");
        // urgent, as the manager may be looking at the alliance's page, which changes now
        World.Notices.Tell(other, $"{manager.Name} has sent you away from {alliance.Name}.", PageNames.Alliance, urgentUntil: World.Now + WorldClock.Day);
        return new() { Message = $"{other.Name} has to go." };
    }

    AllianceSettingsPage ShowSettings(Manager manager)
    {
        var alliance = Led(manager);
        // Both leaders can open the settings, but only the founder can choose a co-founder;
        // Appoint enforces the same rule. The founder and the present co-founder aren't offered as
        // choices.
        return new()
        {
            CurrentCofounderName = World.Managers.Find(alliance.CofounderId)?.Name ?? "Nobody yet",
            CofounderOptions =
            [
                .. World.Alliances.MembersOf(alliance).Where(member => member.ManagerId != alliance.FounderId && member.ManagerId != alliance.CofounderId)
                    .Select(member => AllianceCards.Create(member, alliance, manager, World)),
            ],
            CanSelectCofounder = manager.Id == alliance.FounderId,
            RegistrationType = alliance.IsOpen ? "OPEN" : "REQUEST",
        };
    }

    ResponseDataModel Appoint(Manager manager, int id)
    {
        var alliance = Led(manager);
        // Led has already refused ordinary members, so this stops the co-founder.
        if (manager.Id != alliance.FounderId) throw new Refusal("Only the founder chooses who helps to lead.");
        // The manager is the founder here, so leaving out their own membership keeps one person
        // from holding both roles.
        var member = World.MembersIn[alliance.Id].Find(member => member.Id == id && member.ManagerId != manager.Id)
            ?? throw new Refusal("Choose a member first!");
        var helper = World.Managers[member.ManagerId];
        World.Alliances.Appoint(alliance, helper);
        return new() { Message = $"{helper.Name} is co-founder now." };
    }

    ResponseDataModel Change(Manager manager, string door, string motto)
    {
        var alliance = Led(manager);
        // Changing only the door sends the same motto along, which isn't checked again. Check must
        // throw to stop the change, as nothing is read from it.
        if (motto.Trim() != alliance.Motto) World.PublicTexts.Check(manager, motto);
        World.Alliances.Change(alliance, motto, IsOpen(door));
        return new() { Message = "Everybody can read it at the door." };
    }

    CentralisedLeaderboardAllianceData Rank(Manager manager)
    {
        const int Shown = 50;
        var ranking = World.Alliances.Ranking();
        // The rank comes from the whole ranking, not from the 50 shown: an alliance at index 72 is
        // told 73. 0 means that the manager has no alliance.
        return new()
        {
            AllianceLeaderboard = [.. ranking.Take(Shown).Select(alliance => AllianceCards.Create(alliance, World))],
            UserAllianceRank = World.Alliances.Of(manager) is { } own ? ranking.IndexOf(own) + 1 : 0,
        };
    }
}
