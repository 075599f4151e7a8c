/*
 * Chooses row colours for MatchEvent and MatchCommentary: Background maps an event to a colour,
 * and Text picks the lettering to go with that result.
 */
namespace Vantrel.Core;

/// <summary>Colours of the rows that tell a match, by what happened.</summary>
static class MatchColors
{
    public const string Loud = "#8c000000";
    public const string RunsSaved = "#0099FF";
    public const string Extras = "#FF99CC";
    public const string DroppedCatch = "#FF3399";

    /// <summary>
    /// Arms are tried in order, so a "fifty" with 4 runs is Loud, as is an event type that isn't
    /// listed.
    /// </summary>
    public static string Background(string event_type, int runs) => event_type switch
    {
        "out" => Loud,
        _ when runs is 4 or 6 => Loud,
        "pre_over" or "post_over" or "pre_innings" or "post_innings" => "#2effffff",
        "powerplay_start" or "powerplay_end" => "#33ff0000",
        "fifty" or "century" or "partnership" or "wicket_haul" or "special_event" or "new_batsman"
            or "active_manager" or "toss" or "inning_break" or "post_match" or "all_out" => "#73008c23",
        _ => Loud,
    };

    public static string Text(string background) => background == Loud ? "#aaaaaa" : "#eeeeee";
}
