namespace Vantrel.Server;

sealed class MatchManual() : ManualSection(ManualTopic.Matches, "The match", "the_match", place: 50,
    ("How do I win matches?",
     "Pick those who play best now: form and fitness add to a player's stars, or take from them. The gym gets tired players fit again, training and the "
         + "coach make all of them better, and the market has new ones. Before a league match, its page shows how likely you are to win."),
    ("How boldly should my batsmen play?",
     "Bolder batting brings more boundaries, and more wickets, too. The panel shows both chances before you decide, for the batsman facing the next ball. "
         + "One level is advised, and the main button takes it: it aims for the win, and on the world tour for the stars you still need. It considers both "
         + "batsmen. Once you choose another, your team sticks to it until you change it."),
    ("What does the powerplay do?",
     "Both batsmen play a star better, and only two fielders stand outside the circle. In five-over matches it lasts one over: save it for the opponent's "
         + $"weakest bowler. In the league it lasts {MatchSimulation.PowerplayOvers} overs, and your line-up says when it begins: it's worth most while "
         + "your side hits hard. In the opponent's powerplay you can't change your field."),
    ("What do the stars mean?",
     "How good a player is at something. Each ball pits the batsman's stars against the bowler's: the bigger the lead, the better the odds."),
    ("What is the elixir?",
     "Every ball you face fills it. It makes the batsman on strike up to three stars better, until he's out. What's left when a wicket falls is still "
         + "yours."));
