using System.Text.RegularExpressions;
using Match = Vantrel.Core.Match;

namespace Vantrel.Game;

/// <summary>What is said of the steps of a match.</summary>
static partial class Commentary
{
    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tags { get; }

    /// <summary>Empty when there is nothing to say. Where the match itself is silent, it is said who bowled to whom, and what came of it.</summary>
    public static string Of(Match match, MatchEvent step) =>
        step.commentary != "" ? Plain(step.getCommentaryText())
        : step.IsDelivery() ? $"{LastName(match, step.bowler_id)} to {LastName(match, step.batsman_id)}, {Outcome(step)}"
        : step is { event_type: "pre_innings" or "PRE_INNINGS", inning: 1 } ? $"{match.first_innings.batting_team_name} bat first"
        : step.event_type == "pre_over" ? $"Over {step.over}, {match.getPlayer(step.bowler_id)?.name} to bowl"
        : "";

    static string Plain(string text) => Tags.Replace(text.Replace("<br />", "\n").Replace("&nbsp;", " "), "").Trim();

    static string LastName(Match match, int player_id) => Player.getLastName(match.getPlayer(player_id)?.name ?? "");

    static string Outcome(MatchEvent ball) => ball switch
    {
        { event_type: "out" } => "out!",
        { event_type: "wide" } => "wide",
        { runs: 4 } => "four!",
        { runs: 6 } => "six!",
        { runs: > 0 } => Quantity.Of(ball.runs, "run"),
        _ => "no run",
    };
}
