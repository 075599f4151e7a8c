/*
 * Supplies the manual's section on goals and achievements as pairs of a question and its answer,
 * all handed to the base constructor. Figures such as the points for a kit or the swaps per week
 * come from the constants of the game rules, so the text follows when those change.
 */
namespace Vantrel.Server;

/// <summary>
/// Rules told in plain words, such as the reset at midnight or the members' right to swap, are not
/// tied to the code and must be edited here by hand.
/// </summary>
sealed class GoalsManual()
    : ManualSection(
        ManualTopic.Goals,
        "Goals and achievements",
        "achievements",
        place: 190,
        (
            "What are daily goal points for?",
            $"They fill a kit: you need {Goals.FullKit} of them. The kit holds coach cards, with which your personal coach improves one player at a time. You "
                + "also reach the goal for the gym when none of your players are tired, and the one for training when nobody else can train before the next match."
        ),
        (
            "When do I get new goals?",
            $"Every day at midnight: collect your points before then. If you often play for just a few minutes, they can take several evenings. The "
                + $"next goal for five-over matches comes {Quantity.OfTime(Goals.Renewal)} after you collect the last one; the page counts down to it."
        ),
        (
            "How do achievements work?",
            $"{Achievements.MaxActive} are active at a time, and only these make progress. Runs and wickets count in five-over matches and tournaments. When "
                + "you've completed an achievement, collect it to start its next level. High levels earn coach cards, too."
        ),
        (
            "Can I swap an achievement?",
            $"Members can, {Achievements.SwapsPerWeek} times a week. The one you swap out keeps its progress, but a winning streak starts again."
        )
    );
