/*
 * Supplies the manual's section on the world cup and the fantasy league, as questions with answers
 * that are passed to the base class. Club counts, squad limits, points, fees and prizes are mostly
 * inserted from the constants that the game itself uses, so the text follows when they change.
 * PointRules is shared with the fantasy league's page, which shows it as its rules.
 */
namespace Vantrel.Server;

/// <summary>
/// Some facts are plain words, such as the four groups, the two clubs that go through and the top
/// four that get money. They must be edited by hand when the rules change.
/// </summary>
sealed class FantasyManual()
    : ManualSection(
        ManualTopic.WorldCup,
        "World cup and fantasy",
        "world_cup",
        place: 95,
        (
            "What is the world cup?",
            $"Last season's best {WorldCup.ClubCount} clubs play for it: the first division, and the best of the second. Two clubs from each of the four groups "
                + "go through to the knockouts, where a tie goes to the home side. There's a match day after every second league match."
        ),
        (
            "Can I cheer for a club?",
            "Yes, on the page of its match, until the first ball. You can only cheer for one side, and not in your own club's match."
        ),
        (
            "What is the fantasy league?",
            $"For each match day, you choose up to {ClubRules.FantasyBatsmen} batsmen and {ClubRules.FantasyBowlers} bowlers from all the clubs that play. What "
                + "they do in their matches earns you points, whoever wins. You can change your eleven until the first ball."
        ),
        ("What earns points?", PointRules),
        (
            "Which players score most?",
            "Openers face the most balls. All-rounders who bat early score with both bat and ball, so they make the best captains."
        ),
        (
            "What can I win?",
            $"The day's best {FantasyPrizes.WinnerCount} managers get {FantasyPrizes.Reputation} reputation each. You can also play against a few others for "
                + $"Glintcoins, which costs {FantasyPrizes.Fee}. {FantasyPrizes.PrizesText}"
        ),
        (
            "Can my club play in the world cup?",
            "Yes, if it reaches the first division, or is among the best of the second. The winner gets the greatest trophy there is, and the top four get "
                + "money."
        )
    )
{
    // With these values, a player with 40 runs and one catch earns 40 * 1 + 8 = 48 points, or 96
    // as captain.
    public static readonly string PointRules =
        $"Each run earns {Quantity.Of(FantasyLeague.PointsPerRun, "point")}, a wicket {FantasyLeague.PointsPerWicket}, "
        + $"a catch or a stumping {FantasyLeague.PointsPerCatch}, and the player of the match gets {FantasyLeague.PointsPerAward} more. "
        + "Your captain's points count twice.";
}
