using System.Text.RegularExpressions;

namespace Vantrel.Core;

public static partial class ClubNames
{
    [GeneratedRegex(@"^(?:St\. )?[A-Za-z][A-Za-z0-9']*")]
    private static partial Regex FirstWord();

    /// <summary>
    /// Suggests a name to a new manager: the first word of a town's name followed by a random noun, such as "Mumbai
    /// Tigers" or "St John's Tigers". The result always follows the rules for club names. It is empty if no such name
    /// can be made.
    /// </summary>
    public static string CreateRandom(string town, Dice dice) => Create(GetFirstWord(town), nouns, dice);

    /// <summary>
    /// Returns a name for the club of a computer manager, such as "Cape Town Kestrels". These names fill all tables, so
    /// they sound like those of real clubs.
    /// </summary>
    public static string CreateForComputer(string town, Dice dice)
    {
        string home = NameRules.CheckClub(town) == "" ? town : GetFirstWord(town);
        return Create(home, computerClubNouns, dice);
    }

    static string GetFirstWord(string town) => FirstWord().Match(town.Trim()).Value.Replace(".", "");

    static string Create(string home, string[][] nounGroups, Dice dice)
    {
        int maxNounLength = TextLimits.ClubName - home.Length - 1;
        var fittingGroups = nounGroups
            .Select(group => Array.FindAll(group, IsUsable))
            .Where(group => group.Length > 0)
            .ToArray();
        if (home == "" || fittingGroups.Length == 0)
            return "";

        // the group is drawn first, so that the nouns of small groups come up more often
        string[] randomGroup = dice.Pick(fittingGroups);
        return $"{home} {dice.Pick(randomGroup)}";

        bool IsUsable(string noun) => noun.Length <= maxNounLength && !realTeams.Contains($"{home} {noun}");
    }
}
