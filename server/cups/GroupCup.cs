using System.Numerics;

namespace Vantrel.Server;

/// <summary>
/// A cup that is held once a season and starts with a group stage. Each club plays one match per in-game day. Matches
/// end the moment they start, so they never clash with other matches.
/// </summary>
abstract class GroupCup(World world) : CupKind(world)
{
    const int MinClubs = 32;
    const int MaxClubs = 512;

    /// <summary>The time of the draw, in world time since <see cref="Seasons.FirstMidnight"/>.</summary>
    protected abstract int DrawTimeInSeason { get; }

    protected abstract int TimeFromDrawToFirstRound { get; }

    public override bool IsInstant => true;
    public override int GroupRounds => 3;

    /// <summary>A whole day, so that managers know their next opponent as soon as a round is over.</summary>
    public override int PlanningLeadTime => WorldClock.Day;

    public override long GetNextDraw(int level) => World.Seasons.NextMoment(DrawTimeInSeason);

    public override long StartOf(Cup cup, int round) =>
        cup.DrawnAt + TimeFromDrawToFirstRound + round * (long)WorldClock.Day;

    /// <summary>
    /// The number of clubs in the cup: human managers' clubs, and about as many computer clubs. More computer clubs
    /// take part if the cup would otherwise be too short, and fewer if it would be too long.
    /// </summary>
    protected static int FieldSizeFor(int entered)
    {
        int managers = (int)BitOperations.RoundUpToPowerOf2((uint)entered);
        return Math.Max(managers, Math.Clamp(2 * managers, MinClubs, MaxClubs));
    }

    public override int RoundsOf(Cup cup)
    {
        if (!cup.IsOpen)
            return cup.Rounds;
        int groups = FieldSizeFor(World.EntriesIn[cup.Id].Count) / CupRounds.ClubsPerGroup;
        int knockoutRounds = BitOperations.Log2((uint)(groups * WinnersPerGroup));
        return GroupRounds + knockoutRounds;
    }

    public int PrizeOfTheCup(Club club) => 150_000 * World.Pyramid.PrizeFactorOf(club);

    /// <summary>The lowest place that wins prize money.</summary>
    protected virtual int LastPaid => 2;

    protected (int Money, int Reputation) PrizesFor(Club club, int place)
    {
        int money = place <= LastPaid ? PrizeOfTheCup(club) / place : 0;
        int reputation = place == 1 ? LeaguePrizes.Reputation : 0;
        return (money, reputation);
    }

    public override void Reward(Cup cup, CupEntry entry, int place)
    {
        var (money, reputation) = PrizesFor(World.Clubs[entry.ClubId], place);
        Pay(cup, entry, place, money, reputation);
    }
}
