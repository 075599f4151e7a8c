namespace Vantrel.Game;

/// <summary>The seasons and records of the manager's own club.</summary>
[Page("TeamRecordsPage", "Club history", Icon.Medal)]
public sealed record ToClubHistory : Route;
