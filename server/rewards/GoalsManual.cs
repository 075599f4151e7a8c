namespace Vantrel.Server;

sealed class GoalsManual() : ManualSection(ManualTopic.Goals, "Goals and achievements", "achievements", place: 190,
    ("What are the points of daily goals for?",
     $"They fill a kit: {Goals.FullKit} are enough. It holds coach cards: with them your personal coach makes single players better. In the "
         + "gym, you have done enough when nobody is tired."),
    ("When do new goals come?",
     "Once a day, at midnight: collect what you have reached before that. The next goal of the five-over matches comes "
         + $"{Quantity.OfTime(Goals.Renewal)} after you have collected the last one; the page counts down to it."),
    ("How do achievements work?",
     $"{Achievements.MaxActive} of them are active, and only these make progress. Runs and wickets count in five-over matches and in tournaments. "
         + "Collect one that is reached, and its next level begins. High levels bring coach cards, too."),
    ("Can I swap an achievement?",
     $"Members can, {Achievements.SwapsPerWeek} times a week. The one you swap out keeps what it has reached, but a winning streak begins anew."));
