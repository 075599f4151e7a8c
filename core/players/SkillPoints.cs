namespace Vantrel.Core;

/// <summary>
/// How good a player is at something, in points: a thousand make a level of the <see cref="SkillScale"/>. All that players
/// learn and lose follows these rules, whoever trains them.
/// </summary>
public static class SkillPoints
{
    public const int OfALevel = 1000;

    /// <summary>The highest that a skill can be.</summary>
    public const int Most = OfALevel * SkillScale.Top + OfALevel - 1;

    /// <summary>Years from which on a player loses.</summary>
    public const int PastHisBest = 30;

    /// <summary>Years in which he learns best, and after which it takes him ever longer.</summary>
    const int Youth = 20, Slowest = 32;

    const float LeastLearning = .05f, LossOfAYear = .03f;

    public static int LevelOf(int points) => points / OfALevel;

    /// <summary>How far the next level has come, from 0 to 1.</summary>
    public static float PartOf(int points) => points % OfALevel / (float)OfALevel;

    public static string NameOf(int points) => Player.GetSkillName(LevelOf(points));

    /// <summary>What an effort brings: less to the old than to the young, and less the better somebody is already.</summary>
    /// <param name="effort">The points that it would bring to a beginner of twenty.</param>
    public static int Gain(int points, float years, float effort)
    {
        float missing = 1 - points / (Most + 1f);
        return Math.Min(Most - points, (int)MathF.Round(effort * Learning(years) * missing * missing));
    }

    /// <summary>The share of what he can do at his best that a player learns with the same effort.</summary>
    static float Learning(float years) => Math.Clamp((Slowest + 1 - years) / (Slowest + 1 - Youth), LeastLearning, 1);

    /// <summary>The part of each skill that a player loses in a year; it grows with every year.</summary>
    public static float Loss(float years) => LossOfAYear * Math.Max(0, years - PastHisBest);
}
