using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>
/// A migration that moves fields of managers into the objects of the features to which they belong, such as
/// <c>Logins</c>. Like every migration, it must never be changed.
/// </summary>
static class ManagerFieldsMigration
{
    /// <summary>The old fields, and the objects and fields to which they are moved.</summary>
    static readonly (string OldField, string NewObject, string NewField)[] movedFields =
    [
        ("DaysInARow", "Logins", "DaysInARow"),
        ("LastDay", "Logins", "LastDay"),
        ("YouthsBought", "Shopping", "YouthsBought"),
        ("PowerUpKits", "Shopping", "PowerUpKits"),
        ("HasTrained", "Training", "HasBegun"),
        ("LastGymReport", "Gym", "LastReport"),
        ("FormRefreshedOn", "Form", "RefreshedOn"),
        ("PowerUps", "PowerUps", "Ends"),
        ("ScoutPoints", "Scouting", "Points"),
        ("PaidSteps", "Steps", "Paid"),
        ("KnowsMarket", "Trade", "HasBought"),
        ("TriedAutoBidOn", "Trade", "TriedAutoBidOn"),
        ("FreeAcademyWeeks", "Academy", "FreeWeeks"),
        ("FriendRewards", "Friends", "Rewards"),
        ("TourStars", "Tour", "Stars"),
        ("Achievements", "Achievements", "States"),
        ("Swaps", "Achievements", "Swaps"),
        ("SwapWeek", "Achievements", "SwapWeek"),
        ("Introduced", "News", "Introduced"),
    ];

    /// <summary>
    /// The old fields for actions with a daily limit, which are now counted together in <c>Today.Deeds</c>. Each entry
    /// names the field with the day, the field with the count (empty if the limit was one), and the new key.
    /// </summary>
    static readonly (string DayField, string CountField, string Action)[] countedActions =
    [
        ("BonusDay", "", "login_bonus"),
        ("KitDay", "", "free_kit"),
        ("PowerUpKitDay", "", "power_up_kit"),
        ("CardDay", "CardsOfTheDay", "card_of_the_day"),
    ];

    public static void Apply(StoredWorld world)
    {
        world.Change("Manager", Apply);
        foreach (var (oldField, _, _) in movedFields)
            world.Remove("Manager." + oldField);
        foreach (
            string key in (string[])["BonusDay", "KitDay", "PowerUpKitDay", "CardDay", "CardsOfTheDay", "ClipsSeen"]
        )
            world.Remove("Manager." + key);
        world.Remove("ClipsSeen");
    }

    /// <summary>Moves the old fields of a manager into the objects that have replaced them.</summary>
    /// <param name="manager">The manager's JSON, as stored in the world, or as sent with the club by an older version
    /// of the game.</param>
    public static void Apply(JsonObject manager)
    {
        foreach (var (dayField, countField, action) in countedActions)
        {
            var day = Remove(dayField);
            var count = countField == "" ? 1 : Remove(countField);
            SetCount(day, count, action);
        }
        if (Remove("ClipsSeen") is { } clips)
            SetCount(clips["Day"], clips["Count"], "sponsors_clip");
        foreach (var (oldField, newObject, newField) in movedFields)
        {
            // "PowerUps" and "Achievements" are also the names of new objects
            bool isNewObject = oldField == newObject && manager[oldField] is JsonObject;
            if (isNewObject)
                continue;
            var value = Remove(oldField);
            if (value != null)
                GetOrAddObject(manager, newObject)[newField] = value;
        }

        JsonNode? Remove(string field)
        {
            var value = manager[field];
            manager.Remove(field);
            return value;
        }

        void SetCount(JsonNode? day, JsonNode? count, string action)
        {
            var today = GetOrAddObject(manager, "Today");
            int latestDay = (int?)today["Day"] ?? 0;
            if (day == null || (int)day < latestDay || (int)day == 0)
                return;
            if ((int)day > latestDay)
            {
                today = new() { ["Day"] = (int)day };
                manager["Today"] = today;
            }
            GetOrAddObject(today, "Deeds")[action] = (int?)count ?? 0;
        }
    }

    static JsonObject GetOrAddObject(JsonObject whole, string key)
    {
        if (whole[key] is JsonObject existing)
            return existing;
        var part = new JsonObject();
        whole[key] = part;
        return part;
    }
}
