/*
 * Carries the id of the country whose tour page opens.
 */
namespace Vantrel.Game;

[Page("WorldTourRoutePage", "World tour", Icon.Earth)]
public sealed record ToWorldTourRoute(int CountryId) : Way;
