using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>
/// Handles members' requests to borrow players from others in their alliance. Also makes computer managers lend players
/// and ask for them. They only ask while a human member who could help is online.
/// </summary>
sealed partial class AllianceLending(World world) : IScheduled, IDaily
{
    /// <summary>How long computer managers take to answer a human manager's request, in real seconds.</summary>
    const int MinAnswerSeconds = 15;
    const int MaxAnswerSeconds = 45;

    /// <summary>
    /// The extra delay while other human managers who could help are online, so that they can answer first. In real
    /// seconds.
    /// </summary>
    const int HeadStartForFriends = 4 * 60;

    /// <summary>
    /// In world time: how long computer managers leave another computer manager's request to human members before they
    /// answer it, and how long a request stays open.
    /// </summary>
    const int HeadStartForPeople = WorldClock.Day;
    const int MaxWait = 7 * WorldClock.Day;

    /// <summary>
    /// The chance per in-game day that one of an alliance's computer managers asks for a player, if any of them needs
    /// one.
    /// </summary>
    const float ChanceToAsk = .3f;

    /// <summary>The fitness points below which a player needs a rest.</summary>
    const int Tired = 3000;

    const int DefeatsInARow = 3;

    /// <summary>
    /// Separate dice, so that this class doesn't change the random numbers that the rest of the world gets.
    /// </summary>
    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    public long Due =>
        world
            .LoanRequests.Where(request => request.AnswerAt > 0)
            .Select(request => request.AnswerAt)
            .DefaultIfEmpty(long.MaxValue)
            .Min();

    public void Run() =>
        world
            .LoanRequests.Where(request => request.AnswerAt > 0 && request.AnswerAt <= world.Now)
            .ForEachGuarded(Answer, world.LoanRequests.Remove);

    public void PassDay()
    {
        foreach (var request in world.LoanRequests.Where(request => request.At < world.Now - MaxWait).ToList())
            Expire(request);
        var activeAlliances = world
            .AllianceTable.Where(alliance => world.Alliances.ManagersOf(alliance).Any(world.IsActive))
            .ToList();
        foreach (var alliance in activeAlliances)
            if (dice.Chance(ChanceToAsk) && !HasRequestOfComputer(alliance))
                RequestPlayerIn(alliance);
    }

    /// <summary>Removes a request that nobody has answered in time, and tells the manager.</summary>
    void Expire(LoanRequest request)
    {
        RemoveRequest(request);
        world.Notices.Add(
            world.Managers[request.ManagerId],
            "Nobody in your alliance had a player for you. You can ask again!",
            PageNames.Alliance
        );
    }

    bool HasRequestOfComputer(Alliance alliance) =>
        world.LoanRequestsIn[alliance.Id].Exists(request => world.Managers[request.ManagerId].IsComputer);

    /// <summary>The reason why a member can't ask for a player, or empty if they can.</summary>
    public string WhyNotRequestPlayer(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (world.LoanRequestsOf[manager.Id].Count > 0)
            return "You've already asked. Wait until somebody helps!";
        if (world.Loans.BorrowedBy(club).FirstOrDefault() is { } player)
            return $"You've already borrowed {player.Name}.";
        if (world.Alliances.MembersOf(world.Alliances.RequireAllianceOf(manager)).Count == 1)
            return "Your alliance has no other members yet.";
        return world.SquadSizes.WhyNotAdd(club);
    }

    /// <summary>Asks the other members of the manager's alliance for a player.</summary>
    public LoanRequest RequestPlayer(Manager manager, string message)
    {
        var alliance = world.Alliances.RequireAllianceOf(manager);
        Refusal.ThrowIf(WhyNotRequestPlayer(manager));
        var possibleLenders = FindPossibleLenders(manager, alliance);
        string notice = FormatNotice(manager, message);
        long urgentUntil = manager.IsComputer ? 0 : world.Now + WorldClock.Day;
        foreach (var lender in possibleLenders)
            world.Notices.Add(lender, notice, PageNames.Alliance, urgentUntil: urgentUntil);
        return world.LoanRequests.Add(
            new()
            {
                AllianceId = alliance.Id,
                ManagerId = manager.Id,
                Message = message,
                At = world.Now,
                AnswerAt = PickAnswerTime(manager, possibleLenders),
            }
        );
    }

    /// <summary>The other members of an alliance who have a player to lend to the borrower.</summary>
    List<Manager> FindPossibleLenders(Manager borrower, Alliance alliance)
    {
        var club = world.Clubs[borrower.ClubId];
        return
        [
            .. world
                .Alliances.ManagersOf(alliance)
                .Where(other => other != borrower)
                .Where(other => world.Loans.WhyNotLendAnyToMember(world.Clubs[other.ClubId], club) == ""),
        ];
    }

