/*
 * Supplies the manual's questions and answers about playing a match, from picking players to
 * batting boldness, the powerplay, stars and the elixir. The class has no methods or state of its
 * own: its constructor hands the topic, title, place and question-and-answer pairs straight to
 * ManualSection.
 */
namespace Vantrel.Server;

/// <summary>
/// The league powerplay's length is interpolated from MatchSimulation.PowerplayOvers, so that
/// answer follows the constant: a value of 4 would read "it lasts 4 overs". The other figures, such
/// as the single over in five-over matches, the two fielders outside the circle and the elixir's
/// three stars, are plain words, so a change to those rules must be repeated here by hand.
/// </summary>
sealed class MatchManual()
    : ManualSection(
        ManualTopic.Matches,
        "The match",
        "the_match",
        place: 50,
        (
            "How do I win matches?",
            "Pick the players who are at their best now: form and fitness add to a player's stars, or take from them. The gym gets tired players fit again, "
                + "training and the coach make all of them better, and the market has new ones. Before a league match, its page shows how likely you are to win."
        ),
        (
            "How boldly should my batsmen play?",
            "Bolder batting brings more boundaries, but also more wickets. Before you decide, the panel shows the chances of both for the batsman facing the "
                + "next ball. One level is recommended, and the main button chooses it. It takes both batsmen into account, and aims for the win, or on the "
                + "world tour for the stars you still need. If you choose another level, your team sticks to it until you change it again."
        ),
        (
            "What does the powerplay do?",
            "Both batsmen play a star better, and only two fielders stand outside the circle. In five-over matches it lasts one over: save it for the "
                + $"opponent's weakest bowler. In the league it lasts {MatchSimulation.PowerplayOvers} overs, and your line-up says when it begins: it's worth "
                + "most while your side is hitting hard. During the opponent's powerplay, you can only change your field if you decide every ball."
        ),
        (
            "What do the stars mean?",
            "How good a player is at something. Each ball pits the batsman's stars against the bowler's: the bigger the lead, the better the odds."
        ),
        (
            "What is the elixir?",
            "Every ball you face fills it up. It makes the batsman on strike up to three stars better, until he's out. Whatever is left when a wicket falls is "
                + "still yours."
        )
    );
