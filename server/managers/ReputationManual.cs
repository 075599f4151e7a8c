namespace Vantrel.Server;

sealed class ReputationManual() : ManualSection(ManualTopic.Reputation, "Manager reputation", "manager_reputation", place: 185,
    ("What are the golden stars?",
     "Your reputation. You earn it with wins, and with enough of it you reach the next manager level."),
    ("What brings how much?",
     $"A league win {Reputations.PointsPerWin} points, any other league match {Reputations.PointsPerMatch}, a promotion or the cup of your league "
         + $"{Prizes.Reputation}. A "
         + $"challenge won against a club that isn't much weaker brings {Reputations.PointsForResult(hasWon: true, isTie: false)}. Five-over wins, "
         + $"first steps, "
         + "achievements and cups pay too, each as much as its page says. You lose nothing but what you give to a friend."),
    ("What do higher levels bring?",
     "They open one part of the game after the other. The menu tells which level opens what. When all is open, each level brings "
         + $"{AcademyBook.WeeksPerLevel} free weeks at the academy."));
