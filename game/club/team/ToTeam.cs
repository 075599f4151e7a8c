namespace Vantrel.Game;

[Page(PageNames.Team, "Club", Icon.ShieldHalfFull, OtherNames = ["TeamNewPage"])]
public sealed record ToTeam(int Id, string TeamPageReferral = "") : Way;
