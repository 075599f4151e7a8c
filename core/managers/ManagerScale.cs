namespace Vantrel.Core;

/// <summary>The names and colours of manager levels.</summary>
public static class ManagerScale
{
    static readonly string[] colors =
    [
        "#BBBBBB",
        "#976926",
        "#009900",
        "#0099FF",
        "#19ACBAFF",
        "#FF9966",
        "#FF6633",
        "#FF3300",
    ];

    /// <summary>The name of a level: "Level 1" to "Level 5", then words such as "Reliable".</summary>
    public static string GetName(int level) =>
        level < 6 ? $"Level {level}" : SkillScale.GetName(Math.Min(level, SkillScale.Max))!;

    /// <summary>The ID of a level in requests for rankings. IDs start at 1 for level 0.</summary>
    public static int IdOf(int level) => level + 1;

    /// <summary>The colour of a level in hexadecimal: "#BBBBBB".</summary>
    public static string GetColor(int level) => colors[level < 0 ? 1 : SkillScale.GetColorBand(level)];
}
