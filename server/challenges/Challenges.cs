namespace Vantrel.Server;

/// <summary>
/// Handles requests for matches between managers. When a request is accepted, both managers pay the stake. After the
/// last match the winner gets both stakes, or each manager gets their own back if nobody has won.
/// </summary>
sealed class Challenges(World world) : IScheduled
{
    /// <summary>The price of a match without a stake, in Glintcoins.</summary>
    public const int Fee = 1;

    /// <summary>
    /// The maximum number of a manager's requests that can be waiting for an answer at the same time.
    /// </summary>
    const int MaxOpenRequests = 10;

    /// <summary>
    /// How often a manager can play for a stake or a bounty in a day. Without a limit, somebody could live off picking
    /// the right opponents, or found more and more clubs and win all that they have.
    /// </summary>
    public const int MaxBetsPerDay = 5;

    /// <summary>
    /// The number of in-game days after which an unanswered request expires: first for requests from human managers,
    /// where it is about a real day, then for those from computer managers.
    /// </summary>
    const int DaysToAnswer = 96;
    const int DaysToAnswerComputers = 4;

    /// <summary>
    /// If a match is played as soon as possible, the world time that managers have to set their line-ups.
    /// </summary>
    public const int PreparationTime = WorldClock.Hour;

    public static readonly int[] Stakes = [0, 1, 2];
    public static readonly int[] Bounties = [0, 10_000, 25_000, 50_000, 100_000];

    public static string NameOfBounty(int bounty) => bounty == 0 ? "None" : $"{bounty / 1000}K";

    /// <summary>
    /// Whether two clubs can only play friendlies and series against each other. True if one is a newcomer and the
    /// other plays above the lowest division, unless the managers are friends or the other manager is waiting in the
    /// T20 pool.
    /// </summary>
    public bool CanOnlyPlayFriendlies(Club own, Club other)
    {
        bool isNewcomer = world.Qualifiers.IsNewcomer(own);
        if (isNewcomer == world.Qualifiers.IsNewcomer(other))
            return false;
        var establishedClub = isNewcomer ? other : own;
        bool isAboveLowestDivision = world.Leagues.Find(establishedClub.LeagueId)?.Division < Pyramid.Divisions;
        if (!isAboveLowestDivision)
            return false;
        var manager = world.Managers[own.ManagerId];
        var otherManager = world.Managers[other.ManagerId];
        return !world.PlayNowPool.Has(otherManager) && !world.Friendships.AreFriends(manager, otherManager);
    }

    /// <returns>The reason why the clubs can't play for Glintcoins, or empty if they can.</returns>
    public string WhyNotChallenge(Club own, Club other) =>
        CanOnlyPlayFriendlies(own, other) ? TeamPage.WhyNotChallenge(isNewcomer: world.Qualifiers.IsNewcomer(own)) : "";

    public void EnsureCanChallenge(Club own, Club other) => Refusal.ThrowIf(WhyNotChallenge(own, other));

    /// <summary>
    /// The reason why a manager can't send another a request, or empty if they can. Only one request can be open
    /// between two managers.
    /// </summary>
    public string WhyNoRequest(Club own, Club other, bool isSeries = false) =>
        world.ChallengesBetween(own.Id, other.Id).Exists(open => !open.IsAccepted && open.IsSeries == isSeries)
            ? $"You and {other.Name} already have an open request. It's in your inbox."
            : "";

    /// <summary>
    /// The reason why two clubs can't agree on a friendly, or empty if they can. Only one can be requested or planned
    /// at a time.
    /// </summary>
    public string WhyNoFriendly(Club own, Club other)
    {
        string whyNoRequest = WhyNoRequest(own, other);
        if (whyNoRequest != "")
            return whyNoRequest;
        return HasUnfinishedMatch(own, other.Id, Friendlies.Kind)
            ? $"A friendly against {other.Name} is already planned."
            : "";
    }

    /// <summary>Whether a match of this kind between two clubs is planned, or being played.</summary>
    bool HasUnfinishedMatch(Club club, int otherId, string kind) =>
        world
            .MatchesOf(club.Id)
            .Exists(match => match.Kind == kind && match.Has(otherId) && match.Status != MatchStatus.Ended);

    public DashboardTask? TaskOf(Manager manager)
    {
        // a club can ask for a single match and a series at the same time
        var challengerIds = world
            .ReceivedChallengesOf(manager.ClubId)
            .Select(challenge => challenge.ChallengerId)
            .Distinct()
            .ToList();
        if (challengerIds.Count == 0)
            return null;
        return new()
        {
            Type = "PENDING_REQUESTS",
            IconPath = "LevelUp/matches",
            PageName = PageNames.PendingRequests,
            Title =
                challengerIds.Count == 1
                    ? $"{world.Clubs[challengerIds[0]].Name} want to play us"
                    : $"{challengerIds.Count} clubs want to play us",
        };
    }

