using System.Numerics;

namespace Vantrel.Server;

/// <summary>
/// A cup once a season that begins in groups. Everybody plays once a day, and his match is over as soon as it begins: so it never keeps him from
/// another one.
/// </summary>
abstract class GroupCup(World world) : CupKind(world)
{
    const int Smallest = 32, Greatest = 512;

    /// <summary>On the world's clock, from the beginning of a season.</summary>
    protected abstract int Draws { get; }

    protected abstract int ToFirstRound { get; }

    public override bool IsAtOnce => true;
    public override int GroupRounds => 3;

    /// <summary>Everybody knows his next opponent as soon as the last one is beaten.</summary>
    public override int Notice => WorldClock.Day;

    public override long NextDraw(int level) => World.Seasons.NextMoment(Draws);

    public override long StartOf(Cup cup, int round) => cup.DrawnAt + ToFirstRound + round * (long)WorldClock.Day;

    /// <summary>As many computers as managers, where that makes a cup that is neither too short nor too long.</summary>
    protected static int FieldFor(int entered)
    {
        int managers = (int)BitOperations.RoundUpToPowerOf2((uint)entered);
        return Math.Max(managers, Math.Clamp(2 * managers, Smallest, Greatest));
    }

    public override int RoundsOf(Cup cup) => !cup.IsOpen ? cup.Rounds
        : GroupRounds + BitOperations.Log2((uint)(FieldFor(World.EntriesIn[cup.Id].Count) / CupRounds.ClubsOfAGroup * WinnersOfAGroup));

    public int PrizeOfTheCup(Club club) => 150_000 * World.Pyramid.StepsOf(club);

    /// <summary>The last place that brings money.</summary>
    protected virtual int LastPaid => 2;

    /// <summary>In money and reputation.</summary>
    protected (int Money, int Reputation) WorthOf(Club club, int place) =>
        (place > LastPaid ? 0 : PrizeOfTheCup(club) / place, place == 1 ? Prizes.Reputation : 0);

    public override void Reward(Cup cup, CupEntry entry, int place)
    {
        var (money, reputation) = WorthOf(World.Clubs[entry.ClubId], place);
        Pay(cup, entry, place, money, reputation);
    }
}
