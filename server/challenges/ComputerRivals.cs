namespace Vantrel.Server;

/// <summary>
/// How computer managers answer challenges, and when they send some. It is up to their <see cref="Temper"/>: some play anybody, and
/// others only when they think that they'll win.
/// </summary>
sealed class ComputerRivals(World world) : IDaily
{
    /// <summary>World time in which they make up their minds: less than a minute for people.</summary>
    const int Fastest = WorldClock.Hour / 4, Slowest = 5 * WorldClock.Hour / 4;

    const int MostWaiting = 2;

    /// <summary>That somebody asks him on a day: two or three do in an evening.</summary>
    const float ChanceOfAChallenge = .2f;

    static readonly string[] greetings =
    [
        "Our fans want to see you beaten.", "Fancy a game?", "I've watched your last match. You can do better, and so can we!",
        "My bowlers need some work. Bring your best eleven.",
        "They say that you are good. Show us!", "Nothing planned today? Let's play.",
    ];

    public static long Thinks(Dice dice) => dice.Between(Fastest, Slowest);

    Temper TemperOf(Club club) => Tempers.Of(world.Managers[club.ManagerId]);

    /// <summary>From 0, who is careful, to 1, who plays anybody.</summary>
    static float CourageOf(Temper temper) => temper switch { Temper.Eager => 1, Temper.Proud => .8f, Temper.Warm => .6f, _ => .2f };

    /// <summary>Why a computer manager turns a challenge down; empty when he accepts.</summary>
    public string WhyNot(Club club, ClubChallenge challenge)
    {
        var temper = TemperOf(club);
        var challenger = world.Clubs[challenge.ChallengerId];
        var (own, other) = Compare(club, challenger);
        float courage = CourageOf(temper), edge = own.Total / other.Total;
        bool hasStake = challenge.Stake > 0 || challenge.Bounty > 0;
        return hasStake && !Stakes(club, challenger) ? "Not for that much: you would beat us."
            : edge < .6f - .35f * courage ? "You are too strong for us."
            : edge > (temper == Temper.Proud ? 1.5f : 2.5f) ? "Grow a little first!"
            : challenge.Bounty > club.Money / 4 ? "Our treasurer says no."
            : world.MatchesOf(club.Id).Count(match => match.ChallengeId != 0 && match.Status != MatchStatus.Ended) > 2 * ClubRules.MatchesOfASeries
            ? "We have too many matches as it is."
            : "";
    }

    /// <summary>Whether a computer manager risks anything against another club. He thinks a little too well of his side, but doesn't give anything away.</summary>
    public bool Stakes(Club club, Club challenger)
    {
        var (own, other) = Compare(club, challenger);
        return Odds.Of((own.Batting, own.Bowling), (other.Batting, other.Bowling)) >= .5 - .1 * CourageOf(TemperOf(club));
    }

    /// <summary>For which of some stakes the other club would play: a computer manager turns down all that he thinks he would lose.</summary>
    public int[] Accepted(int[] stakes, Club own, Club other) => world.IsManaged(other.Id) || Stakes(other, own) ? stakes : [0];

    /// <summary>Whoever challenges him may rest his best players now, and send them then.</summary>
    (Strength Own, Strength Other) Compare(Club club, Club challenger) =>
        (Strength.Of(club, world, inMatch: true), Strength.OfBest(challenger, world, inMatch: true));

    /// <summary>Now and then somebody challenges a manager whom he knows from his league, and some play each other.</summary>
    public void PassDay()
    {
        foreach (var manager in world.Managers.Where(HasTime).ToList())
            if (world.Dice.Chance(ChanceOfAChallenge) && world.LeagueOf(manager) is { } league)
                Challenge(world.Clubs[manager.ClubId], league.Table.Select(standing => world.Clubs[standing.ClubId]));
        world.PlayNowPool.PlayAmongComputers();
    }

    /// <summary>He is there, and hasn't left others waiting.</summary>
    public bool HasTime(Manager manager) => world.IsThere(manager) && world.AskedOf(manager.ClubId).Count < MostWaiting;

    /// <summary>One of several computer managers asks for a match.</summary>
    public void Challenge(Club club, IEnumerable<Club> others)
    {
        var rivals = others.Where(rival => !world.IsManaged(rival.Id) && world.OpenBetween(rival.Id, club.Id).Count == 0
            && !world.Blocks.Between(world.Managers[rival.ManagerId], world.Managers[club.ManagerId])).ToList();
        if (rivals.Count == 0) return;
        var rival = world.Dice.Pick(rivals);
        int purse = world.Managers[club.ManagerId].Glintcoins;
        bool isSure = TemperOf(rival) is Temper.Proud or Temper.Eager;
        world.Challenges.Ask(new()
        {
            Kind = isSure ? Exhibitions.Kind : Friendlies.Kind, ChallengerId = rival.Id, ChallengedId = club.Id, Message = world.Dice.Pick(greetings),
            Stake = isSure ? Math.Min(purse, world.Dice.Pick(Challenges.Stakes)) : 0, Matches = [new() { HostId = rival.Id }],
        });
    }
}

sealed partial class World
{
    public ComputerRivals ComputerRivals => field ??= Part<ComputerRivals>();
}
