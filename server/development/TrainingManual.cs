namespace Vantrel.Server;

sealed class TrainingManual() : ManualSection(ManualTopic.Training, "Training and gym", "training", place: 110,
    ("How do I train my players?",
     "For every league match your team has a focus, and a few players train for it. The one suggested suits those who have rested. "
         + "Choose it first: once somebody has trained, it stays for that match. Young players learn fastest, and the better somebody already is, the less "
         + "he learns. "
     + $"Let your players take turns: after training, a player learns less until {Trainings.RestDays} match days have passed. Your rivals train, too: in the "
     + "first division, the further your batsmen and bowlers are ahead of theirs, the harder they train."),
    ("Can I plan ahead?",
     "Corvalants can put players down for later matches. They train just before each one."),
    ("What does the gym do?",
     $"It makes players fitter, and a fit player is worth more. Hold the button to let one work out. A session costs {Gym.Price}, and sessions come back "
         + "over time. Nobody gets fitter than \"Good\" until you reach Division VII."),
    ("How do I prepare for a match?",
     "Train somebody, set your line-up, and play two five-over matches or, later, use the gym. A line-up you keep only needs a look before each match. "
         + "Each task makes your side a little stronger in its next league match, and doing all three earns a Glintcoin, once per match."),
    ("What are coach cards for?",
     "Each improves one skill of a player. One marked LHB, RHB, SEAM or SPIN suits only such players. The kits for league wins and daily "
         + "goals contain them, and the shop sells more. The higher a skill already is, the more points its next level takes, and the more your coach charges "
         + "for them. There is a limit for each skill per season. Press a card in your collection to see who it suits, and use it there."),
    ("Where do I see the results?",
     "Squad updates list every level your players have gained or lost, and the training lab shows how each has improved."));