    /// <summary>Sends a request to another manager. A computer manager answers it a little later.</summary>
    public ClubChallenge SendRequest(ClubChallenge challenge)
    {
        var own = world.Clubs[challenge.ChallengerId];
        var other = world.Clubs[challenge.ChallengedId];
        EnsureCanSend(challenge, own, other);
        challenge.LastsUntil = ExpiryOf(challenge, own);
        if (!world.IsHumanClub(other.Id))
        {
            long answerAt = world.Now + ComputerRivals.PickAnswerDelay(world.Dice);
            challenge.AnswerAt = Math.Min(answerAt, challenge.LastsUntil - 1);
        }
        world.ClubChallenges.Add(challenge);
        NotifyOfRequest(challenge, own, world.Managers[other.ManagerId]);
        return challenge;
    }

    void NotifyOfRequest(ClubChallenge challenge, Club challenger, Manager challenged)
    {
        bool isHumanWaiting = world.IsHumanClub(challenger.Id);
        bool wantsToPlayNow = world.PlayNowPool.Has(challenged);
        world.Notices.Add(
            challenged,
            $"{challenger.Name} would like to play us. What do we say?",
            PageNames.PendingRequests,
            challenger.Id,
            urgentUntil: isHumanWaiting || wantsToPlayNow ? challenge.LastsUntil : 0
        );
    }

    /// <exception cref="Refusal">The request can't be sent.</exception>
    void EnsureCanSend(ClubChallenge challenge, Club own, Club other)
    {
        if (own == other)
            throw new Refusal("You can't play against yourself.");
        world.Blocks.EnsureNotBlocked(world.Managers[own.ManagerId], world.Managers[other.ManagerId]);
        PublicTexts.CheckLength(challenge.Message, TextLimits.Challenge);
        if (challenge.Message.Any(char.IsControl))
            throw new Refusal("Plain text only, please.");
        EnsureNoOpenRequest(own, other, challenge.IsSeries);
        if (world.SentChallengesOf(own.Id).Count >= MaxOpenRequests)
            throw new Refusal(
                $"{MaxOpenRequests} of your requests are still open. Withdraw one, or wait for an answer."
            );
        if (IsTooLate(challenge))
            throw new Refusal("That time has passed. Choose another!");
        EnsureCanPay(own, challenge);
        EnsureCanBet(challenge);
    }

    /// <summary>Whether a manager can still play for a stake or a bounty today.</summary>
    public bool CanBet(Manager manager) => world.Actions.Today(manager).CountOf(Actions.Bet) < MaxBetsPerDay;

    /// <summary>The managers of both clubs if they play for a stake or a bounty. Otherwise, the list is empty.</summary>
    List<Manager> FindBettors(ClubChallenge challenge) =>
        challenge is { Stake: 0, Bounty: 0 }
            ? []
            : [world.ManagerOf(challenge.ChallengerId), world.ManagerOf(challenge.ChallengedId)];

    bool CanBothBet(ClubChallenge challenge) => FindBettors(challenge).TrueForAll(CanBet);

    /// <exception cref="Refusal">One of the managers has already reached <see cref="MaxBetsPerDay"/>.</exception>
    void EnsureCanBet(ClubChallenge challenge)
    {
        if (!CanBothBet(challenge))
            throw new Refusal(
                $"One of you has played for a stake or a bounty {MaxBetsPerDay} times today. Play without one, or try again {world.Clock.NextDayText}!"
            );
    }

    /// <summary>Returns the world time at which a request that is made now expires.</summary>
    long ExpiryOf(ClubChallenge challenge, Club challenger)
    {
        bool startsOnAcceptance = challenge.Matches.Exists(match => match.StartsOnAcceptance);
        if (!startsOnAcceptance)
            return challenge.Matches.Min(match => match.StartsAt);
        int days = world.IsHumanClub(challenger.Id) ? DaysToAnswer : DaysToAnswerComputers;
        return world.Now + days * WorldClock.Day;
    }

    /// <summary>
    /// Refuses a second request between two clubs. If both managers ask each other at the same time, the later one can
    /// simply accept the first request.
    /// </summary>
    public void EnsureNoOpenRequest(Club own, Club other, bool isSeries) =>
        Refusal.ThrowIf(WhyNoRequest(own, other, isSeries));

