/*
 * Turns the live state of alliances, memberships, join requests, loan requests and log entries
 * into the records that responses carry. The endpoints look up the entities and pass them in, and
 * each record describes the moment of its creation. Two rules are shared with the endpoints so
 * that display and decision agree: CanRemoveMember sets a flag on the member's record and also
 * guards the removal itself, and IsElite gives the division label and also drives the search
 * filter.
 */
namespace Vantrel.Server;

/// <summary>Creates the records that describe alliances in responses.</summary>
static class AllianceCards
{
    /// <summary>
    /// The level is worked out from the same points that the record shows. If the next level began
    /// at 500 points, an alliance with 420 would get 80 as the distance. At the highest level the
    /// distance is 0, and no level beyond it is looked up.
    /// </summary>
    public static Core.Alliance Create(Alliance alliance, World world)
    {
        int points = world.Alliances.PointsOf(alliance);
        int level = AllianceLevels.Of(points);
        return new()
        {
            Id = alliance.Id,
            Name = alliance.Name,
            Description = alliance.Motto,
            FounderUser = TeamCards.Create(world.Clubs[world.Managers[alliance.FounderId].ClubId], world).User,
            CurrentAllianceLevel = level,
            CurrentAllianceLevelName = AllianceLevels.NameOf(level),
            PointsToNextLevel = level == AllianceLevels.Max ? 0 : AllianceLevels.PointsOf(level + 1) - points,
            MembersCount = world.MembersIn[alliance.Id].Count,
            Points = points,
            JoinPolicy = JoinPolicyOf(alliance),
            WinPercentage = WinPercentageOf(alliance, world),
        };
    }

    /// <summary>
    /// ParseIsOpen in AllianceEndpoints reads these two words back, so both methods have to change
    /// together.
    /// </summary>
    public static string JoinPolicyOf(Alliance alliance) => alliance.IsOpen ? "OPEN" : "REQUEST";

    /// <summary>The percentage of this season's league matches that the members have won.</summary>
    static int WinPercentageOf(Alliance alliance, World world)
    {
        int played = 0;
        int won = 0;
        foreach (var manager in world.Alliances.ManagersOf(alliance))
        {
            // Members without a league, or whose club isn't in its table, count neither as played
            // nor as won.
            var standing = world.LeagueOf(manager)?.Table.Find(standing => standing.ClubId == manager.ClubId);
            if (standing == null)
                continue;
            played += standing.Played;
            won += standing.Won;
        }
        // Matches are pooled, not averaged by member: 5 wins of 10 and 2 wins of 2 make 100 * 7 /
        // 12 = 58, not 75. Multiplying first matters, as 7 / 12 is 0 in whole numbers.
        return played == 0 ? 0 : 100 * won / played;
    }

    /// <param name="reader">The manager who sees the list. The returned record says whether this manager can remove the
    /// member.</param>
    public static AllianceMember Create(AllianceMembership member, Alliance alliance, Manager reader, World world)
    {
        var manager = world.Managers[member.ManagerId];
        var club = world.Clubs[manager.ClubId];
        // The ID is that of the membership, not of the manager. Removing a member and appointing a
        // co-founder both look members up by it.
        return new()
        {
            Id = member.Id,
            User = TeamCards.Create(club, world).User,
            DivisionGroup = DivisionGroupOf(club, world),
            ContributedPoints = member.Points,
            IsFounder = manager.Id == alliance.FounderId,
            IsCofounder = manager.Id == alliance.CofounderId,
            LastSeenText = manager.IsOnline(world.Clock.Unix)
                ? "Online"
                : manager.FormatLastSeen(world.Clock.Unix, world.Clock.Today),
            CanRemove = CanRemoveMember(reader, manager, alliance),
            Name = manager.Name,
        };
    }

    public static AllianceJoinRequest Create(JoinRequest request, World world)
    {
        var manager = world.Managers[request.ManagerId];
        var club = world.Clubs[manager.ClubId];
        // Accepting and rejecting find the request by this ID. WhyNotAccept is worked out anew for
        // each response, as the manager's situation may have changed since asking.
        return new()
        {
            Id = request.Id,
            UserName = manager.Name,
            TeamId = club.Id,
            TeamName = club.Name,
            Rating = club.Rating,
            DivisionGroup = DivisionGroupOf(club, world),
            WhyNotAccept = world.AllianceAdmissions.WhyNotAccept(request),
        };
    }

    /// <param name="reader">The club of the manager who gets the response. The returned record says whether this club
    /// can lend the borrower a player.</param>
    public static AllianceLoanRequest Create(LoanRequest request, Club reader, World world)
    {
        var manager = world.Managers[request.ManagerId];
        var club = world.Clubs[manager.ClubId];
        // The lending rules compare two clubs, so they aren't consulted when readers see their own
        // request.
        return new()
        {
            Id = request.Id,
            UserName = manager.Name,
            TeamId = club.Id,
            TeamName = club.Name,
            Message = request.Message,
            UserManagerLevel = Reputations.LevelOf(manager),
            ProfilePictureUrl = TeamCards.FaceOf(manager, world),
            WhyNotLend = club == reader ? "" : world.Loans.WhyNotLendAnyToMember(reader, club),
        };
    }

    /// <summary>
    /// Whether a manager can remove a member. Everybody can remove themselves, which means that they leave. The founder
    /// and the co-founder can remove anybody except the founder.
    /// </summary>
    public static bool CanRemoveMember(Manager manager, Manager other, Alliance alliance) =>
        manager == other || alliance.IsLedBy(manager) && other.Id != alliance.FounderId;

    /// <summary>
    /// Divisions count downwards, and the last elite one is included. A club whose league isn't
    /// found fails the pattern, so it isn't elite.
    /// </summary>
    public static bool IsElite(Club club, World world) =>
        world.Leagues.Find(club.LeagueId) is { IsOfNewcomers: false, Division: <= AllianceMember.LastEliteDivision };

    /// <summary>
    /// "Rising" is whatever isn't elite, which includes newcomers and clubs without a league.
    /// </summary>
    static string DivisionGroupOf(Club club, World world) => IsElite(club, world) ? "Elite" : "Rising";

    /// <summary>
    /// The entry's time is converted to Unix time before the subtraction, so that both sides have
    /// the same unit.
    /// </summary>
    public static PointsLogEntry Create(AllianceLogEntry entry, World world) =>
        new()
        {
            Points = entry.Points,
            Description = entry.Text,
            DateText = Quantity.Ago(world.Clock.Unix - world.Clock.UnixOf(entry.At)),
        };
}
