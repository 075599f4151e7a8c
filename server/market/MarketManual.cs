namespace Vantrel.Server;

sealed class MarketManual() : ManualSection(ManualTopic.Market, "The market", "player_auction", place: 100,
    ("How do I buy a player?",
     "Choose somebody on sale and bid the next price. Whoever has bid most when the time is up gets him. A late bid gives the others time to answer, "
         + "and whoever is playing five overs can finish them first. A "
         + $"price is green once somebody has bid it. You can have {SquadSizes.MaxPlayers} players, with those for whom you have bid most, "
         + $"and somebody with ten stars wants a manager of level 10. From level {Market.LevelForAnybody} on, everybody comes."),
    ("Can somebody bid for me?",
     "Your assistant does, up to the amount that you name, at once or only in the last five minutes. Press \"Auto-bid\" where a player is on sale. She "
         + "always does that for members. Everybody else can try it on one player."),
    ("Is it better to bid early or late?",
     "Once somebody has bid, other clubs wait until just before the end. Then those who need him offer nearly what he is worth: be there, or let your "
         + "assistant bid. Now and then nobody comes, and you have a bargain."),
    ("I was outbid. Where is my money?",
     "You have it again. Only while your bid is the highest, it is kept back, and a place in the squad with it."),
    ("Who sells all these players?",
     "Some have no club yet. Others come from clubs that have too many of a kind, or need money. Their managers also bid for whoever would help them, up to "
         + "what they think he is worth."),
    ("What does a champion buy?",
     "The stars of his rivals. A few a season are on sale, for all that they are worth: that can be more than 10 million. Clubs of other divisions, which "
         + "they needn't fear, get more of them: whoever finds nobody else needn't wait for long. While you play, you are told at once of those who "
         + "would make you stronger, if you can pay them. Youngsters who can become as good as anybody are rarer, and it takes seasons of training until "
         + "they play for you. The other clubs of the first division want them all too."),
    ("How do I find the right one?",
     "Players whom you can pay and who would get into your eleven are marked \"For you\", and come first unless you ask for another order. Press "
         + "\"Filter\" and say what you look for. Your search is kept until you ask for somebody else. Members keep three more with the transfer guru, and "
         + "see all their auctions on one timeline."),
    ("How do I sell one?",
     "Open his page and press \"Sell\". At the price proposed there, most players who would help another club find a buyer. More do when you "
         + $"ask for a little less, or give it more time. Whoever asks for half gets more only if several clubs need him, and "
         + $"nobody offers less than {ComputerTrading.MinPercent}%. The agent takes {Market.Durations[0].Fee}% for the shortest sale and "
         + $"{Market.Durations[^1].Fee}% for the longest. {ClubRules.MaxSalesPerSeason} players a season can be put up for sale."),
    ("Can I buy cheaply and sell dearly?",
     "Not at once. Other clubs know what you have paid for somebody, and pay no more until he has shown that he is better. With each league match that he "
         + $"plays for you they pay more, and after {MarketPrices.FullPriceMatches} what he is worth. Whoever buys him from you before that has to wait "
         + $"as long."),
    ("What is he worth?",
     "His worth stands on his page. Market research shows members what was paid lately for players of the same skill, and what was asked in vain."));
