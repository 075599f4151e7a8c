namespace Vantrel.Game;

/// <summary>A player, of the manager's own club or another's, on sale or not.</summary>
[Page(PageNames.Player, "Player", Icon.AccountBadge, OtherNames = ["PlayerProfilePage"])]
public sealed record ToPlayer(int Id, bool ComingFromAuctionListPage = false, bool OpenAcademyPage = false, bool ShowTimeMachineTutorial = false) : Way;
