namespace Vantrel.Game;

/// <summary>The page of a player, who can belong to any club.</summary>
/// <param name="FromMyTask">Whether the manager comes from a task that says that the player can learn something.</param>
/// <param name="ShowArrowPointerOverTimeMachine">Whether a hand points at the time machine, even if the manager has used it before.</param>
/// <param name="Section">The tab to open. It stays the same when the manager goes on to another player, to compare both.</param>
[Page(PageNames.Player, "Player", Icon.AccountBadge, OtherNames = ["PlayerProfilePage"])]
public sealed record ToPlayer(int Id, bool ComingFromAuctionListPage = false, bool OpenAcademyPage = false, bool ShowTimeMachineTutorial = false,
    bool FromMyTask = false, bool ShowArrowPointerOverTimeMachine = false, int Section = 0) : Route;
