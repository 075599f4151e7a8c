/*
 * Builds the text that explains a category of the finances. Explain chooses a table by direction
 * and looks up the category, then adds the achievement maximum at the end and an unlocking note at
 * the start where they apply. FindUnlockingLevel supplies the level for that note by way of the
 * features table. The caller gets null for a category without a text, and FinancesController then
 * opens no dialog.
 */
namespace Vantrel.Game;

/// <summary>Explains each category of income and expenses.</summary>
static class MoneyExplanations
{
    /// <summary>
    /// The constants used as keys must differ from each other: with this kind of initializer, a
    /// repeated key silently replaces the earlier text instead of throwing.
    /// </summary>
    static readonly Dictionary<string, string> income = new()
    {
        [MoneyKind.League] = "Bonuses for your league results, including\n- Match wins\n- Promotions\n- The league cup",
        [MoneyKind.Stadium] = "Revenue generated through ticket sales; more fans lead to more ticket sales",
        [MoneyKind.Auction] = "Money from selling players, minus the auction fee",
        [MoneyKind.Alliance] =
            "Money from your alliance, including\n- Series wins\n- The Alliance Cup\n- Salary rebates\n- Extra sponsor income",
        [MoneyKind.FiveOvers] =
            "Money earned in five-over matches, including\n- Wins on the ladder, in the pool and on the world tour\n- Match goals",
        [MoneyKind.Achievements] = "Bonuses from completing achievements",
        [MoneyKind.Tournaments] = "Prize money earned by winning tournaments",
        [MoneyKind.Cups] =
            "Prize money from all other cups that your club plays in, from the Challenger Cup to the world cup",
        [MoneyKind.Others] =
            "All other income, including\n- Kits, power-ups and daily rewards\n- Bounties from challenges and series"
            + "\n- Recruits sold by your scout",
    };
    /// <summary>
    /// Kept apart from the income because Stadium, Auction, Alliance and Others are in both tables
    /// but mean something else here.
    /// </summary>
    static readonly Dictionary<string, string> expenses = new()
    {
        [MoneyKind.Scouting] =
            "Money spent on recruiting young players, including\n- Signing bonuses\n- Your scout's travel and living expenses",
        [MoneyKind.Auction] = "Money spent on buying players",
        [MoneyKind.Alliance] = "Expenses incurred in your alliance",
        [MoneyKind.EliteAcademy] = "Money spent on adding special traits to players",
        [MoneyKind.Salaries] = "Salaries paid to your players",
        [MoneyKind.Others] =
            "All other expenses, including\n- Bounties for challenges and series: the winner gets both"
            + "\n- The training camp before the first match",
        [MoneyKind.Stadium] =
            "Money spent on the stadium, including\n- Maintenance\n- New pitches\n- More seats\n- A new name",
        [MoneyKind.Gym] = "Money spent on improving the fitness of players",
        [MoneyKind.CoachCards] = "Money spent on improving the skills of players",
    };

    /// <summary>
    /// The key is the category alone, without a direction, so Alliance gets the same unlocking note
    /// as income and as an expense. A category without an entry is treated as not locked.
    /// </summary>
    static readonly Dictionary<string, Feature> features = new()
    {
        [MoneyKind.Achievements] = Feature.Achievements,
        [MoneyKind.Alliance] = Feature.Alliance,
        [MoneyKind.Tournaments] = Feature.Tournaments,
        [MoneyKind.EliteAcademy] = Feature.EliteAcademy,
        [MoneyKind.Scouting] = Feature.YouthScout,
    };

    /// <summary>Explains a category of income or expenses. Null if there is nothing to explain.</summary>
    /// <param name="category">One of the <see cref="MoneyKind"/> constants.</param>
    public static string? Explain(string category, bool isIncome, FinancesPage data, GameManager game)
    {
        var explanations = isIncome ? income : expenses;
        // Also covers a category in the wrong direction: Gym has a text only as an expense, so
        // asking for it as income returns null.
        if (!explanations.TryGetValue(category, out string? explanation))
            return null;
        // A maximum of 0 or less is left out, and the text then ends after "achievements". The
        // addition creates a new string, so the shared table keeps its text and repeated calls
        // don't pile up amounts.
        if (category == MoneyKind.Achievements && data.MaxMoneyFromAchievements > 0)
            explanation += $", up to {Format.Money(data.MaxMoneyFromAchievements)} in total";
        // Any level other than null adds the note. For level 7, the result is "(This unlocks at
        // manager level 7)", a line break and then the explanation.
        return FindUnlockingLevel(category, game) is { } level
            ? $"(This unlocks at manager level {level})\n{explanation}"
            : explanation;
    }

    /// <summary>
    /// Returns the manager level that unlocks a category's feature, or null if the feature isn't locked.
    /// </summary>
    static int? FindUnlockingLevel(string category, GameManager game) =>
        features.TryGetValue(category, out var feature) ? game.LockedUntilLevel(feature) : null;
}
