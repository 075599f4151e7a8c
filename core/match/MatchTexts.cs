/*
 * Turns the state of a match into display text and colours for lists, pages and shared messages.
 * The time methods go through one formatter, and the colour methods map a type, id or number to a
 * hex string, with a fallback for values outside their range.
 */
using System.Globalization;

namespace Vantrel.Core;

// how lists, pages and shared messages tell of a match
partial class Match
{
    static readonly string[] logo_colors = ["#BBBBBB", "#009900", "#0099FF", "#CC9966", "#FF9966", "#FF6633", "#FF3300"];

    static readonly string[] jersey_colors =
    [
        "#FCA416", "#E56222", "#C13461", "#163500", "#0087A4", "#0C0330", "#EC5929", "#1991CD",
        "#101B4F", "#042834", "#1F8717", "#67002D", "#F57B20", "#8A0D5A", "#E71451", "#F89B12",
    ];

    public string getListItemColor() => type switch
    {
        "LEAGUE" => "#99CC00",
        "INSTANT" or "EXHIBITION" => "#FFA500",
        "CUP" => "#6699CC",
        _ => "#FFCCCC",
    };

    public string getFutureMatchStartTimeString() => getFormattedStartTime("HH:mm, ddd dd MMM");

    public string nextMatchTimeString() => getFormattedStartTime("HH:mm dddd");

    public string getDate() => getFormattedStartTime("ddd dd MMM");

    /// <summary>
    /// Reads start_time as Unix seconds and shows it in the device's time zone. The invariant
    /// culture keeps day and month names in English.
    /// </summary>
    public string getFormattedStartTime(string format) =>
        DateTimeOffset.FromUnixTimeSeconds(start_time).ToLocalTime().ToString(format, CultureInfo.InvariantCulture);

    public string getShareDescription()
    {
        if (isMatchEnded()) return $"{result_message}. {mom_name} was declared as Man of the match.";
        if (status != MatchStatus.Live) return $"In {stadium_name} at {getDate()}";
        // Only a live match gets here; the ticket line stands in when there is no last ball or its
        // commentary is null.
        return getLastBallEvent()?.getCommentaryText()
            ?? $"{tickets_sold} people are watching this match right now at {stadium_name}.";
    }

    /// <summary>
    /// Team 15 gets index 1; a negative remainder, as for -3, would be no valid index and takes the
    /// last colour.
    /// </summary>
    public string getManualLogoColor(int team_id) => team_id % 7 is var rest and >= 0 ? logo_colors[rest] : logo_colors[6];

    public string getMatchTypeInitialsBackgroundColor() => match_type_initials.ToUpperInvariant() switch
    {
        "A" => "#FA732C",
        "L" => "#4DA6FF",
        "WC" or "IC" or "U" => "#3ec2bd",
        _ => "#ffd200",
    };

    public string getMatchTypeInitialsTextColor() =>
        match_type_initials.ToUpperInvariant() is "A" or "L" or "WC" or "IC" or "U" ? "#FFFFFF" : "#333333";

    /// <summary>
    /// Valid numbers are 0 to 15; "16", an empty string or text gives dark grey.
    /// </summary>
    public string getJerseyTypeColor(string jersey_type) =>
        int.TryParse(jersey_type, out int number) && number >= 0 && number < jersey_colors.Length
            ? jersey_colors[number] : "#333333";
}
