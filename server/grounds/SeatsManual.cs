namespace Vantrel.Server;

sealed class SeatsManual() : ManualSection(ManualPart.Seats, "More seats", "seats", place: 170,
    ("Why can't I add seats?",
     $"The builders do one thing at a time: wait until the last seats are ready. No ground has more than {Format.Number(ClubRules.MostSeats)}."));
