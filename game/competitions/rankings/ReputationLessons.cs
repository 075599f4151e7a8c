/*
 * Holds a lesson on reputation points, whose single step picks the page's Level element as its
 * target.
 */
namespace Vantrel.Game;

static class ReputationLessons
{
    public static readonly Lesson<ReputationView> Reputation = new(
        "Vessi_shown",
        [
            new(
                "Your actions and success in the game earn you reputation points. As you level up, you can unlock more aspects of the game!",
                page => page.Level
            ),
        ]
    );
}
