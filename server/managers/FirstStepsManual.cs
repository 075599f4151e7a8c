/*
 * Supplies one section of the manual as pure data: everything goes to the base constructor, with
 * the questions and answers as pairs in reading order.
 */
namespace Vantrel.Server;

/// <summary>
/// The answers restate rules that live in other classes, so they must change together. For example,
/// the seven days in a row and the restart after a missed day match the table and the day count in
/// LoginRewards, and the gym and auctions stand at levels 3 and 4 in LevelFeatures.
/// </summary>
sealed class FirstStepsManual()
    : ManualSection(
        ManualTopic.FirstSteps,
        "First steps",
        "my_team",
        place: 20,
        (
            "What should I do first?",
            "Play a five-over match: press \"Play now\" at home. It only takes a few minutes, and your first wins pay best. Meanwhile, the league carries on."
        ),
        (
            "Where is the list of my first steps?",
            "On the home page, press \"All\" or \"more\" beside \"To do\", then \"First steps\". Each step earns you reputation, which unlocks the gym, "
                + "the auctions and much more. Once you've done them all, the list disappears."
        ),
        (
            "What are the daily goals?",
            "Small goals. When you've reached one, you can collect its reward. New goals come once a day, and their page shows how long you have to "
                + "wait. Wins on the 5-over ladder are rewarded, too."
        ),
        (
            "Do I get something for coming back?",
            "Yes, a reward every day you play. It grows over seven days in a row. If you miss a day, you start again from the first. If you often play for just a "
                + "few minutes, the next reward can take several evenings: its page says how long you still have to play."
        )
    );
