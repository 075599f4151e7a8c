namespace Vantrel.Server;

sealed class ChallengeManual() : ManualSection(ManualTopic.Challenges, "Challenges", "play_now", place: 90,
    ("How do I play another manager?",
     "Press \"Challenge\" on the page of the other club. Its manager says yes or no; computer managers take less than a minute. The match is played by "
         + "the line-ups of both sides, like one of the league."),
    ("Whom can I challenge?",
     "Nearly everybody. Only newcomers and the clubs above Division VII play nothing but friendlies and series against each other, unless their managers are "
         + "friends, or the other one waits in the T20 pool. Two clubs have one friendly ahead at a time.\n\n"
         + "The page tells your chance. A win against a much weaker club hardly counts: neither for achievements nor in the T20 pool."),
    ("What is at stake?",
     "Whatever you choose: both put in the same when the match is agreed on, and the winner gets all of it. After a tie both get their own back. A "
         + $"challenge without a stake costs {Challenges.Fee} Glintcoin, a friendly nothing."),
    ("May borrowed players play?",
     "Yes, unless the challenge says no: then those whom either club has on loan stay out of it."),
    ("I don't want to wait for an answer.",
     $"An instant match begins within a minute, for {ClubRules.InstantFee} Glintcoins. A blitz is over at once: up to {ClubRules.BlitzesPerDay} matches, "
         + $"{QuickMatches.BlitzFee} Glintcoin each, and then your players need a quarter of an hour. The all-stars of a league, on its page, can be played "
         + "at once as well."),
    ("What is a series?",
     $"{ClubRules.MatchesPerSeries} matches against the same club, each on a pitch and at a time that you choose. Whoever wins more of them gets the "
         + "bounty of both. The qualifiers leave no time for a series: it begins after them."),
    ("Do my players get tired?",
     "No. They learn as much as in the league, but they are as fit as before."),
    ("What is the T20 pool?",
     "Managers who would like to play now. Join it, and others see you there and challenge you until you go. The tables tell who has won most "
         + "challenges today and this week."));
