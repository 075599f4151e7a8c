namespace Vantrel.Server;

sealed class FantasyManual() : ManualSection(ManualTopic.WorldCup, "World cup and fantasy", "world_cup", place: 95,
    ("What is the world cup?",
     $"The best {WorldCup.ClubCount} clubs of the last season play for the world: the first division, and the next best of the second. There are four groups, "
     + "of which two clubs go on, and then knockouts, where a tie goes to the home side. There is a match day after every second league match."),
    ("Can I cheer for a club?", "Yes: on the page of its match, until the first ball. You can be for one side only, and not in a match of your own club."),
    ("What is the fantasy league?",
     $"For each match day you choose up to {ClubRules.FantasyBatsmen} batsmen and {ClubRules.FantasyBowlers} bowlers from all clubs that play. What they do in "
     + "their matches brings you points, whoever wins. You can change your eleven until the first ball."),
    ("What brings points?", PointRules),
    ("Who scores most?",
     "Batsmen who come in first face most balls. All-rounders who bat early and bowl, too, score twice: one of them is the best captain."),
    ("What can I win?",
     $"The best {FantasyPrizes.WinnerCount} of a match day get {FantasyPrizes.Reputation} reputation points each. You can also play for Glintcoins, "
         + $"against some "
     + $"others: that costs {FantasyPrizes.Fee}. {FantasyPrizes.PrizesText}"),
    ("Can my club play in the world cup?",
     "Yes: come up to the first division, or be among the best of the second. The winner gets the greatest trophy that there is, and the first four get "
     + "money."))
{
    public static readonly string PointRules =
        $"Each run brings {Quantity.Of(FantasyLeague.PointsPerRun, "point")}, a wicket {FantasyLeague.PointsPerWicket}, "
        + $"a catch or a stumping {FantasyLeague.PointsPerCatch}, and the player of the match gets {FantasyLeague.PointsPerAward} more. "
        + "Your captain's points count twice.";
}
