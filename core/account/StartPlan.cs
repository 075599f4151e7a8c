namespace Vantrel.Core;

/// <summary>
/// The investments of a new manager before the club's first match: seats and a training camp, each in levels from 0 to <see cref="Highest"/>.
/// </summary>
public static class StartPlan
{
    public const int Highest = 4, SeatsOfALevel = 100;

    /// <summary>The stars that each level of the camp, which is one week, adds to a player's batting or bowling, whichever is better.</summary>
    public const float StarsOfAWeek = .2f;

    const int PriceOfSeats = 100_000, PriceOfAWeek = 50_000;

    public static long CostOfSeats(int level) => level * PriceOfSeats;

    public static long CostOfCamp(int level) => level * PriceOfAWeek;
}
