namespace Vantrel.Core;

/// <summary>Limits and prices that pages mention and the server enforces.</summary>
public static class ClubRules
{
    /// <summary>The number of league matches in a week of the world, which ends with a payday.</summary>
    public const int MatchesPerWeek = 7;

    public const int MaxAllianceMembers = 10;

    /// <summary>
    /// The number of players that a manager can lend to other members of their alliance for one series, or for one
    /// match day.
    /// </summary>
    public const int MaxLentPlayers = 2;

    /// <summary>The total number of young players that a manager can buy in the shop, over all seasons.</summary>
    public const int MaxYouthPurchases = 10;

    public const int MaxSalesPerSeason = 25;

    public const int MinAskingPrice = 1000;

    public const int MatchesPerSeries = 5;
    public const int BlitzesPerDay = 10;

    /// <summary>
    /// The number of league matches that a player must have played for a club to become one of its legends.
    /// </summary>
    public const int MinMatchesOfLegend = 50;

    /// <summary>The fitness points that a player loses in a league match.</summary>
    public const int FitnessLossPerMatch = 450;

    /// <summary>The price in Glintcoins of an instant match, which begins within a minute.</summary>
    public const int InstantFee = 2;

    /// <summary>The reputation that a manager earns by joining their first league.</summary>
    public const int JoinReputation = 15;

    /// <summary>
    /// The most reputation that a manager can keep when their club moves from their own machine to another server.
    /// </summary>
    public const int MaxImportedReputation = 3000;

    /// <summary>The highest percentage by which a custom pitch can help batsmen, seamers or spinners.</summary>
    public const int MaxPitchBoost = 10;

    /// <summary>The maximum capacity of a stadium. Seats are added in multiples of <see cref="SeatStep"/>.</summary>
    public const int MaxSeats = 100_000;
    public const int SeatStep = 100;

    /// <summary>The price of a ticket for a league match, in club money. It is lower for newcomers' matches.</summary>
    public const int TicketPrice = 200;
    public const int NewcomerTicketPrice = 20;

    public const int FantasyBatsmen = 6;
    public const int FantasyBowlers = 5;

    /// <summary>The highest number on a player's shirt. The lowest is 1.</summary>
    public const int MaxShirtNumber = 99;

    /// <summary>The number of clubs that are promoted from a league of new managers.</summary>
    /// <param name="level">The level of the league, 1 for the qualifiers.</param>
    public static int GetPromotedCount(int level) =>
        level switch
        {
            1 => 2,
            2 => 4,
            _ => 6,
        };
}
