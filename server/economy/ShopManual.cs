/*
 * Supplies the manual's answers about the shop, practice money and membership. It has no logic of
 * its own: the constructor hands a topic, a title, a place and pairs of question and answer to
 * ManualSection.
 */
namespace Vantrel.Server;

/// <summary>
/// Only the level for the free form refresh is read from the code, through
/// FormRefreshes.TrialLevel. Everything else is plain text, such as the doubled daily rewards or
/// the one pack of Glintcoins a season, so a change to those rules has to be made here by hand,
/// too.
/// </summary>
sealed class ShopManual()
    : ManualSection(
        ManualTopic.Shop,
        "Shop and membership",
        "corvalant",
        place: 220,
        (
            "What does the shop sell?",
            "Kits of coach cards and young players, all for Glintcoins, and power-ups while you're a newcomer. The higher your division, the better the cards. "
                + "Your first Pioneer kit is free. You also get a free kit every day, and sometimes the shop opens by itself to remind you. "
                + "Once you've opened the free kit, you can also buy kits for your youth scout. The day's special card beats nearly all the cards in kits."
        ),
        (
            "Which kit is the best buy?",
            "A Glintcoin buys about as much in each. More expensive kits contain better cards, and the day's special card is always a good one. A player can "
                + "only use a few cards for each skill in a season, so save the best for your best players. Kits for the scout cost a Glintcoin per card. The "
                + "day's first scout kit shows one of its cards: if it's a good card, the smallest kit is enough."
        ),
        (
            "Do I have to pay?",
            "No. You pay for Glintcoins (one pack a season) and membership with practice money, and everybody has enough of that. No real money is ever taken."
        ),
        (
            "What does a Corvalant get?",
            "Tools: an assistant who bids for players, bookmarks, more form refreshes, longer training plans, a choice of shirts and numbers, rankings of all "
                + "clubs, players and managers, and an archive of what your players have done. Daily rewards and gym sessions are doubled. From level "
                + $"{FormRefreshes.TrialLevel}, everybody can try one form refresh."
        )
    );
