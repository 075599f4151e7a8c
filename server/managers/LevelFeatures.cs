/*
 * Holds a fixed table from manager level to the features opened there, and converts one level's
 * entries into key and value pairs on request.
 */
namespace Vantrel.Server;

/// <summary>What each manager level opens, by the names that have pictures in the game.</summary>
static class LevelFeatures
{
    /// <summary>
    /// Entries are set by index, so a level written twice would compile and the later entry would
    /// silently replace the earlier one. Several features of one level belong in one array.
    /// </summary>
    static readonly Dictionary<int, (string Name, string Description)[]> features = new()
    {
        [3] =
        [
            ("Gym", "Gym sessions make tired players fit again."),
            ("Players", "The squad update tells how your players have developed."),
        ],
        [4] =
        [
            ("Auction", "Buy players from other clubs, and sell yours."),
            ("Scout", "Your scout looks for young players."),
        ],
        [5] = [("Stadium", "Add seats to your stadium, and choose its pitch.")],
        [6] = [("Matches", "Enter tournaments, and win their prizes.")],
        [7] = [("Elite Academy", "Players with experience can learn special abilities.")],
        [8] = [("Training", "Train the skills of your players between league matches.")],
        [9] = [("Alliance", "Play in an alliance together with other managers.")],
        [10] = [("U20", "Your players under 20 have a cup of their own."), ("T20", "Challenge any manager to a match of 20 overs.")],
    };

    /// <summary>
    /// Gives only what this very level adds, not what earlier ones opened: level 10 yields U20 and
    /// T20, while levels 2 and 11 yield an empty list.
    /// </summary>
    public static List<StringKeyValPair> Of(int level) =>
        [.. features.GetValueOrDefault(level, []).Select(feature => new StringKeyValPair { key = feature.Name, value = feature.Description })];
}
