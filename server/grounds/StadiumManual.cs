namespace Vantrel.Server;

sealed class StadiumManual() : ManualSection(ManualTopic.Stadium, "The stadium", "stadium", place: 160,
    ("What is it good for?",
     $"Every home league match sells tickets, for {ClubRules.TicketPrice} each, or {ClubRules.NewcomerTicketPrice} among newcomers. You gain "
         + "fans when you win, up to a limit in each division, and your seats decide how many get in. Stands that nobody fills stay closed, and "
         + "cost nothing."),
    ("How long does it take to build?",
     $"Seats take as long as {Stadiums.TimeOfSeats / WorldClock.Day} league rounds, a pitch half a round. You can play on meanwhile."));
