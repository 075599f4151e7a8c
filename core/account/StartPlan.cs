namespace Vantrel.Core;

/// <summary>
/// The investments of a new manager before the club's first match: seats and a training camp, each in levels from 0 to <see cref="MaxLevel"/>.
/// </summary>
public static class StartPlan
{
    public const int MaxLevel = 4, SeatsPerLevel = 100;

    /// <summary>The stars that each level of the camp, which is one week, adds to a player's batting or bowling, whichever is better.</summary>
    public const float StarsPerWeek = .2f;

    const int SeatsPricePerLevel = 100_000, CampPricePerWeek = 50_000;

    public static long CostOfSeats(int level) => level * SeatsPricePerLevel;

    public static long CostOfCamp(int level) => level * CampPricePerWeek;
}
