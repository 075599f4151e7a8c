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

    const int ClubsPerLeaderboard = 10;
    const int EpicRarity = 3;

    /// <summary>
    /// The entries in all special cups of this season, including cups that began last season and were still in
    /// progress.
    /// </summary>
    List<CupEntry> Entries =>
        [
            .. world
                .Cups.Where(cup => cup.Kind == Tournaments.Kind && Tournaments.IsSpecial(cup) && !cup.IsOpen)
                .Where(cup => EndOf(cup) > world.Calendar.SeasonStart)
                .SelectMany(cup => world.EntriesIn[cup.Id]),
        ];

    long EndOf(Cup cup) => world.CupRounds.StartOf(cup, cup.Rounds - 1) + ClubLeague.MatchLength;

    public List<(Club Club, int Total)> Runs => CreateLeaderboard(entry => entry.Runs);
    public List<(Club Club, int Total)> Hundreds => CreateLeaderboard(entry => entry.Hundreds);

    List<(Club Club, int Total)> CreateLeaderboard(Func<CupEntry, int> figure) =>
        [
            .. Entries
                .GroupBy(entry => entry.ClubId)
                .Select(entries => (Club: world.Clubs[entries.Key], Total: entries.Sum(figure)))
                .Where(row => row.Total > 0)
                .OrderByDescending(row => row.Total)
                .ThenBy(row => row.Club.Id)
                .Take(ClubsPerLeaderboard),
        ];

    /// <summary>
    /// Introduces special cups to managers above the level that unlocks tournaments. Each manager is only told once.
    /// </summary>
    public void PassDay()
    {
        int level = Reputations.LevelOf(Feature.Tournaments);
        var managers = world.Managers.Where(manager => !manager.IsComputer && Reputations.LevelOf(manager) > level);
        foreach (var manager in managers.ToList())
            world.Popups.IntroduceFeature(manager, PopupKind.SpecialTournament, Introduction);
    }

    public void PassSeason()
    {
        AwardJersey(Runs, "runs");
        AwardJersey(Hundreds, "hundreds");
        // in a cup that is still in progress, runs and hundreds from now on count for the next season
        foreach (var entry in Entries)
        {
            world.CupEntries.Edit(entry).Runs = 0;
            entry.Hundreds = 0;
        }
    }

    /// <summary>Gives the club at the top of a leaderboard its prize, if a human manager runs it.</summary>
    void AwardJersey(List<(Club Club, int Total)> leaderboard, string figures)
    {
        if (leaderboard.Count == 0)
            return;
        var (club, total) = leaderboard[0];
        if (!world.IsHumanClub(club.Id))
            return;
        var manager = world.Managers.Edit(world.ManagerOf(club.Id));
        manager.Scouting.GainsOf(EpicRarity).Jerseys++;
        world.Notices.Add(
            manager,
            $"No club scored more {figures} in last season's special cups: {Format.Number(total)}! Our scout gets an epic jersey.",
            PageNames.Scout
        );
    }
}

sealed partial class World
{
    public SpecialTournaments SpecialTournaments => field ??= Component<SpecialTournaments>();
}
