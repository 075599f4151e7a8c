/*
 * Supplies the manual's section on reputation as questions and answers, passed straight to the
 * base constructor.
 */
namespace Vantrel.Server;

/// <summary>
/// The amounts and levels are interpolated from the constants and methods that define the rules, so
/// they follow a change there. The wording around them doesn't: statements such as that points are
/// never lost, or which matches count, have to be edited by hand when the rules change.
/// </summary>
sealed class ReputationManual()
    : ManualSection(
        ManualTopic.Reputation,
        "Manager reputation",
        "manager_reputation",
        place: 185,
        (
            "What are the golden stars?",
            "Your reputation. You earn it by winning, and enough of it takes you to the next manager level."
        ),
        (
            "What earns how much reputation?",
            $"A league win earns {Reputations.PointsPerWin} points, any other league match {Reputations.PointsPerMatch}, and promotion or your league's cup "
                + $"{LeaguePrizes.Reputation}. Winning a challenge against a club that isn't much weaker earns "
                + $"{Reputations.PointsForResult(hasWon: true, isTie: false)}. Five-over wins, first steps, achievements and cups also earn some: their pages "
                + "say how much. You never lose any points, except those you give to a friend."
        ),
        (
            "What do higher levels offer?",
            $"They unlock one part of the game after another. The menu shows which level unlocks what. From level {Market.LevelForAnybody + 1}, each one gives you "
                + $"{AcademyBook.WeeksPerLevel} free weeks at the academy."
        )
    );
