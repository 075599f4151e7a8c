namespace Vantrel.Server;

/// <summary>
/// Special cups are about more than their prizes: a season has boards of the clubs that make most runs and hundreds in them. When it ends, the
/// first of each gets a shirt that calls a great talent.
/// </summary>
sealed class SpecialTournaments(World world) : IDaily
{
    public const string Introduction =
        "There is always a special cup, too. One half of the season it brings cards for your personal coach, the other half jerseys for your youth scout.";

    const int Shown = 10, Epic = 3;

    static readonly (string Name, Func<CupEntry, int> Of)[] kinds = [("runs", entry => entry.Runs), ("hundreds", entry => entry.Hundreds)];

    /// <summary>In all that have been played this season, also where that began in the one before.</summary>
    List<CupEntry> Entries =>
    [
        .. world.Cups.Where(cup => cup.Kind == Tournaments.Kind && Tournaments.IsSpecial(cup) && !cup.IsOpen
                && world.CupRounds.StartOf(cup, cup.Rounds - 1) + ClubLeague.MatchLength > world.Calendar.SeasonStart)
            .SelectMany(cup => world.EntriesIn[cup.Id]),
    ];

    public List<(Club Club, int Total)> Runs => Rank(kinds[0].Of);
    public List<(Club Club, int Total)> Hundreds => Rank(kinds[1].Of);

    List<(Club Club, int Total)> Rank(Func<CupEntry, int> of) =>
    [
        .. Entries.GroupBy(entry => entry.ClubId).Select(club => (Club: world.Clubs[club.Key], Total: club.Sum(of))).Where(row => row.Total > 0)
            .OrderByDescending(row => row.Total).ThenBy(row => row.Club.Id).Take(Shown),
    ];

    /// <summary>Whoever knows tournaments already, or is past the level that opens them, hears of these once.</summary>
    public void PassDay()
    {
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer
                && Reputations.LevelOf(manager) > Reputations.LevelOf(Feature.Tournaments)).ToList())
            world.Popups.Open(manager, NewsKind.SpecialTournament, Introduction);
    }

    public void PassSeason()
    {
        foreach (var (name, of) in kinds)
            if (Rank(of) is [var (club, total), ..] && world.IsManaged(club.Id))
            {
                var manager = world.Managers.Change(world.ManagerOf(club.Id));
                manager.Scouting.Of(Epic).Shirts++;
                world.Notices.Tell(manager,
                    $"No club made more {name} in last season's special cups: {Format.Number(total)}! Our scout gets an epic jersey.", PageNames.Scout);
            }
        // a cup may go on: what is made from now on counts for the next season
        foreach (var entry in Entries) (world.CupEntries.Change(entry).Runs, entry.Hundreds) = (0, 0);
    }
}

sealed partial class World
{
    public SpecialTournaments SpecialTournaments => field ??= Part<SpecialTournaments>();
}
