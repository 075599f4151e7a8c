namespace Vantrel.Server;

/// <summary>
/// A cup in the second half of a season. A manager can have several tickets. Each is a team of its own in a draw of its own, so that his club
/// never meets itself.
/// </summary>
sealed class IndependenceCup(World world) : GroupCup(world)
{
    public const string Kind = "INDEPENDENCE_CUP";
    public const int Tickets = 5, Fee = 1;

    public override string Name => Kind;
    public override string Initials => "I";
    public override string Title => "Independence Cup";
    public override string Page => PageNames.IndependenceCup;

    /// <summary>The page shows the team of which it is told.</summary>
    public override int PageIdOf(Cup cup, Club club) => World.CupRounds.EntryOf(cup, club)?.Id ?? 0;

    public override int FirstLevel => 4;
    public override int WinnersOfAGroup => 1;
    public override bool HasBoosts => true;

    /// <summary>Small clubs can win their group, but hardly more: the last eight are paid.</summary>
    protected override int LastPaid => 5;

    protected override int Draws => 7 * WorldClock.Day + 12 * WorldClock.Hour;
    protected override int ToFirstRound => 23 * WorldClock.Hour;

    /// <summary>The tickets: the first of each manager plays in the first draw, and so on.</summary>
    public override IEnumerable<int> Levels => Enumerable.Range(0, Tickets);

    public override int FeeOf(Cup cup) => Fee;

    /// <summary>Each draw has a name, by which a manager knows which of his teams plays there.</summary>
    public override string TitleOf(Cup cup) => Numbered(Title, cup);

    /// <summary>Computers' clubs have one team.</summary>
    public override string NameOf(Club club, Cup cup) => World.IsManaged(club.Id) ? Numbered(club.Name, cup) : club.Name;

    static string Numbered(string name, Cup cup) => cup.Level == 0 ? name : $"{name} {Format.Roman(cup.Level + 1)}";

    /// <summary>The first draw is always played, the others when somebody has a ticket.</summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered) =>
        entered.Count == 0 && cup.Level > 0 ? [] : DrawByStrength(cup, entered, FieldFor(entered.Count));

    /// <summary>More teams are better chances, not more prizes: each brings what it is better than the others that are through.</summary>
    public override void Reward(Cup cup, CupEntry entry, int place)
    {
        var club = World.Clubs[entry.ClubId];
        var others = World.CupRounds.TeamsOf(cup, club).Where(other => other != entry).Select(other => CupRounds.PlaceOf(World.Cups[other.CupId], other));
        var paid = WorthOf(club, others.Where(place => place > 0).DefaultIfEmpty(int.MaxValue).Min());
        var (money, reputation) = WorthOf(club, place);
        Pay(cup, entry, place, Math.Max(0, money - paid.Money), Math.Max(0, reputation - paid.Reputation));
    }

    public override string TrophyOf(Cup cup, int place) => place switch { 1 => "independence_cup", 2 => "independence_runnerup", _ => "" };
}
