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
    public static string Random(string town, Dice dice)
    {
        string word = FirstWord().Match(town.Trim()).Value.Replace(".", "");
        int room = TextLimits.ClubName - word.Length - 1;
        string[][] fitting =
        [
            .. nouns
                .Select(letter => letter.Where(noun => noun.Length <= room).ToArray())
                .Where(letter => letter.Length > 0),
        ];
        return word == "" || fitting.Length == 0 ? "" : $"{word} {dice.Pick(dice.Pick(fitting))}";
    }
}
