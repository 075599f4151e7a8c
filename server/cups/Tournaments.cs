namespace Vantrel.Server;

/// <summary>
/// A short cup among clubs of about the same divisions: eight clubs, a round every evening. A new one is drawn each day, and as many side by
/// side as managers have entered.
/// </summary>
sealed class Tournaments(World world) : CupKind(world)
{
    public const string Kind = "TOURNAMENT_CUP";

    const int Clubs = 8;

    /// <summary>From the lowest: what it is called, the highest division that may enter, the fee, and what the winner gets.</summary>
    static readonly (string Title, int HighestDivision, int Fee, int Prize)[] tiers =
        [("Rookie", 7, 2, 150_000), ("Rising", 5, 4, 350_000), ("Blitz", 3, 6, 700_000), ("Legends", 1, 9, 1_000_000)];

    public override string Name => Kind;
    public override string Initials => "T";
    public override string Title => "tournament";
    public override string Page => PageNames.Tournament;
    public override IEnumerable<int> Levels => Enumerable.Range(0, tiers.Length);
    public override int FeeOf(Cup cup) => tiers[cup.Level].Fee;

    public override long NextDraw(int level) => (World.Now / WorldClock.Day + (World.Now % WorldClock.Day < 9 * WorldClock.Hour ? 0 : 1)) * WorldClock.Day + 9 * WorldClock.Hour;

    public override long StartOf(Cup cup, int round) => cup.DrawnAt + 7 * WorldClock.Hour + round * (long)WorldClock.Day;

    public override string? WhyNot(Club club, Cup cup) => base.WhyNot(club, cup)
        ?? (World.Leagues[club.LeagueId].Division < tiers[cup.Level].HighestDivision ? "This tournament is for clubs of lower divisions." : null);

    /// <summary>One that no manager has entered isn't played.</summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered)
    {
        if (entered.Count == 0) return [];
        var others = World.Clubs.Where(club => club.LeagueId != 0 && !World.IsManaged(club.Id) && WhyNot(club, cup) == null).ToList();
        while (entered.Count < Clubs)
        {
            var club = World.Dice.Pick(others);
            others.Remove(club);
            entered.Add(World.CupRounds.Enter(cup, club));
        }
        return entered;
    }

    public override void Reward(Cup cup, CupEntry entry, int place)
    {
        int part = place switch { 1 => 1, 2 => 2, 3 => 4, _ => 10 };
        if (World.IsManaged(entry.ClubId)) World.Bank.Pay(World.Clubs[entry.ClubId], tiers[cup.Level].Prize / part, Bank.Tournaments, $"{tiers[cup.Level].Title} tournament");
    }
}
