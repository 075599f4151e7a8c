/*
 * Tells managers when they can add seats and when it pays. The first answer describes two refusals
 * of Stadiums.AddSeats, work under way and the limit of seats, and must be kept in step with them.
 */
namespace Vantrel.Server;

sealed class SeatsManual()
    : ManualSection(
        ManualTopic.Seats,
        "More seats",
        "seats",
        place: 170,
        (
            "Why can't I add seats?",
            $"The builders do one job at a time, so wait until the last seats are ready. No ground can have more than {Format.Number(ClubRules.MaxSeats)} "
                + "seats."
        ),
        (
            "When are more seats worth the price?",
            "When your ground is sold out. A filled seat pays for itself in about a season, but an empty one earns nothing, so check how many fans you have. "
                + $"Newcomers' tickets only cost {ClubRules.NewcomerTicketPrice}, so wait until you reach Division {Format.Roman(Pyramid.Divisions)}."
        )
    );
