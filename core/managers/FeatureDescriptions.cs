/*
 * Builds the texts that tell a manager what a locked feature offers and when it opens. The
 * one-argument Of joins the feature's lines from the dictionary, and the two-argument Of calls it
 * and adds the level below. Callers pass the level in, as nothing here looks it up or checks it.
 */
namespace Vantrel.Core;

/// <summary>Descriptions of locked features, for managers who try to open them.</summary>
public static class FeatureDescriptions
{
    /// <summary>
    /// A feature needs no entry: Feature.Shop has none, and its description comes out empty instead
    /// of failing.
    /// </summary>
    static readonly Dictionary<Feature, string[]> lines = new()
    {
        [Feature.Achievements] = ["Long-term goals that earn money, Glintcoins and reputation"],
        [Feature.Alliance] =
        [
            "Join an alliance, and compete with others as a team",
            "Get to know other managers",
            "Cooperate to dominate",
        ],
        [Feature.Training] =
        [
            "Increase the core skills of your players",
            "The younger the player, the faster he trains",
        ],
        [Feature.YouthScout] =
        [
            "Recruit young talent for your team",
            "Collect more scout points to get better recruits",
        ],
        [Feature.Tournaments] = ["Compete with other managers, and earn cash and reputation!"],
        [Feature.PersonalCoach] =
        [
            "Let the best coaches coach your players",
            "Improve the skills you choose",
            "Don't wait, just train",
        ],
        [Feature.EliteAcademy] =
        [
            "Unlock the true power of your players",
            "An academy only experienced players can join",
            "Give players a lifetime boost",
        ],
        [Feature.Auction] = ["Buy players from other clubs, and sell yours"],
        [Feature.Gym] = ["Get tired players fit again"],
        [Feature.Stadium] = ["Add seats, and choose your pitch"],
        [Feature.SquadUpdate] = ["See how your players have developed"],
        [Feature.PlayerStats] = ["Compare your players' stats"],
        [Feature.TeamRecords] = ["Your club's finest hours"],
        [Feature.T20Pool] = ["Find managers who want to play 20 overs now"],
        [Feature.YouthCup] = ["A cup for your players under 20"],
        [Feature.ChallengerCup] = ["A cup for clubs in all divisions"],
        [Feature.Chat] = ["Talk to other managers"],
    };

    /// <summary>
    /// The empty array stands in for a missing entry and joins to an empty string. The overload
    /// below then starts with a line break, which its TrimStart removes: for Feature.Shop and 3 it
    /// returns just "Unlocks at manager level 3".
    /// </summary>
    public static string Of(Feature feature) => string.Join('\n', lines.GetValueOrDefault(feature, []));

    public static string UnlockedAt(int level) => $"Unlocked at level {level}!";

    /// <param name="level">The manager level that unlocks the feature.</param>
    public static string Of(Feature feature, int level) =>
        $"{Of(feature)}\nUnlocks at manager level {level}".TrimStart();
}
