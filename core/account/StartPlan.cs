namespace Vantrel.Core;

/// <summary>What a manager can do with his founding money before his club begins: build seats, and take his players to a camp. Each has some levels.</summary>
public static class StartPlan
{
    public const int Highest = 4, SeatsOfALevel = 100;

    const int PriceOfSeats = 100_000, PriceOfAWeek = 50_000;

    public static long CostOfSeats(int level) => level * PriceOfSeats;

    public static long CostOfCamp(int level) => level * PriceOfAWeek;
}
