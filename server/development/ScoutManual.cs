/*
 * Supplies the manual's section on the youth scout by passing its topic, titles, place and pairs
 * of question and answer to the ManualSection constructor. Prices and limits come from the
 * constants of ScoutBook, ScoutTrips and Scouts, so the text follows when those change.
 */
namespace Vantrel.Server;

/// <summary>
/// Some rules are written out in words and must be changed by hand along with ScoutTrips: the
/// journey of two league matches (JourneyTime), the rest of seven (RestTime), and the one match
/// before a picky recruit costs Glintcoins. The fees are inserted per fan, not as totals: at 20 and
/// 40, a club with 5,000 fans pays 100,000 for a search at home and 200,000 for a journey.
/// </summary>
sealed class ScoutManual()
    : ManualSection(
        ManualTopic.Scout,
        "The youth scout",
        "scout",
        place: 115,
        (
            "How do I find young players?",
            "There are three ways. A jersey calls one at once. With scout points, your scout finds one at home who can do a little of everything. Or send the "
                + "scout abroad, where he finds solid players: the better a country's cricket, the better they are. A player he finds waits until you sign him "
                + "or send him home. Luck plays a part, too."
        ),
        (
            "How do I get jerseys, and better players?",
            $"Daily rewards, free kits and the shop's scout kits contain talent points and jersey points. {Format.Number(ScoutBook.PointsPerJersey)} of these make a "
                + "jersey. Rare and epic jerseys call younger and better players, and talent points add stars to the next player called by a jersey of their "
                + "colour. If you don't want the player, you can let him go at once for a little money. If you sign him first and put him up for sale, he may "
                + "fetch more."
        ),
        (
            "What do scout points do?",
            "They come in power-ups, each for a single skill. They make sure that the next player your scout finds at home is good at it. Up to "
                + $"{ScoutTrips.MaxPoints} points count for a skill, and the rest are kept for the player after him. The longer you wait, the older the player "
                + "is."
        ),
        (
            "What does my scout cost?",
            $"A search at home costs {ScoutTrips.FeePerFan} for each of your fans, and a journey {ScoutTrips.JourneyPricePerFan}. The journey takes two league "
                + "matches, and he finds nobody on the way. You pay for his stay abroad on payday. After finding a player, he rests for seven league "
                + $"matches, unless you end his rest for {ScoutTrips.PriceOfEndingRest} Glintcoins. Stronger countries open as you level up."
        ),
        (
            "Can I choose who he looks for?",
            "Members can. They choose the player's role, how he bats and bowls and, unless the scout is abroad, where he comes from. If the scout "
                + "finds such a player abroad, sign him before your next league match is over. After that, he wants "
                + $"{Scouts.PriceOfWaiting} Glintcoins on top of his bonus."
        )
    );
