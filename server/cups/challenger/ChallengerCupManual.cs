namespace Vantrel.Server;

sealed class ChallengerCupManual() : ManualSection(ManualTopic.ChallengerCup, "The Challenger Cup", "challenger_cup", place: 92,
    ("What is the Challenger Cup?",
     "One knockout a season for clubs from all divisions. Lose once and you're out; a tie goes to the home side. "
     + "You meet clubs of your own strength first, and giants later."),
    ("How do I take part?",
     $"From manager level {Reputations.LevelOf(Feature.ChallengerCup)} you'll find it at home and among the tournaments. "
     + $"A place costs {ChallengerCup.Fee} Glintcoins, until the draw."),
    ("What does a boost do?",
     "It lifts your batting, your seam or spin bowling, or your fielding in every match of the cup. Choose it before your first ball: then it's fixed. "
     + "Bowling pays if most of your bowlers are of one kind. If not, great batsmen gain most from batting, and a side with few stars from fielding. "
     + "Your opponents have one, too."),
    ("What can I win?",
     "Each round won pays as much as a win in your league. The winner of the cup gets a big prize on top, and the runner-up "
     + "half of it: the higher your division, the more. Both get a trophy."),
    ("When are the matches?",
     "Between two league matches. Nobody gets tired in a cup, and no ground helps its own side: the pitch is drawn by lot."));
