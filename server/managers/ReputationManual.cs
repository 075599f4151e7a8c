namespace Vantrel.Server;

sealed class ReputationManual() : ManualSection(ManualTopic.Reputation, "Manager reputation", "manager_reputation", place: 185,
    ("What are the golden stars?",
     "Your reputation. You earn it by winning, and enough of it takes you to the next manager level."),
    ("What earns how much?",
     $"A league win earns {Reputations.PointsPerWin} points, any other league match {Reputations.PointsPerMatch}, a promotion or your league's cup "
         + $"{LeaguePrizes.Reputation}. A "
         + $"challenge won against a club that isn't much weaker earns {Reputations.PointsForResult(hasWon: true, isTie: false)}. Five-over wins, "
         + $"first steps, "
         + "achievements and cups pay too: their pages say how much. You only lose what you give to a friend."),
    ("What do higher levels offer?",
     "They unlock one part of the game after another. The menu shows which level unlocks what. Once all are open, each level gives you "
         + $"{AcademyBook.WeeksPerLevel} free weeks at the academy."));
