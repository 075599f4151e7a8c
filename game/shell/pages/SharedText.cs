using System.Text.RegularExpressions;

namespace Vantrel.Game;

/// <summary>Finds the club, player, match or forum post that some text refers to, by ID or by link.</summary>
static partial class SharedText
{
    [GeneratedRegex(
        @"(/(?<kind>team|player|match)/[^/\s]+/|/(?<kind>discussionForum)/|\b(?<kind>club|player|match|post) id: )(?<id>\d+)\b",
        RegexOptions.IgnoreCase
    )]
    private static partial Regex LinkPattern();

    /// <summary>Returns the route to the page to which the text refers. Null if there is none.</summary>
    public static Route? FindRoute(string text)
    {
        var found = LinkPattern().Match(text);
        if (!int.TryParse(found.Groups["id"].Value, out int id))
            return null;
        return found.Groups["kind"].Value.ToLowerInvariant() switch
        {
            "player" => new ToPlayer(id),
            "match" => new ToMatch(id),
            "discussionforum" or "post" => new ToForumPost(id),
            _ => new ToTeam(id),
        };
    }

    /// <summary>
    /// Makes a button open the page to which the text refers. Hides the button if the text doesn't refer to a page.
    /// </summary>
    public static void WireLink(this Pressable button, string text)
    {
        var route = FindRoute(text);
        button.Active = route != null;
        button.Pressed = () => button.Go(route!);
    }
}
