/*
 * Supplies the manual's help section on line-ups as pairs of a question and its answer, which the
 * primary constructor hands straight to ManualSection; there is no state or logic of its own.
 * Numbers that the game also calculates with are interpolated from the classes that own them, so
 * the text follows when one of them changes. Everything else is plain wording and has to be edited
 * by hand when LineupEndpoints, AutoLineup or the match rules change.
 */
namespace Vantrel.Server;

/// <summary>
/// Several answers restate rules kept in code. The default scope of saving comes from
/// LineupEndpoints.AddScope, the members' extra line-ups from SaveAsDefault, and the advice to bowl
/// first below Aggression.ExtremesLevel matches AddPlan, which sets the toss that way if the plan
/// never slogs. Slogging opens at that level itself, since the check is &gt;=, hence "until". The
/// pitch percentages are the page's boosts, the pitch value minus 100: seam at 110 shows as 10,
/// which this text explains as 20 in the first innings and 0 in the second. BowlerBattingWeight is
/// a fraction, so 0.25 would print as 25%.
/// </summary>
sealed class LineupManual()
    : ManualSection(
        ManualTopic.Lineups,
        "Line-ups",
        "line_ups",
        place: 96,
        (
            "How do I set my line-up?",
            "In three steps: who plays, how your side bats, and who bowls which over. Unless you choose otherwise when you save it, a line-up for a league match "
                + "is also used for the next ones, and one for a friendly only there."
        ),
        (
            "Can I keep more than one line-up?",
            "Members can: the usual side, one for green pitches, one for crumbling ones, and one for cups. The right one is used automatically, unless you've "
                + "set a line-up for that match alone. \"Load\" brings back any of them."
        ),
        (
            "Why are there two orders?",
            "Your side may bat first or second. What suits setting a target doesn't always suit chasing one, so there is an order for each. As long as they're "
                + "the same, a change to the one for batting first also changes the other. \"Copy\" makes them the same again.\n\nLeave a chase to your "
                + "batsmen: on \"As needed\", they get bolder with wickets in hand, and calmer when few are left."
        ),
        (
            "Does it matter who bats together?",
            "A little. With a left-hander and a right-hander at the crease, bowlers have to keep changing their line, which costs them "
                + $"{MatchSimulation.LeftRightPenalty}% of their stars."
        ),
        (
            "Who can bowl?",
            $"Everybody but the keeper, up to {LineupRules.MaxBowlerOvers} overs each, and never two in a row. The new ball helps seam for "
                + $"{MatchInnings.NewBallOvers} overs, and hurts spin. Drag a bowler down to give him as many overs as he can have (not on classic pages). "
                + "\"Fill free overs\" shares out the rest. An arrow beside a ball shows whether he's better or worse in that over: point at it to read why."
        ),
        (
            "What are all-rounders worth?",
            "More than they seem. Everybody bats, so a bowler who bats well can win more matches than a better one who can't. When your assistant chooses who "
                + $"bowls, she adds {100 * AutoLineup.BowlerBattingWeight:0}% of their batting stars to their bowling stars."
        ),
        (
            "What does the pitch do?",
            "The top of the page shows what kind it is. Spin is worth more on a crumbling pitch, seam on a green one. Press the pitch to see how much.\n\nThe "
                + "percentages are for the whole match: seam gets twice as much in the first innings and nothing in the second, when the grass has gone. With "
                + "spin it's the other way round, because cracks take time to open. So bowl first on a green pitch, and bat first on a crumbling one. Your usual "
                + "side does this automatically.\n\nOn other pitches, bowl first, too, if you can: it helps to know the target.\n\nUntil manager level "
                + $"{Aggression.ExtremesLevel}, your batsmen can't slog when setting a target, but in a chase they will if needed: bowl first until then."
        ),
        (
            "What does the keeper do?",
            "He catches edges, and stops whatever gets past the bat. A poor one drops a lot of catches."
        ),
        (
            "What if one of my players leaves, or is at the academy?",
            "Somebody from your bench steps in and takes over his tasks. Your line-up stays as it is, so he plays again as soon as he's back."
        )
    );
