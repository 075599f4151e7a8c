namespace Vantrel.Core;

/// <summary>What managers are called by their level, and in what colour.</summary>
public static class ManagerScale
{
    static readonly string[] colors =
        ["#BBBBBB", "#976926", "#009900", "#0099FF", "#19ACBAFF", "#FF9966", "#FF6633", "#FF3300"];

    /// <summary>"Level 5" up to there, "Reliable" and the like from 6 on.</summary>
    public static string Name(int level) => level < 6 ? $"Level {level}" : SkillScale.Name(Math.Min(level, SkillScale.Top))!;

    /// <summary>The number by which rankings are asked for managers of a level: they begin with 1 for those of none.</summary>
    public static int IdOf(int level) => level + 1;

    /// <summary>As a hex text.</summary>
    public static string Color(int level) => colors[level < 0 ? 1 : SkillScale.Band(level)];
}
