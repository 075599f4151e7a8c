using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>
/// Updates worlds that were stored by an older version. New entities and fields need no migration, and renamed ones
/// only need an attribute (see <see cref="Entity"/>). Migrations are for values that no longer exist or whose meaning
/// has changed:
/// <code>
/// world => world.Remove("Club.Nickname"),
/// world => world.Change("Club", club => club["Money"] = 100 * (long)club["Money"]!),
/// </code>
/// </summary>
static class Migrations
{
    /// <summary>
    /// All migrations in the order in which they run. Add new ones at the end, and never change or remove one: each
    /// world stores how many it has been through.
    /// </summary>
    public static readonly Action<StoredWorld>[] All =
    [
        // scorecards are no longer stored: a match is simulated again when a manager opens its scorecard
        world => world.Remove("Scorecard"),
        // the market's next round is now stored, and comes an hour after this migration
        world =>
            world.Change("Calendar", calendar =>
                calendar["NextMarketRound"] = (long)calendar["Clock"]! + WorldClock.Hour
            ),
        // removes the empty match that every innings used to contain
        world =>
        {
            world.Change("FiveOverMatch", match =>
            {
                foreach (var innings in match["Innings"]!.AsArray())
                    innings!.AsObject().Remove("match");
            });
            foreach (
                string name in (string[])
                    [
                        "MatchSummary.match",
                        "Match",
                        "F5FirstInningsData",
                        "MatchBattingRecord",
                        "MatchBowlingRecord",
                        "MatchCommentary",
                        "MatchEvent",
                        "MatchEventCharacteristicsData",
                        "MatchInning",
                        "OverData",
                        "Partnership",
                        "PartnershipPlayer",
                        "PitchDetailsData",
                        "TeamBoost",
                        "TeamBoostDetails",
                    ]
            )
                world.Remove(name);
        },
        ManagerFieldsMigration.Apply,
        // coach cards used to store the display name of their skill
        world => world.Change("CoachCard", card =>
            {
                if ((string)card["SkillType"]! == "Batting")
                {
                    card["SkillType"] = "batting_seam";
                    card["Type"] = "rhb";
                }
            }),
        // each row of a league table now also stores the club that plays the current round
        world => world.Change("ClubLeague", league =>
            {
                foreach (var standing in league["Table"]!.AsArray())
                    standing!["RoundClubId"] = (int)standing["ClubId"]!;
            }),
        // the price of a recruit is now calculated from the recruit's worth
        world => world.Remove("Recruit.Price"),
        // all announcements are now kept, not only the latest
        world =>
        {
            world.Remove("Calendar.Announcement");
            world.Remove("Calendar.AnnouncedAt");
        },
        // wins in the five-over pool are now counted by day instead of by week. The current week's wins are assigned to
        // its first day, Sunday
        world =>
        {
            string[] gone = ["Week", "Wins", "Points"];
            world.Change("Manager", manager =>
            {
                if (manager["FiveOverPool"] is not JsonObject pool)
                    return;
                if ((int?)pool["Wins"] > 0)
                    pool["Days"] = new JsonArray(
                        new JsonObject
                        {
                            ["Day"] = 7 * (int)pool["Week"]! + 3,
                            ["Wins"] = (int)pool["Wins"]!,
                            ["Points"] = (int)pool["Points"]!,
                        }
                    );
                foreach (string name in gone)
                    pool.Remove(name);
            });
            foreach (string name in gone)
                world.Remove($"FiveOverPoolRecord.{name}");
        },
        ImportedSalariesMigration.Apply,
        // the manager's choice at the toss is now part of the saved line-up
        world =>
        {
            world.Change("KeptOrder", kept =>
            {
                if (kept["OwnToss"] is { } own)
                    kept["First"]!["toss"] = (int)own;
            });
            world.Remove("KeptOrder.OwnToss");
        },
        // the version number has been reset to 7283: managers who have seen a higher one would miss the news of the
        // next versions
        world => world.Change("Manager", manager =>
            {
                if ((int?)manager["News"]?["Version"] > 7283)
                    manager["News"]!["Version"] = 7283;
            }),
        // the names of some regions were wrong
        world =>
        {
            var correctNames = new Dictionary<string, string>
            {
                ["Manawatu-Wanganui"] = "Manawatu-Whanganui",
                ["North Cape"] = "Northern Cape",
                ["Pakhtunwala"] = "Khyber Pakhtunkhwa",
                ["Westmoreland"] = "Westmorland",
            };
            foreach (string table in (string[])["Club", "Cricketer"])
                world.Change(table, row =>
                {
                    if (correctNames.TryGetValue((string?)row["Region"] ?? "", out string? correctName))
                        row["Region"] = correctName;
                });
        },
        KeepTimesOfPlayoffs,
        UpdateDefaultBattingPlans,
        RaisePricesOfStars,
        // the worth is now stored with the club, because its book grows for years and is slow to store each day
        world => world.Remove("ClubBook.LastWorth"),
    ];

