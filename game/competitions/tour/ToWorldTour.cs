/*
 * Marks the world tour page as a destination without arguments.
 */
namespace Vantrel.Game;

[Page("WorldTourPage", "World tour", Icon.Earth)]
public sealed record ToWorldTour : Way;
