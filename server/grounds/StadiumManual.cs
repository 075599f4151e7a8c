namespace Vantrel.Server;

sealed class StadiumManual() : ManualSection(8, "The stadium", "stadium", place: 160,
    ("What is it good for?",
     $"Every home match in the league sells tickets, for {Stadiums.TicketPrice} each, and for {Stadiums.TicketPriceOfNewcomers} among newcomers. More fans want to come when you win, but each division only has so many. How many can come, your seats decide. Stands that nobody fills stay closed, and cost nothing."),
    ("How long does it take to build?",
     "Seats take three days of the league, a pitch half a day. You go on playing meanwhile."));
