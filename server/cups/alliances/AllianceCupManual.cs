namespace Vantrel.Server;

sealed class AllianceCupManual() : ManualSection(ManualTopic.AllianceCup, "The Alliance Cup", "alliance_cup", place: 126,
    ("Who plays?",
     $"{AllianceCup.AllianceCount} alliances of about the same strength in each cup. "
     + "Everybody who is a member when a match day begins takes part in it, at any level."),
    ("What is a match day?",
     "It lasts a real day; days when nobody plays don't count. Each club can challenge one from the other side, and the match is played at once. "
     + "Beat it, and your alliance gets a point; a beaten club is out for the day."),
    ("Who gets the extra challenges?",
     $"Each alliance has {AllianceMatchDays.ExtraChallenges} on a match day. Once you've used your own, you can take one, or all of them: whoever comes first "
         + $"has them."),
    ("Who should I challenge?",
     "Somebody you can just beat: leave the easy ones to the weaker clubs in your alliance. You see how they bat and bowl before you choose."),
    ("How can members help each other?",
     $"Each can lend up to {ClubRules.MaxLentPlayers} players for a match day, and each club can have one. They still play for you in your league."),
    ("What if I have no time?",
     "The others play without you, but your club can still be challenged: it fields the line-up you keep for the cup. "
     + "Computer managers always use their challenges."),
    ("What can we win?",
     "After three days in groups of four come semi-finals and a final. "
     + $"The winners get a trophy, each of their clubs {LeaguePrizes.Reputation} reputation and money by division, "
     + "and the losing finalists half the money. "
     + $"Each match you win on your own challenge earns {AllianceLevels.ReputationPerWin} reputation."));