    /// <summary>
    /// Playoffs now begin half a day later. Those that have been scheduled keep their times: the season then counts as
    /// begun half a day earlier.
    /// </summary>
    static void KeepTimesOfPlayoffs(StoredWorld world)
    {
        const int RegularRounds = 18;
        const int AllRounds = 21;
        world.Change("ClubLeague", league =>
        {
            bool isOfNewcomers = (int)league["Level"]! > 0;
            bool isInPlayoffs = (int)league["RoundsPlayed"]! is >= RegularRounds and < AllRounds;
            if (isInPlayoffs && !isOfNewcomers)
                league["StartsAt"] = (long)league["StartsAt"]! - WorldClock.Day / 2;
        });
    }

    /// <summary>
    /// Batsmen now save their wickets in the middle of an innings. Line-ups with the former default plan, which attacks
    /// there, get the new one.
    /// </summary>
    static void UpdateDefaultBattingPlans(StoredWorld world)
    {
        var newPlans = new Dictionary<string, int[]>
        {
            ["3 3 3 3 3"] = [3, 2, 2, 3, 3],
            ["3 3 3 4 4"] = [3, 2, 2, 3, 4],
        };
        string[] phases = [.. Enumerable.Range(1, 5).Select(number => $"aggression_order_group_{number}")];
        world.Change("KeptOrder", lineup =>
        {
            var order = lineup["First"]!;
            string plan = string.Join(' ', phases.Select(phase => order[phase]));
            if (!newPlans.TryGetValue(plan, out int[]? newPlan))
                return;
            foreach (var (phase, level) in phases.Zip(newPlan))
                order[phase] = level;
        });
    }

    /// <summary>
    /// The better a player is, the more his value has risen: up to four times. The prices in running auctions rise with
    /// it, so that nobody gets or loses a star for a fraction of his value.
    /// </summary>
    static void RaisePricesOfStars(StoredWorld world)
    {
        // the sum of the squares of all skills except fielding up to which a player's value stays the same
        const double CommonSkills = 30_000_000;
        const double MaxFactor = 4;
        string[] skills = ["Keeping", "BattingSeam", "BattingSpin", "BowlingMain", "BowlingVariation"];
        var idsOnSale = world.All("Auction").Select(auction => Number(auction, "PlayerId")).ToHashSet();
        var factors = world
            .All("Cricketer")
            .Where(player => idsOnSale.Contains(Number(player, "id")))
            .ToDictionary(player => Number(player, "id"), FactorOf);
        world.Change("Auction", auction =>
        {
            double factor = factors.GetValueOrDefault(Number(auction, "PlayerId"), 1);
            foreach (string price in (string[])["AskingPrice", "Estimate"])
                auction[price] = MarketPrices.RoundDown((long)(factor * Number(auction, price)));
        });

        double FactorOf(JsonObject player) =>
            Math.Clamp(skills.Sum(skill => Math.Pow(Number(player, skill), 2)) / CommonSkills, 1, MaxFactor);

        static long Number(JsonObject row, string key) => (long?)row[key] ?? 0;
    }
}
