namespace Vantrel.Game;

/// <summary>A player, of the manager's own club or another's, on sale or not.</summary>
/// <param name="FromMyTask">The manager has been told that he can learn something.</param>
/// <param name="ShowArrowPointerOverTimeMachine">A hand leads to the time machine, every time.</param>
/// <param name="Section">Where the manager was at another player, whom he compares with this one.</param>
[Page(PageNames.Player, "Player", Icon.AccountBadge, OtherNames = ["PlayerProfilePage"])]
public sealed record ToPlayer(int Id, bool ComingFromAuctionListPage = false, bool OpenAcademyPage = false, bool ShowTimeMachineTutorial = false,
    bool FromMyTask = false, bool ShowArrowPointerOverTimeMachine = false, int Section = 0) : Way;
