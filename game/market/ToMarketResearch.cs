/*
 * Leads to the market research page and carries no data.
 */
namespace Vantrel.Game;

[Page("MarketResearchPage", "Market research", Icon.ChartLine)]
public sealed record ToMarketResearch : Way;
