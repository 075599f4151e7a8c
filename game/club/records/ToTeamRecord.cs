namespace Vantrel.Game;

/// <summary>0: the manager's own club.</summary>
[Page("TeamRecordPage", "Team records", Icon.Medal, Feature = Feature.TeamRecords)]
[InMenu(MenuPart.Club, 4, "MYTEAM_TEAMRECORDS_CLICKED")]
public sealed record ToTeamRecord(int TeamId = 0) : Way;
