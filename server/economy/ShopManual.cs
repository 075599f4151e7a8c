namespace Vantrel.Server;

sealed class ShopManual() : ManualSection(ManualTopic.Shop, "Shop and membership", "corvalant", place: 220,
    ("What does the shop sell?",
     "Kits of coach cards and young players, all for Glintcoins, and power-ups while you are a newcomer. The better your division, the better the cards. "
         + "Your first Pioneer kit costs nothing. "
         + "One kit a day is free, and the shop opens by itself when you first come that day. Once you have opened the kit, others for your youth scout are "
         + "on sale. The day's special card is better than nearly all in kits."),
    ("Which kit is the best buy?",
     "A Glintcoin brings about as much in each. Dearer kits hold better cards, and the day's special card is a good one for sure: a player can only use a "
         + "few cards for a skill in a season, so they are for your best. Kits for the scout cost a Glintcoin a card. The first of a day shows one of "
         + "its cards: if that is a good one, the smallest kit is enough."),
    ("Do I have to pay?",
     "No. Glintcoins, one pack a day, and months of membership cost practice money, of which everybody has enough. No real money is ever taken."),
    ("What does a Corvalant get?",
     "Tools: an assistant who bids for players, bookmarks, more form refreshes, longer training plans, your choice of shirts and numbers, rankings of all "
         + "clubs, players and managers, and an archive of what your players have done. A member's players are no better than yours. From level "
         + $"{FormRefreshes.TrialLevel} on, everybody may try a form refresh once."));
