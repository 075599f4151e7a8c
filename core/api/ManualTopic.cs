namespace Vantrel.Core;

/// <summary>The IDs of the game manual's sections. Pages use them to open a section.</summary>
public static class ManualTopic
{
    public const int
        League = 2, Players = 3, Lineups = 4, Matches = 5, Finances = 6, FiveOvers = 7, Stadium = 8, Training = 9, Reputation = 10, Seats = 11,
        FirstSteps = 12, Account = 13, Market = 14, Shop = 15, Alliances = 16, Scout = 17, YouthCup = 18, Glintcoins = 20, Cricket = 21, Pitch = 22,
        WorldTour = 23, Clubs = 24, Friends = 26, Goals = 27, Challenges = 28, Tournaments = 29, ChallengerCup = 30, Forum = 31, WorldCup = 33,
        AllianceCup = 34, Press = 35, IndependenceCup = 36;
}
