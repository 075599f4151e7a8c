namespace Vantrel.Server;

sealed class AllianceCupManual() : ManualSection(ManualTopic.AllianceCup, "The Alliance Cup", "alliance_cup", place: 126,
    ("Who plays?",
     $"{AllianceCup.AllianceCount} alliances of about the same strength in each cup. "
     + "Everybody who is a member when a match day begins takes part in it, at any level."),
    ("What is a match day?",
     "It lasts a real day on which somebody plays. Each club can challenge one of the other side, and the match is played at once. "
     + "Beat them, and your alliance has a point; whoever is beaten is out for the day."),
    ("Who has the extra challenges?",
     $"There are {MatchDays.ExtraChallenges} for each alliance on a match day. Whoever has had his own can take one, or all of them: who comes first "
         + $"has them."),
    ("Who should I challenge?",
     "Somebody you can just beat: the easy ones are left for the weaker clubs of your alliance. You see how they bat and bowl before you choose."),
    ("How can members help each other?",
     $"Each can lend up to {ClubRules.MaxLentPlayers} players for a match day, and every club gets one. They go on playing for you in your league."),
    ("What happens when I have no time?",
     "The others play without you, and your club can still be challenged: it goes out with the line-up that you keep for the cup. "
     + "Computer managers always use their challenges."),
    ("What can we win?",
     "Three days in groups of four, semi-finals and a final. "
     + $"The winners get a trophy, each of their clubs {Prizes.Reputation} reputation and money by its division, "
     + "and the clubs that lose the final half of the money. "
     + $"Each match that you win on your own challenge brings {AllianceLevels.ReputationPerWin} reputation."));
