namespace Vantrel.Core;

/// <summary>
/// The points in which skills are measured, 1000 to a level of the <see cref="SkillScale"/>, and the rules by which every player gains and
/// loses them.
/// </summary>
public static class SkillPoints
{
    public const int OfALevel = 1000;

    /// <summary>The highest number of points that a skill can have.</summary>
    public const int Most = OfALevel * SkillScale.Top + OfALevel - 1;

    /// <summary>The age in years after which a player's skills decline.</summary>
    public const int PastHisBest = 30;

    /// <summary>The ages in years between which learning slows down.</summary>
    const int Youth = 20, Slowest = 32;

    const float LeastLearning = .05f, LossOfAYear = .03f;

    public static int LevelOf(int points) => points / OfALevel;

    /// <summary>The progress towards the next level, from 0 to 1.</summary>
    public static float PartOf(int points) => points % OfALevel / (float)OfALevel;

    public static string NameOf(int points) => Player.GetSkillName(LevelOf(points));

    /// <summary>The points that a player gains by an effort. They decrease with age, and with the points that the player already has.</summary>
    /// <param name="effort">The points that a beginner aged 20 would gain.</param>
    public static int Gain(int points, float years, float effort)
    {
        float missing = 1 - points / (Most + 1f);
        return Math.Min(Most - points, (int)MathF.Round(effort * Learning(years) * missing * missing));
    }

    /// <summary>The speed at which a player of some age learns, where 1 is the highest.</summary>
    static float Learning(float years) => Math.Clamp((Slowest + 1 - years) / (Slowest + 1 - Youth), LeastLearning, 1);

    /// <summary>The share of each skill that a player loses in a year, from 0 to 1. It grows with age.</summary>
    public static float Loss(float years) => LossOfAYear * Math.Max(0, years - PastHisBest);
}
