namespace Vantrel.Server;

sealed class MatchManual() : ManualSection(ManualTopic.Matches, "The match", "the_match", place: 50,
    ("How do I win matches?",
     "Choose whoever plays best now: form and fitness add to a player's stars, or take from them. The gym makes tired players fit again, training and the "
         + "coach make all of them better, and the market has new ones. Before a league match, its page tells how likely you are to win."),
    ("How boldly should my batsmen play?",
     "A bolder level brings more boundaries, and more wickets too. The panel shows both chances before you decide: those of whoever faces the next ball. "
         + "One level is advised, and the main button takes it: it serves your win, and on the world tour the stars that you still lack. It thinks of both "
         + "batsmen. Once you have chosen another, your team plays on like that until you change it."),
    ("What does the powerplay do?",
     "Both batsmen play a star better, and only two fielders stand outside the circle. In five-over matches it lasts one over: save it for the opponent's "
         + $"weakest bowler. In the league it lasts {MatchSimulation.PowerplayOvers} overs, and your line-up says when it begins: it is worth most while "
         + "your side hits hard. In the opponent's powerplay you can't change your field."),
    ("What do the stars tell?",
     "How well a player does something. In each duel the batsman's stars stand against the bowler's: the bigger the lead, the likelier it pays."),
    ("What is the elixir?",
     "Every ball that you face fills it. It makes the batsman on strike up to three stars better, until he is out. What is left when a wicket falls stays "
         + "yours."));
