/*
 * Supplies the player's guide to the market as a fixed list of question and answer pairs, handed
 * to the base constructor together with a topic, a title and a place. It has no methods or state
 * of its own, so it only explains rules that other classes apply: MarketEndpoints takes the bids
 * and searches, MarketTips picks the helpful players, and MarketPrices lowers what clubs pay for
 * bargains. Some numbers are read from the constants and tables of those rules when an instance is
 * created, so they follow a change there. Others are plain words in the text and have to be edited
 * by hand.
 */
namespace Vantrel.Server;

/// <summary>
/// The limits written out as words, such as the last five minutes, level 10 for ten stars and three
/// saved searches, don't change with the code. The fees quoted for the shortest and longest sale
/// are the first and last entries of Market.Durations, so that table must not be empty and must
/// stay ordered by length. The answer about selling high describes MarketPrices.PriceOf: a player
/// worth 100,000 bought for 60,000 gets a discount of 40,000, and after 27 of the 54 matches half
/// of it is left, so clubs pay 80,000 if his worth hasn't changed. The answers are joined from
/// pieces, so each piece needs its closing space, and a $ if it contains a value in braces.
/// </summary>
sealed class MarketManual()
    : ManualSection(
        ManualTopic.Market,
        "The market",
        "player_auction",
        place: 100,
        (
            "How do I buy a player?",
            "Choose a player who is for sale, and bid the next price. The highest bidder gets him when time runs out. A late bid extends the auction, so that "
                + "the manager you've outbid can respond, or finish a five-over match first. A price is green once somebody has bid it. You can have "
                + $"{SquadSizes.MaxPlayers} players, including those you've made the highest bid for. A player with ten stars only joins a manager of level 10 "
                + $"or above. From level {Market.LevelForAnybody}, you can buy anybody."
        ),
        (
            "Can somebody bid for me?",
            "Your assistant can, up to a limit that you set. She'll start straight away, or only in the last five minutes. Press \"Auto-bid\" where a player is "
                + "for sale. Members can always use this. Everybody else can try it for one player."
        ),
        (
            "Is it better to bid early or late?",
            "Once a player has a bid, other clubs wait until just before the end. Then those who need him offer nearly what he's worth: be there, or let your "
                + "assistant bid. Now and then nobody comes, and you get a bargain."
        ),
        (
            "I was outbid. Where is my money?",
            "You already have it back. It's only held until somebody bids more, and so is a place in your squad."
        ),
        (
            "Who sells all these players?",
            "Some have no club yet. Others come from clubs that have too many players of one kind, or too little money. Their managers also bid for anybody who "
                + "would help them, up to what they think he's worth."
        ),
        (
            "Who should a champion buy?",
            "Your rivals' stars. A few are for sale each season at their full value, which can be more than 20 million. In lower divisions you'll see them more "
                + "often, because their clubs needn't fear you yet: if you can afford one, and nobody else on the market is good enough for you, you won't have "
                + "to wait long. While you're playing, you'll hear at once about stars who would make you stronger, if you can afford them. Youngsters who could "
                + "become as good as anybody are rarer, and need seasons of training before they play for you. The other clubs in the first division want them, too."
        ),
        (
            "How do I find the right player?",
            "Players you can afford who would get into your eleven are marked \"For you\", and come first unless you choose another order. Press \"Filter\" and "
                + "say what you're looking for. Your search is kept until you change it. Members can save three more with the transfer guru, and see all their "
                + "auctions on one timeline."
        ),
        (
            "How do I sell a player?",
            "Open his page and press \"Sell\". At the price suggested there, most players who would help another club find a buyer. The chances are better if "
                + "you ask for a little less, or allow more time. If you ask for half, you'll only get more if several clubs need him, and computer managers "
                + $"never bid less than {ComputerTrading.MinPercent}% of the suggested price. The agent takes {Market.Durations[0].Fee}% for the shortest sale "
                + $"and {Market.Durations[^1].Fee}% for the longest. If another person pays far more than other clubs would, the agent also keeps the difference. "
                + $"You can put up to {ClubRules.MaxSalesPerSeason} players up for sale each season."
        ),
        (
            "Can I buy low and sell high?",
            "Not straight away. Other clubs know what you paid for a player, and what the coach or the time machine has taught him, so they won't pay his full "
                + "value at once. They offer more with each league match he plays for you, and all that he's worth after "
                + $"{MarketPrices.FullPriceMatches}. If somebody buys him before then, they have to wait just as long."
        ),
        (
            "What is a player worth?",
            "It's on his page. Clubs pay for batting, bowling and keeping, far more for stars, and less for older players. Market research shows members what "
                + "was paid for similar players, and which prices were too high."
        )
    );
