/*
 * Leads to the search page run by SearchController, without any parameters.
 */
namespace Vantrel.Game;

[Page("SearchPage", "Search", Icon.Magnify)]
public sealed record ToSearch : Route;
