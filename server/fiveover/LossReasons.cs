/*
 * Turns a played match into advice for the manager, whose side is the home team throughout. Of
 * runs the iterator All and keeps the first few reasons, so the order of the checks is their
 * priority. Each check reads the finished score cards and players, and changes nothing.
 */
namespace Vantrel.Server;

/// <summary>Why a five-over match was lost, as far as the manager can do something about it.</summary>
static class LossReasons
{
    /// <summary>
    /// There are four checks, so the advice about being all out is dropped when the other three
    /// apply.
    /// </summary>
    const int Most = 3;

    /// <summary>Stars that the other six have more when it shows.</summary>
    const int Outmatched = 5;

    /// <summary>
    /// Both limits are inclusive, whereas a lead of exactly Outmatched stars gives no reason.
    /// </summary>
    const int Expensive = 18, Few = 6;

    // the pages that help
    const string Opponents = "F5PoolNewPage", LineUp = "SelectPlayingXIPopup";

    /// <param name="match">As it was played.</param>
    public static List<LossReasonDataRow> Of(Match match) => [.. All(match).Take(Most)];

    static IEnumerable<LossReasonDataRow> All(Match match)
    {
        if (Stars(match.away_team_players) - Stars(match.home_team_players) > Outmatched)
            yield return Reason($"{match.away_team_name} are stronger than your six. You needn't play the hardest match that is offered.", "Opponents", Opponents);

        int tired = match.home_team_players.Count(player => player.fitness_boost < 0);
        if (tired > 0) yield return Reason($"{tired} of your six {(tired == 1 ? "was" : "were")} tired. Let others play while they rest.", "Line-up", LineUp);

        // The second innings here is the opponent's, because its score card holds the manager's
        // own bowlers.
        var (batting, bowling) = match.first_innings.is_home_team ? (match.first_innings, match.second_innings) : (match.second_innings, match.first_innings);
        if (bowling.bowling_score_card.MaxBy(bowler => bowler.runs_conceded) is { runs_conceded: >= Expensive } worst)
            yield return Reason($"{worst.player_name} gave away {worst.runs_conceded} runs in {Quantity.Of(worst.balls_bowled, "ball")}. Somebody else may do better with the ball.", "Line-up", LineUp);

        // In five overs, 24 balls leave 6 unplayed, which is just enough.
        int unplayed = 6 * match.total_overs - batting.total_balls;
        if (batting.total_wickets == match.max_number_of_wickets && unplayed >= Few)
            yield return new() { text_message = $"You were all out with {unplayed} balls to spare. Play more calmly when wickets fall." };
    }

    static float Stars(List<Player> six) => six.Sum(player => player.batting_stars + player.bowling_stars);

    static LossReasonDataRow Reason(string text, string button, string page) => new() { text_message = text, button_text = button, prefab_path = page };
}
