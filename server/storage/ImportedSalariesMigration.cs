using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>
/// A migration that fills in <see cref="Club.ImportedSalaries"/> for clubs that came from other servers before the
/// field existed. The players who came with such a club can be recognised, because they all joined it at the same time.
/// The first players of a club that was founded here did so too, but each of them joined a whole number of days after
/// his birth. Like every migration, this must never be changed.
/// </summary>
static class ImportedSalariesMigration
{
    /// <summary>
    /// If at least this many players joined a club at the same moment, they came with it: nobody buys so many at once.
    /// </summary>
    const int MinJoinedTogether = 3;

    public static void Apply(StoredWorld world)
    {
        var humanClubIds = world
            .All("Manager")
            .Where(manager => !Is(manager, "IsComputer"))
            .Select(manager => Number(manager, "ClubId"))
            .ToHashSet();
        var players = world
            .All("Cricketer")
            .Where(player => humanClubIds.Contains(Number(player, "ClubId")))
            .Where(player => Number(player, "JoinedAt") > 0 && player["Loan"] == null);
        // the players who came with a club from another server joined it at the same moment. So did the first players
        // of a club that was founded here, but each of them a whole number of days after his birth
        var salaries = players
            .GroupBy(player => (ClubId: Number(player, "ClubId"), JoinedAt: Number(player, "JoinedAt")))
            .Where(group => group.Count() >= MinJoinedTogether && !group.All(HasJoinedDaysAfterBirth))
            .ToLookup(group => group.Key.ClubId, group => group.Sum(SalaryOf));
        world.Change("Club", club =>
        {
            if (Number(club, "SalariesBrought") == 0)
                club["SalariesBrought"] = salaries[Number(club, "id")].Sum();
        });
    }

    /// <summary>Whether a player joined his club a whole number of days after his birth.</summary>
    static bool HasJoinedDaysAfterBirth(JsonObject player) =>
        (Number(player, "JoinedAt") - Number(player, "BornAt")) % WorldClock.Day == 0;

    static long SalaryOf(JsonObject player)
    {
        return Ratings.Salary(
            new()
            {
                Fielding = Skill("Fielding"),
                Keeping = Skill("Keeping"),
                BattingSeam = Skill("BattingSeam"),
                BattingSpin = Skill("BattingSpin"),
                BowlingMain = Skill("BowlingMain"),
                BowlingVariation = Skill("BowlingVariation"),
            }
        );

        int Skill(string name) => (int)Number(player, name);
    }

    static long Number(JsonObject row, string key) => (long?)row[key] ?? 0;

    static bool Is(JsonObject row, string key) => (bool?)row[key] ?? false;
}
