namespace Vantrel.Game;

/// <summary>0: the manager's own league.</summary>
[Page("LeaguePage", "League", Icon.Trophy, Tab = Tab.Tournament)]
public sealed record ToLeague(int Id = 0) : Way;
