/*
 * Supplies the players' help on tournaments as question-and-answer pairs, all handed to the base
 * constructor, so the class needs no members of its own. Only the entry level and the invitation
 * reward are read from the game's rules when a section is created.
 */
namespace Vantrel.Server;

/// <summary>
/// The other answers are fixed prose and must be edited by hand when Tournaments changes. For
/// example, RoundsOf gives Log2(8) = 3 rounds, but a ClubCount of 16 would give 4 while the text
/// still said "Eight clubs and three rounds".
/// </summary>
sealed class TournamentManual()
    : ManualSection(
        ManualTopic.Tournaments,
        "Tournaments",
        "tournaments",
        place: 91,
        (
            "What is a tournament?",
            "Eight clubs and three rounds. Lose once, and you're out. A tie goes to the home side."
        ),
        (
            "Which one can I enter?",
            $"From manager level {Reputations.LevelOf(Feature.Tournaments)}, the one for your division, or one for a higher division. You can switch until the "
                + "draw. You can only play in one at a time, unless another person has already entered the next one."
        ),
        ("What can I win?", "Club money, up to a limit for each season. Nobody leaves empty-handed."),
        (
            "What are the special cups?",
            "You can win coach cards in one half of the season, and jerseys in the other. The clubs with the most runs and the most hundreds also get an epic "
                + "jersey."
        ),
        (
            "Who plays for me?",
            "The side in your line-up for cups. If you have none, it's your usual side. Nobody gets tired."
        ),
        (
            "Can my friends come along?",
            $"Yes, you can invite them until the draw. If they say that you invited them, you get {Quantity.Of(TournamentInvitations.Reward, "Glintcoin")} of "
                + "their fee."
        ),
        (
            "When are the matches?",
            "Between league matches. They wait for managers in the playoffs, but not for those in the qualifiers."
        )
    );
