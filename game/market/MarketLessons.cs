/*
 * Holds the assistant's texts about buying players at auctions, as data without any view. Where an
 * entry points at something, a function picks the node from the row or view that the caller passes
 * in, so the shared static entries keep no reference to a page. On a new manager's first auction,
 * PlayerAuctionController teaches HowToBuy, then PlayerToBidFor, and gives GymAfterBuying once the
 * purchase has been celebrated.
 */
namespace Vantrel.Game;

static class MarketLessons
{
    public static readonly PointingHint<Node> FirstAuction = new(
        "first_time_auction_row_button",
        row => row,
        Direction.Up
    );

    /// <summary>
    /// RaiseButton replaces this target while the manager leads, so the hint only suits a manager
    /// who doesn't.
    /// </summary>
    public static readonly PointingHint<IAuctionView> FirstBid = new(
        "first_time_bid_at_auction",
        auction => auction.BidButton,
        Direction.DownRight
    );

    public static readonly Lesson<Node> PlayerToBuy = new(
        "",
        [
            new("Buy players from the auctions to improve your team.", row => row)
            {
                NeedsPress = true,
                Log = "TUTORIAL_AUCTION_VESSI_DISMISSED",
            },
        ]
    );

    /// <summary>
    /// Built per call because the opening depends on the player: a bowler gets "If you like this
    /// player, place a bid. The team with the highest bid gets the player."
    /// </summary>
    public static Lesson<IAuctionView> HowToBuy(bool isAllRounder)
    {
        string introduction = isAllRounder
            ? "As you can see, this player is good at batting and bowling, a perfect all-rounder for us!"
            : "If you like this player, place a bid.";
        return new(
            "player_detail_page_bid_tutorial_shown",
            [
                new($"{introduction} The team with the highest bid gets the player.", auction => auction.Stage)
                {
                    Log = "SANDBOX_PLAYER_VESSI_DISMISSED",
                },
            ]
        );
    }

    public static readonly Lesson<IAuctionView> PlayerToBidFor = new(
        "",
        [new("Let's submit a bid!", auction => auction.BidButton) { NeedsPress = true }]
    );

    /// <summary>
    /// The caller supplies what follows the answer: PlayerAuctionController passes PointAtGym.
    /// </summary>
    public static readonly Advice GymAfterBuying = new(
        "",
        "Our players' match performances are affected by their fitness as well! Let's hit the gym to give them a boost.",
        "Where is it?"
    )
    {
        Log = "TUTORIAL_MYTEAM_CLICKED",
    };

    public static readonly Lesson<IAuctionView> AfterBid = new(
        "after_bid_tutorial_shown",
        [
            new(
                "Great, our bid has been placed!\nIf another manager outbids us, you'll get a message. Keep an eye on your inbox!",
                auction => auction.Stage
            )
            {
                // The next step names no target, as it concerns tasks outside the auction.
                Log = "REAL_AUCTION_VESSI_1_DISMISSED",
            },
            new("In the meantime, let's complete other tasks that can make our team stronger.")
            {
                Log = "REAL_AUCTION_VESSI_2_DISMISSED",
            },
        ]
    );
}
