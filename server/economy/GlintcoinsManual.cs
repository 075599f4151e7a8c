/*
 * Supplies the manual's answers about earning Glintcoins, passing them to the ManualSection
 * constructor with figures read from the game's own rules.
 */
namespace Vantrel.Server;

/// <summary>
/// The inserted figures are worked out when the section is constructed, so they follow changes to
/// the rules. Each pool total adds up the Glintcoins of its mega rewards. Sources named only in
/// words, such as the shop's free kit, must be updated by hand.
/// </summary>
sealed class GlintcoinsManual()
    : ManualSection(
        ManualTopic.Glintcoins,
        "Glintcoins",
        "glintcoins",
        place: 210,
        (
            "How do I get Glintcoins?",
            $"Win five-over matches. Each of your first {Ladder.RewardedWins} wins a day on the ladder earns some. The pool's mega rewards add up to "
                + $"{FiveOverPool.Day.MegaRewards.Sum(reward => reward.Glintcoins)} a day, or {FiveOverPool.Week.MegaRewards.Sum(reward => reward.Glintcoins)} a "
                + $"week for newcomers. Conquering a country on the world tour earns {WorldTour.GlintcoinsPerCountry}, and every achievement pays. You get a few "
                + "more for daily goals, victory kits, full preparation for a match, the shop's free kit, playing several days in a row, and your first "
                + "friends."
        ),
        (
            "Can I get some right now?",
            $"From level {Sponsors.MinLevel}, \"Free\" at home shows you more ways. One is to watch up to {Sponsors.ClipsPerDay} of our sponsor's clips a day."
        )
    );