    /// <summary>Returns when the alliance's computer managers answer a request that is made now, in world time.</summary>
    long PickAnswerTime(Manager borrower, List<Manager> possibleLenders)
    {
        int seconds = dice.Next(MinAnswerSeconds, MaxAnswerSeconds);
        if (borrower.IsComputer)
            return world.Now + HeadStartForPeople;
        if (possibleLenders.Exists(lender => !lender.IsComputer && lender.IsOnline(world.Clock.Unix)))
            seconds += HeadStartForFriends;
        return world.Clock.TimeAfter(seconds);
    }

    static string FormatNotice(Manager borrower, string message) => $"{borrower.Name} needs a player: “{message}”";

    /// <summary>Removes a request, and the notices that tell other members about it.</summary>
    public void RemoveRequest(LoanRequest request)
    {
        world.LoanRequests.Remove(request);
        world.SmallTalk.CancelPlanned(Topic.NobodyToLend, world.Managers[request.ManagerId]);
        foreach (var other in world.Alliances.ManagersOf(world.AllianceTable[request.AllianceId]))
            RemoveNotice(request, other);
    }

    /// <summary>
    /// When a manager leaves an alliance, removes the manager's own requests, and the notices that told them about
    /// other members' requests.
    /// </summary>
    public void RemoveRequestsOf(Manager manager, Alliance alliance)
    {
        foreach (var request in world.LoanRequestsOf[manager.Id])
            RemoveRequest(request);
        foreach (var request in world.LoanRequestsIn[alliance.Id])
            RemoveNotice(request, manager);
    }

    void RemoveNotice(LoanRequest request, Manager reader) =>
        world.Notices.RemoveByMessage(reader, FormatNotice(world.Managers[request.ManagerId], request.Message));

    /// <summary>Lends a player to the member who has asked for one, and closes the request.</summary>
    public void Lend(LoanRequest request, Cricketer player)
    {
        Manager borrower = world.Managers[request.ManagerId];
        Manager lender = world.ManagerOf(player.ClubId);
        var club = world.Clubs[borrower.ClubId];
        Refusal.ThrowIf(world.Loans.WhyNotLendToMember(player, club));
        world.Loans.Lend(player, club, world.Now + Loans.UsualDuration);
        RemoveRequest(request);
        var alliance = world.AllianceTable[request.AllianceId];
        world.Alliances.AddLogLine(alliance, $"{lender.Name} has lent {player.Name} to {borrower.Name}");
        if (borrower.IsComputer)
            world.AllianceSimulation.WriteInChat(alliance, Topic.Borrowed, borrower, lender);
    }

    /// <summary>Makes a computer manager who needs help ask the alliance for a player.</summary>
    void RequestPlayerIn(Alliance alliance)
    {
        var candidates = new List<(Manager Manager, string Message)>();
        foreach (var member in world.Alliances.ManagersOf(alliance))
        {
            if (!member.IsComputer || world.Clubs[member.ClubId].LeagueId == 0)
                continue;
            string need = DescribeNeedOf(member);
            if (need != "" && CanPersonLend(alliance, member, need))
                candidates.Add((member, need));
        }
        if (candidates.Count == 0)
            return;
        var (manager, message) = dice.Pick(candidates);
        bool hasBorrowedPlayer = world.Loans.BorrowedBy(world.Clubs[manager.ClubId]).Any();
        if (!hasBorrowedPlayer)
            RequestPlayer(manager, message);
    }

    /// <summary>
    /// Whether a human member who is online could lend a player of the kind that the message asks for.
    /// </summary>
    bool CanPersonLend(Alliance alliance, Manager borrower, string message)
    {
        var club = world.Clubs[borrower.ClubId];
        var squad = world.AvailableOf(club);
        var players = world
            .Alliances.ManagersOf(alliance)
            .Where(world.IsActive)
            .SelectMany(lender => world.PlayersOf(world.Clubs[lender.ClubId]));
        return players.Any(player =>
            world.Loans.CanLendToMember(player, club)
            && IsWanted(player, message)
            && AutoLineup.WouldPlay(squad, world.CardOf(player))
        );
    }

    /// <summary>
    /// Returns a message in which a computer manager asks for the player they need most; empty if they need none.
    /// </summary>
    string DescribeNeedOf(Manager manager)
    {
        var players = world.PlayersOf(world.Clubs[manager.ClubId]);
        var keeper = players.MaxBy(player => player.Keeping)!;
        if (keeper.Fitness < Tired)
            return PickPhrase(manager, Topic.NeedsKeeper, ("player", keeper.Name));
        var bowler = players.MaxBy(Ratings.Bowling)!;
        if (bowler.Fitness < Tired)
            return PickPhrase(manager, Topic.NeedsBowler, ("player", bowler.Name));
        if (!HasLostLastMatches(manager.ClubId))
            return "";
        string weakestRole = players.Max(Ratings.Batting) < Ratings.Bowling(bowler) ? "batsman" : "bowler";
        return PickPhrase(manager, Topic.NeedsHelp, ("defeats", $"{DefeatsInARow}"), ("wanted", weakestRole));
    }

