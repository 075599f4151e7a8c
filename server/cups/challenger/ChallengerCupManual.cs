/*
 * Supplies the players' help text on the Challenger Cup by handing a topic, a title, a key, a
 * place and question-and-answer pairs to the base constructor, with no logic of its own.
 */
namespace Vantrel.Server;

/// <summary>
/// The entry level and the fee are filled in when the section is constructed, so they follow
/// Reputations and ChallengerCup. All other rules, such as ties going to the home side or the
/// runner-up getting half the prize, are plain text and must be edited by hand when the cup
/// changes. The Independence Cup's section refers to the boost answer here.
/// </summary>
sealed class ChallengerCupManual()
    : ManualSection(
        ManualTopic.ChallengerCup,
        "The Challenger Cup",
        "challenger_cup",
        place: 92,
        (
            "What is the Challenger Cup?",
            "A knockout for clubs from all divisions, once a season. Lose once, and you're out. A tie goes to the home side. You meet clubs of your own strength "
                + "first, and giants later."
        ),
        (
            "How do I take part?",
            $"From manager level {Reputations.LevelOf(Feature.ChallengerCup)}, you'll find it at home and among the tournaments. You can enter until the draw, "
                + $"for {ChallengerCup.Fee} Glintcoins."
        ),
        (
            "What does a boost do?",
            "It lifts your batting, your seam or spin bowling, or your fielding in every match of the cup. Choose it before your first match, once and for "
                + "all. If most of your bowlers are of one kind, boost their bowling. If not, boost batting if you have great batsmen, or fielding if your "
                + "side has few stars. Your opponents have one, too."
        ),
        (
            "What can I win?",
            "Each win pays as much as a win in your league. The winner of the cup gets a big prize on top, and the runner-up half of it. The higher your "
                + "division, the bigger the prizes. Both get a trophy, too."
        ),
        (
            "When are the matches?",
            "Between league matches. Nobody gets tired in a cup, and there's no home advantage: the pitch is chosen at random."
        )
    );
