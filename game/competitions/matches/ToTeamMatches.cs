namespace Vantrel.Game;

/// <summary>The matches of a club; 0: the manager's own.</summary>
[Page("TeamMatchesPage", "League fixtures", Icon.CalendarMonth, Feature = Feature.LeagueFixtures)]
[InMenu(MenuPart.Club, 1, "PLAYNOW_FIXTURES_CLICKED")]
public sealed record ToTeamMatches(int Id = 0, bool ComingFromSetlineupFirstTime = false) : Way;
