/*
 * Addresses the page of one World Cup region by its ID.
 */
namespace Vantrel.Game;

[Page("WorldCupRegionPage", "World Cup", Icon.Earth)]
public sealed record ToWorldCupRegion(int Id) : Way;
