namespace Vantrel.Game;

/// <param name="Id">0: the manager's own.</param>
[Page(PageNames.Team, "Club", Icon.ShieldHalfFull, OtherNames = ["TeamNewPage"])]
public sealed record ToTeam(int Id = 0, string TeamPageReferral = "") : Way;
