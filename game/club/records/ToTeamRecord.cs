namespace Vantrel.Game;

/// <param name="TeamId">0: the manager's own club.</param>
/// <param name="TeamName">Another club's.</param>
[Page("TeamRecordPage", "Team records", Icon.Medal, Feature = Feature.TeamRecords)]
[InMenu(MenuPart.Club, 4, "MYTEAM_TEAMRECORDS_CLICKED")]
public sealed record ToTeamRecord(int TeamId = 0, string TeamName = "") : Way;
