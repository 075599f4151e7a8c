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
        {
            RemoveRequest(request);
            world.Notices.Add(
                world.Managers[request.ManagerId],
                "Nobody in your alliance had a player for you. You can ask again!",
                PageNames.Alliance
            );
        }
        foreach (
            var alliance in world
                .AllianceTable.Where(alliance => world.Alliances.ManagersOf(alliance).Any(world.IsActive))
                .ToList()
        )
            if (
                dice.Chance(ChanceToAsk)
                && !world.LoanRequestsIn[alliance.Id].Exists(request => world.Managers[request.ManagerId].IsComputer)
            )
                RequestPlayerIn(alliance);
    }

    /// <summary>The reason why a member can't ask for a player, or empty if they can.</summary>
    public string WhyNotRequestPlayer(Manager manager) =>
        world.LoanRequestsOf[manager.Id].Count > 0 ? "You've already asked. Wait until somebody helps!"
        : world.Loans.BorrowedBy(world.Clubs[manager.ClubId]).FirstOrDefault() is { } player
            ? $"You've already borrowed {player.Name}."
        : world.Alliances.MembersOf(world.Alliances.RequireOf(manager)).Count == 1
            ? "Your alliance has no other members yet."
        : world.SquadSizes.WhyNotAdd(world.Clubs[manager.ClubId]);

    /// <summary>Asks the other members of the manager's alliance for a player.</summary>
    public LoanRequest RequestPlayer(Manager manager, string message)
    {
        var alliance = world.Alliances.RequireOf(manager);
        Refusal.ThrowIf(WhyNotRequestPlayer(manager));
        var club = world.Clubs[manager.ClubId];
        // members who have no player to lend aren't notified
        var able = world
            .Alliances.ManagersOf(alliance)
            .Where(other =>
                other != manager && world.Loans.WhyNotLendAnyToMember(world.Clubs[other.ClubId], club) == ""
            )
            .ToList();
        foreach (var other in able)
            world.Notices.Add(
                other,
                FormatNotice(manager, message),
                PageNames.Alliance,
                urgentUntil: manager.IsComputer ? 0 : world.Now + WorldClock.Day
            );
        int wait =
            dice.Next(MinAnswerSeconds, MaxAnswerSeconds)
            + (able.Exists(other => !other.IsComputer && other.IsOnline(world.Clock.Unix)) ? HeadStartForFriends : 0);
        return world.LoanRequests.Add(
            new()
            {
                AllianceId = alliance.Id,
                ManagerId = manager.Id,
                Message = message,
                At = world.Now,
                AnswerAt = manager.IsComputer ? world.Now + HeadStartForPeople : world.Clock.TimeAfter(wait),
            }
        );
    }

    static string FormatNotice(Manager asker, string message) => $"{asker.Name} needs a player: “{message}”";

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
        var candidates = world
            .Alliances.ManagersOf(alliance)
            .Where(manager => manager.IsComputer && world.Clubs[manager.ClubId].LeagueId != 0)
            .Select(manager => (Manager: manager, Message: DescribeNeedOf(manager)))
            .Where(one => one.Message != "" && CanPersonLend(alliance, one.Manager, one.Message))
            .ToList();
        if (
            candidates.Count > 0
            && dice.Pick(candidates) is var (manager, message)
            && !world.Loans.BorrowedBy(world.Clubs[manager.ClubId]).Any()
        )
            RequestPlayer(manager, message);
    }

    /// <summary>
    /// Whether a human member who is online could lend a player of the kind that the message asks for.
    /// </summary>
    bool CanPersonLend(Alliance alliance, Manager manager, string message)
    {
        var club = world.Clubs[manager.ClubId];
        var squad = world.AvailableOf(club);
        return world
            .Alliances.ManagersOf(alliance)
            .Where(world.IsActive)
            .SelectMany(other => world.PlayersOf(world.Clubs[other.ClubId]))
            .Any(player =>
                world.Loans.WhyNotLendToMember(player, club) == ""
                && IsWanted(player, message)
                && AutoLineup.WouldPlay(squad, world.CardOf(player))
            );
    }

    string DescribeNeedOf(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var players = world.PlayersOf(club);
        var keeper = players.MaxBy(player => player.Keeping)!;
        var bowler = players.MaxBy(Ratings.Bowling)!;
        var last = world.MatchesPlayedBy(club.Id).Where(match => match.LeagueId != 0).Take(DefeatsInARow).ToList();
        string weakest = players.Max(Ratings.Batting) < Ratings.Bowling(bowler) ? "batsman" : "bowler";
        return keeper.Fitness < Tired ? Phrase(Topic.NeedsKeeper, ("player", keeper.Name))
            : bowler.Fitness < Tired ? Phrase(Topic.NeedsBowler, ("player", bowler.Name))
            : last.Count == DefeatsInARow && last.TrueForAll(match => match.WinnerId == match.OpponentOf(club.Id))
                ? Phrase(Topic.NeedsHelp, ("defeats", $"{DefeatsInARow}"), ("wanted", weakest))
            : "";

        string Phrase(Topic need, params (string, string)[] facts) =>
            Phrases.Fill(dice.Pick(Phrases.Of(Personalities.Of(manager), need)), facts.ToDictionary());
    }

    /// <summary>Lends the best suitable player whom one of the alliance's computer managers can spare.</summary>
    void Answer(LoanRequest request)
    {
        world.LoanRequests.Edit(request).AnswerAt = 0;
        var alliance = world.AllianceTable[request.AllianceId];
        var borrower = world.Managers[request.ManagerId];
        var club = world.Clubs[borrower.ClubId];
        var squad = world.AvailableOf(club);
        var offered = (
            from lender in world.Alliances.ManagersOf(alliance)
            where
                lender.IsComputer
                && lender != borrower
                && !world.Blocks.AnyBetween(lender, borrower)
                && Personalities.Likes(lender, borrower)
            from player in world.Squads.SparePlayersOf(world.Clubs[lender.ClubId])
            let isWanted = IsWanted(player, request.Message)
            // if nobody has a player in the wanted role, managers with an eager personality offer another player
            where isWanted || Personalities.Of(lender) == Personality.Eager
            where
                world.Loans.WhyNotLendToMember(player, club) == "" && AutoLineup.WouldPlay(squad, world.CardOf(player))
            orderby isWanted descending, Ratings.SkillIndex(player) descending
            select player
        ).FirstOrDefault();
        if (offered != null)
            Lend(request, offered);
        else if (!borrower.IsComputer)
            world.AllianceSimulation.WriteInChat(alliance, Topic.NobodyToLend, about: borrower);
    }

    public static bool IsWanted(Cricketer player, string message) =>
        RoleIn(message) is not { } wanted
        || Squads.RoleOf(player) == wanted && (wanted != Role.Bowler || BowlsAs(player, message));

    static bool BowlsAs(Cricketer player, string message) =>
        Spinner().IsMatch(message) is var spinner && (spinner == Seamer().IsMatch(message) || spinner == player.Spins);

    /// <summary>
    /// The role that a message asks for, or null if any player will do. If it names several roles, the last one counts:
    /// people say what is wrong before they say what they want.
    /// </summary>
    internal static Role? RoleIn(string message)
    {
        string words = LastNamed().Match(message) is { Success: true } player ? player.Value : message;
        return Keeper().IsMatch(words) ? Role.Keeper
            : Bowler().IsMatch(words) ? Role.Bowler
            : Batsman().IsMatch(words) ? Role.Batsman
            : null;
    }

    const RegexOptions Loosely = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

    [GeneratedRegex("keeper|bowler|spinner|seamer|batsm[ae]n|batter|opener", Loosely | RegexOptions.RightToLeft)]
    private static partial Regex LastNamed();

    // "keep losing" doesn't ask for a keeper
    [GeneratedRegex(@"keep(?! \w+ing)|glove|stump", Loosely)]
    private static partial Regex Keeper();

    [GeneratedRegex(@"bowl|spin|seam|pace|fast|wicket", Loosely)]
    private static partial Regex Bowler();

    [GeneratedRegex(@"spin", Loosely)]
    private static partial Regex Spinner();

    [GeneratedRegex(@"seam|pace|fast", Loosely)]
    private static partial Regex Seamer();

    [GeneratedRegex(@"bat|open|run", Loosely)]
    private static partial Regex Batsman();
}

sealed partial class World
{
    public AllianceLending AllianceLending => field ??= Component<AllianceLending>();
}
