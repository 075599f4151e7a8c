namespace Vantrel.Server;

/// <summary>
/// A cup in the second half of the season. A manager can buy several tickets. Each ticket is a separate team in its own
/// draw, so a club never meets itself.
/// </summary>
sealed class IndependenceCup(World world) : GroupCup(world)
{
    public const string Kind = "INDEPENDENCE_CUP";
    public const int MaxTickets = 5;
    public const int Fee = 1;

    public override string Name => Kind;
    public override string Initials => "I";
    public override string Title => "Independence Cup";
    public override string Page => PageNames.IndependenceCup;

    /// <summary>
    /// The ID of the club's team in this draw instead of the cup's ID, because the page shows one team at a time.
    /// </summary>
    public override int PageIdOf(Cup cup, Club club) => World.CupRounds.EntryOf(cup, club)?.Id ?? 0;

    public override int MinLevel => 4;
    public override int WinnersPerGroup => 1;
    public override bool HasBoosts => true;

    /// <summary>
    /// Even the losing quarter-finalists win money, so that small clubs have something to play for: they can win their
    /// group, but rarely get much further.
    /// </summary>
    protected override int LastPaid => 5;

    protected override int DrawTimeInSeason => 7 * WorldClock.Day + 12 * WorldClock.Hour;
    protected override int TimeFromDrawToFirstRound => 23 * WorldClock.Hour;

    /// <summary>
    /// One level for each ticket: every manager's first ticket plays in the first draw, the second in the second draw,
    /// and so on.
    /// </summary>
    public override IEnumerable<int> Levels => Enumerable.Range(0, MaxTickets);

    public override int FeeOf(Cup cup) => Fee;

    /// <summary>Includes the number of the draw, so that managers know which of their teams is playing.</summary>
    public override string TitleOf(Cup cup) => Numbered(Title, cup);

    /// <summary>Only the teams of human managers are numbered, because computer clubs have just one.</summary>
    public override string NameOf(Club club, Cup cup) =>
        World.IsHumanClub(club.Id) ? Numbered(club.Name, cup) : club.Name;

    static string Numbered(string name, Cup cup) => cup.Level == 0 ? name : $"{name} {Format.Roman(cup.Level + 1)}";

    /// <summary>The first draw always takes place, the others only if a club has entered.</summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered) =>
        entered.Count == 0 && cup.Level > 0 ? [] : DrawByStrength(cup, entered, FieldSizeFor(entered.Count));

    /// <summary>
    /// Pays only what exceeds the prize that another of the club's teams has already won, so that a club with several
    /// teams gets a single prize: the largest.
    /// </summary>
    public override void Reward(Cup cup, CupEntry entry, int place)
    {
        const int NoPlace = int.MaxValue;
        var club = World.Clubs[entry.ClubId];
        int bestPlaceOfOthers = World
            .CupRounds.TeamsOf(cup, club)
            .Where(other => other != entry)
            .Select(other => CupRounds.FinalRankOf(World.Cups[other.CupId], other))
            .Where(rank => rank > 0)
            .DefaultIfEmpty(NoPlace)
            .Min();
        var alreadyPaid = PrizesFor(club, bestPlaceOfOthers);
        var prizes = PrizesFor(club, place);
        int money = Math.Max(0, prizes.Money - alreadyPaid.Money);
        int reputation = Math.Max(0, prizes.Reputation - alreadyPaid.Reputation);
        Pay(cup, entry, place, money, reputation);
    }

    public override string TrophyOf(Cup cup, int place) =>
        place switch
        {
            1 => "independence_cup",
            2 => "independence_runnerup",
            _ => "",
        };
}
