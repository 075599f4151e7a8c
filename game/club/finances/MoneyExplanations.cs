namespace Vantrel.Game;

/// <summary>Explains each category of income and expenses.</summary>
static class MoneyExplanations
{
    static readonly Dictionary<string, string>
        income = new()
        {
            [MoneyKind.League] = "Bonuses gained through league performances, which include"
                + "\n- Match win bonus\n- Promotion bonus\n- League cup bonus",
            [MoneyKind.Stadium] = "Revenue generated through ticket sales; more fans lead to more ticket sales.",
            [MoneyKind.Auction] = "Money earned through the sale of our players, less the auction fee",
            [MoneyKind.Alliance] = "Revenue from the alliance through\n- Series win\n- Alliance Cup\n- Salary rebate\n- Extra sponsor income",
            [MoneyKind.FiveOvers] = "Money earned in five-over matches, including\n- Wins on the ladder, in the pool and on the world tour\n- Match goals",
            [MoneyKind.Achievements] = "Bonuses from completing achievements",
            [MoneyKind.Tournaments] = "Prize money earned by winning tournaments",
            [MoneyKind.Cups] = "Prize money from all other cups our club plays in, from the Challenger Cup to the world cup",
            [MoneyKind.Others] = "Every other income, including\n- Kits, power-ups and daily rewards\n- Bounties from challenges and series"
                + "\n- Recruits sold by our scout",
        },
        expenses = new()
        {
            [MoneyKind.Scouting] = "Expenses incurred on recruiting youth players, including\n- Signing fee\n- Scout maintenance and relocation cost",
            [MoneyKind.Auction] = "Money spent on buying players",
            [MoneyKind.Alliance] = "Expenses incurred in Alliance",
            [MoneyKind.EliteAcademy] = "Money spent on adding special traits to players",
            [MoneyKind.Salaries] = "Weekly salary paid to our players",
            [MoneyKind.Others] = "Every other expense, including\n- Bounties for challenges and series: the winner gets both"
                + "\n- The training camp before the first match",
            [MoneyKind.Stadium] = "Expenses on the stadium, including\n- Stadium maintenance\n- Pitch relay\n- Adding seats to the stadium\n- A new name",
            [MoneyKind.Gym] = "Money spent in improving the fitness of players",
            [MoneyKind.CoachCards] = "Money spent in improving the skills of players",
        };

    static readonly Dictionary<string, Feature> features = new()
    {
        [MoneyKind.Achievements] = Feature.Achievements, [MoneyKind.Alliance] = Feature.Alliance, [MoneyKind.Tournaments] = Feature.Tournaments,
        [MoneyKind.EliteAcademy] = Feature.EliteAcademy, [MoneyKind.Scouting] = Feature.YouthScout,
    };

    /// <param name="title">One of the <see cref="MoneyKind"/> constants.</param>
    public static string? Of(string title, bool incoming, FinancesPage data, GameManager game)
    {
        if (!(incoming ? income : expenses).TryGetValue(title, out var words)) return null;
        if (title == MoneyKind.Achievements && data.MaxMoneyFromAchievements > 0) words += $", up to {Format.Money(data.MaxMoneyFromAchievements)} in total";
        return OpensAt(title, game) is { } level ? $"(This unlocks at Manager Level {level})\n{words}" : words;
    }

    /// <summary>The manager level that unlocks the feature behind a category, or null if it isn't locked.</summary>
    static int? OpensAt(string title, GameManager game) => features.TryGetValue(title, out var feature) ? game.LockedUntilLevel(feature) : null;
}
