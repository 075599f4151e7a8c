namespace Vantrel.Server;

sealed class MarketManual() : ManualSection(ManualTopic.Market, "The market", "player_auction", place: 100,
    ("How do I buy a player?",
     "Choose somebody for sale and bid the next price. The highest bid when time runs out gets him. A late bid gives the others time to answer, "
         + "and anybody playing a five-over match can finish it first. A "
         + $"price is green once somebody has bid it. You can have {SquadSizes.MaxPlayers} players, including those you lead for, "
         + $"and somebody with ten stars wants a manager of level 10. From level {Market.LevelForAnybody}, everybody comes."),
    ("Can somebody bid for me?",
     "Your assistant can, up to the amount you name, at once or only in the last five minutes. Press \"Auto-bid\" where a player is for sale. She "
         + "always does that for members. Everybody else can try it on one player."),
    ("Is it better to bid early or late?",
     "Once a player has a bid, other clubs wait until just before the end. Then those who need him offer nearly what he's worth: be there, or let your "
         + "assistant bid. Now and then nobody comes, and you get a bargain."),
    ("I was outbid. Where is my money?",
     "You have it back. It is only held until somebody bids more, and so is a place in your squad."),
    ("Who sells all these players?",
     "Some have no club yet. Others come from clubs with too many of a kind, or short of money. Their managers also bid for anybody who would help them, up to "
         + "what they think he's worth."),
    ("What does a champion buy?",
     "His rivals' stars. A few are for sale each season, at their full worth: that can be more than 10 million. Clubs in other divisions, which "
         + "they needn't fear, are offered more: if you find nobody else, you won't wait long. While you play, you are told at once about those who "
         + "would make you stronger, if you can afford them. Youngsters who can become as good as anybody are rarer, and need seasons of training before "
         + "they play for you. The other clubs in the first division want them, too."),
    ("How do I find the right one?",
     "Players you can afford who would get into your eleven are marked \"For you\", and come first unless you choose another order. Press "
         + "\"Filter\" and say what you're looking for. Your search is kept until you change it. Members can save three more with the transfer guru, and "
         + "see all their auctions on one timeline."),
    ("How do I sell one?",
     "Open his page and press \"Sell\". At the price suggested there, most players who would help another club find a buyer. More do if you "
         + $"ask a little less, or allow more time. If you ask half, you only get more when several clubs need him, and "
         + $"nobody offers less than {ComputerTrading.MinPercent}%. The agent takes {Market.Durations[0].Fee}% for the shortest sale and "
         + $"{Market.Durations[^1].Fee}% for the longest. You can list {ClubRules.MaxSalesPerSeason} players a season."),
    ("Can I buy cheap and sell dear?",
     "Not at once. Other clubs know what you paid for a player, and pay no more until he has proved he's better. With each league match he "
         + $"plays for you they pay more, and after {MarketPrices.FullPriceMatches} his full worth. If somebody buys him before that, they have to wait "
         + $"as long."),
    ("What is he worth?",
     "It's on his page. Market research shows members what was recently paid for players of the same skill, and what was asked in vain."));
