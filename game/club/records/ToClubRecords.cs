namespace Vantrel.Game;

/// <param name="TeamId">The club's ID, or 0 for the manager's own club.</param>
/// <param name="TeamName">The club's name, or empty for the manager's own club.</param>
[Page("TeamRecordPage", "Team records", Icon.Medal, Feature = Feature.TeamRecords)]
[InMenu(MenuSection.Club, 4, "MYTEAM_TEAMRECORDS_CLICKED")]
public sealed record ToClubRecords(int TeamId = 0, string TeamName = "") : Route;
