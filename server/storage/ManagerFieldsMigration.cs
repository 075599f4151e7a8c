using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>
/// A migration that moves fields of managers into the objects of the features to which they belong, such as
/// <c>Logins</c>. Like every migration, it must never be changed.
/// </summary>
static class ManagerFieldsMigration
{
    static readonly (string Key, string Book, string Field)[] moved =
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
    static readonly (string Day, string Count, string Deed)[] counted =
    [
        ("BonusDay", "", "login_bonus"),
        ("KitDay", "", "free_kit"),
        ("PowerUpKitDay", "", "power_up_kit"),
        ("CardDay", "CardsOfTheDay", "card_of_the_day"),
    ];

    public static void Apply(StoredWorld world)
    {
        world.Change("Manager", Apply);
        foreach (var (key, _, _) in moved)
            world.Remove("Manager." + key);
        foreach (
            string key in (string[])["BonusDay", "KitDay", "PowerUpKitDay", "CardDay", "CardsOfTheDay", "ClipsSeen"]
        )
            world.Remove("Manager." + key);
        world.Remove("ClipsSeen");
    }

    /// <param name="manager">The manager's JSON, as stored in the world, or as sent with the club by an older version
    /// of the game.</param>
    public static void Apply(JsonObject manager)
    {
        foreach (var (day, count, action) in counted)
            Count(Remove(day), count == "" ? 1 : Remove(count), action);
        if (Remove("ClipsSeen") is { } clips)
            Count(clips["Day"], clips["Count"], "sponsors_clip");
        foreach (var (key, book, field) in moved)
            if (!(key == book && manager[key] is JsonObject) && Remove(key) is { } value)
                GetOrAddObject(manager, book)[field] = value;

        JsonNode? Remove(string key)
        {
            var value = manager[key];
            manager.Remove(key);
            return value;
        }

        void Count(JsonNode? day, JsonNode? count, string action)
        {
            var today = GetOrAddObject(manager, "Today");
            int last = (int?)today["Day"] ?? 0;
            if (day == null || (int)day < last || (int)day == 0)
                return;
            if ((int)day > last)
                manager["Today"] = today = new() { ["Day"] = (int)day };
            GetOrAddObject(today, "Deeds")[action] = (int?)count ?? 0;
        }
    }

    static JsonObject GetOrAddObject(JsonObject whole, string key)
    {
        if (whole[key] is JsonObject part)
            return part;
        whole[key] = part = [];
        return part;
    }
}
