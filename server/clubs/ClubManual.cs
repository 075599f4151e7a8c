namespace Vantrel.Server;

sealed class ClubManual() : ManualSection(ManualTopic.Clubs, "Clubs and rivals", "clubs", place: 140,
    ("What does a club's page tell me?",
     "Who runs the club, how strong it is, what it has won, and how it has fared against yours. Its matches, its squad and its story have a tab each."),
    ("How do I get there?",
     "Press a club's name or crest wherever you see it."),
    ("How do I change my club's name, or its shirt?",
     "For the name, press the dots on your club's page. After your first days, it can only be changed between seasons. Members can pick another "
         + "shirt in the press office."),
    ("Who is a rival?",
     $"A club met again and again. A bunny is one that loses every time. You see both from manager level {TeamPageRivalsData.UnlockLevel}."),
    ("Who is a legend?",
     $"One of the club's best, with at least {ClubRules.MinMatchesOfLegend} league matches for it, who left the game long ago. Press the figure for all "
         + "its records."),
    ("What are tour wins?",
     "The world tour teams its manager has beaten."),
    ("What does \"Net worth\" mean?",
     "What a club's players, money, ground and fans are worth together, plus a bit for each level of its manager. Press the figure to see the richest clubs."));
