namespace Vantrel.Game;

/// <summary>The players of a club; 0: the manager's own.</summary>
[Page("PlayerListPage", "Players", Icon.AccountGroup, Tab = Tab.Squad)]
public sealed record ToPlayers(int Id = 0, int RedirectToTabNumber = 0) : Way;
