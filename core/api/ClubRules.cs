namespace Vantrel.Core;

/// <summary>Rules of which pages tell the manager, and to which servers keep him.</summary>
public static class ClubRules
{
    /// <summary>Managers in an alliance.</summary>
    public const int MostMembers = 10;

    /// <summary>Players whom a member can lend to others for a series or a match day of their alliance.</summary>
    public const int MostAces = 2;

    /// <summary>Young players whom the shop sells to a manager.</summary>
    public const int MostYouths = 10;

    /// <summary>Players whom a club can put up for sale.</summary>
    public const int SalesOfASeason = 25;

    /// <summary>Nobody is sold for less.</summary>
    public const int CheapestPlayer = 1000;

    public const int MatchesOfASeries = 5, BlitzesOfADay = 10;

    /// <summary>In the league, for one club: they make a legend of a great player who has gone.</summary>
    public const int MatchesOfALegend = 50;

    /// <summary>Points of fitness that a league match takes from whoever plays.</summary>
    public const int TiredByAMatch = 450;

    /// <summary>Glintcoins for a match that begins within a minute.</summary>
    public const int InstantFee = 2;

    /// <summary>Reputation for joining the first league.</summary>
    public const int JoiningPays = 15;

    /// <summary>Reputation that a club from its manager's own machine can bring to a server.</summary>
    public const int MostReputationBrought = 3000;

    /// <summary>The percentage by which a pitch made for a match can help somebody.</summary>
    public const int MostBoost = 10;

    /// <summary>In a ground. They are built by the hundred.</summary>
    public const int MostSeats = 100_000, SeatsAtOnce = 100;

    /// <summary>What a seat at a league match costs.</summary>
    public const int TicketPrice = 200, TicketPriceOfNewcomers = 20;

    /// <summary>Players of a fantasy eleven.</summary>
    public const int FantasyBatsmen = 6, FantasyBowlers = 5;

    /// <summary>On a player's back. They begin at 1.</summary>
    public const int HighestNumber = 99;

    /// <summary>How many clubs go up from a league of new managers.</summary>
    /// <param name="level">1 for the first of these leagues.</param>
    public static int Risers(int level) => level switch { 1 => 2, 2 => 4, _ => 6 };
}
