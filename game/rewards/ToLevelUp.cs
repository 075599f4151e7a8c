/*
 * Leads to the level-up popup; IsFakeLevelUp is false unless the caller sets it.
 */
namespace Vantrel.Game;

[Page("LevelupPopup", "Level up", Icon.StarCircle, Place = PagePlace.Above)]
public sealed record ToLevelUp(bool IsFakeLevelUp = false) : Way;
