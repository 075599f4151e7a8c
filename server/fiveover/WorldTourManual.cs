/*
 * Supplies the manual's section on the world tour as pairs of a question and its answer, all
 * handed to the base constructor. The numbers of countries and teams and the amount of Glintcoins
 * are filled in from TourTeam and WorldTour, so they follow those constants. The rest of what it
 * says about the rules is fixed text.
 */
namespace Vantrel.Server;

/// <summary>
/// Phrases such as "in the first country" or "at least one star" are plain words, so a change to
/// how matches begin or stars are paid must be repeated here by hand.
/// </summary>
sealed class WorldTourManual()
    : ManualSection(
        ManualTopic.WorldTour,
        "The world tour",
        "world_tour",
        place: 40,
        (
            "Where do I find it?",
            $"In the menu, under \"World tour\". Teams in {TourTeam.Countries} countries are waiting to play you in five-over matches."
        ),
        (
            "How do I get further?",
            $"Beat a team to unlock the next one, and the last of a country's {TourTeam.TeamsPerCountry} teams to unlock the next country. If a team is too "
                + "strong, train and come back: it doesn't improve while you're weaker. It only finds better players once you're far ahead of it."
        ),
        (
            "Why is half the match over when I arrive?",
            "In the first country, some teams start before you get there. Your players have already played the first innings without you, and the scorecard "
                + "shows how. You take over for the second, and chase their score or defend yours."
        ),
        (
            "What do I get for stars?",
            "Every win earns at least one star. Beside the team, you can see how to get the others. Each star pays once. Conquering a country earns you "
                + $"{WorldTour.GlintcoinsPerCountry} Glintcoins and a coach card."
        ),
        (
            "How do I win the third star?",
            "Check what it takes: the line above the ground shows which stars you can still win. If you decide every ball, both sides score fewer runs and lose "
                + "fewer wickets. To take many wickets, don't decide every ball, and bowl boldly. You'll win fewer matches that way, but you can come back as "
                + "often as you like."
        )
    );
