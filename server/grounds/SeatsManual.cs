namespace Vantrel.Server;

sealed class SeatsManual() : ManualSection(ManualTopic.Seats, "More seats", "seats", place: 170,
    ("Why can't I add seats?",
     $"The builders do one thing at a time: wait until the last seats are ready. No ground has more than {Format.Number(ClubRules.MaxSeats)}."),
    ("When do more seats pay?",
     "When your ground is sold out: a seat that is filled has brought back its price in about a season. An empty one brings nothing, so look at how many "
         + $"fans you have. Among newcomers a ticket costs {ClubRules.NewcomerTicketPrice}: wait until you have come up."));
