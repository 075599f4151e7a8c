namespace Vantrel.Server;

sealed class FiveOverManual() : ManualSection(ManualTopic.FiveOvers, "Five-over matches", "f5_matches", place: 30,
    ("How do I choose an opponent?",
     "The ladder offers three: an easier one, an even one and a harder one. The even one may have a few more stars than you, as you lead your side "
         + "yourself; and when hardly anybody is as good as you, all three are easier. The bars compare their batting and bowling with your six, "
         + "given today's form and fitness: the white mark is your side. Ask for new opponents if you don't like these."),
    ("Whose stars count most?",
     "Those of your two best batsmen and your two best bowlers: they play most of the balls. The third of each counts half, and the others hardly at all. "
         + "A batsman far ahead of your others counts for more than his stars show: so a new club can beat sides that have more of them. "
         + "A player who is tired or out of form plays below his stars, in your six as in theirs: that is why one of two equal sides can be the easier one."),
    ("Why do my first matches have 20 overs?",
     "In your first two matches on the ladder, the opponent has already batted, and you chase. Most balls pass quickly, but some are yours: press the arrow "
         + "on the side where the ball comes, just as it arrives. A good batsman will usually hit a four; the bowler and luck have a say, too. If you "
         + "would rather watch, let the batsmen play: the button below the ground takes you to your next turn."),
    ("What is the warm-up cup?",
     "Three matches to get a new club ready for its league, each a little harder than the one before. Your to-do list takes you there. If you lose, you "
         + "play the round again, and the cup ends when you reach the divisions."),
    ("What do I get for a win?",
     $"Rating, and with it higher tiers that pay more. Your first {Ladder.QuestWins} wins on the ladder earn a bonus of "
         + $"{Format.Money(Ladder.QuestMoney)}, and each of the next {Ladder.CardWins} a coach card. From then on the first {Ladder.RewardedWins} "
         + "wins of a day earn money, reputation and Glintcoins, and the last of them "
         + $"{Format.Money(Goals.RewardForWins)} on top. After that you play for your rating."),
    ("What is the 5-over pool?",
     "It finds somebody who wants to play now, or a computer manager if nobody does. You each lead your own six on your own screen, against the "
         + "other's: so both can win, and you hear who did better. Wins lift you in the ranking, which starts afresh every day, and for "
         + $"newcomers every Sunday. The first {FiveOverPool.RewardedWins} of a day are paid. After {FiveOverPool.MatchesPerHour} matches in an hour "
         + $"your players rest; our "
         + $"sponsor brings them back if you watch a clip, up to {FiveOverPool.ClipsPerDay} times a day."),
    ("Can I decide every ball?",
     "On the world tour and in the 5-over pool, yes: use the switch above the button. Eleven play then. You say where each ball should go when you bat, "
         + "and where it should bounce when you bowl. Gaps in the field bring runs, and every opponent has his habits: you see them when you choose."),
    ("Who plays for me?",
     "Six of your squad. Press \"Line-up\" on the ladder to choose them: somebody has to keep wicket, and five overs have to be bowled."),
    ("Why is there a wheel in some matches?",
     "Two kinds of match take turns, and the ladder shows which is next. In one, you say before each over how boldly your team plays. In the other, a "
         + "wheel decides the balls you face."),
    ("How does the wheel work?",
     "Stop it when what you want is in the light: it rolls on for a while, and usually comes to rest in the middle of it. The more your batsman outclasses "
         + "the bowler, the sooner it stops. Press another part of the ground, and the wheel changes. With Auto, your batsmen play without it."),
    ("What if I have to leave mid-match?",
     "If you leave by the door, you lose. If you close the game, or it cuts out, you have half an hour to come back and finish the match."));
