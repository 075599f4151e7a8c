/*
 * Leads to the auction page, also from the market menu.
 */
namespace Vantrel.Game;

[Page("AuctionPage", "Auctions", Icon.Gavel, Feature = Feature.Auction, Tab = Tab.Shop)]
[InMenu(MenuPart.Market, 1, "PLAYERS_AUCTION_CLICKED")]
public sealed record ToAuctions : Way;
