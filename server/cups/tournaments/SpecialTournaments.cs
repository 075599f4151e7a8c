namespace Vantrel.Server;

/// <summary>
/// The season's leaderboards for runs and hundreds in special cups. When the season ends, the top club of each gets an
/// epic jersey for its youth scout.
/// </summary>
sealed class SpecialTournaments(World world) : IDaily
{
    public const string Introduction =
        "There's always a special cup, too. In one half of the season, you can win cards for your personal coach, and in the other, jerseys for your "
        + "youth scout.";

    const int Shown = 10;
    const int Epic = 3;

    static readonly (string Name, Func<CupEntry, int> Of)[] kinds =
    [
        ("runs", entry => entry.Runs),
        ("hundreds", entry => entry.Hundreds),
    ];

    /// <summary>
    /// The entries in all special cups of this season, including cups that began last season and were still in
    /// progress.
    /// </summary>
    List<CupEntry> Entries =>
        [
            .. world
                .Cups.Where(cup =>
                    cup.Kind == Tournaments.Kind
                    && Tournaments.IsSpecial(cup)
                    && !cup.IsOpen
                    && world.CupRounds.StartOf(cup, cup.Rounds - 1) + ClubLeague.MatchLength
                        > world.Calendar.SeasonStart
                )
                .SelectMany(cup => world.EntriesIn[cup.Id]),
        ];

    public List<(Club Club, int Total)> Runs => Rank(kinds[0].Of);
    public List<(Club Club, int Total)> Hundreds => Rank(kinds[1].Of);

    List<(Club Club, int Total)> Rank(Func<CupEntry, int> of) =>
        [
            .. Entries
                .GroupBy(entry => entry.ClubId)
                .Select(club => (Club: world.Clubs[club.Key], Total: club.Sum(of)))
                .Where(row => row.Total > 0)
                .OrderByDescending(row => row.Total)
                .ThenBy(row => row.Club.Id)
                .Take(Shown),
        ];

    /// <summary>
    /// Introduces special cups to managers above the level that unlocks tournaments. Each manager is only told once.
    /// </summary>
    public void PassDay()
    {
        foreach (
            var manager in world
                .Managers.Where(manager =>
                    !manager.IsComputer && Reputations.LevelOf(manager) > Reputations.LevelOf(Feature.Tournaments)
                )
                .ToList()
        )
            world.Popups.IntroduceFeature(manager, PopupKind.SpecialTournament, Introduction);
    }

    public void PassSeason()
    {
        foreach (var (name, of) in kinds)
            if (Rank(of) is [var (club, total), ..] && world.IsHumanClub(club.Id))
            {
                var manager = world.Managers.Edit(world.ManagerOf(club.Id));
                manager.Scouting.Of(Epic).Jerseys++;
                world.Notices.Add(
                    manager,
                    $"No club scored more {name} in last season's special cups: {Format.Number(total)}! Our scout gets an epic jersey.",
                    PageNames.Scout
                );
            }
        // in a cup that is still in progress, runs and hundreds from now on count for the next season
        foreach (var entry in Entries)
        {
            world.CupEntries.Edit(entry).Runs = 0;
            entry.Hundreds = 0;
        }
    }
}

sealed partial class World
{
    public SpecialTournaments SpecialTournaments => field ??= Component<SpecialTournaments>();
}
