namespace Vantrel.Server;

sealed class StadiumManual() : ManualSection(ManualTopic.Stadium, "The stadium", "stadium", place: 160,
    ("What is it good for?",
     $"Every home match in the league sells tickets, for {ClubRules.TicketPrice} each, and for {ClubRules.NewcomerTicketPrice} among newcomers. You gain "
         + "fans when you win, up to a limit in each division, and your seats decide how many get in. Stands that nobody fills stay closed, and "
         + "cost nothing."),
    ("How long does it take to build?",
     $"Seats take as long as {Stadiums.TimeOfSeats / WorldClock.Day} rounds of the league, a pitch half a round. You go on playing meanwhile."));
