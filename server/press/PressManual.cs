/*
 * Supplies the manual's section on statistics, sales, the archive and the press, as questions and
 * answers passed to ManualSection.
 */
namespace Vantrel.Server;

/// <summary>
/// The number of archived seasons and the daily number of stories come from Statistics and
/// PressOffice, so they follow those constants. With StoriesPerDay at 3, the text says "3 stories a
/// day". The other limits, such as the two seasons whose matches can be opened, and the quoted
/// names of buttons are plain text that must be kept in step by hand.
/// </summary>
sealed class PressManual()
    : ManualSection(
        ManualTopic.Press,
        "Statistics, archive and press",
        "corvalant",
        place: 221,
        ("Who can use them?", "Members. Press \"Corvalant\" in the menu to find them."),
        (
            "What do the statistics show?",
            "The best clubs, players, leagues and managers, as things stand when you look. \"Same age\" means clubs that were founded around the same time as "
                + "yours."
        ),
        (
            "What do the sales show?",
            "What was paid for players this season and last, before the agent takes a share. The balance is what a club earned, less what it spent."
        ),
        (
            "What is in the archive?",
            $"Every 20-over match your players have played, this season and in the {Statistics.SeasonsListed} before it. Matches they played for a computer "
                + "manager's club are only kept for this season and the last one, and you can only open matches from these two seasons. The figures beside the "
                + "matches only count league matches."
        ),
        (
            "Who reads what I tell the press?",
            $"Managers who follow you, and those in your league. The papers take {PressOffice.StoriesPerDay} stories a day."
        ),
        (
            "How do I change our shirt?",
            "In the press office. Choose a shirt to see it, then press \"Wear this shirt\". Your players will wear it from then on."
        )
    );
