using System.Text.RegularExpressions;

namespace Vantrel.Core;

/// <summary>Who is spoken of in a line of commentary.</summary>
static partial class Fielders
{
    [GeneratedRegex(
        "(short )?fine leg|long leg|(deep )?square leg|midwicket|(mid|long)-o(n|ff)|extra cover|cover\\b|(short )?third man|point|second slip|slip|gully"
            + "|{place}",
        RegexOptions.IgnoreCase)]
    private static partial Regex Places { get; }

    /// <summary>Whether somebody stands in each place that the line names. A place that is still open is nobody's.</summary>
    /// <param name="standing">The places in which there is somebody. Where none is known, all are.</param>
    public static bool Allow(string line, IReadOnlyCollection<string> standing) => standing.Count == 0 || Places.Matches(line).All(named =>
    {
        string place = named.Value.Replace('-', ' ');
        return standing.Any(other => other.Replace('-', ' ').Contains(place, StringComparison.OrdinalIgnoreCase));
    });
}
