using System.Text.RegularExpressions;

namespace Vantrel.Core;

public static partial class ClubNames
{
    [GeneratedRegex(@"^(?:St\. )?[A-Za-z][A-Za-z0-9']*")]
    private static partial Regex FirstWord();

    /// <summary>
    /// Returns the first word of a town's name followed by a random noun, such as "Mumbai Tigers" or "St John's
    /// Tigers". The result always follows the rules for club names. It is empty if no such name can be made.
    /// </summary>
    public static string CreateRandom(string town, Dice dice)
    {
        string firstWord = FirstWord().Match(town.Trim()).Value.Replace(".", "");
        int maxNounLength = TextLimits.ClubName - firstWord.Length - 1;
        var fittingNouns = nouns
            .Select(nounsOfLetter => Array.FindAll(nounsOfLetter, noun => noun.Length <= maxNounLength))
            .Where(nounsOfLetter => nounsOfLetter.Length > 0)
            .ToArray();
        if (firstWord == "" || fittingNouns.Length == 0)
            return "";

        // the letter is drawn first, so that the letters with few nouns come up as often as the others
        string[] nounsOfRandomLetter = dice.Pick(fittingNouns);
        return $"{firstWord} {dice.Pick(nounsOfRandomLetter)}";
    }
}