    ClubChallenge FindReceived(Club club, int id) =>
        world.ReceivedChallengesOf(club.Id).Find(challenge => challenge.Id == id)
        ?? throw new Refusal("This request is no longer open.");

    ClubChallenge FindSent(Club club, int id) =>
        world.SentChallengesOf(club.Id).Find(challenge => challenge.Id == id)
        ?? throw new Refusal("This request is no longer open.");

    /// <summary>
    /// Whether the start time of any of the matches has passed. Ignores matches that begin on acceptance.
    /// </summary>
    bool IsTooLate(ClubChallenge challenge) =>
        challenge.Matches.Exists(match => !match.StartsOnAcceptance && match.StartsAt <= world.Now);

    /// <returns>The first match of the challenge.</returns>
    public ClubMatch Accept(Club club, int id)
    {
        var challenge = FindReceived(club, id);
        if (IsTooLate(challenge))
            throw new Refusal("It's too late to accept: the match should have begun.");
        EnsureCanBet(challenge);
        ChargeBoth(challenge, world.Clubs[challenge.ChallengerId], club);
        foreach (var manager in FindBettors(challenge))
            world.Actions.Record(manager, Actions.Bet);
        world.ClubChallenges.Edit(challenge).IsAccepted = true;
        RemoveNotice(challenge);

        var matches = challenge.Matches.ConvertAll(planned => Arrange(challenge, planned));
        if (challenge.IsSeries)
            world.Chats.ShareChat(matches);
        NotifyOfAcceptance(challenge, club, firstMatch: matches[0]);
        return matches[0];
    }

    /// <summary>Charges the stakes of both clubs, and the challenger's fee.</summary>
    void ChargeBoth(ClubChallenge challenge, Club challenger, Club challenged)
    {
        if (!CanPay(challenger, challenge, challenge.Stake + challenge.Fee))
            throw new Refusal($"{challenger.Name} can no longer afford this match.");
        string reason = $"{(challenge.IsSeries ? "Series" : "Match")}: {challenger.Name} v {challenged.Name}";
        ChargeStake(challenger, challenge, challenge.Stake + challenge.Fee, reason);
        ChargeStake(challenged, challenge, challenge.Stake, reason);
    }

    void NotifyOfAcceptance(ClubChallenge challenge, Club challenged, ClubMatch firstMatch) =>
        world.Notices.Add(
            world.ManagerOf(challenge.ChallengerId),
            $"{challenged.Name} will play us. {DescribeArrangement(challenge)}",
            PageNames.Match,
            firstMatch.Id,
            urgentUntil: firstMatch.StartsAt
        );

    static string DescribeArrangement(ClubChallenge challenge)
    {
        if (challenge.IsSeries)
            return "The series has been arranged.";
        return challenge.Matches[0].StartsOnAcceptance
            ? "The match is about to begin!"
            : "The match has been arranged.";
    }

    ClubMatch Arrange(ClubChallenge challenge, PlannedMatch planned)
    {
        var challenger = world.Clubs[challenge.ChallengerId];
        var challenged = world.Clubs[challenge.ChallengedId];
        var (host, guest) = planned.HostId == challenger.Id ? (challenger, challenged) : (challenged, challenger);
        return Arrange(challenge.Kind, host, guest, planned, challenge.Id);
    }

    public ClubMatch Arrange(string kind, Club host, Club guest, PlannedMatch planned, int challengeId = 0)
    {
        long startsAt = planned.StartsOnAcceptance ? world.Now + PreparationTime : planned.StartsAt;
        var match = world.ClubMatches.Arrange(kind, host, guest, startsAt);
        match.ChallengeId = challengeId;
        match.PitchId = planned.PitchId;
        match.OwnPitch = planned.OwnPitch;
        match.AvengedId = planned.AvengedId;
        return match;
    }

    /// <param name="why">The reason given to the challenger.</param>
    public void Reject(Club club, int id, string why = "")
    {
        var challenge = FindReceived(club, id);
        RemoveRequest(challenge);
        string quote = why == "" ? "" : $" “{why}”";
        // urgent, because the challenger may be waiting for the answer
        world.Notices.Add(
            world.ManagerOf(challenge.ChallengerId),
            $"{club.Name} won't play us.{quote}",
            PageNames.Team,
            club.Id,
            urgentUntil: world.Now + WorldClock.Day
        );
    }

    public void Withdraw(Club club, int id) => RemoveRequest(FindSent(club, id));

    /// <summary>Deletes a request that hasn't been accepted.</summary>
    public void RemoveRequest(ClubChallenge challenge)
    {
        world.ClubChallenges.Remove(challenge);
        RemoveNotice(challenge);
    }

