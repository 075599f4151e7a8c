using System.Text.RegularExpressions;

namespace Vantrel.Game;

/// <summary>What managers share with each other: it names a club, a player, a match or a post by its number, or by a link.</summary>
static partial class SharedText
{
    [GeneratedRegex(
        @"(/(?<kind>team|player|match)/[^/\s]+/|/(?<kind>discussionForum)/|\b(?<kind>club|player|match|post) id: )(?<id>\d+)\b", RegexOptions.IgnoreCase)]
    private static partial Regex Named();

    /// <summary>The way to what it names; null: it names nothing that has a page.</summary>
    public static Way? WayIn(string text)
    {
        var found = Named().Match(text);
        return !int.TryParse(found.Groups["id"].Value, out int id) ? null : found.Groups["kind"].Value.ToLowerInvariant() switch
        {
            "player" => new ToPlayer(id), "match" => new ToMatch(id), "discussionforum" or "post" => new ToForumPost(id), _ => new ToTeam(id),
        };
    }

    /// <summary>Makes a button lead to what the text names. Where that is nothing, there is no button.</summary>
    public static void LeadTo(this Pressable button, string text)
    {
        var way = WayIn(text);
        (button.Active, button.Pressed) = (way != null, () => button.Go(way!));
    }
}
