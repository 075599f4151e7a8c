using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <summary>Leads to a league. An ID of 0 means the manager's own.</summary>
/// <param name="IsQualifier">Whether this is a league of new managers.</param>
[Page(PageNames.League, "League", Icon.Trophy, Tab = Tab.Tournament)]
public sealed record ToLeague(
    int Id = 0,
    bool IsQualifier = false,
    [property: JsonPropertyName("visiting_leaguepage_for_first_time")] bool HasJustJoined = false,
    int ShowLeagueTalk = 0,
    int ShowLeagueAllStarTeamsTab = -1,
    bool ShowTopPerformersTab = false,
    int ShowHighestScoreCategory = -1,
    int ShowBestEconomyCategory = -1,
    int ShowBestBowlingFigureCategory = -1,
    int ShowBestBowlingAverageCategory = -1,
    int ShowBestBattingAverageCategory = -1,
    int ShowMostWicketsCategory = -1
) : Route
{
    /// <summary>
    /// The ranking of players that the page shows first, as an index in <see cref="PerformanceKind.All"/>.
    /// </summary>
    internal int PerformanceIndex =>
        this switch
        {
            { ShowHighestScoreCategory: 1 } => PerformanceKind.HighestScore,
            { ShowBestEconomyCategory: 1 } => PerformanceKind.BestEconomy,
            { ShowBestBowlingFigureCategory: 1 } => PerformanceKind.BestBowlingFigures,
            { ShowBestBowlingAverageCategory: 1 } => PerformanceKind.BestBowlingAverage,
            { ShowBestBattingAverageCategory: 1 } => PerformanceKind.BestBattingAverage,
            { ShowMostWicketsCategory: 1 } => PerformanceKind.MostWickets,
            _ => PerformanceKind.MostRuns,
        };
}