    /// <summary>Removes the request from the inbox of the manager who was asked.</summary>
    void RemoveNotice(ClubChallenge challenge) =>
        world.Notices.Withdraw(
            world.ManagerOf(challenge.ChallengedId),
            PageNames.PendingRequests,
            challenge.ChallengerId
        );

    /// <summary>
    /// Whether a club's first team lost the given match, so that the club can challenge the winner to a revenge match.
    /// </summary>
    public bool CanAvenge(Club own, ClubMatch match) =>
        match.IsLostBy(own.Id) && world.ClubMatches.KindOf(match).HasLineups;

    /// <summary>
    /// Whether a club can challenge the winner of a match to a revenge match, and hasn't already requested or planned
    /// one.
    /// </summary>
    public bool OffersRevenge(Club own, ClubMatch match)
    {
        if (!CanAvenge(own, match))
            return false;
        bool hasRequested = world
            .SentChallengesOf(own.Id)
            .Exists(challenge => challenge.Kind == Revenges.Kind && challenge.Has(match.WinnerId));
        return !hasRequested && !HasUnfinishedMatch(own, match.WinnerId, Revenges.Kind);
    }

    /// <summary>
    /// Whether beating the other side counts towards achievements, and earns more reputation than losing to it. False
    /// if the other side is much weaker.
    /// </summary>
    public bool IsWinCounted(Club own, Strength other)
    {
        const float MinRelativeStrength = .8f;
        return other.Total > MinRelativeStrength * Strength.OfBest(own, world).Total;
    }

    public bool IsWinCounted(Club own, Club other) => IsWinCounted(own, Strength.Of(other, world));

    /// <summary>
    /// Whether a club can pay its part of a challenge. Computer managers always have enough Glintcoins.
    /// </summary>
    bool CanPay(Club club, ClubChallenge challenge, int glintcoins)
    {
        bool hasGlintcoins = !world.IsHumanClub(club.Id) || world.Managers[club.ManagerId].Glintcoins >= glintcoins;
        return hasGlintcoins && world.Bank.CanPay(club, challenge.Bounty);
    }

    void EnsureCanPay(Club club, ClubChallenge challenge)
    {
        world.Bank.EnsureCanPay(club, challenge.Bounty);
        if (world.IsHumanClub(club.Id))
            Bank.EnsureHasGlintcoins(world.Managers[club.ManagerId], challenge.Stake + challenge.Fee);
    }

    void ChargeStake(Club club, ClubChallenge challenge, int glintcoins, string reason)
    {
        if (world.IsHumanClub(club.Id))
            world.Bank.ChargeGlintcoins(world.Managers[club.ManagerId], glintcoins, reason);
        if (challenge.Bounty > 0)
            world.Bank.Charge(club, challenge.Bounty, MoneyKind.Others, reason);
    }

    /// <summary>Counts a match that has ended, and settles its challenge if no other match is left to play.</summary>
    public void RecordResult(ClubMatch match)
    {
        if (world.ClubChallenges.Find(match.ChallengeId) is not { } challenge)
            return;
        world.ClubChallenges.Edit(challenge).Played++;
        if (match.WinnerId == challenge.ChallengerId)
            challenge.ChallengerWins++;
        if (match.WinnerId == challenge.ChallengedId)
            challenge.ChallengedWins++;
        if (challenge.Played == challenge.Matches.Count)
            Settle(challenge, match);
    }

    /// <summary>
    /// Counts a match that changes nothing else. If it couldn't be played, it has no winner, and the challenger gets the
    /// fee back.
    /// </summary>
    public void CountOnly(ClubMatch match)
    {
        var challenge = world.ClubChallenges.Find(match.ChallengeId);
        if (match.IsCalledOff && challenge is { Fee: > 0, IsSeries: false })
            RefundFee(challenge);
        RecordResult(match);
    }

    void RefundFee(ClubChallenge challenge)
    {
        // computer managers don't pay fees
        var challenger = world.ManagerOf(challenge.ChallengerId);
        if (!challenger.IsComputer)
            world.Bank.PayGlintcoins(challenger, challenge.Fee, "Match called off");
    }

    void Settle(ClubChallenge challenge, ClubMatch lastMatch)
    {
        world.ClubChallenges.Remove(challenge);
        var challenger = world.Clubs[challenge.ChallengerId];
        var challenged = world.Clubs[challenge.ChallengedId];
        PayOut(challenge, lastMatch, challenger, challenged, challenge.ChallengerWins, challenge.ChallengedWins);
        PayOut(challenge, lastMatch, challenged, challenger, challenge.ChallengedWins, challenge.ChallengerWins);
    }

