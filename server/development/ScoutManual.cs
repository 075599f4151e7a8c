namespace Vantrel.Server;

sealed class ScoutManual() : ManualSection(ManualTopic.Scout, "The youth scout", "scout", place: 115,
    ("How do I find young players?",
     "In three ways. A jersey calls one at once. With scout points, your scout finds one at home who can do a little of everything. Or send him abroad, "
         + "where he finds solid players: the better a country's cricket, the better they are. A player he finds waits until you sign him or send him home. "
         + "Luck has its say, too."),
    ("How do I get jerseys, and better players with them?",
     $"Daily rewards, free kits and the shop's scout kits hold talent points and jersey parts: {Format.Number(ScoutBook.PointsPerJersey)} parts make a "
         + "jersey. Rare and epic jerseys call younger and better players, and talent points add stars to the next one of their colour. If you don't want "
         + "the player, other clubs pay a little for him at once. Sign him and put him on the market, and he may fetch more."),
    ("What do scout points do?",
     "They come in power-ups, each for a single skill, and make sure the next player your scout finds at home is good at it. "
         + $"Up to {ScoutTrips.MaxPoints} count for a skill, and the rest are kept for the player after him. The longer you wait, the older he is."),
    ("What does my scout cost?",
     $"A search at home costs {ScoutTrips.FeePerFan} for each of your fans, and a journey {ScoutTrips.JourneyPricePerFan}. That takes two league matches, and "
         + "he finds nobody on the way. His stay abroad is paid weekly with the salaries. After each player he finds, he rests for seven league "
         + $"matches; {ScoutTrips.PriceOfEndingRest} Glintcoins end his rest. Stronger countries open as you level up."),
    ("Can I choose who he looks for?",
     "Members can: what he plays, how he bats and bowls, and, unless your scout is abroad, where he comes from. Out in the world, a player found that "
         + $"way wants {Scouts.PriceOfWaiting} Glintcoins on top of his bonus if you keep him waiting beyond the next league match."));
