/*
 * Describes the Messages page as a destination, through its attribute alone.
 */
namespace Vantrel.Game;

[Page("VessiPopup", "Messages", Icon.MessageText, Place = PagePlace.Above)]
public sealed record ToMessages : Way;
