using System.Text.RegularExpressions;

namespace Vantrel.Core;

/// <summary>Checks that a line of commentary only mentions fielding positions that are occupied.</summary>
static partial class MentionedFielders
{
    [GeneratedRegex(
        "(short )?fine leg|long leg|(deep )?square leg|midwicket|(mid|long)-o(n|ff)|extra cover|cover\\b|(short )?third[ -]man|point"
            + "|{place}",
        RegexOptions.IgnoreCase
    )]
    private static partial Regex Places { get; }

    /// <summary>
    /// Whether every fielding position that the line names is occupied. A line with a <c>{place}</c> that isn't filled
    /// in yet is only allowed if no positions are known.
    /// </summary>
    /// <param name="standing">The occupied positions. If there are none, the positions are unknown, and every line is
    /// allowed.</param>
    public static bool AreStanding(string line, IReadOnlyCollection<string> standing) =>
        standing.Count == 0 || Places.Matches(line).All(mentioned => IsStanding(mentioned.Value, standing));

    static bool IsStanding(string place, IReadOnlyCollection<string> standing)
    {
        string name = WithoutHyphens(place);
        return standing.Any(other => WithoutHyphens(other).Contains(name, StringComparison.OrdinalIgnoreCase));
    }

    static string WithoutHyphens(string place) => place.Replace('-', ' ');
}
