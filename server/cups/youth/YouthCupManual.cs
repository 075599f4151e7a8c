namespace Vantrel.Server;

sealed class YouthCupManual() : ManualSection(ManualTopic.YouthCup, "The Youth Cup", "u20_cup", place: 93,
    ("Who can play?",
     "Players of your squad who are under 20 on the first day of matches. Hardly any club has eleven of them, so juniors of your club's school take the "
     + "other places. Juniors are worth about half of what your division asks for: one good youngster makes a difference, and your youth scout finds him. "
     + "Once in a long while a school has a great year: then its juniors are nearly as good as the first team."),
    ("How do I take part?",
     $"From manager level {Reputations.LevelOf(Feature.U20Cup)} on, tick your youngsters on the page of the cup, until the draw. "
     + "It costs nothing, and until then you can change your mind."),
    ("How is it played?",
     "Groups of four, and the best two go on. Then whoever loses is out, and a tie goes to the home side. There is one match between two of the "
     + "league, and the trainer of your school lines up the team. It never gets in the way of your first team, and nobody gets tired. "
     + "Your youngsters learn from it as from any match."),
    ("What can I win?",
     "A trophy and a great prize for the winner, and half of the money for the runner-up: the higher your division, the more."),
    ("What are the tips?",
     $"Tell who wins in up to {Predictions.QuestionsPerRound} matches of the next day, until they begin. Your club needn't take part. "
     + "Each right tip is a point, and the ranking starts again with each cup."));
