namespace Vantrel.Server;

sealed class ScoutManual() : ManualSection(17, "The youth scout", "scout", place: 200,
    ("How do I find young players?",
     $"A jersey calls one out: you sign him, or sell him at once. Rewards of the day and free kits bring parts of jerseys; {AppHelper.FormatNumber(ScoutBook.PointsOfAShirt)} points are a whole one."),
    ("How do I find better ones?",
     "Rare and epic jerseys call younger and better players. Talent points add stars to the next one of their colour, and power-ups hold scout points for single skills: the next player whom your scout finds gets them all."),
    ("Can I say whom he looks for?",
     "Members can: how he bats and bowls, and where he comes from."));
