namespace Vantrel.Game;

/// <param name="Id">The club's ID, or 0 for the manager's own club.</param>
[Page(PageNames.Team, "Club", Icon.ShieldHalfFull, OtherNames = ["TeamNewPage"])]
public sealed record ToTeam(int Id = 0, string TeamPageReferral = "") : Route;
