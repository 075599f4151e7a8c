/*
 * Defines the line-up tutorials as static data: each lesson has a string key and an ordered list
 * of steps, whose functions pick the target from the view or node passed in.
 */
namespace Vantrel.Game;

static class LineupLessons
{
    /// <summary>
    /// The second text has a fixed number, so it only fits a side with exactly one free place.
    /// </summary>
    public static readonly Lesson<LineupView> Lineup = new(
        "setorder_new_tutorial_shown",
        [
            new("Our squad consists of a star player and a few local players.", lineup => lineup.Eleven.Photo),
            new("Select 1 more player to complete our playing XI.", lineup => lineup.Eleven.Bench)
            {
                CanUseTarget = true,
                Log = "SET_LINEUP_BATTING_ORDER_VESSI_DISMISSED",
            },
        ]
    );

    public static readonly Lesson<Node> BattingOrder = new(
        "lineup_batting_told",
        [
            new("Drag the players to change your batting order.", places => places)
            {
                // The text asks for a drag on the target itself, unlike the bowling lesson, which
                // leaves this unset.
                CanUseTarget = true,
                Log = "SET_LINEUP_BATTING_SWITCH_PLAYER_VESSI_DISMISSED",
            },
        ]
    );
    public static readonly Lesson<Node> BowlingOrder = new(
        "lineup_bowling_told",
        [new("You can change your bowling order here.", overs => overs) { Log = "SET_LINEUP_BOWLING_VESSI_DISMISSED" }]
    );
}
