namespace Vantrel.Server;

sealed class PressManual() : ManualSection(ManualTopic.Press, "Statistics, archive and press", "corvalant", place: 221,
    ("Who can use them?",
     "Members. The rooms are in the members' house: press Corvalant in the menu."),
    ("What do the statistics show?",
     "The best clubs, players, leagues and managers, as things stand when you look. \"Same age\" means clubs founded around the same time as yours."),
    ("What do the sales show?",
     "What was paid for players this season and last, before the agent's share. The balance is what a club earned, less what it spent."),
    ("What is in the archive?",
     $"Every match your players have played, this season and the {Statistics.SeasonsListed} before. Matches for a computer manager are only kept for this "
         + "season and last, and only matches from these two can still be opened. The figures beside them only count league matches."),
    ("Who reads what I tell the press?",
     $"Managers who follow you, and those in your league. The papers take {PressOffice.StoriesPerDay} stories a day."),
    ("How do I change our shirt?",
     "In the press office. Choose one to see it, then press \"Wear this shirt\". Your players wear it from then on."));
