namespace Vantrel.Server;

sealed class FinancesManual() : ManualSection(ManualTopic.Finances, "Finances", "finances", place: 150,
    ("Where does the money come from?",
     "From league matches, five-over wins, tasks and kits. The higher your division, the more prizes, goals and daily gifts pay. An alliance "
         + "pays back some of the salaries, and gets you more from sponsors."),
    ("Where does it go?",
     "While the club plays in a league, its players are paid every week, which is seven matches: the better they are, the more. So are the "
         + "people who look after your ground: the more seats it has and the higher your division, the more they get. The finances show how much is due "
         + "next, and when, and what tickets and prizes should bring in by then."),
    ("What if the money runs out?",
     "Players and ground are still paid, and the club goes into debt: it can't buy anything until it has money again. The list at home warns you a "
         + "week ahead, and names somebody the team can spare. The money comes when his auction ends, so sell him in good time. And if you bid "
         + "what the next salaries need, you are warned. In debt you can even sell one of your last eleven: somebody from our school takes his place. "
         + "While you are away, your debts don't grow."),
    ("Why can't I spend all my money?",
     "What you have bid for players is held until somebody else bids more. The finances show which bids these are."),
    ("What is my net worth?",
     "Your players, your money, the stadium, the fans and your level, all in one figure."));
