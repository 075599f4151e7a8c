namespace Vantrel.Server;

sealed class SeatsManual() : ManualSection(ManualTopic.Seats, "More seats", "seats", place: 170,
    ("Why can't I add seats?",
     $"The builders do one job at a time: wait until the last seats are ready. No ground can have more than {Format.Number(ClubRules.MaxSeats)}."),
    ("When do more seats pay?",
     "When your ground is sold out: a filled seat pays for itself in about a season. An empty one earns nothing, so check how many "
         + $"fans you have. Newcomers' tickets cost only {ClubRules.NewcomerTicketPrice}: wait until you have gone up."));
