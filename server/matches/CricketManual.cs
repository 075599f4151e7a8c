/*
 * Supplies the manual's short introduction to cricket as fixed text, handing a topic, a title and
 * one question with its answer to the base constructor, with no logic of its own.
 */
namespace Vantrel.Server;

/// <summary>
/// The answer is a raw string literal: the indentation of its closing quotes is stripped from the
/// text, and a line indented less than that doesn't compile. Blank lines stay in the text and part
/// its paragraphs. The numbers are plain prose, not computed from the rules of a match, so they
/// must be kept in step by hand, also with each other: six players make five wickets, since the
/// last one has no partner.
/// </summary>
sealed class CricketManual()
    : ManualSection(
        ManualTopic.Cricket,
        "Cricket in a minute",
        "rules",
        place: 10,
        (
            "What is it all about?",
            """
            One side bats and makes runs, the other bowls and fields. Then they swap. Whoever makes more runs wins.

            Over: six balls by one bowler. In a five-over match, each side usually has six players, and bats for five overs. In the league, it's eleven and twenty.

            Run: the batsmen swap ends while the ball is fetched. Boundary: it reaches the rope, for four runs, or six if it flies over.

            Wicket: a batsman is out, and the next one comes in. The last one can't bat alone, so a side of six is all out after five wickets.

            Bowled: the ball hits the wicket behind him. Caught: a fielder catches his shot before it touches the ground.

            LBW: his leg stops a ball that would have hit the wicket.

            Stumped: he steps out to a ball that spins past his bat, and the keeper breaks the wicket before he's back.

            Run out: he's still running when a fielder's throw hits the wicket.

            Openers: the two who bat first. On strike: the one facing the ball. After one run, or three, and after each over, it's the other batsman.

            68/1: a side has 68 runs, and has lost one wicket. 40* (27): a batsman has 40 runs off 27 balls, and isn't out.

            3-7: a bowler has taken three wickets for 7 runs.

            c Khan b Lee: Khan has caught a ball that Lee had bowled. c & b Lee: Lee has caught it himself.

            Extras: runs without a hit. Here they are wides (w), byes (b) and leg byes (lb), which come off his pads.
            """
        )
    );
