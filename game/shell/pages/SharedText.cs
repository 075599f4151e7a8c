using System.Text.RegularExpressions;

namespace Vantrel.Game;

/// <summary>What managers share with each other: it names a club, a player or a match by its number, or by a link.</summary>
static partial class SharedText
{
    [GeneratedRegex(@"(/(?<kind>team|player|match)/[^/\s]+/|\b(?<kind>club|player) id: )(?<id>\d+)\b", RegexOptions.IgnoreCase)]
    private static partial Regex Named();

    /// <summary>The way to what it names; null: it names nothing that has a page.</summary>
    public static Way? WayIn(string text) =>
        Named().Match(text) is not { Success: true } found || !int.TryParse(found.Groups["id"].Value, out int id) ? null
        : found.Groups["kind"].Value.ToLowerInvariant() switch { "player" => new ToPlayer(id), "match" => new ToMatch(id), _ => new ToTeam(id) };
}
