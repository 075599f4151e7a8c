/*
 * Numbers the sections of the manual, so that pages can refer to them by name. The numbers are
 * distinct but not continuous, and a new topic needs one that is not taken. As these are
 * constants, their values are compiled into the code that uses them.
 */
namespace Vantrel.Core;

/// <summary>The IDs of the game manual's sections. Pages use them to open a section.</summary>
public static class ManualTopic
{
    public const int League = 2;
    public const int Players = 3;
    public const int Lineups = 4;
    public const int Matches = 5;
    public const int Finances = 6;
    public const int FiveOvers = 7;
    public const int Stadium = 8;
    public const int Training = 9;
    public const int Reputation = 10;
    public const int Seats = 11;
    public const int FirstSteps = 12;
    public const int Account = 13;
    public const int Market = 14;
    public const int Shop = 15;
    public const int Alliances = 16;
    public const int Scout = 17;
    public const int YouthCup = 18;
    /// <summary>
    /// Follows 18 directly, as 19 is not assigned here.
    /// </summary>
    public const int Glintcoins = 20;
    public const int Cricket = 21;
    public const int Pitch = 22;
    public const int WorldTour = 23;
    public const int Clubs = 24;
    public const int Friends = 26;
    public const int Goals = 27;
    public const int Challenges = 28;
    public const int Tournaments = 29;
    public const int ChallengerCup = 30;
    public const int Forum = 31;
    /// <summary>
    /// Here 32 is left out, so a position in this list cannot serve as an ID.
    /// </summary>
    public const int WorldCup = 33;
    public const int AllianceCup = 34;
    public const int Press = 35;
    public const int IndependenceCup = 36;
}
