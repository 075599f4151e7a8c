using System.Text.RegularExpressions;

namespace Vantrel.Core;

/// <summary>The rules for names of managers and clubs.</summary>
public static partial class NameRules
{
    [GeneratedRegex(@"^[A-Za-z][A-Za-z0-9 ]*(?:_[A-Za-z0-9]+)*\z")]
    private static partial Regex ManagerName();

    [GeneratedRegex(@"^[a-zA-Z0-9][a-zA-Z0-9' ]*\z")]
    private static partial Regex ClubName();

    [GeneratedRegex("^(sir|dame)[^a-z]", RegexOptions.IgnoreCase)]
    private static partial Regex Title();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Blanks();

    /// <summary>
    /// Returns a name as it is stored: without ampersands, leading or trailing spaces, or more than one space between
    /// words.
    /// </summary>
    public static string Normalize(string name) => Blanks().Replace(name.Replace("&", ""), " ").Trim();

    /// <summary>Returns what is wrong with a manager's name, or an empty string if it is valid.</summary>
    /// <param name="isMember">Only members may call themselves Sir or Dame.</param>
    public static string CheckManager(string? name, bool isMember = false)
    {
        name = name?.Trim() ?? "";
        if (name == "")
            return "Please enter your name!";
        if (name.Length < 3)
            return "Your name needs at least 3 characters.";
        if (name.Length > TextLimits.ManagerName)
            return $"Your name can have at most {TextLimits.ManagerName} characters.";
        if (!ManagerName().IsMatch(name))
            return "Username may consist of A-z, 0-9 and underscores (not consecutive), and must begin with a letter.";
        if (!isMember && Title().IsMatch(name))
        {
            string title = name.StartsWith("sir", StringComparison.OrdinalIgnoreCase) ? "Sir" : "Dame";
            return $"Sorry, only Vantrel Corvalants can have a username starting with {title}.";
        }
        return "";
    }

    /// <summary>Returns what is wrong with a club's name, or an empty string if it is valid.</summary>
    public static string CheckClub(string? name)
    {
        name = name?.Trim() ?? "";
        if (name == "")
            return "Please enter a team name!";
        if (name.Length > TextLimits.ClubName)
            return $"Team name can have at most {TextLimits.ClubName} characters.";
        return ClubName().IsMatch(name)
            ? ""
            : "Team name must start with an alphanumeric character and may consist of "
                + "A-z, 0-9, single quotes (') and spaces.";
    }
}
