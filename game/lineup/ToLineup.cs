namespace Vantrel.Game;

/// <summary>
/// Opens the line-up for a match. An ID of -1 opens the default line-up, which is used for matches without one of their
/// own.
/// </summary>
/// <param name="Prepares">Whether the manager comes from the popup about match preparation, which is shown again
/// afterwards.</param>
[Page(
    PageNames.Lineup,
    "Line-up",
    Icon.ClipboardAccount,
    OtherNames = ["SetOrderPage"],
    Placement = PagePlacement.Popup
)]
public sealed record ToLineup(int Id = -1, int AllianceMatchDayId = -1, bool Prepares = false) : Route;
