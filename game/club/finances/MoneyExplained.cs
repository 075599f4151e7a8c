/*
 * Turns a title from the finances into a text that explains it. Of picks the income or expense
 * table, looks up the title, fills in the achievement maximum and, if OpensAt returns a level,
 * puts a note about it in front. The tables are only read after they have been initialized; the
 * data and the game that a text depends on come in as arguments.
 */
namespace Vantrel.Game;

/// <summary>What stands behind each line of the finances.</summary>
static class MoneyExplained
{
    /// <summary>
    /// Income and expenses need separate tables because some titles, such as "Stadium" and
    /// "Auction", occur in both with different texts. Keys must match the title exactly, including
    /// case and spaces.
    /// </summary>
    static readonly Dictionary<string, string>
        income = new()
        {
            ["League"] = "Bonuses gained through league performances, which include\n- Match win bonus\n- Promotion bonus\n- Bonus for the cup of the league",
            ["Stadium"] = "Revenue generated through ticket sales; more fans lead to more ticket sales.",
            ["Auction"] = "Money earned through the sale of our players, less the fee of the auction",
            ["Alliance"] = "Revenue from the alliance through\n- Series win\n- Alliance Cup\n- Salary rebate\n- Extra sponsor income",
            ["F5"] = "Money earned in five-over matches, including\n- Wins on the ladder, in the pool and on the world tour\n- Match goals",
            ["Achievement"] = "Bonuses from completing achievements, up to {0} in all",
            ["Tournament"] = "Prize money earned by winning tournaments",
            ["Others"] = "Every other income, including\n- Kits, power-ups and daily rewards\n- Bounties of challenges and series"
                + "\n- Prizes of all other cups\n- Recruits sold by our scout",
        },
        expenses = new()
        {
            ["Scout"] = "Expenses incurred on recruiting youth players, including\n- Signing fee\n- Scout maintenance and relocation cost",
            ["Auction"] = "Money spent on buying players",
            ["Alliance"] = "Expenses incurred in Alliance",
            ["Elite Academy"] = "Money spent on adding special traits to players",
            ["Player Salary"] = "Weekly salary paid to our players",
            ["Others"] = "Bounties of challenges and series: whoever wins them gets both",
            ["Stadium"] = "Expenses on the stadium, including\n- Stadium maintenance\n- Pitch relay\n- Adding seats to the stadium\n- A new name",
            ["Gym"] = "Money spent in improving the fitness of players",
            ["Personal Coach Card"] = "Money spent in improving the skills of players",
        };

    /// <summary>
    /// Titles that are missing here, such as "League", never get a note about a level.
    /// </summary>
    static readonly Dictionary<string, Feature> features = new()
    {
        ["Achievement"] = Feature.Achievements, ["Alliance"] = Feature.Alliance, ["Tournament"] = Feature.Tournaments,
        ["Elite Academy"] = Feature.EliteAcademy, ["Scout"] = Feature.YouthScout,
    };

    /// <param name="title">By the server's name.</param>
    public static string? Of(string title, bool incoming, FinancesPage data, GameManager game)
    {
        // An unknown title gives null, as does one from the other direction: "Gym" is found among
        // the expenses but not as income.
        if (!(incoming ? income : expenses).TryGetValue(title, out var words)) return null;
        // Every text passes through string.Format, though only "Achievement" has a {0}. A literal
        // brace added to any text must therefore be doubled, or formatting throws or changes it.
        words = string.Format(words, Format.Money(data.MostFromAchievements));
        // The note goes on a line of its own above the text. With level 7, the result starts with
        // "(This unlocks at Manager Level 7)".
        return OpensAt(title, game) is { } level ? $"(This unlocks at Manager Level {level})\n{words}" : words;
    }

    /// <summary>The level that the manager needs for it; null: he has it.</summary>
    static int? OpensAt(string title, GameManager game) => features.TryGetValue(title, out var feature) ? game.OpensAt(feature) : null;
}
