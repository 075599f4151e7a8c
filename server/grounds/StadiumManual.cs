/*
 * Explains what a stadium earns and how long building takes. The three rounds for seats are worked
 * out as TimeOfSeats / Day, but the half round for a pitch is plain text, and must be changed
 * along with Stadiums.TimeOfPitch.
 */
namespace Vantrel.Server;

sealed class StadiumManual()
    : ManualSection(
        ManualTopic.Stadium,
        "The stadium",
        "stadium",
        place: 160,
        (
            "What is my stadium good for?",
            $"You sell tickets for every home league match, at {ClubRules.TicketPrice} each, or {ClubRules.NewcomerTicketPrice} while you're a newcomer. You "
                + "gain fans when you win at home, up to a limit in each division, and your seats decide how many get in. Stands that nobody fills stay closed, and "
                + "cost nothing."
        ),
        (
            "How long does it take to build?",
            $"New seats take as long as {Stadiums.TimeOfSeats / WorldClock.Day} league rounds, and a new pitch takes half a round. You can play on in the meantime."
        )
    );
