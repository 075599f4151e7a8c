namespace Vantrel.Core;

/// <summary>
/// The points in which skills are measured, 1000 to a level of the <see cref="SkillScale"/>, and the rules by which
/// every player gains and loses them.
/// </summary>
public static class SkillPoints
{
    public const int PerLevel = 1000;

    public const int Max = PerLevel * SkillScale.Max + PerLevel - 1;

    public const int DeclineAge = 30;

    /// <summary>The ages in years between which learning slows down.</summary>
    const int FastestLearningAge = 20;
    const int SlowestLearningAge = 32;

    const float MinLearningSpeed = .05f;
    const float LossPerYear = .03f;

    public static int LevelOf(int points) => points / PerLevel;

    /// <summary>The progress towards the next level, from 0 to 1.</summary>
    public static float ProgressOf(int points) => points % PerLevel / (float)PerLevel;

    public static string NameOf(int points) => Player.GetLevelName(LevelOf(points));

    /// <summary>
    /// The points that a player gains in a skill. He gains less the older he is, and the more points he already has.
    /// </summary>
    /// <param name="effort">The points that a beginner aged 20 would gain.</param>
    public static int CalculateGain(int points, float years, float effort)
    {
        float missingShare = 1 - points / (Max + 1f);
        float gain = effort * GetLearningSpeed(years) * missingShare * missingShare;
        return Math.Min(Max - points, (int)MathF.Round(gain));
    }

    /// <summary>How fast a player learns at a certain age. The highest speed is 1.</summary>
    static float GetLearningSpeed(float years) =>
        Math.Clamp(
            (SlowestLearningAge + 1 - years) / (SlowestLearningAge + 1 - FastestLearningAge),
            MinLearningSpeed,
            1
        );

    /// <summary>The share of each skill that a player loses in a year, from 0 to 1. It grows with age.</summary>
    public static float CalculateYearlyLoss(float years) => LossPerYear * Math.Max(0, years - DeclineAge);
}
