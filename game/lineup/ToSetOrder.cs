namespace Vantrel.Game;

/// <summary>The line-up for a match; -1: for those that have none of their own.</summary>
/// <param name="Prepares">The manager comes from the match's preparation, and goes on there.</param>
[Page(PageNames.SetOrder, "Line-up", Icon.ClipboardAccount, OtherNames = ["SetOrderPage"], Place = PagePlace.Above)]
public sealed record ToSetOrder(int Id = -1, int AllianceMatchDayId = -1, bool Prepares = false) : Way;
