using System.Text.RegularExpressions;

namespace Vantrel.Core;

/// <summary>What managers and teams may be called, and what they may say.</summary>
public static partial class AppHelper
{
    public const string abusive_text_warning = "You cannot use abusive language in chat";

    const int longest_user_name = 20, longest_team_name = 25;

    [GeneratedRegex(@"^[A-Za-z][A-Za-z0-9']*")]
    private static partial Regex FirstWord();

    [GeneratedRegex(@"^[A-Za-z][A-Za-z0-9 ]*(?:_[A-Za-z0-9]+)*\z")]
    private static partial Regex UserName();

    [GeneratedRegex(@"^[a-zA-Z0-9][a-zA-Z0-9' ]*\z")]
    private static partial Regex TeamName();

    [GeneratedRegex("^(sir|dame)[^a-z]", RegexOptions.IgnoreCase)]
    private static partial Regex Title();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Blanks();

    /// <summary>
    /// The first word of a manager's or town's name and a noun, such as "Mumbai Tigers": always a name that a team may
    /// have, and empty when none begins like that.
    /// </summary>
    public static string getTeamNameSuggestion(string username, Dice dice)
    {
        string word = FirstWord().Match(username.Trim()).Value;
        int room = longest_team_name - word.Length - 1;
        string[][] fitting = [.. TeamNouns.ByLetter
            .Select(nouns => nouns.Where(noun => noun.Length <= room).ToArray())
            .Where(nouns => nouns.Length > 0)];
        return word == "" || fitting.Length == 0 ? "" : $"{word} {dice.Pick(dice.Pick(fitting))}";
    }

    /// <summary>What is wrong with a manager's name; empty when nothing is.</summary>
    public static string validateUserName(string? user_name)
    {
        user_name = user_name?.Trim() ?? "";
        if (user_name == "") return "Please enter your name!";
        if (user_name.Length < 3) return "Your name needs to be minimum of 3 characters.";
        if (user_name.Length > longest_user_name) return "Your name needs to be maximum of 20 characters.";
        if (!UserName().IsMatch(user_name))
            return "Username may consist of A-z, 0-9, underscores(not consecutive), must begin with a letter.";
        return Title().Match(user_name) is { Success: true } title
            ? $"Sorry, only Vantrel Corvalants can have a username starting with {(title.Length == 4 ? "Sir" : "Dame")}."
            : "";
    }

    /// <summary>What is wrong with a team's name; empty when nothing is.</summary>
    public static string validateTeamName(string? team_name)
    {
        team_name = team_name?.Trim() ?? "";
        if (team_name == "") return "Please enter team name!";
        if (team_name.Length > longest_team_name) return "Team name needs to be maximum of 25 characters.";
        return TeamName().IsMatch(team_name) ? "" : "Team name must start with alphanumeric character and may consist of "
            + "A-z, 0-9, single quotes(') and spaces.";
    }

    public static string removeInvalidChars(string text) => Blanks().Replace(text.Replace("&", ""), " ");

    /// <summary>Whether one of the text's words may not be sent to a chat.</summary>
    public static bool checkIfAbusiveText(string text) =>
        text.Split(' ').Any(word => AbusiveWords.All.Contains(word.ToLowerInvariant()));

    public static string getGameTip(Dice dice) => dice.Pick(GameTips.All);

    public static string getLockedFeatureMessageContent(int unlocked_at) => $"Unlocked at level {unlocked_at}!";

    public static string getLockedFeatureMessageTitle(string name) => name.ToUpperInvariant();
}
