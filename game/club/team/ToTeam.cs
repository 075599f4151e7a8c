namespace Vantrel.Game;

[Page(PageNames.Team, "Club", Icon.ShieldHalfFull)]
public sealed record ToTeam(int Id, string TeamPageReferral = "") : Way;
