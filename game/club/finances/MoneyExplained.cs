namespace Vantrel.Game;

/// <summary>What stands behind each line of the finances.</summary>
static class MoneyExplained
{
    static readonly Dictionary<string, string>
        income = new()
        {
            ["League"] = "Bonuses gained through league performances, which include\n- Match win bonus\n- Promotion bonus\n- Bonus for the cup of the league",
            ["Stadium"] = "Revenue generated through ticket sales; more fans lead to more ticket sales.",
            ["Auction"] = "Money earned through sale of our players",
            ["Alliance"] = "Revenue from Alliance through\n- Series win\n- Salary rebate\n- Extra sponsor income",
            ["F5"] = "Bonuses earned by winning World Tour and friendly F5s",
            ["Achievement"] = "(This unlocks at Manager Level 4)\nBonuses from completing achievements",
            ["Tournament"] = "Prize money earned by winning tournaments",
            ["Others"] = "Every other income, including\n- U20 wins bonus\n- Bounties on T20\n- Bilateral series\n- World Cup salary rebate",
        },
        expenses = new()
        {
            ["Scout"] = "Expenses incurred on recruiting youth players, including\n- Signing fee\n- Scout maintenance and relocation cost",
            ["Auction"] = "Money spent on\n- Buying players\n- Listing our players for sale",
            ["Alliance"] = "Expenses incurred in Alliance",
            ["Elite Academy"] = "Money spent on adding special traits to players",
            ["Player Salary"] = "Weekly salary paid to our players",
            ["Others"] = "Every other expense, including\n- U20 registration fee\n- Bounty match loss\n- Bilateral series loss",
            ["Stadium"] = "Expenses on the stadium, including\n- Stadium maintenance\n- Pitch relay\n- Adding seats to the stadium",
            ["Gym"] = "Money spent in improving the fitness of players",
            ["Personal Coach Card"] = "Money spent in improving the skills of players",
        };

    static readonly Dictionary<string, Feature> features = new()
    {
        ["Alliance"] = Feature.Alliance, ["Tournament"] = Feature.Tournaments, ["Elite Academy"] = Feature.EliteAcademy, ["Scout"] = Feature.YouthScout,
    };

    /// <param name="title">By the server's name.</param>
    /// <param name="opensAt">The level that the manager needs for something; null: he has it.</param>
    public static string? Of(string title, bool incoming, Func<Feature, int?> opensAt)
    {
        var words = (incoming ? income : expenses).GetValueOrDefault(title);
        return words != null && features.TryGetValue(title, out var feature) && opensAt(feature) is { } level
            ? $"(This unlocks at Manager Level {level})\n{words}" : words;
    }
}
