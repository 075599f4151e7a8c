/*
 * Supplies the players' help text on the Independence Cup through the base constructor, taking the
 * ticket limit and the price from IndependenceCup's constants.
 */
namespace Vantrel.Server;

/// <summary>
/// The other rules are typed out, so they must be kept in step with the code by hand. "About
/// halfway" rests on a draw at 7 days 12 hours plus 23 hours, so 8 days 11 hours. The single prize
/// comes from Reward, and the shared first boost from ChooseBoost and Enter in the endpoints.
/// </summary>
sealed class IndependenceCupManual()
    : ManualSection(
        ManualTopic.IndependenceCup,
        "The Independence Cup",
        "independence_cup",
        place: 94,
        (
            "How does it work?",
            "It begins about halfway through each season. You start in a group of four, and the winner goes through to the knockouts, where a tie goes to the "
                + "home side. There's one match between every two league matches. You get the result at once, and can watch the match afterwards."
        ),
        (
            "What are the tickets for?",
            $"Each one enters another team in the cup, in a separate draw. You can have up to {IndependenceCup.MaxTickets}, for "
                + $"{Quantity.Of(IndependenceCup.Fee, "Glintcoin")} each. The more you have, the better your chances."
        ),
        (
            "What does a boost do?",
            "The same as in the Challenger Cup, but here you can change it between matches, for each team. The first boost you choose goes to all your teams."
        ),
        (
            "What can I win?",
            "The winner gets money and reputation, the runner-up half the money, and the other quarter-finalists a little. The higher your division, the more "
                + "you get. If you have several teams, only the best one wins a prize."
        )
    );
