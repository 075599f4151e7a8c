namespace Vantrel.Game;

[Page("TeamPage", "Club", Icon.ShieldHalfFull)]
public sealed record ToTeam(int Id, string TeamPageReferral = "") : Way;
