/*
 * Builds each step's tips into one text when the class is initialised, so that a page can show
 * them as a single string. Limits that the game's rules define are inserted from their constants
 * and follow them when they change. All other statements are plain words, which have to be checked
 * by hand when the game changes.
 */
namespace Vantrel.Game;

/// <summary>Tips for each step of the line-up, shown when the manager asks for them.</summary>
static class LineupTips
{
    /// <summary>
    /// Only the number of bowlers comes from the rules; the ban on a bowling keeper and the heart
    /// and dumbbell marks are fixed text.
    /// </summary>
    public static readonly string Eleven = JoinTips(
        $"At least {LineupRules.MinBowlers} must bowl, and the keeper can't be one of them.",
        "Pick both seam and spin: the pitch may help one of them.",
        "A bowler who also bats well is worth more than a slightly better one who can't.",
        "The side that bowls first knows what it has to chase, and on grass its seamers get the most help. Bat first only where the pitch crumbles.",
        "A good keeper drops fewer catches.",
        "Form and fitness can make a player better or worse than his stars suggest. An orange heart marks a tired player.",
        "A dumbbell marks a player trained for the next league match.",
        "The captain gains more experience than the others, which helps his stars and his traits. A youngster benefits most."
    );
    /// <summary>
    /// The arrow, the dragging and the Shift key are described in words only, so they must match
    /// the page.
    /// </summary>
    public static readonly string Batting = JoinTips(
        "The top of the order faces the most balls. Put your best batsmen there.",
        $"In the {MatchSimulation.PowerplayOvers} powerplay overs, more balls reach the rope. Start it when good batsmen are hitting hard.",
        "The harder they hit, the more boundaries you'll see, but also the more wickets.",
        "An up arrow marks a player with a trait that suits his place.",
        "Drag a batsman to his place in the order, or move him there with Shift and an arrow key."
    );
    /// <summary>
    /// The two limits on overs differ in source: the maximum is inserted, "two in a row" is written
    /// out.
    /// </summary>
    public static readonly string Bowling = JoinTips(
        $"Nobody bowls more than {LineupRules.MaxBowlerOvers} overs, or two in a row.",
        $"The new ball helps seam for {MatchInnings.NewBallOvers} overs, and hurts spin: bring spinners on later.",
        "An up arrow marks an over that suits its bowler, thanks to the new ball or a trait. A down arrow marks one that doesn't.",
        "Bowlers are tired by their last over. The fitter they are, the less it shows."
    );

    /// <summary>
    /// Puts a blank line between tips but none after the last.
    /// </summary>
    static string JoinTips(params string[] tips) => string.Join("\n\n", tips);
}
