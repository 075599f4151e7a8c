/*
 * Supplies the finance section of the manual as fixed questions and answers, all handed to the
 * ManualSection constructor; it has no state or logic of its own. The answers describe in words
 * what Budgets calculates and the finance page shows. Nothing links the two, so a changed rule
 * there needs a matching edit here.
 */
namespace Vantrel.Server;

/// <summary>
/// The word "seventh" is typed out, whereas Budgets takes the length of a week from
/// ClubRules.MatchesPerWeek. Payday is tied to playing in a league because PaydayExpensesOf returns
/// 0 for a club whose LeagueId is 0. The warning at home comes from Budgets.TaskOf, which names the
/// player that SuggestSale picks.
/// </summary>
sealed class FinancesManual()
    : ManualSection(
        ManualTopic.Finances,
        "Finances",
        "finances",
        place: 150,
        (
            "Where does the money come from?",
            "From tickets, players you sell, league and five-over wins, goals, achievements and kits. The higher your division, the bigger your prizes and "
                + "rewards. Once an alliance has grown, it pays back some of the salaries, and gets you more from sponsors."
        ),
        (
            "Where does it go?",
            "While your club plays in a league, payday comes after every seventh match. Better players cost more. You also pay for the upkeep of "
                + "your ground: the more seats your fans fill, and the higher your division, the more it costs. The finances show how much is due next, and "
                + "when, and how much tickets and prizes should bring in by then."
        ),
        (
            "What if the money runs out?",
            "Players and upkeep are still paid, and the club goes into debt. It can't buy anything until it has money again. The list at home warns you "
                + "before payday, and names a player you could sell. The money only comes when his auction ends, so sell him in good time. You're also warned if "
                + "you bid money that the next salaries need. In debt, you can even sell one of your last eleven players: somebody from your school takes his "
                + "place. If you're away from one payday to the next, your debts stop growing."
        ),
        (
            "Does the club earn money while I'm away?",
            "Yes, if others play on the same server. It puts some of it aside for you. Once you've missed a whole season, the rest is spent on the club."
        ),
        (
            "Why can't I spend all my money?",
            "The money that you've bid for players is held until somebody else bids more. The finances show these bids."
        ),
        (
            "What is my net worth?",
            "The value of your players, your money, the stadium, the fans and your level, all in one figure."
        )
    );
