namespace Vantrel.Core;

/// <summary>What a manager can do with his founding money before his club begins: build seats, and take his players to a camp. Each has some levels.</summary>
public static class StartPlan
{
    public const int Highest = 4, SeatsOfALevel = 100;

    /// <summary>What a week of the camp brings to every player, in what he does best.</summary>
    public const float StarsOfAWeek = .2f;

    const int PriceOfSeats = 100_000, PriceOfAWeek = 50_000;

    public static long CostOfSeats(int level) => level * PriceOfSeats;

    public static long CostOfCamp(int level) => level * PriceOfAWeek;
}
