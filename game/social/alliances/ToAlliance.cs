namespace Vantrel.Game;

/// <summary>0: the manager's own alliance.</summary>
[Page(PageNames.Alliance, "Alliance", Icon.ShieldAccount, Feature = Feature.Alliance)]
[InMenu(MenuPart.Friends, 1, "TEAM_ALLIANCE_CLICKED")]
public sealed record ToAlliance(int Id = 0, bool ShowSeriesTab = false, bool ShowJoinButton = false) : Way;
