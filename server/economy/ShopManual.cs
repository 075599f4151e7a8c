namespace Vantrel.Server;

sealed class ShopManual() : ManualSection(ManualTopic.Shop, "Shop and membership", "corvalant", place: 220,
    ("What does the shop sell?",
     "Kits of coach cards and young players, all for Glintcoins, and power-ups while you are a newcomer. The higher your division, the better the cards. "
         + "Your first Pioneer kit is free. "
         + "One kit a day is free, and the shop opens by itself on your first visit that day. Once you have opened it, others for your youth scout are "
         + "for sale. The day's special card beats nearly all in kits."),
    ("Which kit is the best buy?",
     "A Glintcoin buys about as much in each. Dearer kits hold better cards, and the day's special card is always a good one: a player can only use a "
         + "few cards for a skill in a season, so save the best for your best. Kits for the scout cost a Glintcoin a card. The first of the day shows one of "
         + "its cards: if that is a good one, the smallest kit is enough."),
    ("Do I have to pay?",
     "No. Glintcoins, one pack a day, and months of membership cost practice money, and everybody has enough of that. No real money is ever taken."),
    ("What does a Corvalant get?",
     "Tools: an assistant who bids for players, bookmarks, more form refreshes, longer training plans, your choice of shirts and numbers, rankings of all "
         + "clubs, players and managers, and an archive of what your players have done. A member's players are no better than yours. From level "
         + $"{FormRefreshes.TrialLevel}, everybody may try one form refresh."));
