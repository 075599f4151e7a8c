/*
 * Leads to the club history, with an optional ID.
 */
namespace Vantrel.Game;

[Page("TeamRecordsPage", "Club history", Icon.Medal)]
public sealed record ToTeamRecords(int Id = 0) : Way;
