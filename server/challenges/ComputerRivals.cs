namespace Vantrel.Server;

/// <summary>
/// Makes computer managers answer challenges and send their own. Both depend on their <see cref="Personality"/>: some
/// play anybody, others only if they expect to win.
/// </summary>
sealed class ComputerRivals(World world) : IDaily
{
    /// <summary>
    /// How long a computer manager takes to answer a challenge, in world time: less than a real minute.
    /// </summary>
    const int MinAnswerDelay = WorldClock.Hour / 4;
    const int MaxAnswerDelay = 5 * WorldClock.Hour / 4;

    /// <summary>Computer managers don't challenge managers who already have this many challenges to answer.</summary>
    const int MaxWaiting = 2;

    /// <summary>Computer managers turn down challenges while they have more unfinished matches than this.</summary>
    const int MaxUnfinishedMatches = 2 * ClubRules.MatchesPerSeries;

    /// <summary>
    /// The chance per in-game day that a computer manager challenges a human manager who is online. This results in two
    /// or three challenges per evening.
    /// </summary>
    const float ChanceToChallenge = .2f;

    static readonly string[] greetings =
    [
        "Our fans want to see you beaten.",
        "Fancy a game?",
        "I watched your last match. You can do better, and so can we!",
        "My bowlers need some work. Bring your best eleven.",
        "They say you're good. Show us!",
        "Nothing planned today? Let's play.",
    ];

    public static long PickAnswerDelay(Dice dice) => dice.Next(MinAnswerDelay, MaxAnswerDelay);

    Personality PersonalityOf(Club club) => Personalities.Of(world.Managers[club.ManagerId]);

    /// <summary>How willing a computer manager is to play stronger clubs, from 0 to 1.</summary>
    static float CourageOf(Personality personality) =>
        personality switch
        {
            Personality.Eager => 1,
            Personality.Proud => .8f,
            Personality.Warm => .6f,
            _ => .2f,
        };

    /// <summary>The reason why a computer manager turns a challenge down, or empty if they accept it.</summary>
    public string WhyNotAccept(Club club, ClubChallenge challenge)
    {
        var challenger = world.Clubs[challenge.ChallengerId];
        bool hasStake = challenge.Stake > 0 || challenge.Bounty > 0;
        if (hasStake && !AcceptsStakes(club, challenger))
            return "Not for that much: you'd beat us.";

        var (own, other) = Compare(club, challenger);
        var (minStrength, maxStrength) = RelativeStrengthFor(PersonalityOf(club));
        float relativeStrength = own.Total / other.Total;
        if (relativeStrength < minStrength)
            return "You're too strong for us.";
        if (relativeStrength > maxStrength)
            return "Grow a little first!";

        long highestBounty = club.Money / 4;
        if (challenge.Bounty > highestBounty)
            return "Our treasurer says no.";
        int unfinishedMatches = world
            .MatchesOf(club.Id)
            .Count(match => match.ChallengeId != 0 && match.Status != MatchStatus.Ended);
        return unfinishedMatches > MaxUnfinishedMatches ? "We have too many matches as it is." : "";
    }

    /// <summary>
    /// How strong a computer manager's club must and may be, compared with its challenger. The bold also play much
    /// stronger clubs, and the proud won't play much weaker ones.
    /// </summary>
    static (float Min, float Max) RelativeStrengthFor(Personality personality) =>
        (Min: .6f - .35f * CourageOf(personality), Max: personality == Personality.Proud ? 1.5f : 2.5f);

    /// <summary>
    /// Whether a computer manager agrees to a stake or a bounty against another club. They want at least an even chance
    /// of winning, or slightly less if they have a bold personality.
    /// </summary>
    public bool AcceptsStakes(Club club, Club challenger)
    {
        var (own, other) = Compare(club, challenger);
        double chanceOfWinning = WinChance.Of((own.Batting, own.Bowling), (other.Batting, other.Bowling));
        double minChance = .5 - .1 * CourageOf(PersonalityOf(club));
        return chanceOfWinning >= minChance;
    }

    /// <summary>
    /// The stakes that the other club would agree to. A computer manager who expects to lose only plays without a
    /// stake.
    /// </summary>
    public int[] FilterStakes(int[] stakes, Club own, Club other) =>
        world.IsHumanClub(other.Id) || AcceptsStakes(other, own) ? stakes : [0];

    /// <summary>
    /// The strengths of a club and its challenger. The challenger is judged by its best possible side, because its
    /// manager could set a weak line-up and improve it once the challenge has been accepted.
    /// </summary>
    (Strength Own, Strength Other) Compare(Club club, Club challenger) =>
        (Strength.Of(club, world, inMatch: true), Strength.OfBest(challenger, world, inMatch: true));

    /// <summary>
    /// Makes computer managers play each other, and challenge human managers in their leagues who are online.
    /// </summary>
    public void PassDay()
    {
        foreach (var manager in world.Managers.Where(CanBeChallenged).ToList())
        {
            if (!world.Dice.Chance(ChanceToChallenge) || world.LeagueOf(manager) is not { } league)
                continue;
            var clubsInLeague = league.Table.Select(standing => world.Clubs[standing.ClubId]);
            Challenge(world.Clubs[manager.ClubId], clubsInLeague);
        }
        world.PlayNowPool.PlayAmongComputers();
    }

    /// <summary>
    /// Whether a human manager is online, and has fewer than <see cref="MaxWaiting"/> challenges to answer.
    /// </summary>
    public bool CanBeChallenged(Manager manager) =>
        world.IsActive(manager) && world.ReceivedChallengesOf(manager.ClubId).Count < MaxWaiting;

    /// <summary>Makes a random computer manager challenge a club.</summary>
    /// <param name="others">The clubs from which the challenger is picked. Clubs of human managers are ignored.</param>
    public void Challenge(Club club, IEnumerable<Club> others)
    {
        var candidates = others.Where(other => CanChallenge(other, club)).ToList();
        if (candidates.Count == 0)
            return;
        var rival = world.Dice.Pick(candidates);
        string message = world.Dice.Pick(greetings);
        bool likesStakes = PersonalityOf(rival) is Personality.Proud or Personality.Eager;
        bool playsForStakes = likesStakes && world.Challenges.CanBet(world.Managers[club.ManagerId]);
        int stake = playsForStakes ? world.Dice.Pick(Challenges.Stakes) : 0;
        world.Challenges.SendRequest(
            new()
            {
                Kind = playsForStakes ? Exhibitions.Kind : Friendlies.Kind,
                ChallengerId = rival.Id,
                ChallengedId = club.Id,
                Message = message,
                Stake = Math.Min(stake, world.Managers[club.ManagerId].Glintcoins),
                Matches = [new() { HostId = rival.Id }],
            }
        );
    }

    bool CanChallenge(Club rival, Club club) =>
        !world.IsHumanClub(rival.Id)
        && world.ChallengesBetween(rival.Id, club.Id).Count == 0
        && !world.Blocks.AnyBetween(world.Managers[rival.ManagerId], world.Managers[club.ManagerId]);
}

sealed partial class World
{
    public ComputerRivals ComputerRivals => field ??= Component<ComputerRivals>();
}
