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
        var manager = world.Managers[own.ManagerId];
        var otherManager = world.Managers[other.ManagerId];
        bool isNewcomer = world.Qualifiers.IsNewcomer(own);
        return isNewcomer != world.Qualifiers.IsNewcomer(other)
            && world.Leagues.Find((isNewcomer ? other : own).LeagueId)?.Division < Pyramid.Divisions
            && !world.PlayNowPool.Has(otherManager)
            && !world.Friendships.AreFriends(manager, otherManager);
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
    public string WhyNoFriendly(Club own, Club other) =>
        WhyNoRequest(own, other) is not "" and var why ? why
        : world
            .MatchesOf(own.Id)
            .Exists(match => match.Kind == Friendlies.Kind && match.Has(other.Id) && match.Status != MatchStatus.Ended)
            ? $"A friendly against {other.Name} is already planned."
        : "";

    public DashboardTask? TaskOf(Manager manager)
    {
        var asked = world.ReceivedChallengesOf(manager.ClubId);
        return asked.Count == 0
            ? null
            : new()
            {
                Type = "PENDING_REQUESTS",
                IconPath = "LevelUp/matches",
                PageName = PageNames.PendingRequests,
                Title =
                    asked.Count == 1
                        ? $"{world.Clubs[asked[0].ChallengerId].Name} want to play us"
                        : $"{asked.Count} clubs want to play us",
            };
    }

    public ClubChallenge SendRequest(ClubChallenge challenge)
    {
        var own = world.Clubs[challenge.ChallengerId];
        var other = world.Clubs[challenge.ChallengedId];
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

        long patience = (world.IsHumanClub(own.Id) ? DaysToAnswer : DaysToAnswerComputers) * WorldClock.Day;
        long first = challenge.Matches.Min(match => match.StartsAt);
        challenge.LastsUntil = first == 0 ? world.Now + patience : first;
        if (!world.IsHumanClub(other.Id))
            challenge.AnswerAt = Math.Min(
                challenge.LastsUntil - 1,
                world.Now + ComputerRivals.PickAnswerDelay(world.Dice)
            );
        world.ClubChallenges.Add(challenge);
        // urgent if a human manager is waiting for the answer, or if the manager who is asked is in the T20 pool, and
        // so wants to play now
        world.Notices.Add(
            world.ManagerOf(other.Id),
            $"{own.Name} would like to play us. What do we say?",
            PageNames.PendingRequests,
            own.Id,
            urgentUntil: world.IsHumanClub(own.Id) || world.PlayNowPool.Has(world.Managers[other.ManagerId])
                ? challenge.LastsUntil
                : 0
        );
        return challenge;
    }

    /// <summary>
    /// Refuses a second request between two clubs. If both managers ask each other at the same time, the later one can
    /// simply accept the first request.
    /// </summary>
    public void EnsureNoOpenRequest(Club own, Club other, bool isSeries) =>
        Refusal.ThrowIf(WhyNoRequest(own, other, isSeries));

    ClubChallenge Find(int id, Func<ClubChallenge, bool> isConcerned) =>
        world.ClubChallenges.Find(id) is { IsAccepted: false } challenge && isConcerned(challenge)
            ? challenge
            : throw new Refusal("This request is no longer open.");

    /// <summary>
    /// Whether the start time of any of the matches has passed. Ignores matches that begin on acceptance.
    /// </summary>
    bool IsTooLate(ClubChallenge challenge) =>
        challenge.Matches.Exists(match => match.StartsAt != 0 && match.StartsAt <= world.Now);

    /// <returns>The first match of the challenge.</returns>
    public ClubMatch Accept(Club club, int id)
    {
        var challenge = Find(id, challenge => challenge.ChallengedId == club.Id);
        var challenger = world.Clubs[challenge.ChallengerId];
        if (IsTooLate(challenge))
            throw new Refusal("It's too late to accept: the match should have begun.");
        if (!CanPay(challenger, challenge, challenge.Stake + challenge.Fee))
            throw new Refusal($"{challenger.Name} can no longer afford this match.");
        string reason = $"{(challenge.IsSeries ? "Series" : "Match")}: {challenger.Name} v {club.Name}";
        ChargeStake(challenger, challenge, challenge.Stake + challenge.Fee, reason);
        ChargeStake(club, challenge, challenge.Stake, reason);
        world.ClubChallenges.Edit(challenge).IsAccepted = true;
        RemoveNotice(challenge);

        var matches = challenge.Matches.ConvertAll(plan => Arrange(challenge, plan));
        if (challenge.IsSeries)
            world.Chats.ShareChat(matches);
        string when =
            challenge.IsSeries ? "The series has been arranged."
            : challenge.Matches[0].StartsAt == 0 ? "The match is about to begin!"
            : "The match has been arranged.";
        world.Notices.Add(
            world.ManagerOf(challenger.Id),
            $"{club.Name} will play us. {when}",
            PageNames.Match,
            matches[0].Id,
            urgentUntil: matches[0].StartsAt
        );
        return matches[0];
    }

    ClubMatch Arrange(ClubChallenge challenge, PlannedMatch plan)
    {
        var host = world.Clubs[plan.HostId];
        var guest = world.Clubs[
            plan.HostId == challenge.ChallengerId ? challenge.ChallengedId : challenge.ChallengerId
        ];
        return Arrange(challenge.Kind, host, guest, plan, challenge.Id);
    }

    public ClubMatch Arrange(string kind, Club host, Club guest, PlannedMatch plan, int challengeId = 0)
    {
        var match = world.ClubMatches.Arrange(
            kind,
            host,
            guest,
            plan.StartsAt == 0 ? world.Now + PreparationTime : plan.StartsAt
        );
        match.ChallengeId = challengeId;
        match.PitchId = plan.PitchId;
        match.OwnPitch = plan.OwnPitch;
        match.AvengedId = plan.AvengedId;
        return match;
    }

    /// <param name="why">The reason given to the challenger.</param>
    public void Reject(Club club, int id, string why = "")
    {
        var challenge = Find(id, challenge => challenge.ChallengedId == club.Id);
        RemoveRequest(challenge);
        // urgent, because the challenger may be waiting for the answer
        world.Notices.Add(
            world.ManagerOf(challenge.ChallengerId),
            $"{club.Name} won't play us.{(why == "" ? "" : $" “{why}”")}",
            PageNames.Team,
            club.Id,
            urgentUntil: world.Now + WorldClock.Day
        );
    }

    public void Withdraw(Club club, int id) => RemoveRequest(Find(id, challenge => challenge.ChallengerId == club.Id));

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
    public bool OffersRevenge(Club own, ClubMatch match) =>
        CanAvenge(own, match)
        && !world.SentChallengesOf(own.Id).Exists(asked => asked.Kind == Revenges.Kind && asked.Has(match.WinnerId))
        && !world
            .MatchesOf(own.Id)
            .Exists(next => next.Kind == Revenges.Kind && next.Has(match.WinnerId) && next.Status != MatchStatus.Ended);

    /// <summary>
    /// Whether beating the other side counts towards achievements, and earns more reputation than losing to it. False
    /// if the other side is much weaker.
    /// </summary>
    public bool IsWinCounted(Club own, Strength other) => other.Total > .8f * Strength.Of(own, world).Total;

    public bool IsWinCounted(Club own, Club other) => IsWinCounted(own, Strength.Of(other, world));

    /// <summary>
    /// Whether a club can pay its part of a challenge. Computer managers always have enough Glintcoins.
    /// </summary>
    bool CanPay(Club club, ClubChallenge challenge, int glintcoins) =>
        (!world.IsHumanClub(club.Id) || world.Managers[club.ManagerId].Glintcoins >= glintcoins)
        && world.Bank.CanPay(club, challenge.Bounty);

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
    /// Called if a match couldn't be played. Counts it as a match without a winner, and refunds the challenger's fee.
    /// </summary>
    public void CallOff(ClubMatch match)
    {
        if (
            world.ClubChallenges.Find(match.ChallengeId) is { Fee: > 0, IsSeries: false } challenge
            && world.IsHumanClub(challenge.ChallengerId)
        )
            world.Bank.PayGlintcoins(world.ManagerOf(challenge.ChallengerId), challenge.Fee, "Match called off");
        RecordResult(match);
    }

    /// <param name="last">The last match of the challenge.</param>
    void Settle(ClubChallenge challenge, ClubMatch last)
    {
        world.ClubChallenges.Remove(challenge);
        var challenger = world.Clubs[challenge.ChallengerId];
        var challenged = world.Clubs[challenge.ChallengedId];
        int lead = challenge.ChallengerWins.CompareTo(challenge.ChallengedWins);
        PayOut(challenger, challenged, 1 + lead, challenge.ChallengerWins, challenge.ChallengedWins);
        PayOut(challenged, challenger, 1 - lead, challenge.ChallengedWins, challenge.ChallengerWins);

        void PayOut(Club club, Club other, int shares, int won, int lost)
        {
            var score = last.ScoreOf(club.Id);
            if (shares == 0)
            {
                score.Money = -challenge.Bounty;
                score.Glintcoins = -challenge.Stake;
            }
            else
            {
                score.Money = shares * challenge.Bounty;
                score.Glintcoins = shares * challenge.Stake;
            }
            string reason =
                shares switch
                {
                    0 => "Lost",
                    1 => "Level",
                    _ => "Won",
                } + $" against {other.Name}";
            if (challenge.IsSeries)
            {
                string result = shares switch
                {
                    0 => "we lost",
                    1 => "level at",
                    _ => "we won",
                };
                string stake =
                    shares == 1 || challenge.Bounty == 0
                        ? ""
                        : $", which {(shares == 2 ? "earns us" : "costs us")} {Format.Money(Math.Abs(score.Money))}";
                string message = $"{challenge.Message}: {result} {won}–{lost}{stake}.";
                int noticeId = world.Notices.Add(world.ManagerOf(club.Id), message, PageNames.Team, other.Id)?.Id ?? 0;
                if (world.Popups.Celebrate(club, PopupKind.SeriesEnd, "", message, value: other.Id) is { } news)
                    news.NoticeId = noticeId;
            }
            // only winnings are paid now: the stakes were deducted when the challenge was accepted
            world.Bank.Pay(club, Math.Max(0, score.Money), MoneyKind.Others, reason);
            if (world.IsHumanClub(club.Id))
                world.Bank.PayGlintcoins(world.Managers[club.ManagerId], Math.Max(0, score.Glintcoins), reason);
        }
    }

    IEnumerable<ClubChallenge> OpenRequests => world.ClubChallenges.Where(challenge => !challenge.IsAccepted);

    static long DueOf(ClubChallenge challenge) => Math.Min(challenge.AnswerAt, challenge.LastsUntil);

    public long Due => OpenRequests.Select(DueOf).DefaultIfEmpty(long.MaxValue).Min();

    public void Run()
    {
        OpenRequests
            .Where(challenge => DueOf(challenge) <= world.Now)
            .ForEachGuarded(
                challenge =>
                {
                    if (challenge.LastsUntil <= world.Now)
                        Expire(challenge);
                    else
                        Answer(challenge);
                },
                world.ClubChallenges.Remove
            );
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

    void Answer(ClubChallenge challenge)
    {
        var club = world.Clubs[challenge.ChallengedId];
        string why = CanPay(club, challenge, challenge.Stake)
            ? world.ComputerRivals.WhyNotAccept(club, challenge)
            : "We can't afford that.";
        if (!CanPay(world.Clubs[challenge.ChallengerId], challenge, challenge.Stake + challenge.Fee))
            why = "Come back when you can pay for it!";
        if (why == "")
            Accept(club, challenge.Id);
        else
            Reject(club, challenge.Id, why);
    }
}

sealed partial class World
{
    public Challenges Challenges => field ??= Component<Challenges>();
}
