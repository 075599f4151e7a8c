namespace Vantrel.Server;

sealed class ScoutManual() : ManualSection(17, "The youth scout", "scout", place: 115,
    ("How do I find young players?",
     "In three ways. A jersey calls one out. By points, your scout looks for one who can do a little of everything. Or you send him to other countries, "
         + "where he finds solid players, better ones where the cricket is better. Whoever he finds waits until you have signed him or sent him home, and "
         + "luck has its say."),
    ("How do I get jerseys, and better players by them?",
     $"Rewards of the day and free kits bring parts of jerseys; {AppHelper.FormatNumber(ScoutBook.PointsOfAShirt)} points are a whole one. Rare and epic "
         + "jerseys call younger and better players, and talent points add stars to the next one of their colour. If you don't want him, other clubs pay a "
         + "little for him."),
    ("What do scout points do?",
     "Power-ups hold them for single skills. Once you have collected them, the next player whom your scout finds by points can do that much for sure; "
         + $"{ScoutTrips.MostPoints} count for a skill, and more are kept for the one after him. The longer you wait, the older he is."),
    ("What does my scout cost?",
     $"Looking by points costs {ScoutTrips.FeeOfAFan} for each of your fans, and a journey {ScoutTrips.JourneyOfAFan}. His stay abroad is paid every week "
         + $"with the salaries. After each player whom he has found himself he rests for a week of the world; {ScoutTrips.PriceOfWaking} Glintcoins wake "
         + "him. Stronger countries open with your level."),
    ("Can I say whom he looks for?",
     "Members can: what he plays, how he bats and bowls, and, unless your scout is abroad, where he comes from."));
