using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>
/// What has to happen to worlds that were stored before the code changed. New entities and fields need nothing, and renamed
/// ones an attribute; what is here is for values that have gone or mean something else now:
/// <code>
/// world => world.Remove("Club.Nickname"),
/// world => world.Change("Club", club => club["Money"] = 100 * (long)club["Money"]!),
/// </code>
/// </summary>
static class Migrations
{
    /// <summary>In the order in which worlds go through them: the next one goes to the end, and none is changed later.</summary>
    public static readonly Action<StoredWorld>[] All =
    [
        // matches are played again when somebody wants to read about them
        world => world.Remove("Scorecard"),
        // the market opens soon after the world does
        world => world.Change("Calendar", calendar => calendar["NextMarketRound"] = (long)calendar["Clock"]! + WorldClock.Hour),
        // every innings held an empty match
        world =>
        {
            world.Change("FiveOverMatch", match =>
            {
                foreach (var innings in match["Innings"]!.AsArray()) innings!.AsObject().Remove("match");
            });
            foreach (string name in (string[])
                ["MatchSummary.match", "Match", "F5FirstInningsData", "MatchBattingRecord", "MatchBowlingRecord", "MatchCommentary", "MatchEvent",
                "MatchEventCharacteristicsData", "MatchInning", "OverData", "Partnership", "PartnershipPlayer", "PitchDetailsData", "TeamBoost",
                "TeamBoostDetails"])
                world.Remove(name);
        },
        LooseFields.Gather,
        // coach cards named their skills as pages do
        world => world.Change("CoachCard", card =>
        {
            if ((string)card["SkillType"]! == "Batting") (card["SkillType"], card["Type"]) = ("batting_seam", "rhb");
        }),
        // a place remembers who plays the round that is on for it
        world => world.Change("ClubLeague", league =>
        {
            foreach (var standing in league["Table"]!.AsArray()) standing!["RoundClubId"] = (int)standing["ClubId"]!;
        }),
        // what a recruit is sold for follows from his worth
        world => world.Remove("Recruit.Price"),
        // all announcements are kept
        world =>
        {
            world.Remove("Calendar.Announcement");
            world.Remove("Calendar.AnnouncedAt");
        },
        // wins in the pool were counted by weeks, which began on Sundays
        world =>
        {
            string[] gone = ["Week", "Wins", "Points"];
            world.Change("Manager", manager =>
            {
                if (manager["FiveOverPool"] is not JsonObject pool) return;
                if ((int?)pool["Wins"] > 0)
                    pool["Days"] = new JsonArray(new JsonObject
                    {
                        ["Day"] = 7 * (int)pool["Week"]! + 3, ["Wins"] = (int)pool["Wins"]!, ["Points"] = (int)pool["Points"]!,
                    });
                foreach (string name in gone) pool.Remove(name);
            });
            foreach (string name in gone) world.Remove($"FiveOverPoolRecord.{name}");
        },
        BroughtSalaries.Find,
        // what a manager does with the toss by himself is that of the side which he keeps
        world =>
        {
            world.Change("KeptOrder", kept =>
            {
                if (kept["OwnToss"] is { } own) kept["First"]!["toss"] = (int)own;
            });
            world.Remove("KeptOrder.OwnToss");
        },
        // what was told as later versions belongs to the first one, and the next have the same numbers
        world => world.Change("Manager", manager =>
        {
            if ((int?)manager["News"]?["Version"] > 7283) manager["News"]!["Version"] = 7283;
        }),
    ];
}
