namespace Vantrel.Core;

/// <summary>The 21 levels of experience and of each primary skill. From level 6 on they name the managers' levels too.</summary>
public static class SkillScale
{
    public const int Top = 20;

    static readonly string[] names =
    [
        "Nil", "Negligible", "Hopeful", "Useful", "Moderate", "Average", "Reliable", "Accomplished", "Remarkable",
        "Brilliant", "Exemplary", "Prodigious", "Fantastic", "Magnificent", "Masterful", "Supreme", "Magical",
        "Legendary", "Wonderous", "Demigod", "Titan",
    ];

    static readonly Dictionary<string, int> values = new(StringComparer.OrdinalIgnoreCase)
    {
        // what servers also call the lowest levels
        ["non-existent"] = 0, ["Horrible"] = 1, ["Hopeless"] = 2, ["Useless"] = 3, ["Mediocre"] = 4,
    };

    static SkillScale()
    {
        for (int value = 0; value < names.Length; value++) values[names[value]] = value;
    }

    public static string? Name(int value) => value is >= 0 and <= Top ? names[value] : null;

    /// <summary>No level counts as "Nil"; a level that isn't known yet as the highest.</summary>
    public static int Value(string level) => level == "" ? 0 : values.GetValueOrDefault(level, Top);

    /// <summary>Levels share a colour in threes, "Nil" having its own: 0 for "Nil" up to 7 for the last two levels.</summary>
    public static int Band(int value) => (Math.Clamp(value, 0, Top) + 2) / 3;
}
