namespace Vantrel.Game;

/// <summary>0: the manager's own league.</summary>
/// <param name="IsQualifier">It is a league of newcomers.</param>
/// <param name="VisitingLeaguepageForFirstTime">The manager has just joined it.</param>
[Page(PageNames.League, "League", Icon.Trophy, Tab = Tab.Tournament)]
public sealed record ToLeague(
    int Id = 0, bool IsQualifier = false, bool VisitingLeaguepageForFirstTime = false, int ShowLeagueTalk = 0, int ShowLeagueAllStarTeamsTab = -1,
    bool ShowTopPerformersTab = false,
    int ShowHighestScoreCategory = -1, int ShowBestEconomyCategory = -1, int ShowBestBowlingFigureCategory = -1,
    int ShowBestBowlingAverageCategory = -1, int ShowBestBattingAverageCategory = -1, int ShowMostWicketsCategory = -1) : Way
{
    /// <summary>The figures by which the best players are ranked at first, as a number of <see cref="PerformanceKind.All"/>.</summary>
    internal int Performance => this switch
    {
        { ShowHighestScoreCategory: 1 } => 2,
        { ShowBestEconomyCategory: 1 } => 6,
        { ShowBestBowlingFigureCategory: 1 } => 5,
        { ShowBestBowlingAverageCategory: 1 } => 4,
        { ShowBestBattingAverageCategory: 1 } => 1,
        { ShowMostWicketsCategory: 1 } => 3,
        _ => 0,
    };
}
