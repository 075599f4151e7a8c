/*
 * Leads to the statistics page, without arguments of its own.
 */
namespace Vantrel.Game;

[Page("CorvalantStatsCenterPage", "Statistics", Icon.ChartBar)]
public sealed record ToStatisticsCenter : Way;
