namespace Vantrel.Game;

/// <summary>The record book of the manager's own club.</summary>
[Page("TeamRecordsPage", "Club history", Icon.Medal)]
public sealed record ToClubHistory : Route;
