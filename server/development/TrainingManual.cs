namespace Vantrel.Server;

sealed class TrainingManual() : ManualSection(ManualTopic.Training, "Training and gym", "training", place: 110,
    ("How do I train my players?",
     "For every league match your team has a focus, and a few players train for it. The one that is proposed suits those who have rested. "
         + "Choose it first: once somebody has trained, it stays for that match. Young players learn fastest, and the better somebody is already, the less "
         + "he learns. "
     + $"Let your players take turns: whoever has trained learns less until {Trainings.RestDays} match days have passed. Your rivals train, too: in the first "
     + "division they train harder the further your batsmen and bowlers are ahead of theirs."),
    ("Can I plan ahead?",
     "Corvalants can put players down for later matches. They train just before those begin."),
    ("What does the gym do?",
     $"It makes players fitter, and a fit player is worth more. Hold the button to let one work out. A session costs {Gym.Price}, and sessions come back "
         + "with time. Nobody gets fitter than \"Good\" before you have reached Division VII."),
    ("How do I prepare for a match?",
     "Train somebody, set your line-up, and play two five-over matches or, later, use the gym. A side that you keep only needs a look before each match. "
         + "Each makes your side a little stronger in its next league match, and whoever does all three gets a Glintcoin, once for each match."),
    ("What are coach cards for?",
     "Each lifts one skill of a player. One that says LHB, RHB, SEAM or SPIN suits only such players. The kits of won league matches and of the daily "
         + "goals bring them, and the shop sells more. The higher a skill is already, the more points its next level takes, and the more your coach charges "
         + "for them. There is a limit for each skill in a season. Press a card in your collection to see whom it suits, and spend it there."),
    ("Where do I see what it brought?",
     "Squad updates list every level that one of your players has reached or lost, and the training lab shows how somebody has got better."));
