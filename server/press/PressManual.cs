namespace Vantrel.Server;

sealed class PressManual() : ManualSection(ManualTopic.Press, "Statistics, archive and press", "corvalant", place: 221,
    ("Who can use them?",
     "Members. The rooms are in the members' house: press Corvalant in the menu."),
    ("What do the statistics tell?",
     "Who is the best of all: clubs, players, leagues and managers. They are counted at the moment when you look. \"Same age\" are the clubs that were "
         + "founded about when yours was."),
    ("What counts in the sales?",
     "What was paid for players in this season and the last, before the agent's share. The balance is what a club has earned, less what it has spent."),
    ("What is in the archive?",
     $"Each match of each of your players, in this season and the {Statistics.SeasonsListed} before. What he has played for a computer manager is only "
         + $"kept for "
         + "this season and the last, and only matches of these two can still be opened. The figures beside them count league matches alone."),
    ("Who reads what I tell the press?",
     $"Managers who follow you, and those of your league. The papers take {PressOffice.StoriesPerDay} stories a day."),
    ("How do I change our shirt?",
     "In the press office. Choose one to see it, then press \"Wear this shirt\". Your players wear it from then on."));
