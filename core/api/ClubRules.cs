namespace Vantrel.Core;

/// <summary>Limits and prices that pages mention and the server enforces.</summary>
public static class ClubRules
{
    /// <summary>The largest number of managers in an alliance.</summary>
    public const int MaxAllianceMembers = 10;

    /// <summary>The largest number of players that a member can lend to others for a series or a match day of their alliance.</summary>
    public const int MaxLentPlayers = 2;

    /// <summary>The number of young players that the shop sells to a manager, in all.</summary>
    public const int MaxYouthPurchases = 10;

    /// <summary>The number of players that a club can put up for sale in a season.</summary>
    public const int MaxSalesPerSeason = 25;

    /// <summary>The lowest price for which a player can be put up for sale.</summary>
    public const int MinAskingPrice = 1000;

    public const int MatchesPerSeries = 5, BlitzesPerDay = 10;

    /// <summary>The number of league matches for a club that makes a great player a legend when he leaves it.</summary>
    public const int MinMatchesOfLegend = 50;

    /// <summary>The points of fitness that a player loses in a league match.</summary>
    public const int FitnessLossPerMatch = 450;

    /// <summary>The price of a match that begins within a minute, in Glintcoins.</summary>
    public const int InstantFee = 2;

    /// <summary>The reputation that a manager earns by joining their first league.</summary>
    public const int JoinReputation = 15;

    /// <summary>The most reputation that a manager keeps when their club moves from their own machine to another server.</summary>
    public const int MaxImportedReputation = 3000;

    /// <summary>The highest percentage by which a custom pitch can help batsmen, seamers or spinners.</summary>
    public const int MaxPitchBoost = 10;

    /// <summary>The largest capacity of a stadium, and the step in which seats are added.</summary>
    public const int MaxSeats = 100_000, SeatStep = 100;

    /// <summary>The price of a ticket for a league match.</summary>
    public const int TicketPrice = 200, NewcomerTicketPrice = 20;

    public const int FantasyBatsmen = 6, FantasyBowlers = 5;

    /// <summary>The highest number on a player's shirt. The lowest is 1.</summary>
    public const int MaxShirtNumber = 99;

    /// <summary>The number of clubs that are promoted from a league of new managers.</summary>
    /// <param name="level">The level of the league, 1 for the qualifiers.</param>
    public static int PromotedCount(int level) => level switch { 1 => 2, 2 => 4, _ => 6 };
}
