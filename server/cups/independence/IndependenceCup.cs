using System.Numerics;

namespace Vantrel.Server;

/// <summary>
/// A cup in the second half of a season, first in groups, whose matches are over as soon as they begin. A manager can have several tickets. Each
/// is a team of its own in a draw of its own, so that his club never meets itself.
/// </summary>
sealed class IndependenceCup(World world) : CupKind(world)
{
    public const string Kind = "INDEPENDENCE_CUP";
    public const int Tickets = 5, Fee = 3;

    const int Smallest = 32, Greatest = 512;

    /// <summary>On the world's clock, from the beginning of a season.</summary>
    const int Draws = 7 * WorldClock.Day + 12 * WorldClock.Hour, ToFirstRound = 23 * WorldClock.Hour;

    public override string Name => Kind;
    public override string Initials => "I";
    public override string Title => "Independence Cup";
    public override string Page => PageNames.IndependenceCup;
    public override int FirstLevel => 4;
    public override bool IsAtOnce => true;
    public override int GroupRounds => 3;
    public override int WinnersOfAGroup => 1;
    public override int Notice => WorldClock.Day;

    /// <summary>The tickets: the first of each manager plays in the first draw, and so on.</summary>
    public override IEnumerable<int> Levels => Enumerable.Range(0, Tickets);

    public override int FeeOf(Cup cup) => Fee;

    public override long NextDraw(int level) => World.Seasons.NextMoment(Draws);

    public override long StartOf(Cup cup, int round) => cup.DrawnAt + ToFirstRound + round * (long)WorldClock.Day;

    /// <summary>As many computers as managers, where that makes a cup that is neither too short nor too long.</summary>
    static int FieldFor(int entered)
    {
        int managers = (int)BitOperations.RoundUpToPowerOf2((uint)entered);
        return Math.Max(managers, Math.Clamp(2 * managers, Smallest, Greatest));
    }

    public override int RoundsOf(Cup cup) => !cup.IsOpen ? cup.Rounds
        : GroupRounds + BitOperations.Log2((uint)FieldFor(World.EntriesIn[cup.Id].Count) / CupRounds.ClubsOfAGroup);

    /// <summary>The first draw is always played, the others when somebody has a ticket.</summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered) =>
        entered.Count == 0 && cup.Level > 0 ? [] : DrawByStrength(cup, entered, FieldFor(entered.Count));

    public int PrizeOfTheCup(Club club) => 150_000 * StepsOf(club);

    public override string TrophyOf(Cup cup, int place) => place switch { 1 => "independence_cup", 2 => "independence_runnerup", _ => "" };

    public override void Reward(Cup cup, CupEntry entry, int place) =>
        Pay(cup, entry, place, place > 2 ? 0 : PrizeOfTheCup(World.Clubs[entry.ClubId]) / place, place == 1 ? Prizes.Reputation : 0);
}
