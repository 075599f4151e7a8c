namespace Vantrel.Core;

/// <summary>
/// What a new manager can buy before the club's first match: seats and a training camp, each with levels from 0 to
/// <see cref="MaxLevel"/>.
/// </summary>
public static class StartPlan
{
    public const int MaxLevel = 4;
    public const int SeatsPerLevel = 100;

    /// <summary>
    /// The stars that each week at the camp adds to a player's better skill, batting or bowling. The camp lasts one
    /// week per level.
    /// </summary>
    public const float StarsPerWeek = .2f;

    const int SeatsPricePerLevel = 100_000;
    const int CampPricePerWeek = 50_000;

    public static long CostOfSeats(int level) => level * SeatsPricePerLevel;

    public static long CostOfCamp(int level) => level * CampPricePerWeek;
}
