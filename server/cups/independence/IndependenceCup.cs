namespace Vantrel.Server;

/// <summary>
/// A cup in the second half of a season. A manager can have several tickets. Each is a team of its own in a draw of its own, so that his club
/// never meets itself.
/// </summary>
sealed class IndependenceCup(World world) : GroupCup(world)
{
    public const string Kind = "INDEPENDENCE_CUP";
    public const int Tickets = 5, Fee = 3;

    public override string Name => Kind;
    public override string Initials => "I";
    public override string Title => "Independence Cup";
    public override string Page => PageNames.IndependenceCup;
    public override int FirstLevel => 4;
    public override int WinnersOfAGroup => 1;

    protected override int Draws => 7 * WorldClock.Day + 12 * WorldClock.Hour;
    protected override int ToFirstRound => 23 * WorldClock.Hour;

    /// <summary>The tickets: the first of each manager plays in the first draw, and so on.</summary>
    public override IEnumerable<int> Levels => Enumerable.Range(0, Tickets);

    public override int FeeOf(Cup cup) => Fee;

    /// <summary>The first draw is always played, the others when somebody has a ticket.</summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered) =>
        entered.Count == 0 && cup.Level > 0 ? [] : DrawByStrength(cup, entered, FieldFor(entered.Count));

    public override string TrophyOf(Cup cup, int place) => place switch { 1 => "independence_cup", 2 => "independence_runnerup", _ => "" };
}