    /// <summary>Whether a club has lost its last <see cref="DefeatsInARow"/> league matches.</summary>
    bool HasLostLastMatches(int clubId)
    {
        var matches = world.MatchesPlayedBy(clubId).Where(match => match.LeagueId != 0).Take(DefeatsInARow).ToList();
        return matches.Count == DefeatsInARow
            && matches.TrueForAll(match => match.WinnerId == match.OpponentOf(clubId));
    }

    string PickPhrase(Manager speaker, Topic topic, params (string, string)[] facts)
    {
        string phrase = dice.Pick(Phrases.GetPhrases(Personalities.Of(speaker), topic));
        return Phrases.Fill(phrase, facts.ToDictionary());
    }

    /// <summary>Lends the best suitable player whom one of the alliance's computer managers can spare.</summary>
    void Answer(LoanRequest request)
    {
        world.LoanRequests.Edit(request).AnswerAt = 0;
        var alliance = world.AllianceTable[request.AllianceId];
        var borrower = world.Managers[request.ManagerId];
        var player = FindPlayerToLend(alliance, borrower, request.Message);
        if (player != null)
            Lend(request, player);
        else if (!borrower.IsComputer)
            world.AllianceSimulation.WriteInChat(alliance, Topic.NobodyToLend, about: borrower);
    }

    Cricketer? FindPlayerToLend(Alliance alliance, Manager borrower, string message)
    {
        var club = world.Clubs[borrower.ClubId];
        var squad = world.AvailableOf(club);
        return OfferPlayers(alliance, borrower, message)
            .Where(player => world.Loans.CanLendToMember(player, club))
            .Where(player => AutoLineup.WouldPlay(squad, world.CardOf(player)))
            .OrderByDescending(player => IsWanted(player, message))
            .ThenByDescending(Ratings.SkillIndex)
            .FirstOrDefault();
    }

    /// <summary>Returns the players whom the alliance's computer managers offer to the borrower.</summary>
    IEnumerable<Cricketer> OfferPlayers(Alliance alliance, Manager borrower, string message)
    {
        foreach (var lender in world.Alliances.ManagersOf(alliance))
        {
            if (!IsWillingToLend(lender, borrower))
                continue;
            // managers with an eager personality also offer players in other roles, in case nobody has the wanted one
            bool offersAnyRole = Personalities.Of(lender) == Personality.Eager;
            foreach (var player in world.Squads.SparePlayersOf(world.Clubs[lender.ClubId]))
                if (offersAnyRole || IsWanted(player, message))
                    yield return player;
        }
    }

    bool IsWillingToLend(Manager lender, Manager borrower) =>
        lender.IsComputer
        && lender != borrower
        && !world.Blocks.AnyBetween(lender, borrower)
        && Personalities.Likes(lender, borrower);

    /// <summary>Whether a player has the role and the bowling style that a message asks for, if it names any.</summary>
    public static bool IsWanted(Cricketer player, string message)
    {
        if (RoleIn(message) is not { } wantedRole)
            return true;
        if (Squads.RoleOf(player) != wantedRole)
            return false;
        return wantedRole != Role.Bowler || HasWantedStyle(player, message);
    }

    /// <summary>
    /// Whether a bowler bowls in the style that a message asks for. Any style will do if it names neither spin nor
    /// pace, or both.
    /// </summary>
    static bool HasWantedStyle(Cricketer bowler, string message)
    {
        bool namesSpin = Spinner().IsMatch(message);
        bool namesPace = Seamer().IsMatch(message);
        return namesSpin == namesPace || namesSpin == bowler.Spins;
    }

    /// <summary>
    /// The role that a message asks for, or null if any player will do. If it names several roles, the last one counts:
    /// people say what is wrong before they say what they want.
    /// </summary>
    internal static Role? RoleIn(string message)
    {
        var lastNamedRole = LastNamedRole().Match(message);
        string wanted = lastNamedRole.Success ? lastNamedRole.Value : message;
        if (Keeper().IsMatch(wanted))
            return Role.Keeper;
        if (Bowler().IsMatch(wanted))
            return Role.Bowler;
        if (Batsman().IsMatch(wanted))
            return Role.Batsman;
        return null;
    }

    const RegexOptions IgnoreCase = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

    [GeneratedRegex("keeper|bowler|spinner|seamer|batsm[ae]n|batter|opener", IgnoreCase | RegexOptions.RightToLeft)]
    private static partial Regex LastNamedRole();

    // "keep losing" doesn't ask for a keeper
    [GeneratedRegex(@"keep(?! \w+ing)|glove|stump", IgnoreCase)]
    private static partial Regex Keeper();

    [GeneratedRegex(@"bowl|spin|seam|pace|fast|wicket", IgnoreCase)]
    private static partial Regex Bowler();

    [GeneratedRegex(@"spin", IgnoreCase)]
    private static partial Regex Spinner();

    [GeneratedRegex(@"seam|pace|fast", IgnoreCase)]
    private static partial Regex Seamer();

    [GeneratedRegex(@"bat|open|run", IgnoreCase)]
    private static partial Regex Batsman();
}

sealed partial class World
{
    public AllianceLending AllianceLending => field ??= Component<AllianceLending>();
}
