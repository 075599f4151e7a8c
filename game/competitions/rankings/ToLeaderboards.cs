/*
 * Makes the rankings page a destination that carries no arguments.
 */
namespace Vantrel.Game;

[Page("CentralisedLeaderboardPopup", "Rankings", Icon.Podium, Place = PagePlace.Above)]
public sealed record ToLeaderboards : Way;
