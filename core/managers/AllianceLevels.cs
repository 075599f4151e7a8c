namespace Vantrel.Core;

/// <summary>The levels that an alliance reaches with its points, and the benefits for its members.</summary>
public static class AllianceLevels
{
    public const int Max = 21;

    /// <summary>The reputation that a manager earns by winning a match for the alliance.</summary>
    public const int ReputationPerWin = 20;

    /// <summary>The first alliance level at which winning a series earns the higher prize.</summary>
    public const int HigherPrizeLevel = 6;

    /// <summary>Each name is used for three levels: "Friends I" to "Friends III".</summary>
    const int LevelsPerName = 3;

    static readonly string[] names =
    [
        "Friends",
        "Neighbours",
        "Regulars",
        "Contenders",
        "Champions",
        "Legends",
        "Immortals",
    ];

    /// <summary>The alliance levels at which each benefit grows, and its percentage from then on.</summary>
    static readonly (int Level, int Percent)[] salaries = [(3, 3), (5, 6), (8, 9), (13, 12), (16, 15)];
    static readonly (int Level, int Percent)[] sponsors =
    [
        (4, 10),
        (6, 15),
        (9, 20),
        (12, 25),
        (14, 30),
        (17, 35),
        (19, 40),
        (21, 45),
    ];

    /// <summary>The points that an alliance needs for a level.</summary>
    public static int PointsOf(int level) => 125 * level * (level - 1);

    /// <summary>The highest level for which an alliance has enough points.</summary>
    public static int Of(int points)
    {
        int level = 1;
        while (level < Max && PointsOf(level + 1) <= points)
            level++;
        return level;
    }

    public static string NameOf(int level)
    {
        var (nameIndex, levelsBefore) = Math.DivRem(level - 1, LevelsPerName);
        return $"{names[nameIndex]} {Format.Roman(levelsBefore + 1)}";
    }

    /// <summary>The percentage of the weekly salaries that members get back.</summary>
    public static int SalaryRefund(int level) => PercentAt(salaries, level);

    /// <summary>
    /// The money that members get from the alliance's sponsors each week, as a percentage of what the league paid them
    /// in that week.
    /// </summary>
    public static int SponsorBonus(int level) => PercentAt(sponsors, level);

    /// <summary>The alliance levels from which members get a salary refund and a sponsor bonus.</summary>
    public static (int Salaries, int Sponsors) FirstLevels => (salaries[0].Level, sponsors[0].Level);

    /// <summary>The money that each member gets if the alliance wins its series.</summary>
    public static int SeriesPrize(int level) => level < HigherPrizeLevel ? 500_000 : 600_000;

    static int PercentAt((int Level, int Percent)[] steps, int level) =>
        steps.LastOrDefault(step => step.Level <= level).Percent;
}
