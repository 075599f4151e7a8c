namespace Vantrel.Server;

sealed class ChallengeManual() : ManualSection(ManualTopic.Challenges, "Challenges", "play_now", place: 90,
    ("How do I play another manager?",
     "Press \"Challenge\" on the other club's page. Its manager says yes or no; computer managers take less than a minute. The match is played by "
         + "the line-ups of both sides, as in the league."),
    ("Who can I challenge?",
     "Nearly everybody. But newcomers and clubs above Division VII can only play each other in friendlies and series, unless their managers are "
         + "friends, or the other one is in the T20 pool. Two clubs can plan one friendly at a time.\n\n"
         + "The page shows your chance. A win against a much weaker club counts neither for achievements nor in the T20 pool."),
    ("What is at stake?",
     "Whatever you choose: both put in the same once the match is agreed, and the winner takes it all. After a tie both get theirs back. A "
         + $"challenge without a stake costs {Challenges.Fee} Glintcoin, a friendly nothing."),
    ("Can borrowed players play?",
     "Yes, unless the challenge says no: then players on loan sit it out."),
    ("I don't want to wait for an answer.",
     $"An instant match begins within a minute, for {ClubRules.InstantFee} Glintcoins. A blitz is over at once: up to {ClubRules.BlitzesPerDay} matches, "
         + $"{QuickMatches.BlitzFee} Glintcoin each, and then your players need 15 minutes' rest. You can also play the all-stars on a league's page "
         + "at once."),
    ("What is a series?",
     $"{ClubRules.MatchesPerSeries} matches against the same club, each on a pitch and at a time you choose. Whoever wins more takes "
         + "both bounties. The qualifiers leave no time for a series: it begins after them."),
    ("Do my players get tired?",
     "No. They learn as much as in the league, but stay as fit as before."),
    ("What is the T20 pool?",
     "Managers who want to play now. Join it, and others can see and challenge you until you leave. The tables show who has won most "
         + "challenges today and this week."));
