/*
 * Opens the region change popup above the current page, without data.
 */
namespace Vantrel.Game;

[Page("ChangeRegionPopup", "New home", Icon.MapMarker, Place = PagePlace.Above)]
public sealed record ToRegionChange : Way;
