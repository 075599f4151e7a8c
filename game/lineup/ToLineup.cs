namespace Vantrel.Game;

/// <summary>Opens the line-up for a match or, with an ID of -1, the one for all matches that have none of their own.</summary>
/// <param name="Prepares">Whether the manager comes from the preparation of the match, and returns to it.</param>
[Page(PageNames.SetOrder, "Line-up", Icon.ClipboardAccount, OtherNames = ["SetOrderPage"], Placement = PagePlacement.Popup)]
public sealed record ToLineup(int Id = -1, int AllianceMatchDayId = -1, bool Prepares = false) : Route;