    /// <summary>Pays a club what it gets from the pot, and stores its gain or loss with the last match.</summary>
    /// <param name="won">How many matches of the challenge the club has won.</param>
    void PayOut(ClubChallenge challenge, ClubMatch lastMatch, Club club, Club other, int won, int lost)
    {
        // both stakes were deducted when the challenge was accepted. The winner now gets the whole pot, with their own
        // stake in it. If nobody has won, all get their own back. The loser pays nothing more: the negative amounts
        // only show what they have lost
        var (result, stakes) = won.CompareTo(lost) switch
        {
            > 0 => ("Won", 2),
            0 => ("Level", 1),
            < 0 => ("Lost", -1),
        };
        var score = lastMatch.ScoreOf(club.Id);
        score.Money = stakes * challenge.Bounty;
        score.Glintcoins = stakes * challenge.Stake;
        if (challenge.IsSeries)
            AnnounceSeriesResult(challenge, club, other, won, lost, score.Money);
        if (stakes < 0)
            return;
        string reason = $"{result} against {other.Name}";
        world.Bank.Pay(club, score.Money, MoneyKind.Others, reason);
        if (world.IsHumanClub(club.Id))
            world.Bank.PayGlintcoins(world.Managers[club.ManagerId], score.Glintcoins, reason);
    }

    /// <param name="money">The club's winnings. Negative for a loss.</param>
    void AnnounceSeriesResult(ClubChallenge series, Club club, Club other, int won, int lost, int money)
    {
        string message = $"{series.Message}: {DescribeSeriesResult(won, lost, money)}.";
        var notice = world.Notices.Add(world.ManagerOf(club.Id), message, PageNames.Team, other.Id);
        var popup = world.Popups.Celebrate(club, PopupKind.SeriesEnd, "", message, value: other.Id);
        if (popup != null)
            popup.NoticeId = notice?.Id ?? 0;
    }

    static string DescribeSeriesResult(int won, int lost, int money)
    {
        if (won == lost)
            return $"level at {won}–{lost}";
        string result = $"{(won > lost ? "we won" : "we lost")} {won}–{lost}";
        if (money == 0)
            return result;
        // the winnings include the club's own bounty, so it has earned less
        return money > 0
            ? $"{result}, and get {Format.Money(money)}"
            : $"{result}, which costs us {Format.Money(-money)}";
    }

    IEnumerable<ClubChallenge> OpenRequests => world.ClubChallenges.Where(challenge => !challenge.IsAccepted);

    static long DueOf(ClubChallenge challenge) => Math.Min(challenge.AnswerAt, challenge.LastsUntil);

    public long Due => OpenRequests.Select(DueOf).DefaultIfEmpty(long.MaxValue).Min();

    public void Run() =>
        OpenRequests
            .Where(challenge => DueOf(challenge) <= world.Now)
            .ForEachGuarded(AnswerOrExpire, world.ClubChallenges.Remove);

    void AnswerOrExpire(ClubChallenge challenge)
    {
        if (challenge.LastsUntil <= world.Now)
            Expire(challenge);
        else
            Answer(challenge);
    }

    void Expire(ClubChallenge challenge)
    {
        RemoveRequest(challenge);
        world.Notices.Add(
            world.ManagerOf(challenge.ChallengerId),
            $"{world.Clubs[challenge.ChallengedId].Name} never answered our challenge.",
            PageNames.Team,
            challenge.ChallengedId
        );
    }

    /// <summary>Makes a computer manager accept or reject a challenge.</summary>
    void Answer(ClubChallenge challenge)
    {
        var club = world.Clubs[challenge.ChallengedId];
        string whyNotAccept = WhyNotAccept(club, challenge);
        if (whyNotAccept == "")
            Accept(club, challenge.Id);
        else
            Reject(club, challenge.Id, whyNotAccept);
    }

    string WhyNotAccept(Club club, ClubChallenge challenge)
    {
        var challenger = world.Clubs[challenge.ChallengerId];
        if (!CanPay(challenger, challenge, challenge.Stake + challenge.Fee))
            return "Come back when you can pay for it!";
        if (!CanPay(club, challenge, challenge.Stake))
            return "We can't afford that.";
        if (!CanBothBet(challenge))
            return "You've played for enough stakes today.";
        return world.ComputerRivals.WhyNotAccept(club, challenge);
    }
}

sealed partial class World
{
    public Challenges Challenges => field ??= Component<Challenges>();
}
